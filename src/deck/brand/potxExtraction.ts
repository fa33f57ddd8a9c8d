/** What a PowerPoint file says about its look: the first master and that master's theme. */
import { readImageSize } from '../scene/imageSize';
import { noteExternalLink, type PackageReader, type Relationships, readRelationships } from './packageParts';
import { POTX_LIMITS, refuse } from './potxError';
import { childAt, descendants, parseXmlTree, type XmlElement } from './xmlTree';

type Picture = Uint8Array<ArrayBuffer>;

export interface PotxExtraction {
  /** By slot: "dk1", "lt1", "accent1" … */
  colors: Map<string, string>;
  /** The theme's faces, those for Korean first. */
  fonts: string[];
  background: { color?: string; image?: Picture };
  logoCandidate?: Picture;
  ignored: string[];
}

interface Master {
  root: XmlElement;
  theme: XmlElement;
  colors: Map<string, string>;
  ignored: string[];
  picture(id: string | undefined): Promise<Picture | undefined>;
}

const SLOT_ALIASES = new Map(Object.entries({ bg1: 'lt1', bg2: 'lt2', tx1: 'dk1', tx2: 'dk2' }));
/** In EMU. */
const WIDE_SLIDE: Size = { width: 12_192_000, height: 6_858_000 };
const LOGO_MAX_SHARE = 0.06;
const COVER_SIDE = 0.95;
/** What runs along half an edge is a strip. A church's name in letters may be as wide, but stands free. */
const STRIP_SIDE = 0.5;
const AT_EDGE = 0.01;

const hexOf = (element: XmlElement | undefined, attribute: string): string | undefined =>
  /^[0-9a-f]{6}$/i.exec(element?.attrs.get(attribute) ?? '')?.[0].toUpperCase();

interface Size {
  width: number;
  height: number;
}

function sizeOf(element: XmlElement | undefined): Size | undefined {
  const [width, height] = [Number(element?.attrs.get('cx')), Number(element?.attrs.get('cy'))];
  return width > 0 && height > 0 && Number.isFinite(width * height) ? { width, height } : undefined;
}

export function isAcceptableImage(bytes: Uint8Array): boolean {
  const isPngOrJpeg = bytes[0] === 0x89 || (bytes[0] === 0xff && bytes[2] === 0xff);
  const size = isPngOrJpeg && bytes.length >= 24 && bytes.length <= POTX_LIMITS.imageBytes && readImageSize(bytes);
  return (
    !!size &&
    Math.max(size.width, size.height) <= POTX_LIMITS.imageSide &&
    size.width * size.height <= POTX_LIMITS.imagePixels
  );
}

function themeColors(theme: XmlElement): Map<string, string> {
  const slots = descendants(theme, 'clrScheme')[0]?.children ?? [];
  return new Map(
    slots.flatMap((slot) => {
      const color = hexOf(childAt(slot, 'srgbClr'), 'val') ?? hexOf(childAt(slot, 'sysClr'), 'lastClr');
      return color ? [[slot.name, color] as const] : [];
    }),
  );
}

function themeFonts(theme: XmlElement): string[] {
  const [scheme] = descendants(theme, 'fontScheme');
  const groups = [childAt(scheme, 'majorFont'), childAt(scheme, 'minorFont')];
  const hangul = (group?: XmlElement) =>
    group?.children.find(({ name, attrs }) => name === 'font' && attrs.get('script') === 'Hang');
  const faces = [
    ...groups.map((group) => childAt(group, 'ea')),
    ...groups.map(hangul),
    ...groups.map((group) => childAt(group, 'latin')),
  ];
  return faces.flatMap((face) => face?.attrs.get('typeface')?.trim() || []);
}

function plainColor({ root, colors, ignored }: Master, element: XmlElement | undefined): string | undefined {
  if (element?.children.length) return void ignored.push('bgColorTransform');
  if (element?.name === 'srgbClr') return hexOf(element, 'val');
  const name = (element?.name === 'schemeClr' && element.attrs.get('val')) || '';
  const slot = (SLOT_ALIASES.has(name) && childAt(root, 'clrMap')?.attrs.get(name)) || name;
  return colors.get(SLOT_ALIASES.get(slot) ?? slot);
}

async function backgroundOf(master: Master): Promise<PotxExtraction['background']> {
  const { root, theme, ignored } = master;
  const [own, reference] = [childAt(root, 'cSld', 'bg', 'bgPr'), childAt(root, 'cSld', 'bg', 'bgRef')];
  if (reference && !own) {
    const isPlain =
      reference.attrs.get('idx') === '1001' &&
      descendants(theme, 'bgFillStyleLst')[0]?.children[0]?.name === 'solidFill';
    const element = isPlain ? reference.children[0] : undefined;
    const color = plainColor(master, element);
    if (!color && !element?.children.length) ignored.push('themeBackgroundRef');
    return { color };
  }
  const blip = childAt(own, 'blipFill', 'blip');
  if (blip?.attrs.has('link')) noteExternalLink(ignored);
  if (childAt(own, 'gradFill')) ignored.push('gradientBg');
  if (childAt(own, 'pattFill')) ignored.push('patternBg');
  return {
    color: plainColor(master, childAt(own, 'solidFill')?.children[0]),
    image: await master.picture(blip?.attrs.get('embed')),
  };
}

type PlacedPicture = Size & { id: string; x: number; y: number };

/** Those among these shapes that show a picture, from back to front. */
const picturesOf = (shapes: readonly XmlElement[]): PlacedPicture[] =>
  shapes.flatMap((shape) => {
    const blip = descendants(shape, 'blip').find(({ attrs }) => attrs.has('embed'));
    const id = blip?.attrs.get('embed');
    const size = sizeOf(descendants(shape, 'ext').find(({ attrs }) => attrs.has('cx') && attrs.has('cy')));
    const place = descendants(shape, 'off')[0]?.attrs;
    return id && size ? { id, ...size, x: Number(place?.get('x')) || 0, y: Number(place?.get('y')) || 0 } : [];
  });

/** Whether something from `start` on, of this length, begins or ends where the slide does. */
const isAtEdge = (start: number, length: number, side: number) =>
  start <= AT_EDGE * side || start + length >= (1 - AT_EDGE) * side;

function isStrip({ x, y, width, height }: PlacedPicture, slide: Size): boolean {
  const [w, h] = [width / slide.width, height / slide.height];
  return (
    Math.max(w, h) >= COVER_SIDE ||
    (w >= STRIP_SIDE && isAtEdge(y, height, slide.height)) ||
    (h >= STRIP_SIDE && isAtEdge(x, width, slide.width))
  );
}

const isCover = ({ width, height }: Size, slide: Size) =>
  width >= COVER_SIDE * slide.width && height >= COVER_SIDE * slide.height;

/** A picture that covers the whole slide, drawn or as the fill of a shape. */
async function coverOf(master: Master, slide: Size): Promise<Picture | undefined> {
  const shapes = childAt(master.root, 'cSld', 'spTree')?.children ?? [];
  const cover = picturesOf(shapes.filter(({ name }) => name === 'pic' || name === 'sp')).find((picture) =>
    isCover(picture, slide),
  );
  return cover && master.picture(cover.id);
}

/** The first small picture on the master. That there are others is noted. */
async function logoOf(master: Master, slide: Size): Promise<Picture | undefined> {
  const pictures = picturesOf(descendants(childAt(master.root, 'cSld', 'spTree'), 'pic'));
  // A file may show one huge picture thousands of times.
  const tried = new Set(pictures.filter((picture) => isCover(picture, slide)).map(({ id }) => id));
  let logo: Picture | undefined;
  for (const picture of pictures) {
    const isSmall = picture.width * picture.height <= LOGO_MAX_SHARE * slide.width * slide.height;
    if (logo || !isSmall || isStrip(picture, slide) || tried.has(picture.id)) continue;
    tried.add(picture.id);
    logo = await master.picture(picture.id);
  }
  if (pictures.some(({ id }) => !tried.has(id))) master.ignored.push('otherPicture');
  return logo;
}

const targetOfType = (relationships: Relationships | undefined, type: string) =>
  [...(relationships?.values() ?? [])].find((link) => link.type.endsWith(type) && link.target)?.target;

export async function extractPotxTheme(parts: PackageReader): Promise<PotxExtraction> {
  const ignored: string[] = [];
  const firstPart = async (...names: (string | null | undefined)[]) => {
    for (const name of names) {
      const text = name ? await parts.text(name) : null;
      if (name && text !== null) return { name, root: parseXmlTree(text) };
    }
    return undefined;
  };
  if (/macroEnabled/i.test((await parts.text('[Content_Types].xml')) ?? '')) refuse('macro');

  const presentation = (await firstPart('ppt/presentation.xml'))?.root;
  const ofPresentation = await readRelationships(parts, 'ppt/presentation.xml', ignored);
  // The order of the relationships is arbitrary; only this list tells which master is the first.
  const listed = ofPresentation.get(childAt(presentation, 'sldMasterIdLst', 'sldMasterId')?.attrs.get('id') ?? '');
  const masterPart = await firstPart(
    listed?.target,
    targetOfType(ofPresentation, '/slideMaster'),
    'ppt/slideMasters/slideMaster1.xml',
  );
  const ofMaster = masterPart && (await readRelationships(parts, masterPart.name, ignored));
  const theme = (await firstPart(targetOfType(ofMaster, '/theme'), 'ppt/theme/theme1.xml'))?.root ?? refuse('no_theme');
  const found = { colors: themeColors(theme), fonts: themeFonts(theme), ignored };
  if (!masterPart) return { ...found, background: {} };

  const picture = async (id: string | undefined) => {
    if (!id) return undefined;
    const target = ofMaster?.get(id)?.target;
    const bytes = target && (await parts.bytes(target));
    return bytes && isAcceptableImage(bytes) ? bytes : void ignored.push('unsupportedImage');
  };
  const master = { root: masterPart.root, theme, colors: found.colors, ignored, picture };
  const slide = sizeOf(childAt(presentation, 'sldSz')) ?? WIDE_SLIDE;
  const cover = await coverOf(master, slide);
  return {
    ...found,
    background: cover ? { image: cover } : await backgroundOf(master),
    logoCandidate: await logoOf(master, slide),
  };
}
