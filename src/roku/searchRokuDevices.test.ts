import { EventEmitter } from 'node:events';
import { searchRokuDevices } from './searchRokuDevices';

test('a search that the phone refuses ends at once, and asks only once for its socket to be closed', async () => {
  const socket = new EventEmitter();
  const refuse = () => socket.emit('error', new Error('Refused'));
  const close = jest.fn(refuse);
  const failed = jest.fn();
  searchRokuDevices(() => Object.assign(socket, { bind: refuse, send: refuse, close })).catch(failed);
  await new Promise(setImmediate);
  expect(failed).toHaveBeenCalledWith(new Error('Refused'));
  expect(close).toHaveBeenCalledTimes(1);
});
