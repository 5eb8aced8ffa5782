const HIDDEN = '•••';

/** Names such as "userToken" and "x-zel-signature", and "pin" where it is a word: "hashedPIN", not "shopping". */
const isSecret = (name: string) =>
  /token|oauth|kpz|passw|secret|credential|authori|signature|cookie/i.test(name) ||
  /(^|[^a-z])pin([^a-z]|$)|P(in|IN)([^a-z]|$)/.test(name);

/** The same data with every secret hidden: members with such a name, and all of it when its own name is one. */
export function masked(value: unknown, name = ''): unknown {
  if (value === null || value === undefined || typeof value === 'boolean') return value;
  if (Array.isArray(value)) return value.map((item) => masked(item, name));
  if (typeof value === 'object') {
    return Object.fromEntries(
      Object.entries(value).map(([key, item]) => [key, masked(item, isSecret(name) ? name : key)]),
    );
  }
  return isSecret(name) ? HIDDEN : value;
}

function maskedFields(text: string): string {
  const fields = new URLSearchParams(text);
  for (const name of fields.keys()) if (isSecret(name)) fields.set(name, HIDDEN);
  return decodeURIComponent(fields.toString());
}

export function maskedUrl(url: string): string {
  const [path = '', query] = url.split('?', 2);
  return query === undefined ? path : `${path}?${maskedFields(query)}`;
}

/** A request's body: JSON, or the fields of a form. */
export function maskedBody(body: unknown): unknown {
  if (typeof body !== 'string') return body;
  try {
    return masked(JSON.parse(body));
  } catch {
    return body.includes('=') ? maskedFields(body) : body;
  }
}
