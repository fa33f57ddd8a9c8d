// Hangul keeps the same lists in both of its formats: in HWPX as XML, in HWP as records.
import { decodeBytes, uint16, uint32 } from '../bytes';
import { ListCounter, type ListLevel } from '../listNumbers';
import { decodeEntities, readXmlAttribute, scanMarkup } from '../markup';

/** By their numbers in HWP. */
const FORMATS = [
  ['DIGIT', 'decimal'],
  ['CIRCLED_DIGIT', 'decimalEnclosedCircle'],
  ['ROMAN_CAPITAL', 'upperRoman'],
  ['ROMAN_SMALL', 'lowerRoman'],
  ['LATIN_CAPITAL', 'upperLetter'],
  ['LATIN_SMALL', 'lowerLetter'],
  ['CIRCLED_LATIN_CAPITAL', 'circledUpperLetter'],
  ['CIRCLED_LATIN_SMALL', 'circledLowerLetter'],
  ['HANGUL_SYLLABLE', 'ganada'],
  ['CIRCLED_HANGUL_SYLLABLE', 'circledGanada'],
  ['HANGUL_JAMO', 'chosung'],
  ['CIRCLED_HANGUL_JAMO', 'circledChosung'],
  ['HANGUL_PHONETIC', 'koreanDigital'],
  ['IDEOGRAPH', 'ideographDigital'],
  ['CIRCLED_IDEOGRAPH', 'circledHanja'],
  ['DECAGON_CIRCLE', 'stems'],
  ['DECAGON_CIRCLE_HANJA', 'ideographTraditional'],
] as const;

const KINDS = ['NONE', 'OUTLINE', 'NUMBER', 'BULLET'] as const;

interface Heading {
  kind: (typeof KINDS)[number];
  list: string;
  level: number;
}

interface HangulLists {
  lists: Map<string, ListLevel[]>;
  /** By the id of the paragraphs' shape. */
  headings: Map<string, Heading>;
}

/** "^n" stands for the numbers of all levels down to its own, "^N" for them with a full stop. */
function levelText(written: string, level: number): string {
  const path = Array.from({ length: level + 1 }, (_, at) => `%${at + 1}`).join('..');
  return written.replace(/\^(?:(\d)|(n)|N)/g, (_, digit, n) => (digit ? `%${digit}` : n ? path : `${path}.`));
}

export function hwpxLists(headerXml: string): HangulLists {
  const found: HangulLists = { lists: new Map(), headings: new Map() };
  let shape = '';
  let levels: ListLevel[] = [];
  let level: { at: number; numbers: ListLevel } | undefined;
  scanMarkup(headerXml, {
    text(text) {
      if (level) level.numbers.text += levelText(decodeEntities(text), level.at);
    },
    tag({ name, kind, source }) {
      const attribute = (wanted: string) => readXmlAttribute(source, wanted) ?? '';
      level = undefined;
      if (kind === 'close') return;
      if (name === 'hh:numbering') {
        levels = [];
        found.lists.set(attribute('id'), levels);
      } else if (name === 'hh:parahead' && Number(attribute('level')) > 0) {
        const at = Math.min(9, Number(attribute('level')) - 1);
        const format = FORMATS.find(([theirs]) => theirs === attribute('numFormat'))?.[1] ?? 'decimal';
        const numbers = { start: Number(attribute('start') || 1), format, text: '' };
        levels[at] = numbers;
        if (kind === 'open') level = { at, numbers };
      } else if (name === 'hh:parapr') shape = attribute('id');
      else if (name === 'hh:heading')
        found.headings.set(shape, {
          kind: KINDS.find((known) => known === attribute('type')) ?? 'NONE',
          list: attribute('idRef'),
          level: Number(attribute('level')) || 0,
        });
    },
  });
  return found;
}

const LEVELS_IN_RECORD = 7;

/** The payload of a numbering record. */
function readHwpLevels(payload: Uint8Array): ListLevel[] {
  let at = 0;
  const levels = Array.from({ length: LEVELS_IN_RECORD }, (_, level) => {
    const format = FORMATS[(uint32(payload, at) >>> 5) & 15]?.[1] ?? 'decimal';
    const end = at + 14 + uint16(payload, at + 12) * 2;
    const text = levelText(decodeBytes(payload.subarray(at + 14, end), 'utf-16le'), level);
    at = end;
    return { start: 1, format, text };
  });
  // Older files tell only where the first level begins.
  const hasStarts = payload.length >= at + 2 + 4 * LEVELS_IN_RECORD;
  for (const [level, numbers] of levels.entries()) {
    if (hasStarts) numbers.start = uint32(payload, at + 2 + 4 * level);
    else if (level === 0) numbers.start = uint16(payload, at) || 1;
  }
  return levels;
}

const TAG = { numbering: 23, shape: 25 };

export function hwpLists(records: Iterable<{ tag: number; payload: Uint8Array }>): HangulLists {
  const found: HangulLists = { lists: new Map(), headings: new Map() };
  for (const { tag, payload } of records) {
    if (tag === TAG.numbering) found.lists.set(String(found.lists.size + 1), readHwpLevels(payload));
    if (tag !== TAG.shape) continue;
    const settings = uint32(payload, 0);
    found.headings.set(String(found.headings.size), {
      kind: KINDS[(settings >>> 23) & 3] ?? 'NONE',
      list: String(uint16(payload, 30)),
      level: (settings >>> 25) & 7,
    });
  }
  return found;
}

/** Gives the number of each paragraph from its shape; to be asked once for each, in their order. */
export function hangulListMarks({ lists, headings }: HangulLists): (shape: string, outline: string) => string {
  const counter = new ListCounter();
  return (shape, outline) => {
    const heading = headings.get(shape);
    if (!heading || heading.kind === 'NONE') return '';
    if (heading.kind === 'BULLET') return '•';
    const list = heading.kind === 'OUTLINE' ? outline : heading.list;
    return counter.next(`${heading.kind} ${list}`, lists.get(list) ?? [], heading.level);
  };
}
