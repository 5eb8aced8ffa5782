const deviceId = 'S00A1B2C3D4E';

/** A box of the living room, which has the service's channel app. */
export const tvBox = {
  deviceId,
  address: '192.168.1.20',
  /** To a search of the home network, with the address of its control service. */
  reply: (location: string) =>
    ['HTTP/1.1 200 OK', 'Cache-Control: max-age=3600', 'ST: roku:ecp', `LOCATION: ${location}`, '\r\n'].join('\r\n'),
  deviceInfo: `<?xml version="1.0" encoding="UTF-8" ?>
<device-info>
  <serial-number>SIM000071824</serial-number>
  <device-id>${deviceId}</device-id>
  <model-number>9000SIM</model-number>
  <user-device-name>Living room</user-device-name>
</device-info>`,
  apps: `<?xml version="1.0" encoding="UTF-8" ?>
<apps>
  <app id="12" type="appl" version="4.2.0">Something else</app>
  <app id="20201" type="appl" version="5.2.1">QOR TV</app>
</apps>`,
};
