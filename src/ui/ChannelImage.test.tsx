/*
 * Checks which address a channel logo asks for and what is left when there is none.
 */
import { render, screen } from '@testing-library/react-native';
import { PixelRatio } from 'react-native';
import { ChannelImage } from './ChannelImage';

test('asks for its size in the pixels of the device', () => {
  // At three pixels to a point, 300 by 14 becomes 900 by 42. The style's width of 100 has no part
  // in it.
  jest.spyOn(PixelRatio, 'get').mockReturnValue(3);
  const imageSource = { uri: 'https://images.test/{width}/{height}' };
  render(
    <ChannelImage
      imageSource={imageSource}
      width={300}
      height={14}
      style={{ width: 100 }}
      accessibilityLabel="Arena"
    />,
  );
  expect(screen.getByLabelText('Arena')).toHaveProp(
    'source',
    expect.objectContaining({ uri: 'https://images.test/900/42' }),
  );
});

test('is an empty box without an address', () => {
  render(<ChannelImage imageSource={{}} />);
  expect(screen.getByTestId('img_channel_logo')).toHaveStyle({ height: 14 });
  expect(screen.toJSON()).toHaveProperty('children', null);
});
