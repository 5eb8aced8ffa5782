import { tvBox as box } from '../tvBox';
import { Answer, type BackendRequest, type Routes } from './router';

/** What the box has been told to do, newest last. */
const commands: string[] = [];

const whenThere =
  (answer: (request: BackendRequest) => unknown) =>
  (request: BackendRequest): unknown =>
    request.scene.has('tv-box') ? answer(request) : new Answer(404);

const xml = (text: string) => whenThere(() => new Answer(200, text, { 'content-type': 'text/xml' }));
const obey = whenThere(({ path, search }) => {
  commands.push(path + search);
  return new Answer(200);
});

/** The control service of the living room's box. */
export const tvBox: Routes = {
  'GET /query/device-info': xml(box.deviceInfo),
  'GET /query/apps': xml(box.apps),
  'POST /keypress/:key': obey,
  'POST /launch/:app': obey,
  'GET /tv-box/commands': () => commands,
};
