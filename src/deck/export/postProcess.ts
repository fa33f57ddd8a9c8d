import { slideExportTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, pickTexts, yieldToPage } from '../../platform';
import { loadMotionLibrary } from '../motion/library/loadLibrary';
import type { MotionLibrary } from '../motion/library/lookup';
import type { SceneMotion } from '../motion/sceneMotion';
import { replaceNamedShape } from './namedShapes';
import { type PackageParts, rewriteParts } from './pptxPackage';
import { fillThemeEastAsianFace, isTexturedLayout, type ShapePatch, tileTextureBackground } from './shapePatches';
import { addSlideMotion } from './slideMotionXml';

export interface ExportPostPlan {
  eaFace: string;
  /** Both for each slide. */
  motion: readonly SceneMotion[];
  patches: readonly ShapePatch[][];
  library?: MotionLibrary;
  warn(text: string): void;
}

/** Adds what the writer can't write. A pass that fails leaves its part as it was, and says so. */
export async function postProcessPptx(
  parts: PackageParts,
  { eaFace, motion, patches, library, warn }: ExportPostPlan,
): Promise<void> {
  const t = pickTexts(slideExportTexts);
  rewriteParts(parts, /^ppt\/theme\/theme\d+\.xml$/, (xml) => fillThemeEastAsianFace(xml, eaFace));
  rewriteParts(parts, /^ppt\/slideLayouts\/[^/]+$/, (xml) => {
    if (!isTexturedLayout(xml)) return xml;
    const tiled = tileTextureBackground(xml);
    if (tiled === xml) warn(t.texture + t.noBackground);
    return tiled;
  });
  const moves = motion.some(({ transition, steps }) => transition || steps.length);
  const effects =
    moves && (library ?? (await loadMotionLibrary().catch((error) => warn(t.library + errorMessage(error)))));
  for (const [index, shapePatches] of patches.entries()) {
    const [slide, plan] = [index + 1, motion[index]];
    const name = `ppt/slides/slide${slide}.xml`;
    const attempt = (failure: string, pass: (xml: string) => string) => {
      try {
        parts.set(name, pass(parts.get(name) as string));
      } catch (error) {
        warn(fillTextPlaceholders(failure, { slide }) + errorMessage(error));
      }
    };
    for (const patch of shapePatches) attempt(t[patch.pass], (xml) => replaceNamedShape(xml, patch.name, patch.edit));
    if (effects && plan)
      attempt(t.motion, (written) => {
        const { xml, dropped } = addSlideMotion(written, plan, effects);
        if (dropped.length) warn(t.dropped + dropped.join(', '));
        return xml;
      });
    await yieldToPage();
  }
}
