/*
 * Rebuilds HTML blocks from the structure tree that a browser leaves in the PDFs it prints. The
 * tree knows roles but no text, and the page's text items know only ids, so piecesOf and textById
 * gather the text by id and blocksOfPage walks the tree to fill it in. All pages are read before
 * any text is joined, because wordBreaks judges line ends by the lines of the whole document. Line
 * ends travel through the text as marks until tidy turns them into blanks or br tags.
 */
import { collapseSpaces, escapeHtml, textOf, yieldToPage } from '../../platform';
import { withPdf } from './openPdf';
import type { PDFPageProxy } from './pdfLibrary';
import { withLettersForRadicals } from './radicals';

type TextItems = Awaited<ReturnType<PDFPageProxy['getTextContent']>>['items'];

/** A part of the document as the file itself names it: "H1", "P", "L" … Its text is told by ids. */
interface Part {
  role?: string;
  id?: string;
  children?: readonly Part[];
}

/** Stands in the text for a line that its writer ended, and is no character of any language. */
const BREAK = '\uFDD0';

interface Piece {
  id: string;
  text: string;
  /** What parts it from the one before. */
  space: '' | ' ' | '\n' | typeof BREAK;
}

function piecesOf(items: TextItems): Piece[] {
  const pieces: Piece[] = [];
  const open: string[] = [];
  const known = new Set<string>();
  const words = items.flatMap((item) => ('str' in item && item.str ? item : []));
  // Both edges are those of the whole page. Without words left stays Infinity, but then no piece
  // is made that would use it.
  const left = words.reduce((least, { transform }) => Math.min(least, transform[4]), Infinity);
  const right = words.reduce((most, { transform, width }) => Math.max(most, transform[4] + width), 0);
  let [start, end] = [0, { x: 0, y: 0 }];
  for (const item of items) {
    if (!('str' in item)) {
      // Content without an id is pushed as '' too, so that each end takes off its own beginning.
      if (item.type === 'endMarkedContent') open.pop();
      else open.push(item.id ?? '');
    } else if (item.str) {
      // The innermost id counts; text outside of all marked content is gathered under ''.
      const id = open.findLast(Boolean) ?? '';
      const [x = 0, y = 0]: number[] = item.transform.slice(4);
      // A jump upwards, as to the top of another column, also begins a line.
      const isBelow = Math.abs(y - end.y) > item.height / 2;
      // After a break in the text a part of its own begins, though its first word had room on the line before.
      const wordWidth = (item.width * item.str.split(' ', 1).join('').length) / item.str.length;
      // A quotation is indented on both sides.
      const room = right - (start - left) - end.x;
      // A browser wraps a line only when the next word doesn't fit. At a height of 10, a first
      // word 40 wide needs more than 45 of free room before the line counts as ended by its
      // writer. Further lines of a known id are plain wrapping.
      const isEnded = !known.has(id) && isBelow && room > wordWidth + item.height / 2;
      const space = isEnded ? BREAK : isBelow ? '\n' : x - end.x > item.height / 8 ? ' ' : '';
      pieces.push({ id, text: withLettersForRadicals(item.str), space });
      known.add(id);
      // Kept from the first piece of a line, so that room is measured with the indent of the line.
      if (isBelow) start = x;
      end = { x: x + item.width, y };
    }
  }
  return pieces;
}

/**
 * Splits at the same marks that textById counts, so its line number fits this array. A page that
 * begins with a mark has an empty line at 0.
 */
const linesOf = (pieces: readonly Piece[]): string[] =>
  pieces
    .map(({ space, text }) => space + text)
    .join('')
    .split(/[\n\uFDD0]/);

type BreaksWord = (line: string, next: string) => boolean;

function textById(pieces: readonly Piece[], breaksWord: BreaksWord): ReadonlyMap<string, string> {
  const lines = linesOf(pieces);
  const texts = new Map<string, string>();
  let line = 0;
  for (const { id, text, space } of pieces) {
    if (space === '\n' || space === BREAK) line++;
    // Only a wrapped line can be cut inside a word. Its mark is dropped there, which joins the two
    // halves; elsewhere it stays and later becomes a blank.
    const isInWord = space === '\n' && breaksWord(lines[line - 1] ?? '', lines[line] ?? '');
    texts.set(id, (texts.get(id) ?? '') + (isInWord ? '' : space) + text);
  }
  return texts;
}

/** A browser breaks our lines between words alone, but those of others inside Korean words too. */
async function wordBreaks(first: PDFPageProxy, pages: readonly (readonly Piece[])[]): Promise<BreaksWord> {
  // The operator list is awaited only because building it loads the fonts into commonObjs, where
  // their real names are.
  const [{ styles }] = await Promise.all([first.getTextContent(), first.getOperatorList()]);
  const nameOf = (font: string) => first.commonObjs.has(font) && textOf(first.commonObjs.get(font).name);
  // In a name such as "AAAAAA+Pretendard-Regular" the plus sign gives the word boundary. One such
  // font on the first page settles it for the whole document.
  if (Object.keys(styles).some((font) => /\bPretendard/.test(nameOf(font) || ''))) return () => false;
  const { koreanWordBreaks } = await import('./text');
  const lines = pages.flatMap(linesOf);
  // Lines a, b, c give the pairs a–b and b–c, also across the ends of blocks and pages.
  return koreanWordBreaks(
    lines,
    lines.slice(1).map((line, at) => [lines[at] ?? '', line]),
  );
}

const INLINE_TAGS: Readonly<Partial<Record<string, string>>> = { Strong: 'strong', Em: 'em' };
const BLOCK = /^(?:H[1-6]|P|L|LI|Table|TR|T[DH]|BlockQuote)$/;
const holdsBlocks = (part: Part): boolean => part.children?.some(isBlock) ?? false;
/**
 * A role outside the list counts as a block as soon as a block lies anywhere below it.
 */
const isBlock = (part: Part): boolean => BLOCK.test(part.role ?? '') || holdsBlocks(part);

function blocksOfPage(page: Part, texts: ReadonlyMap<string, string>): string[] {
  // A part's own text goes before that of its children; an id without text gives ''.
  const rawText = (part: Part): string => (part.id && texts.get(part.id)) ?? part.children?.map(rawText).join('') ?? '';
  const inlineHtml = (part: Part): string => {
    const tag = INLINE_TAGS[part.role ?? ''];
    // Escaped at the leaves alone, or the tags added further up would be escaped too.
    const html = part.children ? part.children.map(inlineHtml).join('') : escapeHtml(rawText(part));
    return tag && html.trim() ? `<${tag}>${html}</${tag}>` : html;
  };
  // The blank or the break before a word belongs to that word's part.
  const tidy = (html: string) =>
    collapseSpaces(html.replace(/((?:<(?:strong|em)>)+)([\s\uFDD0]+)/g, '$2$1'))
      .replace(/^\uFDD0/, '')
      .replace(/ ?\uFDD0 ?/g, '<br>');
  const onOneLine = (text: string) => text.replaceAll(BREAK, ' ');
  // Empty content gives an empty list, so the block vanishes when the lists are joined.
  const wrapped = (tag: string, html: string) => (html ? [`<${tag}>${html}</${tag}>`] : []);

  const itemHtml = ({ children = [] }: Part): string => {
    // The list tag brings its own markers, so printed labels would double them.
    const parts = children.filter(({ role }) => role !== 'Lbl');
    return tidy(parts.map((part) => (isBlock(part) ? blocksOf(part).join('') : inlineHtml(part))).join(''));
  };

  function blocksOf(part: Part): string[] {
    const { role = '', children = [] } = part;
    // Built from raw text, so a heading carries neither breaks nor bold.
    if (/^H[1-6]$/.test(role)) return wrapped(role.toLowerCase(), escapeHtml(collapseSpaces(onOneLine(rawText(part)))));
    if (role === 'L') {
      // The first label decides for the whole list: "1." makes it ordered, "•" doesn't.
      const [label] = children.flatMap((item) => item.children?.filter((each) => each.role === 'Lbl') ?? []);
      const tag = label && /\d/.test(rawText(label)) ? 'ol' : 'ul';
      return wrapped(tag, children.flatMap((item) => wrapped('li', itemHtml(item))).join(''));
    }
    if (role === 'Table') return wrapped('table', wrapped('tbody', children.flatMap(blocksOf).join('')).join(''));
    // Empty cells are kept, or the cells after them would move into the wrong column.
    if (role === 'TR')
      return wrapped('tr', children.map((cell) => `<td>${tidy(onOneLine(inlineHtml(cell)))}</td>`).join(''));
    if (!holdsBlocks(part)) return wrapped('p', tidy(inlineHtml(part)));
    // Parts that only group others, such as a section, hand on their blocks without a tag of their
    // own.
    const inside = children.flatMap(blocksOf);
    return role === 'BlockQuote' ? wrapped('blockquote', inside.join('')) : inside;
  }
  return blocksOf(page);
}

/** The HTML of each block of a PDF that a browser printed, as it prints ours, with headings and paragraphs; null for others. */
export const readTaggedBlocks = (bytes: Uint8Array): Promise<string[] | null> =>
  withPdf(bytes, async (document) => {
    const { info } = await document.getMetadata();
    if (!('Producer' in info && String(info.Producer).startsWith('Skia'))) return null;
    const pages: { tree: Part; pieces: Piece[] }[] = [];
    for (let number = 1; number <= document.numPages; number++) {
      const page = await document.getPage(number);
      const tree = (await page.getStructTree()) as Part | null;
      // A single page without a tree gives up the whole document, so no caller gets part of a
      // text.
      if (!tree) return null;
      // Without the marked content the items would carry no ids to match with the tree.
      const { items } = await page.getTextContent({ includeMarkedContent: true });
      pages.push({ tree, pieces: piecesOf(items) });
      // The pieces hold all that is needed later, so the page can free its resources.
      page.cleanup();
      await yieldToPage();
    }
    const breaksWord = await wordBreaks(
      await document.getPage(1),
      pages.map(({ pieces }) => pieces),
    );
    const blocks: string[] = [];
    for (const { tree, pieces } of pages) {
      const [first = '', ...rest] = blocksOfPage(tree, textById(pieces, breaksWord));
      // A paragraph goes on over the end of a page.
      const last = blocks.at(-1) ?? '';
      // '<p>He went</p>' and '<p>home.</p>' become '<p>He went home.</p>': the slices cut off the
      // closing and the opening tag. A full stop or closing quotation mark right before the end
      // tag keeps them apart.
      if (/[^.!?…"'”’)]<\/p>$/.test(last) && first.startsWith('<p>'))
        blocks.splice(-1, 1, `${last.slice(0, -4)} ${first.slice(3)}`, ...rest);
      else blocks.push(...[first].filter(Boolean), ...rest);
    }
    return blocks;
  });
