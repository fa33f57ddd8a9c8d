import { toNfc } from '../../platform';
import type { NodeIds } from '../scene/primitives';
import type { Box, FontRole, NodeRole, TextNode, VerticalAlign } from '../scene/sceneNode';
import { SERIF_FACE, SERIF_FIT_DIVISOR, type TypeStep, typeStepRange } from '../scene/tokens';
import { emphasisSpans } from '../text/emphasis';
import { type FitResult, fitTextToBox } from '../text/fit';
import { hangOfLines, listIndent, mayBeList } from '../text/listMarks';
import { type MeasuredFont, textWidth } from '../text/textMeasurer';
import { markNumberedLines, verseHangWidth, verseNumberDigits, verseNumberSpans } from '../text/verseNumbers';
import type { TextContext } from './layoutContext';

/** How a text is to be set, wherever it stands and whatever it says. */
export interface TextStyle {
  step: TypeStep;
  role: NodeRole;
  color: string;
  fontRole?: FontRole;
  bold?: boolean;
  align?: 'left' | 'center' | 'right';
  valign?: VerticalAlign;
  maxLines?: number;
  /** Lowers the step's smallest size, but never raises it. */
  minPt?: number;
  /** Caps the step's largest size. */
  maxPt?: number;
  /** Replaces the step's largest size. */
  stretchPt?: number;
  /** Its siblings have this size too. */
  keepsSize?: boolean;
  /** No fitting: each paragraph is one line of this size. */
  fixedPt?: number;
  lineSpacing?: number;
  editable?: boolean;
  emphasis?: readonly string[];
  emphasisColor?: string;
  /** The colour of the numbers that paragraphs begin with. */
  verseNumbers?: string;
}

export interface TextRequest extends TextStyle {
  box: Box;
  paragraphs: readonly string[];
}

/** These are meant to fill their box to the edge, or beyond. */
const MAY_PROTRUDE: readonly NodeRole[] = ['number', 'decor', 'chrome'];

export const defaultFontRole = (role: NodeRole): FontRole => (role === 'heading' || role === 'number' ? 'heading' : 'body');

function sizeRange(ctx: TextContext, { step, minPt, maxPt, stretchPt }: TextStyle) {
  const [low, high] = typeStepRange(ctx.theme, step, ctx.fontScale, ctx.compact);
  const floor = Math.min(low, minPt ?? low);
  return { minPt: floor, maxPt: Math.max(floor, stretchPt ?? Math.min(high, maxPt ?? high)) };
}

function setAtFixedSize(paragraphs: string[], { box, role }: TextRequest, font: MeasuredFont): FitResult {
  const overflow = !MAY_PROTRUDE.includes(role) && paragraphs.some((line) => textWidth(line, font) > box.w);
  return { fontSize: font.pt, lines: [...paragraphs], overflow, starts: paragraphs.map((_, i) => i), wordBreak: false };
}

/** Fits a text into its box. A blank text makes no element. */
export function buildTextNode(ctx: TextContext, ids: NodeIds, request: TextRequest): TextNode | undefined {
  if (!request.paragraphs.some((paragraph) => paragraph.trim())) return undefined;
  const { theme, measurer } = ctx;
  const { box, role, color, fixedPt, verseNumbers, bold = false, align = 'left', valign = 'top', editable = false } = request;
  // Text from a Mac can spell Hangul in single letters, each of which would count as a syllable.
  const paragraphs = request.paragraphs.flatMap((paragraph) => toNfc(paragraph).split('\n'));
  const wantedRole = request.fontRole ?? defaultFontRole(role);
  const fontRole = wantedRole === 'scripture' && !theme.fonts.scriptureFace ? 'body' : wantedRole;
  const fontFace = { scripture: theme.fonts.scriptureFace, heading: theme.style.headingFace, body: undefined }[fontRole];
  const lineSpacing = request.lineSpacing ?? theme.lineSpacing[fontRole === 'heading' ? 'heading' : 'body'];
  const fontAt = (pt: number): MeasuredFont => ({ measurer, pt, bold, face: fontRole });
  const digits = verseNumbers && !fixedPt && align === 'left' ? verseNumberDigits(paragraphs) : 0;
  const hangFor = (pt: number) => verseHangWidth(fontAt(pt), digits);
  const isList = mayBeList(role, align === 'left') && !digits && !fixedPt;
  const indentFor = (paragraph: string, pt: number) => (isList ? listIndent(paragraph, fontAt(pt)) : 0);
  const safety = theme.fitSafety / (fontFace === SERIF_FACE ? SERIF_FIT_DIVISOR : 1);
  const { minPt, maxPt } = sizeRange(ctx, request);
  const options = {
    minPt,
    maxPt,
    lineSpacing,
    bold,
    role: fontRole,
    safety,
    maxLines: request.maxLines,
    balance: align === 'center',
    isTitle: role === 'heading',
    hangFor,
    indentFor,
    keepsSize: request.keepsSize,
  };
  const { fontSize, lines, overflow, starts, wordBreak } = fixedPt
    ? setAtFixedSize(paragraphs, request, fontAt(fixedPt))
    : fitTextToBox(paragraphs, box, options, measurer);

  const node: TextNode = {
    id: ids(),
    kind: 'text',
    box,
    role,
    editable,
    collide: true,
    paragraphs,
    lines,
    fontSize,
    fontRole,
    bold,
    color,
    align,
    valign,
    lineSpacing,
    overflow,
  };
  const phrases = request.emphasis?.map((phrase) => toNfc(phrase));
  const spans = verseNumbers ? verseNumberSpans(lines, starts, verseNumbers) : phrases && request.emphasisColor && emphasisSpans(lines, phrases, request.emphasisColor);
  if (wordBreak) node.wordBreak = true;
  if (spans) node.spans = spans;
  if (digits)
    node.verse = {
      hang: Math.round(hangFor(fontSize) * 1000) / 1000,
      digits,
      rows: markNumberedLines(lines.length, starts, paragraphs),
    };
  const indents = paragraphs.map((paragraph) => indentFor(paragraph, fontSize));
  const hang = hangOfLines(lines.length, starts, indents);
  if (hang) node.hang = hang;
  if (fontFace) node.fontFace = fontFace;
  return node;
}
