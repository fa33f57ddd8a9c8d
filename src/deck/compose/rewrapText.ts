// Sets the lines of a text again after the user changed its style or its face.
import { deckFontById, FONT_ROLES, fontFactorForFace, registerCustomFace } from '../model/deckFonts';
import type { ElementStyle } from '../model/elementStyle';
import { ownEntry, present, roundTo } from '../model/fields';
import { type SceneNode, type TextNode, type TextRun, textBlockHeight } from '../scene/sceneNode';
import { SERIF_FACE, SERIF_FIT_DIVISOR } from '../scene/tokens';
import { fitTextToBox } from '../text/fit';
import { hangOfLines, listIndent, mayBeList } from '../text/listMarks';
import { isStartAligned } from '../text/textLines';
import { type MeasuredFont, scaledMeasurer, textWidth } from '../text/textMeasurer';
import { markNumberedLines, parseVerseParagraph, verseHangWidth } from '../text/verseNumbers';
import { settleLines, wrapTextLines } from '../text/wrap';
import type { DeckContext } from './deckContext';

export type StyleContext = Pick<DeckContext, 'theme' | 'measurer' | 'deckFonts'>;

const LIST_MARKER = /^\s*(\(\d{1,3}\)|\d{1,3}[.)]|[①-⑳]|[가-힣][.)]|[•·\-–*])/;

/** As the user chose it. */
export function hangIndentWidth(
  paragraph: string,
  indent: NonNullable<ElementStyle['hangIndent']>,
  font: MeasuredFont,
): number {
  if (indent !== 'auto') return indent * textWidth('가', font);
  const marker = LIST_MARKER.exec(paragraph)?.[1];
  return marker ? textWidth(marker, font) + textWidth(' ', font) : 0;
}

/** Carries the looks of runs over to other lines of the same letters; nothing when the letters differ. */
export function redistributeSpans(spans: readonly TextRun[][], lines: readonly string[]): TextRun[][] | undefined {
  const letters = spans
    .flat()
    .flatMap(({ text, color, sup, bold, pad }) =>
      (text.match(/\S/gu) ?? []).map((letter) => ({ letter, look: JSON.stringify({ color, sup, bold, pad }) })),
    );
  if (letters.map(({ letter }) => letter).join('') !== lines.join('').replace(/\s/g, '')) return undefined;
  let next = 0;
  return lines.map((line) => {
    const runs: { text: string; look: string }[] = [];
    const pieces = line.match(/\s+|\S/gu) ?? [''];
    pieces.forEach((text, i) => {
      const last = runs.at(-1);
      const isInsideRun = last && i < pieces.length - 1 && last.look === letters[next]?.look;
      const look = text.trim() ? letters[next++]!.look : isInsideRun ? last.look : '{}';
      if (last?.look === look) last.text += text;
      else runs.push({ text, look });
    });
    return runs.map(({ text, look }) => ({ text, ...JSON.parse(look) }));
  });
}

function wrapParagraph(
  text: string,
  [width, laterWidth]: [first: number, later: number],
  font: MeasuredFont,
  centred: boolean,
) {
  const whole = wrapTextLines(text, width, font, { mode: 'keepAll', laterWidth });
  const { lines, split } = whole.tooWide ? wrapTextLines(text, width, font, { mode: 'particle', laterWidth }) : whole;
  if (split || text.includes('\n')) return { lines, split };
  return {
    lines: settleLines(lines, width, font, { laterWidth, even: centred }),
    split,
  };
}

function widthFactor({ fontFace }: TextNode, { deckFonts }: StyleContext): number {
  const choice = FONT_ROLES.map((role) => deckFonts?.[role]).find((font) => font && font.face === fontFace);
  return choice?.factor ?? (fontFace === SERIF_FACE ? SERIF_FIT_DIVISOR : 1);
}

/** Gives how far the further lines of a paragraph stand in where nobody chose it. */
const indentsOwn = ({ role, align, verse }: TextNode) =>
  mayBeList(role, isStartAligned(align)) && !verse ? listIndent : () => 0;

const withoutLineMarks = ({ spans, wordBreak, hang, verse, ...node }: TextNode): TextNode => node;

/** The size stays as the user chose it: what no longer fits is flagged, not shrunk. */
export function rewrapTextNode(
  node: TextNode,
  ctx: StyleContext,
  { face, hangIndent }: { face?: string; hangIndent?: ElementStyle['hangIndent'] } = {},
): TextNode {
  const font = { measurer: ctx.measurer, pt: node.fontSize, bold: node.bold, face: node.fontRole };
  const width = (node.box.w * ctx.theme.fitSafety) / (face ? fontFactorForFace(face) : widthFactor(node, ctx));
  const beside = (indent: number) => Math.max(width - indent, 0.3 * width);
  const verseHang = verseHangWidth(font, node.verse?.digits ?? 0);
  const result = { ...withoutLineMarks(node), lines: [] as string[] };
  const indentOf = indentsOwn(node);
  const [starts, indents] = [[] as number[], [] as number[]];
  for (const paragraph of node.paragraphs) {
    const verse = node.verse && parseVerseParagraph(paragraph);
    const indent =
      hangIndent !== undefined && !node.verse
        ? hangIndentWidth(paragraph, hangIndent, font)
        : indentOf(paragraph, font);
    const widths: [number, number] = verse ? [beside(verseHang), beside(verseHang)] : [width, beside(indent)];
    const { lines, split } = wrapParagraph(verse?.body ?? paragraph, widths, font, node.align === 'center');
    if (verse) lines[0] = `${verse.num} ${lines[0]}`;
    if (split) result.wordBreak = true;
    starts.push(result.lines.length);
    result.lines.push(...lines);
    indents.push(indent);
  }
  return present({
    ...result,
    overflow: textBlockHeight(result) > node.box.h + 1e-9,
    spans: node.spans && redistributeSpans(node.spans, result.lines),
    verse: node.verse && {
      ...node.verse,
      hang: roundTo(verseHang, 3),
      rows: markNumberedLines(result.lines.length, starts, node.paragraphs),
    },
    hang: hangOfLines(result.lines.length, starts, indents, typeof hangIndent !== 'number'),
  });
}

/** Fits a text into its box in another face, at down to half its size. */
export function refitTextWithFace(
  node: TextNode,
  face: string,
  ctx: StyleContext,
  factor = fontFactorForFace(face),
): TextNode {
  const { paragraphs, box, lineSpacing, bold, fontRole: role } = node;
  const measurer = scaledMeasurer(ctx.measurer, factor);
  const indentOf = indentsOwn(node);
  const indentFor = (paragraph: string, pt: number) => indentOf(paragraph, { measurer, pt, bold, face: role });
  const maxPt = Math.max(1, Math.floor(node.fontSize));
  const minPt = Math.min(maxPt, Math.max(8, Math.floor(maxPt / 2)));
  const options = {
    minPt,
    maxPt,
    lineSpacing,
    bold,
    role,
    safety: ctx.theme.fitSafety,
    balance: node.align === 'center',
    isTitle: node.role === 'heading',
    indentFor,
  };
  const { lines, fontSize, overflow, starts, wordBreak } = fitTextToBox(paragraphs, box, options, measurer);
  const indents = paragraphs.map((paragraph) => indentFor(paragraph, fontSize));
  return present({
    ...withoutLineMarks(node),
    lines,
    fontSize,
    overflow,
    fontFace: face,
    wordBreak: wordBreak || undefined,
    hang: hangOfLines(lines.length, starts, indents),
  });
}

const isRefittable = (node: SceneNode): node is TextNode & { key: string } =>
  node.kind === 'text' &&
  !!node.key &&
  !/^(!!|background\.)/.test(node.key) &&
  node.role !== 'background' &&
  node.role !== 'chrome';

export const applyDeckFonts = (nodes: readonly SceneNode[], ctx: StyleContext): SceneNode[] =>
  nodes.map((node) => {
    if (!isRefittable(node)) return node;
    const choice = ctx.deckFonts?.[node.fontRole];
    if (!choice || choice.face === node.fontFace) return node;
    registerCustomFace(choice.face, node.fontRole === 'scripture');
    return refitTextWithFace(node, choice.face, ctx, choice.factor);
  });

export const applyElementFonts = (
  nodes: readonly SceneNode[],
  styles: Record<string, ElementStyle> | undefined,
  ctx: StyleContext,
): SceneNode[] =>
  nodes.map((node) => {
    if (!isRefittable(node)) return node;
    const font = deckFontById(ownEntry(styles, node.key)?.font);
    return font ? refitTextWithFace(node, font.face, ctx) : node;
  });
