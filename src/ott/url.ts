export type UrlParts = {
  /** In lower case, as the host. */
  scheme: string;
  host: string;
  port: number | null;
  /** With its leading slash; a web address has at least that. */
  path: string;
  /** Without its "?". */
  query: string;
  /** Without its "#". */
  fragment: string;
};

const URL_FORM = /^([a-z][a-z\d+.-]*):\/\/([^/?#]*)([^?#]*)(?:\?([^#]*))?(?:#([^]*))?$/i;
const AUTHORITY = /^([a-z\d._-]+|\[[\da-f:.]+\])(?::(\d{1,5}))?$/i;

/**
 * Takes an absolute URL apart, or gives null. React Native's own `URL` can be made to name a wrong host. This one
 * refuses every host that two programs could read differently: user information, backslashes, blanks and escapes.
 */
export function splitUrl(url: string): UrlParts | null {
  const [, scheme = '', authority = '', path = '', query = '', fragment = ''] = URL_FORM.exec(url) ?? [];
  const isWeb = /^https?$/i.test(scheme);
  const [, host = '', port] = AUTHORITY.exec(authority) ?? [];
  if (!scheme || (!host && (isWeb || authority))) return null;
  return {
    scheme: scheme.toLowerCase(),
    host: host.toLowerCase(),
    port: port ? Number(port) : null,
    path: path || (isWeb ? '/' : ''),
    query,
    fragment,
  };
}

/**
 * A URL in the three parts that relays and signatures need: the host with its port, and all that follows it, without
 * the leading slash. The scheme may be missing, and is empty then.
 */
export function getUrlParts(url: string): { protocol: string; host: string; path: string } | undefined {
  const absolute = splitUrl(url);
  const parts = absolute ?? splitUrl(`https://${url}`);
  if (!parts) return undefined;
  const { host, port, path, query, fragment } = parts;
  return {
    protocol: absolute ? absolute.scheme : '',
    host: port === null ? host : `${host}:${port}`,
    path: `${path}${query && `?${query}`}${fragment && `#${fragment}`}`.slice(1),
  };
}

export const Url = {
  getDomain: (url: string) => splitUrl(url)?.host,
  /** The domain that a site registers: of "www.shop.co.uk" the last three names, of "www.shop.de" the last two. */
  getRootDomain: (url: string) => /[^.]+\.((com?|org|net|gov|ac)\.)?[^.]+$/.exec(splitUrl(url)?.host ?? '')?.[0],
};
