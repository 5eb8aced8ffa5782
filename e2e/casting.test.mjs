import assert from 'node:assert/strict';
import { createSocket } from 'node:dgram';
import { after, test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

const box = createSocket('udp4');
await new Promise((resolve) => box.bind(0, '127.0.0.1', resolve));
after(() => box.close());

test('a TV box on the home network is found, connected, launched, lost and found again', async () => {
  const scene = ['tv-box'];
  let isOn = true;
  box.on('message', (search, { port, address }) => {
    if (isOn && String(search).startsWith('M-SEARCH'))
      box.send(simulator.tvBox.reply(`${backend.origin}/`), port, address);
  });
  const app = loadBundle('ios', { origin: backend.origin, homePort: box.address().port, speed: 4, scene });
  const told = (method) =>
    until(() => {
      for (let call; (call = app.calls.shift()); ) {
        if (call.module === 'RNRoku' && call.method === method) return call.args;
      }
    });

  await launch(app);
  const [[device]] = await told('updateDevices');
  assert.equal(device.friendlyName, 'QOR TV BOX 1824');
  app.call('JSRokuModule', 'connectDevice', device.deviceId);
  await told('deviceConnected');
  app.call('JSRokuModule', 'playout', 'third violin', 'movie');
  const commands = async () => (await fetch(`${backend.origin}/tv-box/commands`)).json();
  await until(async () => (await commands()).length >= 2);
  assert.deepEqual(await commands(), [
    '/keypress/InstantReplay',
    '/launch/20201?contentId=third%20violin&mediaType=movie',
  ]);

  isOn = false;
  scene.length = 0;
  assert.equal((await told('deviceConnectionDropped'))[0].deviceId, device.deviceId);
  isOn = true;
  scene.push('tv-box');
  simulator.netInfo.setConnection('wifi');
  assert.deepEqual(await told('updateDevices'), [[]]);
  const [[again]] = await told('updateDevices');
  assert.equal(again.deviceId, device.deviceId);
});
