import { collapseSpaces, escapeHtml, yieldToPage } from '../../platform';
import { withPdf } from './openPdf';
import type { PDFPageProxy } from './pdfLibrary';

type TextItems = Awaited<ReturnType<PDFPageProxy['getTextContent']>>['items'];

/** A part of the document as the file itself names it: "H1", "P", "L" … Its text is told by ids. */
interface Part {
  role?: string;
  id?: string;
  children?: readonly Part[];
}

/** Stands in the text for a line that its writer ended, and is no character of any language. */
const BREAK = '\uFDD0';

function textById(items: TextItems): ReadonlyMap<string, string> {
  const texts = new Map<string, string>();
  const open: string[] = [];
  const words = items.flatMap((item) => ('str' in item && item.str ? item : []));
  const left = words.reduce((least, { transform }) => Math.min(least, transform[4]), Infinity);
  const right = words.reduce((most, { transform, width }) => Math.max(most, transform[4] + width), 0);
  let [start, end] = [0, { x: 0, y: 0 }];
  for (const item of items) {
    if (!('str' in item)) {
      if (item.type === 'endMarkedContent') open.pop();
      else open.push(item.id ?? '');
    } else if (item.str) {
      const id = open.findLast(Boolean) ?? '';
      const [x = 0, y = 0]: number[] = item.transform.slice(4);
      // A browser breaks our lines between words alone.
      const isBelow = Math.abs(y - end.y) > item.height / 2;
      const isApart = isBelow || x - end.x > item.height / 8;
      // After a break in the text a part of its own begins, though its first word had room on the line before.
      const wordWidth = (item.width * item.str.split(' ', 1).join('').length) / item.str.length;
      // A quotation is indented on both sides.
      const room = right - (start - left) - end.x;
      const isEnded = !texts.has(id) && isBelow && room > wordWidth + item.height / 2;
      texts.set(id, (texts.get(id) ?? '') + (isEnded ? BREAK : isApart ? ' ' : '') + item.str);
      if (isBelow) start = x;
      end = { x: x + item.width, y };
    }
  }
  return texts;
}

const INLINE_TAGS: Readonly<Partial<Record<string, string>>> = { Strong: 'strong', Em: 'em' };
const BLOCK = /^(?:H[1-6]|P|L|LI|Table|TR|T[DH]|BlockQuote)$/;
const holdsBlocks = (part: Part): boolean => part.children?.some(isBlock) ?? false;
const isBlock = (part: Part): boolean => BLOCK.test(part.role ?? '') || holdsBlocks(part);

function blocksOfPage(page: Part, texts: ReadonlyMap<string, string>): string[] {
  const rawText = (part: Part): string => (part.id && texts.get(part.id)) ?? part.children?.map(rawText).join('') ?? '';
  const inlineHtml = (part: Part): string => {
    const tag = INLINE_TAGS[part.role ?? ''];
    const html = part.children ? part.children.map(inlineHtml).join('') : escapeHtml(rawText(part));
    return tag && html.trim() ? `<${tag}>${html}</${tag}>` : html;
  };
  // The blank or the break before a word belongs to that word's part.
  const tidy = (html: string) =>
    collapseSpaces(html.replace(/((?:<(?:strong|em)>)+)([\s\uFDD0]+)/g, '$2$1'))
      .replace(/^\uFDD0/, '')
      .replace(/ ?\uFDD0 ?/g, '<br>');
  const onOneLine = (text: string) => text.replaceAll(BREAK, ' ');
  const wrapped = (tag: string, html: string) => (html ? [`<${tag}>${html}</${tag}>`] : []);

  const itemHtml = ({ children = [] }: Part): string => {
    const parts = children.filter(({ role }) => role !== 'Lbl');
    return tidy(parts.map((part) => (isBlock(part) ? blocksOf(part).join('') : inlineHtml(part))).join(''));
  };

  function blocksOf(part: Part): string[] {
    const { role = '', children = [] } = part;
    if (/^H[1-6]$/.test(role)) return wrapped(role.toLowerCase(), escapeHtml(collapseSpaces(onOneLine(rawText(part)))));
    if (role === 'L') {
      const [label] = children.flatMap((item) => item.children?.filter((each) => each.role === 'Lbl') ?? []);
      const tag = label && /\d/.test(rawText(label)) ? 'ol' : 'ul';
      return wrapped(tag, children.flatMap((item) => wrapped('li', itemHtml(item))).join(''));
    }
    if (role === 'Table') return wrapped('table', wrapped('tbody', children.flatMap(blocksOf).join('')).join(''));
    if (role === 'TR')
      return wrapped('tr', children.map((cell) => `<td>${tidy(onOneLine(inlineHtml(cell)))}</td>`).join(''));
    if (!holdsBlocks(part)) return wrapped('p', tidy(inlineHtml(part)));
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
    const blocks: string[] = [];
    for (let number = 1; number <= document.numPages; number++) {
      const page = await document.getPage(number);
      const tree = (await page.getStructTree()) as Part | null;
      if (!tree) return null;
      const { items } = await page.getTextContent({ includeMarkedContent: true });
      const [first = '', ...rest] = blocksOfPage(tree, textById(items));
      // A paragraph goes on over the end of a page.
      const last = blocks.at(-1) ?? '';
      if (/[^.!?…"'”’)]<\/p>$/.test(last) && first.startsWith('<p>'))
        blocks.splice(-1, 1, `${last.slice(0, -4)} ${first.slice(3)}`, ...rest);
      else blocks.push(...[first].filter(Boolean), ...rest);
      page.cleanup();
      await yieldToPage();
    }
    return blocks;
  });
