import { splitUrl } from '../../ott/url';

/** With a scheme, or with a dot before its first slash. */
const NAMES_HOST = /:\/\/|^[^/]*\./;

function matches({ scheme, host, port, path }: NonNullable<ReturnType<typeof splitUrl>>, entry: string): boolean {
  if (!NAMES_HOST.test(entry)) return `${scheme}://${host}${path}`.includes(entry);
  const allowed = splitUrl(entry.includes('://') ? entry : `https://${entry}`);
  return (
    allowed !== null &&
    (!entry.includes('://') || allowed.scheme === scheme) &&
    allowed.port === port &&
    `.${host}`.endsWith(`.${allowed.host}`) &&
    path.startsWith(allowed.path)
  );
}

/**
 * Whether a page may be shown beside the configured one. An entry of the list is any part of an address of that one's own
 * site. Elsewhere it has to stand before the query, and one that names a host stands for pages of that host and its
 * subdomains only. An empty entry allows all.
 */
export function isAllowedAddress(url: string, allowed: readonly string[], configured = ''): boolean {
  const address = splitUrl(url);
  const site = splitUrl(configured);
  const isOwnSite =
    address !== null && address.scheme === site?.scheme && address.host === site.host && address.port === site.port;
  return allowed.some(
    (entry) => entry === '' || (isOwnSite && url.includes(entry)) || (address !== null && matches(address, entry)),
  );
}
