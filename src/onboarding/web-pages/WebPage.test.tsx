import { act, render, screen } from '@testing-library/react-native';
import { clearStorage } from '../../../simulator/storage';
import { registerServices, serve } from '../../../test/services';
import { initialise as initialiseContent } from '../../catalogue/client/HexoService';
import { WebPage } from './WebPage';

jest.useFakeTimers();

async function open(answers: Record<string, unknown>) {
  clearStorage();
  registerServices();
  serve(answers);
  initialiseContent();
  render(<WebPage htmlEndpoint="https://cms.test/terms" />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
}
const opacity = () => {
  const { parent } = screen.getByTestId('web view', { includeHiddenElements: true });
  for (let view = parent; view; view = view.parent) {
    const style = [view.props.style as unknown].flat(5) as ({ opacity?: number } | undefined)[];
    const found = style.find((each) => each?.opacity !== undefined);
    if (found) return found.opacity;
  }
  return undefined;
};

test('a page lays itself out unseen, and is shown a second and a half after it came', async () => {
  await open({ '/terms': { content: '<p>All of it</p>' } });
  expect(opacity()).toBe(0);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(opacity()).toBe(1);
  const { source } = screen.getByTestId('web view').props as { source: { html: string; baseUrl: string } };
  expect(source).toMatchObject({
    baseUrl: '',
    html: expect.stringMatching(/^<style>[^]*<p>All of it<\/p>$/) as string,
  });
});

test.each([
  ['no answer', {}],
  ['an answer without a page', { '/terms': { content: '' } }],
])('%s is told of', async (_, answers) => {
  await open(answers);
  expect(screen.queryByTestId('web view')).toBeNull();
  screen.getByText(/Unable to fetch data/);
});
