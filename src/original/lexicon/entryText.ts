import { breakAtNumberedItems, groupSentencesIntoParagraphs, splitReadableSentences } from '../../documents/cleanup';

export type StrongsTextSegment =
  | { kind: 'section'; num: string; text: string }
  | { kind: 'sub'; label: string; text: string }
  | { kind: 'synopsis' | 'attribution' | 'paragraph'; text: string };

/** The labels of imported dictionaries, as part of a pattern. */
export const LEXICON_LABELS =
  "Transliteration|Phonetic|BDB Definition|Origin|TWOT entry|Part\\(s\\) of speech|Strong's Definition";
export const SYNOPSIS_MARKER = /^(?:SYN:|유의어\s*[:：])/i;

/** Puts each section, item and synonym line of a definition on a line of its own. */
export function cleanStrongsEntryText(text: string): string {
  return text
    .replace(/\r\n|\\n/g, '\n')
    .trim()
    .replace(/\bp\.\s+(?=\d)/g, 'p.')
    .replace(/\s*__([IVXLCDM]+\.|\d+\.|\([a-z]\))\s*/gi, '\n__$1 ')
    .replace(/\s*(SYN:|유의어\s*[:：])/g, '\n\n$1')
    .replace(/\s*\(AS\)$/, '\n\n(AS)')
    .replace(/^\n+/, '')
    .replace(/\n{3,}/g, '\n\n')
    .replace(/^(?!__).+/gm, breakAtNumberedItems);
}

export function splitLongParagraph(text: string, limit = 240): string[] {
  if (text.length <= limit) return [text];
  const pieces: string[] = [];
  let rest = text.trim();
  while (rest.length > limit) {
    const head = rest.slice(0, limit);
    const end = Math.max(
      ...['. ', '; ', '), '].map((mark) => (head.includes(mark) ? head.lastIndexOf(mark) + mark.length : 0)),
    );
    if (end < limit * 0.4 + 2) break;
    pieces.push(rest.slice(0, end).trim());
    rest = rest.slice(end).trim();
  }
  return rest ? [...pieces, rest] : pieces;
}

/** Stands for the point of "p.12" while sentences are told apart. */
const PAGE_POINT = '\u2024';

function segmentsOfLine(line: string): StrongsTextSegment[] {
  const [, num, label, text = ''] = /^__(?:([IVXLCDM]+|\d+)\.|\(([a-z])\))\s*(.*)/i.exec(line) ?? [];
  if (num) return [{ kind: 'section', num, text }];
  if (label) return [{ kind: 'sub', label: label.toLowerCase(), text }];
  if (SYNOPSIS_MARKER.test(line)) return [{ kind: 'synopsis', text: line }];
  if (line === '(AS)') return [{ kind: 'attribution', text: line }];
  const sentences = splitReadableSentences(line.replace(/\bp\.(?=\d)/g, `p${PAGE_POINT}`));
  return groupSentencesIntoParagraphs(sentences, { maxSentencesPerParagraph: 3 })
    .flatMap((paragraph) => splitLongParagraph(paragraph.replaceAll(PAGE_POINT, '.')))
    .map((piece) => ({ kind: 'paragraph', text: piece }));
}

export const segmentStrongsEntryText = (text: string): StrongsTextSegment[] =>
  cleanStrongsEntryText(text)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .flatMap(segmentsOfLine);

const ENTITIES: Readonly<Record<string, string>> = { '&nbsp;': ' ', '&quot;': '"', '&#39;': "'", '&amp;': '&' };

/** "<요 3:16>" is none. */
const TAG = /<(?!(?!\p{Script=Latin})\p{L})[^>]*>/gu;

/** The entry of a dictionary module as text. */
export const stripEntryHtml = (html: string): string =>
  html
    .replace(/<br\s*\/?>/gi, '\n')
    .replace(TAG, '')
    .replace(/&(?:nbsp|quot|#39|amp);/g, (entity) => ENTITIES[entity] ?? entity)
    .replace(/\s*\^\s*/g, '\n\n')
    .replace(new RegExp(`\\s+(?=(?:${LEXICON_LABELS})\\s*:)`, 'gi'), '\n\n')
    .replace(/\s*([◎•])\s*/g, '\n$1 ')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

/** Korean Strong's dictionaries set the gloss in this colour. */
export const extractModuleGloss = (html: string): string =>
  stripEntryHtml(/<font[^>]*#DB25B4[^>]*>(.*?)<\/font>/is.exec(html)?.[1] ?? '')
    .replace(/\[[^\]]*\][^\n]*$/, '')
    .trim();
