import type { ParsedDictionaryEntry } from '../payload';

/** The first separator with a blank after it divides, so "Beth-el" stays whole. */
const ENTRY_LINE = /^(.{1,120}?)[:|—–-]\s+(.+)/;
const HEADING_LINE = /^#{1,3}\s+(.+)/;
const LONGEST_HEADWORD = 80;

const trimmedLines = (text: string) => text.split('\n').map((line) => line.trim());

function blockEntry(block: string): ParsedDictionaryEntry[] {
  const end = block.indexOf('\n');
  if (end < 0) return [];
  const cut = end <= LONGEST_HEADWORD ? end : block.lastIndexOf(' ', LONGEST_HEADWORD) + 1 || LONGEST_HEADWORD;
  return [{ headword: block.slice(0, cut).trim(), body: block.slice(cut).trim() }];
}

/** Lines of "term: text", and blocks whose first line is the term. */
export function parseDictionaryText(source: string): ParsedDictionaryEntry[] {
  const entries: ParsedDictionaryEntry[] = [];
  // A whole book may be one block: it is cut out of the text, not put together from its lines.
  const text = /^[^\S\n]|[^\S\n]$/m.test(source) ? trimmedLines(source).join('\n') : source;
  let block = -1;
  for (let from = 0, to = 0; from <= text.length; from = to + 1) {
    to = text.indexOf('\n', from);
    if (to < 0) to = text.length;
    const line = text.slice(from, to);
    const heading = HEADING_LINE.exec(line)?.[1];
    const [, term, body] = (!heading && ENTRY_LINE.exec(line)) || [];
    if (line && !heading && !term) {
      if (block < 0) block = from;
      continue;
    }
    if (block >= 0) entries.push(...blockEntry(text.slice(block, from - 1)));
    block = heading ? to - heading.length : -1;
    if (term && body) entries.push({ headword: term.trim(), body });
  }
  if (block >= 0) entries.push(...blockEntry(text.slice(block)));
  return entries;
}

export function looksLikeMultiEntryText(text: string): boolean {
  const lines = trimmedLines(text).filter(Boolean);
  const count = (form: RegExp) => lines.filter((line) => form.test(line)).length;
  return count(HEADING_LINE) >= 2 || count(ENTRY_LINE) >= Math.max(2, lines.length * 0.8);
}
