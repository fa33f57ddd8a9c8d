/*
 * Tells how wide a line is in inches, measured on a canvas where there is one and estimated
 * otherwise. Widths are kept in em for each family and weight, so one measurement serves all sizes
 * and is scaled by pt / 72 at the end. Which family applies is decided at each call, so the same
 * text may change its width once the bundled font is loaded.
 */
import type { FontRole } from '../scene/sceneNode';
import { SERIF_FACE } from '../scene/tokens';
import {
  BOLD_WIDTH_FACTOR,
  estimateCharWidth,
  FULL_WIDTH_CHAR,
  PROXY_WIDTH_CORRECTIONS,
  tableCharWidth,
} from './charWidths';
import {
  createMeasuringContext,
  isFaceInstalled,
  isMeasureFontLoaded,
  MEASURE_FONT_FAMILY,
  type MeasuringContext,
  NATIVE_FACE,
} from './measureFont';

export interface TextMeasurer {
  /** Of one line, in inches. Widths add up: there is no kerning. */
  width(text: string, pt: number, bold: boolean, face: FontRole): number;
}

export interface TextMeasurerOptions {
  /** null: estimate without a canvas. */
  context?: MeasuringContext | null;
  isInstalled?: (face: string) => boolean;
  isFontReady?: () => boolean;
}

/**
 * Goes by code points, so a character made of a surrogate pair counts once.
 */
function sumOver(text: string, widthOf: (char: string) => number): number {
  let sum = 0;
  for (const char of text) sum += widthOf(char);
  return sum;
}

const ESTIMATING: TextMeasurer = {
  width: (text, pt, bold) => (sumOver(text, estimateCharWidth) * (bold ? BOLD_WIDTH_FACTOR : 1) * pt) / 72,
};

/** Remembers every width; keep one for as long as a deck is open. */
export function createTextMeasurer({
  context = createMeasuringContext(),
  isInstalled,
  isFontReady = isMeasureFontLoaded,
}: TextMeasurerOptions = {}): TextMeasurer {
  if (!context) return ESTIMATING;
  const probe = isInstalled ?? ((face: string) => isFaceInstalled(context, face));
  // Probed once, when the measurer is made; a face that is installed later needs a new measurer.
  const [hasSerif, hasNative] = [probe(SERIF_FACE), probe(NATIVE_FACE)];

  /** Widths in em in one family and weight; without a family, by the table. */
  const ruler = (family: string | null, bold: boolean) => {
    const font = `${bold ? 700 : 400} 100px "${family}", sans-serif`;
    const measure = (text: string): number => {
      if (!family) return sumOver(text, tableCharWidth) * (bold ? BOLD_WIDTH_FACTOR : 1);
      // All rulers share one context, so the font must be set again before each measurement.
      context.font = font;
      context.fontKerning = 'none';
      const em = context.measureText(text).width / 100;
      if (!Number.isFinite(em)) return sumOver(text, tableCharWidth);
      return family === MEASURE_FONT_FAMILY ? em + sumOver(text, (char) => PROXY_WIDTH_CORRECTIONS.get(char) ?? 0) : em;
    };
    // The empty text is known from the start, which ends the recursion for a text of full-width
    // characters only: "가나" is 2 - 0 + 0 = 2 em.
    const known = new Map([['', 0]]);
    const emOf = (text: string): number => {
      let em = known.get(text);
      if (em === undefined) {
        const rest = text.replace(FULL_WIDTH_CHAR, '');
        // Each full-width character taken out counts one em, in bold too, and only the rest is
        // measured: "가나M" is 3 - 1 plus the width of "M".
        em = rest === text ? measure(text) : [...text].length - [...rest].length + emOf(rest);
        known.set(text, em);
      }
      return em;
    };
    return emOf;
  };
  // The names on the left follow the order of the families on the right.
  const [serif, native, proxy, table] = [SERIF_FACE, NATIVE_FACE, MEASURE_FONT_FAMILY, null].map((family) => ({
    regular: ruler(family, false),
    bold: ruler(family, true),
  }));

  const rulersFor = (face: FontRole) => {
    if (face === 'scripture' && hasSerif) return serif!;
    // The installed face goes before the bundled one, also for scripture when the serif face is
    // missing.
    if (hasNative) return native!;
    return isFontReady() ? proxy! : table!;
  };
  return { width: (text, pt, bold, face) => (rulersFor(face)[bold ? 'bold' : 'regular'](text) * pt) / 72 };
}

/** A face at a size, with what measures it. */
export interface MeasuredFont {
  measurer: TextMeasurer;
  pt: number;
  bold: boolean;
  face: FontRole;
}

export const textWidth = (text: string, font: MeasuredFont): number =>
  font.measurer.width(text, font.pt, font.bold, font.face);

/**
 * The scaled measurer asks the given one, so both share its remembered widths.
 */
export const scaledMeasurer = (measurer: TextMeasurer, factor: number): TextMeasurer =>
  factor === 1 ? measurer : { width: (...text) => measurer.width(...text) * factor };
