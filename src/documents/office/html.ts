import { decodeTxtBytesWithFallback } from '../../modules/engine';
import type { ReaderOptions } from './asides';
import { decodeBytes, hasMark, UTF8_MARK } from './bytes';
import { HtmlLists, sheetsIn } from './htmlLists';
import { decodeEntities, readXmlAttribute, scanMarkup, type Tag } from './markup';
import { tidyExtractedText } from './pages';
import { withMarksInBrackets } from './raisedMarks';

const MARKS = [
  [UTF8_MARK, 'utf-8'],
  ['\xFF\xFE', 'utf-16le'],
  ['\xFE\xFF', 'utf-16be'],
] as const;
const KOREAN_CHARSETS = ['euc-kr', 'ks_c_5601-1987', 'cp949', 'windows-949', 'x-windows-949', 'ks_c_5601'];

export function decodeHtmlBytes(bytes: Uint8Array): string {
  const marked = MARKS.find(([mark]) => hasMark(bytes, mark));
  if (marked) return decodeBytes(bytes, marked[1]);
  const head = decodeBytes(bytes.subarray(0, 4096), 'windows-1252').toLowerCase();
  const charset = /<meta[^>]*charset\s*=\s*["']?([\w.-]+)/.exec(head)?.[1] ?? '';
  if (KOREAN_CHARSETS.includes(charset)) return decodeBytes(bytes, 'euc-kr');
  return /^utf-?8$/.test(charset) ? decodeBytes(bytes, 'utf-8') : decodeTxtBytesWithFallback(bytes).text;
}

/** What a browser sets on lines of its own. */
export const BLOCK =
  /^(?:h[1-6]|p|div|center|blockquote|pre|address|[uod]l|li|dt|dd|table|caption|figure|figcaption|main|section|article|aside|nav|header|footer|details|summary|form|fieldset|legend|option)$/;

function textOfTag({ name, kind, source }: Tag): string {
  if (BLOCK.test(name)) return '\n\n';
  if (name === 'br' || name === 'hr') return '\n';
  if (kind === 'close') return name === 'td' || name === 'th' ? '\t' : name === 'tr' ? '\n' : '';
  const alt = name === 'img' && readXmlAttribute(source, 'alt');
  return alt ? `\n[이미지: ${alt.replace(/\s+/g, ' ')}]\n` : '';
}

/** A letter between the entries is none. */
const PARAGRAPH = /<(?:p|div|li)\b[^>]*>(?:\s|<[^>]*>)*(?=[^<\s][^<]{2})/gi;
const TERM =
  /(<(?:p|div|li)\b[^>]*>\s*(?:\d+[.)]\s*)?<(b|strong)\b[^>]*>)((?:\d+(?=\p{L}{2}))?(?:[^<>:\d&]|&#?\w+;){1,60})(<\/\2>)(?=\s*([^\s<:]\S?))/giu;
const FEWEST_TERMS = 3;
/** A list of terms says itself what they are. */
const LISTED_TERM = /(?<=[^\s:])(?<!:<\/\w+>)\s*(?=<\/dt>\s*<dd\b)/gi;

/**
 * "<p><b>Abel</b> a son of Adam": a dictionary whose bold terms begin their paragraphs. A text has no bold words, so a
 * colon parts them. "Abel – a son of Adam" needs none.
 */
export function withTermsApart(source: string, dictionary: ReaderOptions['dictionary']): string {
  const html = source.replace(LISTED_TERM, ':').replace(/<\/dt>\s*<dd\b[^>]*>/gi, ' ');
  const terms = [...html.matchAll(TERM)].filter(([, , , , , next = '']) => !/^[—–-]$/.test(next));
  // A commentary may begin so too, with the words that it explains.
  const words = terms.map(([, , , term = '']) => term.toLowerCase());
  const sorted = words.filter((word, at) => dictionary === 'chosen' || (words[at - 1] ?? '') <= word);
  if (sorted.length < Math.max(FEWEST_TERMS, (html.match(PARAGRAPH)?.length ?? 0) * 0.8)) return html;
  return html.replace(
    TERM,
    (_, start, _name, term: string, end) => `${start}${term.replace(/(?:(?<=\p{L}{2})\.|[\s,]+)$/u, '')}:${end} `,
  );
}

/** A module's readers know no looks: signs tell its terms and the marks of its notes. */
export const htmlForModule = (html: string, dictionary: ReaderOptions['dictionary']): string =>
  withTermsApart(withMarksInBrackets(html), dictionary);

/** The source of a formula beside what it shows, and what takes its place for readers that can't draw it. */
const SECOND_FORMS = ['annotation', 'annotation-xml', 'm:annotation', 'm:annotation-xml', 'epub:default'];

/** Tells of each tag in a page where the text goes on, if what it holds is never shown. */
export function hiddenIn(html: string): (tag: Tag) => number | undefined {
  // An end that wasn't found is not looked for again.
  const ends = new Map([
    ['head', /(?=<\/head[\s>]|<body[\s>])/gi],
    ...['title', 'script', 'style', 'noscript', ...SECOND_FORMS].map(
      (name) => [name, new RegExp(`(?=</${name}[\\s>])`, 'gi')] as const,
    ),
  ]);
  return ({ name, kind, end }) => {
    const pattern = kind === 'open' ? ends.get(name) : undefined;
    if (!pattern) return undefined;
    pattern.lastIndex = end;
    const found = pattern.exec(html);
    if (!found) ends.delete(name);
    return found?.index;
  };
}

/** `css`: the style sheets of a book, which lie in files of their own. */
export function extractHtmlText(html: string, css = ''): string {
  const endOfHidden = hiddenIn(html);
  const pieces: string[] = [];
  let cells: { start: number; end: number }[] = [];
  /** Word puts a paragraph in each cell. Where a row has no others, they begin no lines. */
  function endRow(): void {
    const texts = cells.map(({ start, end }) => pieces.slice(start, end).join('').trim());
    if (texts.length > 1 && !texts.some((text) => text.includes('\n')))
      for (const { start, end } of cells.reverse()) pieces.splice(start, end - start, texts.pop() ?? '');
    cells = [];
  }
  function watchRow({ name, kind }: Tag): void {
    const last = cells.at(-1);
    if (name === 'tr') endRow();
    else if (name !== 'td' && name !== 'th') return;
    else if (kind === 'open') cells.push({ start: pieces.length, end: pieces.length });
    else if (last) last.end = pieces.length;
  }
  const lists = new HtmlLists(`${css}\n${sheetsIn(html)}`);
  // An item's mark waits for its first words, which may stand in a paragraph of their own.
  let mark = '';
  // A text without any tag has nothing but its lines.
  let keepsLines = !/<[a-z]/i.test(html);
  scanMarkup(html, {
    text(text) {
      const words = keepsLines ? text : text.replace(/\s+/g, ' ');
      const marked = mark && words.trim();
      pieces.push(marked ? `${mark} ${words.trimStart()}` : words);
      if (marked) mark = '';
    },
    tag(tag) {
      watchRow(tag);
      pieces.push(textOfTag(tag));
      if (tag.name === 'pre') keepsLines = tag.kind === 'open';
      if (tag.name === 'li' && tag.kind === 'close') mark = '';
      mark = [mark, lists.markAt(tag)].filter(Boolean).join(' ');
      return endOfHidden(tag);
    },
  });
  return tidyExtractedText(decodeEntities(pieces.join('').replace(/(?<=[ \t]) +/g, '')).replace(/^[ \t]+/gm, ''));
}
