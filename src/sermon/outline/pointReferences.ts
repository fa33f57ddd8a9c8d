// The verses that a main point names at the end of its heading: "믿음의 길 (1–3절)".
import {
  formatParsedReference,
  parseReferenceText,
  parseSingleReference,
  RANGE_SIGNS,
} from '../../scripture/references';
import { localizeReference } from '../text/researchFields';

const VERSES = String.raw`\d+(?:\s*[${RANGE_SIGNS}]\s*\d+)?\s*절?`;
const VERSE_LIST = new RegExp(String.raw`^(?:vv?\.?\s*)?(${VERSES}(?:\s*[,;·]\s*${VERSES})*)$`, 'i');
const LAST_GROUP = /\s*\(([^()]*)\)\s*$/;

/** "15:11-13" and "15장" stand there without their book. */
const withBook = (reference: string) => reference.replace(/^(?=\d+\s*[:장])/, '시 ');

export function trailingPointReference(heading: string): string {
  const inner = LAST_GROUP.exec(heading)?.[1]?.trim() ?? '';
  return VERSE_LIST.test(inner) || parseReferenceText(withBook(inner)) ? inner : '';
}

export const stripTrailingPointReference = (heading: string): string =>
  (trailingPointReference(heading) ? heading.replace(LAST_GROUP, '') : heading).trim();

/** "1–3절, 5절" in Korean, "vv. 1–3, 5" in English. */
export function formatPointReference(reference: string, language: string): string {
  const text = reference.trim().replace(/^\(\s*(.*?)\s*\)$/, '$1');
  const list = VERSE_LIST.exec(text)?.[1];
  if (!list && language === 'en') return localizeReference(text, language);
  if (!list) return formatParsedReference(parseSingleReference(text), text, language);
  const items = list
    .replace(/[\s절]/g, '')
    .replace(new RegExp(`[${RANGE_SIGNS}]`, 'g'), '–')
    .split(/[,;·]/);
  if (language === 'en') return `${items.length > 1 ? 'vv.' : 'v.'} ${items.join(', ')}`;
  return items.map((item) => `${item}절`).join(', ');
}
