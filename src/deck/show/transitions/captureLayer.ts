// A slide as it looks at this moment, builds included: as a copy in the page, or as a picture.
import { withTimeout } from '../../../platform';
import { decodeImage, drawnAt, imageUrlToDataUrl } from '../../render/imageData';

const CAPTURE_WAIT_MS = 900;
// biome-ignore format: reads as a list
const ANIMATED_PROPERTIES = ['opacity', 'translate', 'scale', 'rotate', 'transform', 'clip-path', 'fill-opacity', 'fill', 'stroke', 'filter'];

export function cloneSlideLayer<Root extends Element>(source: Root): Root {
  const copy = source.cloneNode(true) as Root;
  const animated = new Set(
    source.getAnimations({ subtree: true }).map(({ effect }) => (effect as KeyframeEffect).target),
  );
  const copies = copy.querySelectorAll<SVGElement>('*');
  source.querySelectorAll('*').forEach((element, i) => {
    if (!animated.has(element)) return;
    const now = getComputedStyle(element);
    for (const property of ANIMATED_PROPERTIES) copies[i]!.style.setProperty(property, now.getPropertyValue(property));
  });
  copy.removeAttribute('data-slide-layer');
  return copy;
}

const dataUrls = new Map<string, Promise<string | null>>();
function fontDataUrl(url: string): Promise<string | null> {
  if (!dataUrls.has(url)) dataUrls.set(url, imageUrlToDataUrl(url));
  return dataUrls.get(url)!;
}

function covers(unicodeRange: string, text: string): boolean {
  const ranges = Array.from(
    unicodeRange.matchAll(/U\+(\w+)(?:-(\w+))?/gi),
    ([, from, to = from]) => `\\u{${from}}-\\u{${to}}`,
  );
  return !ranges.length || new RegExp(`[${ranges.join('')}]`, 'u').test(text);
}

/** A drawing that is loaded as a picture sees none of the page's fonts, and its text would jump. */
async function embeddedFaces(drawing: SVGElement): Promise<string> {
  const texts = [...drawing.querySelectorAll('text')];
  const rules = [...document.styleSheets]
    .flatMap(({ cssRules }) => [...cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule);
  const faces = rules.map(async ({ style, cssText, parentStyleSheet }) => {
    const family = `"${style.getPropertyValue('font-family').replaceAll('"', '')}"`;
    const written = texts
      .flatMap((text) => (text.getAttribute('font-family')?.includes(family) ? text.textContent : []))
      .join('');
    const address = /url\("(.*?)"\)/.exec(cssText)?.[1];
    if (!written || !address || !covers(style.getPropertyValue('unicode-range'), written)) return '';
    const data = await fontDataUrl(new URL(address, parentStyleSheet?.href ?? location.href).href);
    return data ? cssText.replace(address, data) : '';
  });
  return (await Promise.all(faces)).join('');
}

async function capture(drawing: SVGElement, width: number, height: number): Promise<HTMLCanvasElement> {
  const copy = cloneSlideLayer(drawing);
  copy.setAttribute('width', String(width));
  copy.setAttribute('height', String(height));
  const pictures = [...copy.querySelectorAll('image')].map(async (image) => {
    const [url, ...view] = (image.getAttribute('href') ?? '').split('#');
    image.setAttribute('href', [(await imageUrlToDataUrl(url)) ?? '', ...view].join('#'));
  });
  const [faces] = await Promise.all([embeddedFaces(drawing), ...pictures]);
  const markup = new XMLSerializer().serializeToString(copy).replace(/<\/svg>$/, '');
  return drawnAt(
    await decodeImage(new Blob([markup, '<style>', faces, '</style></svg>'], { type: 'image/svg+xml' })),
    width,
    height,
  );
}

/** Rejects when it takes too long: a slow picture must not hold up the show. */
export const captureLayerImage = (layer: Element, width: number, height: number): Promise<HTMLCanvasElement> =>
  withTimeout(capture(layer.querySelector('svg')!, width, height), CAPTURE_WAIT_MS);
