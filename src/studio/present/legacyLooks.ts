// The five looks of the previous writer, on a page of 10 by 5.625 inches.
import type PptxGenJS from 'pptxgenjs';
import {
  type FontScale,
  fitTextToBox,
  imageOptions,
  PHOTO_INK,
  portableFontFace,
  readImageSize,
  type TemplateColors,
  type TextMeasurer,
  WHITE,
} from '../../deck';
import { bytesFromBase64 } from '../../platform';
import { type LegacySlide, scaledFontSize } from '../fromSermon/legacySlides';

type Place = readonly [x: number, y: number, w: number, h: number];
export const at = ([x, y, w, h]: Place) => ({ x, y, w, h });
const PAGE: Place = [0, 0, 10, 5.625];
const CENTRED = { align: 'center', valign: 'middle' } as const;
const MOST_LINES: Partial<Record<LegacySlide['visual'], number>> = { hero: 2, cards: 3, flow: 3 };

/** A slide that says more than its look holds is written as plain text, so that no line is missing. */
export function fittingLook(slide: LegacySlide): LegacySlide {
  const { kind, visual, lines, imageId, imagePlacement } = slide;
  const isPlain = visual === 'text' || visual === 'title';
  const most = isPlain && imageId && imagePlacement === 'full' ? 0 : (MOST_LINES[visual] ?? Infinity);
  if (kind === 'title' || lines.length <= most) return slide;
  return { ...slide, visual: 'text', imagePlacement: imagePlacement === 'full' ? 'background' : imagePlacement };
}

interface Drawing {
  measurer: TextMeasurer;
  colors: TemplateColors;
  fontScale: FontScale;
  /** Data URLs. */
  picture: string | null;
  logo: string | null;
}

export function drawLegacySlide(
  page: PptxGenJS.Slide,
  slide: LegacySlide,
  { measurer, colors, fontScale, picture, logo }: Drawing,
): void {
  const { kind, visual, heading, lines, cardLabels = [], imagePlacement = 'right' } = slide;
  const { accent, overlay } = colors;
  const dark = !!picture && imagePlacement !== 'right';
  const isFull = dark && imagePlacement === 'full';
  const hasCards = visual === 'cards' || visual === 'flow';
  const [left, width] = picture && !dark ? [0.5, hasCards ? 7.35 : 6.1] : [0.55, 8.9];
  const [headingInk, bodyInk] = dark ? [PHOTO_INK, PHOTO_INK] : [colors.heading, colors.body];

  const text = (words: string, place: Place, pt: number, color: string, more: PptxGenJS.TextPropsOptions = {}) => {
    const [, , w, h] = place;
    const { bold = false, lineSpacingMultiple = 1, fit = 'shrink' } = more;
    const maxPt = scaledFontSize(pt, fontScale);
    const lineSpacing = 1.2 * lineSpacingMultiple;
    const options = { minPt: 8, maxPt, lineSpacing, bold, role: 'body', safety: 0.94 } as const;
    // PowerPoint shrinks a text only once it is edited.
    const fitted = fit === 'shrink' && fitTextToBox(words.split('\n'), { w: w - 0.2, h: h - 0.1 }, options, measurer);
    const fontSize = fitted ? fitted.fontSize : maxPt;
    page.addText(words || ' ', { ...at(place), fontFace: portableFontFace(), fontSize, color, fit, ...more });
  };
  const solid = (shape: 'rect' | 'ellipse', place: Place, color: string, transparency = 0) =>
    page.addShape(shape, { ...at(place), fill: { color, transparency }, line: { color, transparency } });
  /** Transparencies are on a picture, and without one. */
  const panel = (place: Place, rectRadius: number, fill: [number, number], line: [number, number], lineWidth: number) =>
    page.addShape('roundRect', {
      ...at(place),
      rectRadius,
      fill: { color: dark ? overlay : accent, transparency: fill[dark ? 0 : 1] },
      line: { color: accent, transparency: line[dark ? 0 : 1], width: lineWidth },
    });
  const lookHeading = (x: number) => text(heading, [x, 0.42, width, 0.62], 24, headingInk, { bold: true, margin: 0 });

  function title() {
    text(heading, [0.6, 1.7, 8.8, 1.4], 40, headingInk, { bold: true, ...CENTRED });
    if (lines.length)
      text(lines.join('   ·   '), [0.6, 3.2, 8.8, 0.7], 18, dark ? 'FDE68A' : accent, { align: 'center' });
  }
  function plain() {
    text(heading, [left, isFull ? 4.05 : 0.42, width, 0.62], 24, kind === 'verse' && !dark ? accent : headingInk, {
      bold: true,
    });
    const labelled = lines.map((line, i) => (cardLabels[i] ? `${cardLabels[i]}: ${line}` : line));
    if (lines.length)
      text(labelled.join('\n'), [left, 1.2, width, 3.7], 20, bodyInk, { lineSpacingMultiple: 1.28, valign: 'top' });
  }
  function hero() {
    const [first = '', second] = lines;
    const w = Math.max(5.4, width - 0.3);
    lookHeading(0.55);
    panel([0.7, 1.38, w, 3.55], 0.12, [10, 88], [20, 45], 1.4);
    solid('rect', [0.92, 1.66, 0.08, 2.99], accent);
    text(first, [1.25, 1.83, w - 1.05, second ? 2.05 : 2.6], 32, headingInk, { bold: true, ...CENTRED, margin: 0.12 });
    if (second) text(second, [1.35, 4.01, w - 1.3, 0.62], 15, dark ? 'E2E8F0' : bodyInk, { ...CENTRED, margin: 0.04 });
  }
  function cards() {
    const count = Math.max(1, lines.length);
    const gap = 0.2;
    const w = (width - gap * (count - 1)) / count;
    lookHeading(left);
    for (let i = 0; i < count; i++) {
      const x = left + i * (w + gap);
      panel([x, 1.42, w, 3.5], 0.1, [8, 91], [18, 45], 1.1);
      solid('ellipse', [x + 0.2, 1.64, 0.38, 0.38], accent);
      text(`0${i + 1}`, [x + 0.2, 1.735, 0.38, 0.12], 8.5, WHITE, { bold: true, ...CENTRED, margin: 0, fit: 'none' });
      text(cardLabels[i] ?? '', [x + 0.68, 1.62, w - 0.86, 0.45], 12, dark ? WHITE : headingInk, {
        bold: true,
        valign: 'middle',
        margin: 0.02,
      });
      text(lines[i] ?? '', [x + 0.2, 2.3, w - 0.4, 2.42], count === 3 ? 15 : 18, bodyInk, {
        align: 'left',
        valign: 'top',
        lineSpacingMultiple: 1.14,
        margin: 0.04,
      });
      if (visual === 'flow' && i < count - 1)
        text('›', [x + w + 0.015, 2.9, gap - 0.03, 0.55], 25, accent, {
          bold: true,
          ...CENTRED,
          margin: 0,
          fit: 'none',
        });
    }
  }
  function quote() {
    const [x, w] = [left + 0.18, width - 0.36];
    lookHeading(left);
    panel([x, 1.32, w, 3.68], 0.12, [10, 91], [18, 42], 1.2);
    text('“', [x + 0.22, 1.4, 0.65, 0.72], 50, accent, { bold: true, margin: 0, fit: 'none' });
    text(lines.join('\n\n'), [x + 0.62, 1.9, w - 1.24, 2.68], 21, headingInk, {
      bold: true,
      ...CENTRED,
      lineSpacingMultiple: 1.14,
      margin: 0.08,
    });
  }

  const look = kind === 'title' ? title : { title: plain, text: plain, hero, cards, flow: cards, quote }[visual];
  const image = (data: string, place: Place, sizing: 'cover' | 'contain') => {
    const size = readImageSize(bytesFromBase64(data.split(';base64,')[1] ?? ''));
    page.addImage(imageOptions({ box: at(place), sizing }, { data, size }));
  };
  if (picture) image(picture, dark ? PAGE : hasCards ? [8.12, 1.55, 1.38, 2.45] : [6.85, 0.95, 2.75, 3.55], 'cover');
  if (isFull && (look === plain || look === title)) solid('rect', [0, 3.9, 10, 1.72], overlay, 28);
  else if (dark) solid('rect', PAGE, overlay, isFull ? 30 : 42);
  if (logo) image(logo, [0.28, 0.18, 0.62, 0.62], 'contain');
  look();
}
