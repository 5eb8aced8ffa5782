type CookieWindow = { document: { cookie: string } };

let current: CookieWindow | undefined;

/** The window whose cookies are read. A device has none, so that a fake one stands in. */
export const Browser = {
  getWindow: (): CookieWindow => current ?? Browser.resetFakeWindow(),
  setWindow(window: CookieWindow): void {
    current = window;
  },
  resetFakeWindow(): CookieWindow {
    current = { document: fakeDocument() };
    return current;
  },
};

const pieces = () => Browser.getWindow().document.cookie.split(';');

export const Cookies = {
  /** Whole, also where it holds a "=": tokens often end in some. */
  get: (name: string): string | undefined =>
    pieces()
      .map((piece) => piece.trimStart())
      .reverse()
      .find((piece) => piece.startsWith(`${name}=`))
      ?.slice(name.length + 1),
  set(name: string, value: string): void {
    Browser.getWindow().document.cookie = `${name}=${value}`;
  },
  remove(name: string): void {
    Browser.getWindow().document.cookie = `${name}=; max-age=0`;
  },
  getAllKeys: (): string[] => Object.keys(Cookies.getAllCookies()),
  getAllCookies(keyFilter = ''): Record<string, string | undefined> {
    const pairs = pieces().map((piece) => piece.split('=') as [string, string?]);
    return Object.fromEntries(
      pairs.filter(([key]) => key.trim() && key.includes(keyFilter)).map(([key, value]) => [key.trim(), value]),
    );
  },
};

/** As in a browser, writing a cookie adds it to the others. */
function fakeDocument(): CookieWindow['document'] {
  const pairs = new Map<string, string>();
  return {
    get cookie() {
      return [...pairs.values()].join('; ');
    },
    set cookie(text) {
      const [pair = '', ...attributes] = text.split(';');
      const [name = ''] = pair.split('=');
      if (attributes.includes(' max-age=0')) pairs.delete(name);
      else pairs.set(name, pair);
    },
  };
}
