/** The least contrast in which texts can be read. Large ones have at least so many pixels, usual or bold. */
const LEAST_CONTRAST = { usual: 4.5, large: 3 };
const LARGE_FROM = { usual: 24, bold: 18.66 };

const HIDDEN_TEXTS = '*, ::placeholder { color: transparent !important; transition: none !important }';

/** Runs in the page: what is named or reached wrongly, and the texts in sight with their places and colours. */
function examine() {
  const screen = [...document.querySelectorAll('[aria-modal=true]')].at(-1) ?? document.body;
  const elements = [...screen.querySelectorAll('*')];
  const withParents = (element) => (element ? [element, ...withParents(element.parentElement)] : []);
  const isShown = (element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) && !element.closest('[inert]');
  const describe = (element) => `${element.computedRole} "${element.computedName || element.textContent}"`;

  const isStop = (element) => element.tabIndex >= 0 && isShown(element);
  const isControl = (element) =>
    /^(button|checkbox|link|radio|searchbox|slider|switch|tab|textbox)$/.test(element.computedRole) &&
    isShown(element) &&
    !element.closest('[aria-hidden=true]');
  const nameless = elements.filter(
    (element) => (isStop(element) || isControl(element)) && !element.computedName.trim(),
  );
  const double = elements.filter((element) => isStop(element) && withParents(element.parentElement).some(isStop));

  /** The part of a box that no frame around it cuts off. */
  function partInSight(element, { left, top, right, bottom }) {
    const frames = withParents(element)
      .filter((parent) => getComputedStyle(parent).overflow !== 'visible')
      .map((parent) => parent.getBoundingClientRect());
    const start = (edge, own) => Math.max(0, own, ...frames.map((frame) => frame[edge]));
    const end = (edge, own, last) => Math.min(last, own, ...frames.map((frame) => frame[edge]));
    const [x, y] = [start('left', left), start('top', top)];
    return { x, y, width: end('right', right, innerWidth) - x, height: end('bottom', bottom, innerHeight) - y };
  }
  function read(text, element, box, { color, fontSize, fontWeight }) {
    const part = partInSight(element, box);
    if (part.width < 1 || part.height < 1 || !isShown(element) || element.closest(':disabled, [aria-disabled=true]'))
      return [];
    const top = document.elementFromPoint(part.x + part.width / 2, part.y + part.height / 2);
    if (!top?.contains(element) && !element.contains(top)) return [];
    const opacity = withParents(element).reduce((product, parent) => product * getComputedStyle(parent).opacity, 1);
    const { testid: id } = element.dataset;
    return [{ text, id, part, color, opacity, size: parseFloat(fontSize), isBold: fontWeight >= 700 }];
  }
  const texts = elements.flatMap((element) => {
    if (element.matches('input, textarea')) {
      const style = getComputedStyle(element, element.value ? null : '::placeholder');
      return read(element.value || element.placeholder, element, element.getBoundingClientRect(), style);
    }
    const own = [...element.childNodes].filter((node) => node.nodeType === Node.TEXT_NODE && node.data.trim());
    return own.flatMap((node) => {
      const range = document.createRange();
      range.selectNode(node);
      return read(node.data.trim(), element, range.getBoundingClientRect(), getComputedStyle(element));
    });
  });
  return { nameless: nameless.map(describe), double: double.map(describe), texts };
}

/** Runs in the page: the contrast of each text with what a picture without texts shows in its place. */
async function measure({ picture, texts }) {
  const image = new Image();
  image.src = `data:image/png;base64,${picture}`;
  await image.decode();
  const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d', { willReadFrequently: true });
  canvas.drawImage(image, 0, 0);

  const linear = (value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4);
  const lightness = ([red, green, blue]) =>
    0.2126 * linear(red / 255) + 0.7152 * linear(green / 255) + 0.0722 * linear(blue / 255);
  return texts.map(({ part, opacity, ...text }) => {
    const { data } = canvas.getImageData(part.x, part.y, part.width, part.height);
    const pixels = Array.from({ length: data.length / 4 }, (_, index) => data.slice(index * 4, index * 4 + 3));
    const ground = pixels.sort((one, other) => lightness(one) - lightness(other))[pixels.length >> 1];
    const [red, green, blue, alpha = 1] = text.color.match(/[\d.]+/g).map(Number);
    const cover = alpha * opacity;
    const seen = [red, green, blue].map((value, index) => value * cover + ground[index] * (1 - cover));
    const [dark, light] = [lightness(seen), lightness(ground)].sort((one, other) => one - other);
    return { ...text, ground: `rgb(${ground.join(', ')})`, contrast: (light + 0.05) / (dark + 0.05) };
  });
}

/**
 * What keeps people from using the page who hear it, press keys or see badly, a line each. `given` tells the texts whose
 * colours aren't ours to choose.
 */
export async function findBarriers(page, given = () => false) {
  const { nameless, double, texts } = await page.evaluate(examine);
  const style = await page.addStyleTag({ content: HIDDEN_TEXTS });
  const picture = (await page.screenshot()).toString('base64');
  await style.evaluate((element) => element.remove());
  const unreadable = (await page.evaluate(measure, { picture, texts })).filter((text) => {
    const isLarge = text.size >= (text.isBold ? LARGE_FROM.bold : LARGE_FROM.usual);
    return text.contrast < (isLarge ? LEAST_CONTRAST.large : LEAST_CONTRAST.usual) && !given(text);
  });
  return [
    ...nameless.map((element) => `no name: ${element}`),
    ...double.map((element) => `a stop within another: ${element}`),
    ...unreadable.map(
      ({ text, color, ground, contrast }) => `contrast ${contrast.toFixed(1)}: "${text}", ${color} on ${ground}`,
    ),
  ];
}
