import PptxGenJS from 'pptxgenjs';
import { slideExportTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts, yieldToPage } from '../../platform';
import { BRAND_BACKGROUND_IMAGE_ID, DARK_LOGO_IMAGE_ID, LOGO_IMAGE_ID } from '../compose/deckContext';
import { paperTextureDataUrl } from '../compose/decor/paperTexture';
import { portableFontFace } from '../model/deckFonts';
import type { SlideScene } from '../model/slideScene';
import { SLIDE_SIZES } from '../model/slideSpec';
import type { MotionLibrary } from '../motion/library/lookup';
import type { LegacyMotionPrefs } from '../motion/motionDefaults';
import { buildDeckMotionPlan } from '../motion/motionPlan';
import type { SceneMotion } from '../motion/sceneMotion';
import type { ResolveImageUrl } from '../render/imageData';
import type { ImageNode } from '../scene/sceneNode';
import { type FontKinds, patchFontFaces } from './fontPatch';
import { pptxShapeNamer } from './namedShapes';
import { repairPackage } from './packageRepair';
import { PictureShelf } from './pictures';
import { postProcessPptx } from './postProcess';
import { escapeXml, packPackage, unpackParts } from './pptxPackage';
import { writeNode } from './sceneShapes';
import type { ShapePatch } from './shapePatches';

export interface DeckBuildOptions {
  scenes: readonly SlideScene[];
  /** One for each scene; when absent, the older preferences decide. */
  motion?: readonly SceneMotion[];
  prefs: LegacyMotionPrefs & { includeNotes?: boolean };
  emptyBlockedMessage: string;
  resolveImageUrl: ResolveImageUrl;
  logoUrl?: string | null;
  logoDarkUrl?: string | null;
  brandBgUrl?: string | null;
  fontFace?: string;
  fontKinds?: FontKinds;
  company?: string;
  motionLibrary?: MotionLibrary;
  /** Told of everything that the file lacks. */
  onWarning?(text: string): void;
}

/** A slide on the master of its background, which is defined when first needed. */
function slideAdder(pptx: PptxGenJS) {
  const defined = new Set<string>();
  return ({ background, texture }: SlideScene): PptxGenJS.Slide => {
    const title = texture
      ? `HV_BG_${background.toUpperCase()}_HANJI${texture.strength === 'medium' ? 'M' : 'S'}`
      : `HV_BG_${background}`;
    if (!defined.has(title))
      pptx.defineSlideMaster({
        title,
        background: texture
          ? { data: paperTextureDataUrl(background, texture.strength).slice('data:'.length) }
          : { color: background },
      });
    defined.add(title);
    return pptx.addSlide({ masterName: title });
  };
}

function pictureFinder(shelf: PictureShelf, { logoUrl, logoDarkUrl, brandBgUrl, resolveImageUrl }: DeckBuildOptions) {
  const urls = new Map([
    [LOGO_IMAGE_ID, logoUrl],
    [DARK_LOGO_IMAGE_ID, logoDarkUrl],
    [BRAND_BACKGROUND_IMAGE_ID, brandBgUrl],
  ]);
  return async ({ src, imageId }: ImageNode) => {
    if (!src && !urls.has(imageId)) urls.set(imageId, await resolveImageUrl(imageId));
    const url = src || urls.get(imageId);
    return url ? shelf.take(url) : null;
  };
}

/** The file as the writer library alone makes it, and what is left to do on it. */
export async function writeScenes(options: DeckBuildOptions, deckFace: string, warn: (text: string) => void) {
  const { scenes, prefs, company = '' } = options;
  if (!scenes[0]) throw new Error(options.emptyBlockedMessage);
  const pptx = Object.assign(new PptxGenJS(), {
    layout: SLIDE_SIZES[scenes[0].size].pptxLayout,
    theme: { headFontFace: deckFace, bodyFontFace: deckFace },
    // Left alone, all four carry the library's name.
    company: escapeXml(company.trim().slice(0, 40).toWellFormed()),
    title: scenes[0].title ?? '',
    subject: '',
    author: '',
  });
  const shelf = new PictureShelf();
  const [addSlide, findPicture] = [slideAdder(pptx), pictureFinder(shelf, options)];
  const patches: ShapePatch[][] = [];
  for (const scene of scenes) {
    const [slide, nameOf] = [addSlide(scene), pptxShapeNamer()];
    const left: ShapePatch[] = [];
    for (const node of scene.nodes) {
      const picture = node.kind === 'image' ? await findPicture(node) : undefined;
      if (picture === null)
        warn(fillTextPlaceholders(pickTexts(slideExportTexts).picture, { slide: patches.length + 1 }));
      else left.push(...writeNode(slide, node, { name: nameOf(node.key), deckFace, picture }));
    }
    if (prefs.includeNotes && scene.notes.trim()) slide.addNotes(scene.notes.trim());
    patches.push(left);
  }
  return { written: (await pptx.write({ outputType: 'uint8array' })) as Uint8Array, patches, shelf };
}

export async function writeDeck(options: DeckBuildOptions): Promise<Uint8Array<ArrayBuffer>> {
  const { scenes, prefs, fontFace = portableFontFace() } = options;
  const warn = (text: string) => {
    console.warn('[pptStudio]', text);
    options.onWarning?.(text);
  };
  const { written, patches, shelf } = await writeScenes(options, fontFace, warn);
  const parts = unpackParts(written);
  // Not guarded like the later passes: without these two the file would be broken.
  repairPackage(parts);
  shelf.putInto(parts);
  await yieldToPage();
  patchFontFaces(parts, options.fontKinds);
  const motion =
    options.motion ??
    buildDeckMotionPlan(
      scenes,
      scenes.map(({ slideId, transition }) => ({ id: slideId, transition })),
      undefined,
      undefined,
      prefs,
    );
  await postProcessPptx(parts, { eaFace: fontFace, motion, patches, library: options.motionLibrary, warn });
  return packPackage(parts);
}
