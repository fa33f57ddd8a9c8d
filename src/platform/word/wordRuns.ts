import { ExternalHyperlink, ImageRun, type IRunOptions, type ParagraphChild, Tab, TextRun } from 'docx';
import { bytesFromBase64 } from '../files/base64';
import { isElement, pixels, shadingOf, styleOf, TEXT_WIDTH_PX, wordColor } from './wordMeasures';

/** Hebrew and Arabic words with the blanks between them. */
const RIGHT_TO_LEFT = /([\u0590-\u08ff\ufb1d-\ufdff]+(?:[ .,:]+[\u0590-\u08ff\ufb1d-\ufdff]+)*)/;
/** What XML can't hold; one of them makes Word refuse the whole file. */
const NOT_IN_XML = /(?![\t\n])[\p{Cc}\p{Cs}\ufffe\uffff]/gu;
const TALLEST_PICTURE_PX = 900;

/** The looks of an element and of the inline elements around it: lines and backgrounds aren't inherited. */
function inlineStyles(element: Element): CSSStyleDeclaration[] {
  const style = styleOf(element);
  return style.display === 'inline' && element.parentElement
    ? [style, ...inlineStyles(element.parentElement)]
    : [style];
}

function lookOf(element: Element): IRunOptions {
  const style = styleOf(element);
  const around = inlineStyles(element);
  const lines = around.map((each) => each.textDecorationLine).join(' ');
  const inline = around.slice(0, -1);
  const isAligned = (how: string) => inline.some((each) => each.verticalAlign === how) || undefined;
  const isSmall = isAligned('super') || isAligned('sub');
  // Word makes raised text smaller by itself.
  const { fontSize } = (isSmall && around.at(-1)) || style;
  return {
    bold: Number(style.fontWeight) >= 600,
    italics: style.fontStyle !== 'normal',
    underline: lines.includes('underline') ? {} : undefined,
    strike: lines.includes('line-through') || undefined,
    superScript: isAligned('super'),
    subScript: isAligned('super') ? undefined : isAligned('sub'),
    color: wordColor(style.color),
    size: Math.max(2, Math.round(pixels(fontSize) * 1.5)),
    shading: inline.map(shadingOf).find(Boolean),
  };
}

function textRuns(text: string, look: IRunOptions): TextRun[] {
  return text.split(/([\n\t])/).flatMap((piece) => {
    if (piece === '\n') return new TextRun({ break: 1 });
    if (piece === '\t') return new TextRun({ children: [new Tab()] });
    return piece
      .split(RIGHT_TO_LEFT)
      .flatMap((words, at) =>
        words ? new TextRun({ ...look, text: words, rightToLeft: at % 2 === 1 || undefined }) : [],
      );
  });
}

/** Word reads few formats: all others are drawn as PNG. */
function pictureData(image: HTMLImageElement) {
  const [, format, base64] = /^data:image\/(png|jpeg|gif);base64,([\w+/=]+)$/.exec(image.src) ?? [];
  if (base64) return { type: format === 'jpeg' ? 'jpg' : format === 'gif' ? 'gif' : 'png', base64 } as const;
  const canvas = Object.assign(document.createElement('canvas'), {
    width: image.naturalWidth,
    height: image.naturalHeight,
  });
  canvas.getContext('2d')?.drawImage(image, 0, 0);
  return { type: 'png', base64: canvas.toDataURL().replace(/^.*,/, '') } as const;
}

function pictureRuns(image: HTMLImageElement): ParagraphChild[] {
  const description = image.alt.replace(NOT_IN_XML, '');
  if (!image.src.startsWith('data:') || !image.naturalWidth) return textRuns(description, lookOf(image));
  const { type, base64 } = pictureData(image);
  const scale = Math.min(1, TEXT_WIDTH_PX / image.width, TALLEST_PICTURE_PX / image.height);
  return [
    new ImageRun({
      type,
      data: bytesFromBase64(base64),
      transformation: { width: image.width * scale, height: image.height * scale },
      altText: { name: description, description },
    }),
  ];
}

interface Piece {
  element: HTMLElement;
  /** Absent for a picture. */
  text?: string;
  keepsSpaces?: boolean;
}

function piecesOf(node: Node): Piece[] {
  if (isElement(node)) {
    if (styleOf(node).display === 'none') return [];
    if (node.localName === 'br') return [{ element: node, text: '\n', keepsSpaces: true }];
    return node.localName === 'img' ? [{ element: node }] : [...node.childNodes].flatMap(piecesOf);
  }
  const element = node.parentElement;
  if (node.nodeType !== Node.TEXT_NODE || !element) return [];
  const { whiteSpace } = styleOf(element);
  const text = (node.textContent ?? '').replace(NOT_IN_XML, ' ');
  if (whiteSpace === 'pre-line') return [{ element, text: text.replace(/[ \t]+/g, ' ') }];
  if (/^(?:pre|break)/.test(whiteSpace)) return [{ element, text, keepsSpaces: true }];
  return [{ element, text: text.replace(/[ \t\n]+/g, ' ') }];
}

/** Without the blanks that a page doesn't show: at the start of a line, after another blank, and at the end. */
function shownPieces(nodes: readonly Node[]): Piece[] {
  let afterBlank = true;
  const pieces = nodes.flatMap(piecesOf).flatMap((piece) => {
    const text = afterBlank && !piece.keepsSpaces ? piece.text?.replace(/^ /, '') : piece.text;
    if (text === '') return [];
    afterBlank = /[ \n]$/.test(text ?? '');
    return [{ ...piece, text }];
  });
  const last = pieces.at(-1);
  if (last?.text) last.text = last.text.replace(/[ \n]$/, '');
  return pieces;
}

/** The content of one paragraph; null when the nodes show nothing, not even an empty line. */
export function runsOf(nodes: readonly Node[]): ParagraphChild[] | null {
  const pieces = shownPieces(nodes);
  if (!pieces.length) return null;
  return pieces.flatMap(({ element, text }) => {
    const children = text === undefined ? pictureRuns(element as HTMLImageElement) : textRuns(text, lookOf(element));
    const link = element.closest('a[href*=":"]') ? (element.closest('a')?.href ?? '') : '';
    return /^(?:https?|mailto):/.test(link) ? new ExternalHyperlink({ link, children }) : children;
  });
}
