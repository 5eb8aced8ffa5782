const ENTITIES: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

const decode = (text: string): string =>
  text.replace(/&(?:#(\d+)|#x([\da-f]+)|(\w+));/gi, (whole, decimal?: string, hexadecimal?: string, name?: string) => {
    if (name) return ENTITIES[name] ?? whole;
    const code = decimal ? Number(decimal) : Number.parseInt(hexadecimal!, 16);
    return code <= 0x10ffff ? String.fromCodePoint(code) : whole;
  });

type XmlElement = Readonly<{ text: string; attribute(name: string): string | null }>;

/**
 * The elements of one name that hold nothing but text, in their order. A box's descriptions are lists of such elements;
 * a whole XML reader would weigh more than all of casting.
 */
export const xmlElements = (xml: string, name: string): XmlElement[] =>
  Array.from(
    xml.matchAll(new RegExp(`<${name}(\\s[^<>]*)?>([^<]*)</${name}\\s*>`, 'g')),
    ([, attributes = '', text = '']) => ({
      text: decode(text),
      attribute(wanted) {
        const [, , value] = new RegExp(`\\s${wanted}\\s*=\\s*(["'])(.*?)\\1`, 's').exec(attributes) ?? [];
        return value === undefined ? null : decode(value);
      },
    }),
  );
