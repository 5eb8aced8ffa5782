export type IpnButton = {
  label: string;
  /** "REDIRECT" or "NOOP", in any letter case. */
  action: string;
  attributes?: Partial<Record<'key1' | 'key2' | 'key3', string>>;
};

/** An in-product notification as it arrives over the push channel. It is remote: each part can be missing. */
export type IpnPayload = Readonly<{
  notification?: {
    ipnMessageType?: string;
    clientTemplateType?: string;
    ipnTitle?: { short?: string };
    ipnMessageBody?: { short?: string };
    ipnFormTitle?: string;
    applicationContext?: string;
    devicePlatformModel?: string;
    buttons?: IpnButton[];
  };
  information?: { ipnActivityTypeVersion?: string; acmCampaignId?: string; [more: string]: unknown };
  customer?: Record<string, unknown>;
}>;
