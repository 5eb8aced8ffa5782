/** A form of stream that the device can play. */
export type DeviceCapability = Readonly<Record<'transport' | 'vcodec' | 'acodec' | 'container', string>>;

export const audioFormatTypes = { AAC: 'AAC', EAC3: 'EAC3' } as const;

const capability = (transport: string, container: string): DeviceCapability => ({
  transport,
  vcodec: 'H264',
  acodec: audioFormatTypes.AAC,
  container,
});

export const VideoDeviceCapabilities = {
  CBR: capability('PDL', 'TS'),
  DASH: capability('DASH', 'ISOBMFF'),
  HSS: capability('HSS', 'PIFF'),
  NONE_HLS: capability('HLS', 'TS'),
  NONE_HLS_ISOBMFF: capability('HLS', 'ISOBMFF'),
  MP4: capability('PDL', 'MP4'),
};
