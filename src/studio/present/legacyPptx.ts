// The previous writer: no brand, fonts, styles or motion.
import PptxGenJS from 'pptxgenjs';
import {
  createTextMeasurer,
  imageUrlToDataUrl,
  PPTX_MIME,
  patchPptxFontFaces,
  portableFontFace,
  SLIDE_TEMPLATES,
  templateColors,
  templateMasterName,
} from '../../deck';
import { slideExportTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts, saveFile } from '../../platform';
import type { LegacySlide } from '../fromSermon/legacySlides';
import type { StudioPrefs } from '../studioPrefs';
import { at, drawLegacySlide, fittingLook } from './legacyLooks';

interface LegacyRequest {
  slides: readonly LegacySlide[];
  prefs: StudioPrefs;
  emptyBlockedMessage: string;
  resolveImageUrl(id: string): Promise<string>;
  logoUrl: string | null;
}

function defineLegacyMasters(pptx: PptxGenJS, { footerText, showSlideNumber }: StudioPrefs): void {
  for (const { id, fixedTheme } of Object.values(SLIDE_TEMPLATES)) {
    for (const theme of fixedTheme ? [fixedTheme] : (['light', 'dark'] as const)) {
      const { background, footer } = templateColors(id, theme);
      const font = { fontSize: 10, color: footer, fontFace: portableFontFace() };
      const text = footerText.trim();
      pptx.defineSlideMaster({
        title: templateMasterName(id, theme),
        background: { color: background },
        objects: text ? [{ text: { text, options: { ...at([0.4, 5.22, 8.2, 0.28]), ...font, margin: 0 } } }] : [],
        ...(showSlideNumber && { slideNumber: { ...at([9.15, 5.22, 0.5, 0.28]), ...font } }),
      });
    }
  }
}

export async function writeLegacyPptx({ slides, prefs, emptyBlockedMessage, resolveImageUrl, logoUrl }: LegacyRequest) {
  const included = slides.filter((slide) => slide.included);
  if (!included[0]) throw new Error(emptyBlockedMessage);
  const face = portableFontFace();
  const pptx = Object.assign(new PptxGenJS(), {
    layout: 'LAYOUT_16x9',
    theme: { headFontFace: face, bodyFontFace: face },
    title: included[0].heading,
    subject: '',
    author: '',
    company: '',
  });
  defineLegacyMasters(pptx, prefs);
  const { templateId, theme, fontScale } = prefs;
  const logo = await imageUrlToDataUrl(logoUrl);
  const look = { measurer: createTextMeasurer(), colors: templateColors(templateId, theme), fontScale, logo };
  const pictures = new Map<string, string | null>();
  const warnings: string[] = [];
  for (const [index, slide] of included.entries()) {
    const { imageId, notes } = slide;
    if (imageId && !pictures.has(imageId))
      pictures.set(imageId, await imageUrlToDataUrl(await resolveImageUrl(imageId)));
    const picture = pictures.get(imageId ?? '') ?? null;
    if ((imageId && !picture) || (logoUrl && !logo))
      warnings.push(fillTextPlaceholders(pickTexts(slideExportTexts).picture, { slide: index + 1 }));
    const page = pptx.addSlide({ masterName: templateMasterName(templateId, theme) });
    drawLegacySlide(page, fittingLook(slide), { ...look, picture });
    if (prefs.includeNotes && notes.trim()) page.addNotes(notes.trim());
  }
  const written = (await pptx.write({ outputType: 'uint8array' })) as Uint8Array<ArrayBuffer>;
  return { bytes: await patchPptxFontFaces(written), warnings };
}

export async function saveLegacyPptx(request: LegacyRequest & { fileName: string }) {
  const { bytes, warnings } = await writeLegacyPptx(request);
  return {
    save: await saveFile(new Blob([bytes], { type: PPTX_MIME }), request.fileName),
    warnings,
  };
}
