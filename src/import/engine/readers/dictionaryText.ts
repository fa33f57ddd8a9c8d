import type { ParsedDictionaryEntry } from '../payload';

/** The first separator with a blank after it divides, so "Beth-el" stays whole. */
const ENTRY_LINE = /^(.{1,120}?)[:|—–-]\s+(.+)/;
const HEADING_LINE = /^#{1,3}\s+(.+)/;
const LONGEST_HEADWORD = 80;

const trimmedLines = (text: string) => text.split('\n').map((line) => line.trim());

function blockEntry([first = '', ...body]: readonly string[]): ParsedDictionaryEntry[] {
  if (!body.length) return [];
  const cut =
    first.length <= LONGEST_HEADWORD ? first.length : first.lastIndexOf(' ', LONGEST_HEADWORD) + 1 || LONGEST_HEADWORD;
  return [{ headword: first.slice(0, cut).trim(), body: [first.slice(cut), ...body].join('\n').trim() }];
}

/** Lines of "term: text", and blocks whose first line is the term. */
export function parseDictionaryText(text: string): ParsedDictionaryEntry[] {
  const entries: ParsedDictionaryEntry[] = [];
  let block: string[] = [];
  for (const line of [...trimmedLines(text), '']) {
    const heading = HEADING_LINE.exec(line)?.[1];
    const [, term, body] = (!heading && ENTRY_LINE.exec(line)) || [];
    if (line && !heading && !term) {
      block.push(line);
      continue;
    }
    entries.push(...blockEntry(block));
    block = heading ? [heading] : [];
    if (term && body) entries.push({ headword: term.trim(), body });
  }
  return entries;
}

export function looksLikeMultiEntryText(text: string): boolean {
  const lines = trimmedLines(text).filter(Boolean);
  const count = (form: RegExp) => lines.filter((line) => form.test(line)).length;
  return count(HEADING_LINE) >= 2 || count(ENTRY_LINE) >= Math.max(2, lines.length * 0.8);
}
