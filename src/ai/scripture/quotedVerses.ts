// Scripture comes from the installed Bible, never from a model: it remembers verses almost, or makes them up.
import { type Cancelable, containsHangul, getAppLocale, pickLocaleText } from '../../platform';
import {
  formatReferenceParts,
  type PassageReference,
  parsePassageReference,
  RANGE_SIGNS,
  versesInChapter,
} from '../../scripture/references';
import { type InstalledPassage, installedBible, passageFromBible } from './installedBible';
import { lettersOf } from './likeVerse';
import { verseLike } from './verseLookup';

const QUOTATION = /["“「『]([^"“”「」『』]{8,800})["”」』]/g;
const REFERENCE = new RegExp(
  String.raw`(?:((?:[1-3]\s?)?\p{L}+(?:\s\p{L}+){0,2})\s*(\d{1,3})\s*[:장편]\s*)?(\d{1,3})(?:\s*절?\s*[${RANGE_SIGNS}]\s*(\d{1,3}))?\s*(절)?`,
  'gu',
);
/** How far before its quotation a reference may stand: "로마서 8장 32절에서 바울은 이렇게 말합니다." */
const REACH = 60;
/** A verse that is remembered badly shares most of its letters with the true one. */
const ALIKE = 0.5;
/** A few words are alike by chance sooner, and so are those of someone who talks about the verse. */
const PART_ALIKE = 0.65;

/** The passage that a match names. "16절" alone is one of the sermon's own. */
function passageOf([, name = '', chapter, start, end = start, unit]: RegExpMatchArray, home: string) {
  const verses = start === end ? start : `${start}-${end}`;
  if (!chapter) {
    const own = unit ? parsePassageReference(home) : null;
    return own && parsePassageReference(`${own.book} ${own.chapter}:${verses}`);
  }
  // "사도 바울은 로마서 8:32" has words before its book, and the 1 of "1 John" is part of it.
  const words = name.split(' ');
  for (let from = words.length - 1; from >= 0; from--) {
    const book = words.slice(from).join(' ');
    const passage = /^\d$/.test(words[from - 1] ?? '') ? null : parsePassageReference(`${book} ${chapter}:${verses}`);
    if (passage) return passage;
  }
  return null;
}

function passageBeside(text: string, start: number, end: number, home: string): PassageReference | null {
  const after = /^\s*\(([^()]{2,40})\)/.exec(text.slice(end, end + REACH))?.[1];
  const before =
    text
      .slice(Math.max(0, start - REACH), start)
      .split(/["“”「」『』]/)
      .at(-1) ?? '';
  const named = after ? [...after.matchAll(REFERENCE)][0] : [...before.matchAll(REFERENCE)].at(-1);
  return named ? passageOf(named, home) : null;
}

function pairsOf(text: string): Set<string> {
  const letters = lettersOf(text);
  return new Set([...letters].map((_, at) => letters.slice(at, at + 2)).slice(0, -1));
}

/** 1 for the same letters, 0 for none in common. */
function likeness(quoted: ReadonlySet<string>, text: string): number {
  const pairs = pairsOf(text);
  const shared = [...quoted].filter((pair) => pairs.has(pair)).length;
  return (2 * shared) / (quoted.size + pairs.size || 1);
}

/** The run of these parts that is most like a quotation. */
function closest(quoted: string, parts: readonly string[]): { words: string; likeness: number } {
  const pairs = pairsOf(quoted);
  let best = { words: '', likeness: 0 };
  for (let from = 0; from < parts.length; from++)
    for (let to = from + 1, words = ''; to <= parts.length; to++) {
      words = `${words} ${parts[to - 1]}`.trim();
      const found = likeness(pairs, words);
      if (found > best.likeness) best = { words, likeness: found };
      // What is this long can only become less like it.
      if (words.length > 2 * quoted.length) break;
    }
  return best;
}

/** The passage's own words for a quotation of whole verses, or of a few words; undefined when it is none. */
function trueWords(quoted: string, { bible_verses }: InstalledPassage, least = ALIKE): string | undefined {
  const verses = bible_verses.map(({ text }) => text.trim());
  const whole = closest(quoted, verses);
  if (whole.likeness >= least) return whole.words;
  const part = closest(quoted, verses.join(' ').split(/\s+/));
  return part.likeness >= PART_ALIKE ? part.words : undefined;
}

const isPartOf = (quoted: string, { bible_verses }: InstalledPassage): boolean => {
  const passage = lettersOf(bible_verses.map(({ text }) => text).join(''));
  return quoted.split(/…|\.{3}/).every((part) => passage.includes(lettersOf(part)));
};

const inMarksOf = (whole: string, words: string): string => whole.charAt(0) + words + whole.slice(-1);

const doubt = (reference: string) =>
  pickLocaleText(`[확인: ${reference}의 본문이 아닙니다]`, `[Check: this is not the text of ${reference}]`);

/** The quotation as it may stand in a sermon: as it was, with the Bible's own words, or with a mark behind it. */
async function trueQuotation(whole: string, quoted: string, passage: PassageReference, options: Cancelable) {
  const reference = formatReferenceParts(passage, getAppLocale());
  if (passage.startVerse > versesInChapter(passage.book, passage.chapter)) return `${whole} ${doubt(reference)}`;
  const found = await passageFromBible(reference, options);
  // A Bible in another language can't tell.
  if (!found || containsHangul(found.bible_text) !== containsHangul(quoted) || isPartOf(quoted, found)) return whole;
  const words = trueWords(quoted, found);
  return words ? inMarksOf(whole, words) : `${whole} ${doubt(reference)}`;
}

/** A quotation that names no verse is mostly from the passage that the text is about, or not the Bible's. */
async function trueQuotationWithoutName(whole: string, quoted: string, home: string, options: Cancelable) {
  // Who asks about a verse uses its words.
  if (quoted.includes('?') || !installedBible.get()) return whole;
  const own = await passageFromBible(home, options);
  if (own && isPartOf(quoted, own)) return whole;
  const words = own && trueWords(quoted, own, PART_ALIKE);
  if (words) return inMarksOf(whole, words);

  // Elsewhere the words may be somebody's own: they stay, and the preacher is told.
  const place = await verseLike(quoted);
  const reference =
    place && formatReferenceParts({ ...place, startVerse: place.verse, endVerse: place.verse }, getAppLocale());
  const found = reference && (await passageFromBible(reference, options));
  if (!found || isPartOf(quoted, found) || !trueWords(quoted, found, PART_ALIKE)) return whole;
  return `${whole} ${pickLocaleText(`[확인: ${reference}의 본문과 다릅니다]`, `[Check: ${reference} reads differently]`)}`;
}

export interface Quoting extends Cancelable {
  /** What the text is about. */
  passage?: string;
  /** What the model was given. The quotations in it are the preacher's own, perhaps from another Bible. */
  given?: string;
}

/** A model's text in which no quoted verse differs from the installed Bible without a mark that says so. */
export async function withTrueVerses(
  text: string,
  { passage = '', given = '', signal }: Quoting = {},
): Promise<string> {
  let checked = '';
  let end = 0;
  for (const match of text.matchAll(QUOTATION)) {
    const [whole, quoted = ''] = match;
    const named = passageBeside(text, match.index, match.index + whole.length, passage);
    checked += text.slice(end, match.index);
    if (given.includes(quoted)) checked += whole;
    else if (named) checked += await trueQuotation(whole, quoted, named, { signal });
    else checked += await trueQuotationWithoutName(whole, quoted, passage, { signal });
    end = match.index + whole.length;
  }
  return checked + text.slice(end);
}

/** The same for every text in a value. */
export async function withTrueVersesDeep<T>(value: T, options: Quoting = {}): Promise<T> {
  async function checked(part: unknown): Promise<unknown> {
    if (typeof part === 'string') return withTrueVerses(part, options);
    if (Array.isArray(part)) return Promise.all(part.map(checked));
    if (typeof part !== 'object' || !part) return part;
    const entries = Object.entries(part).map(async ([name, field]) => [name, await checked(field)] as const);
    return Object.fromEntries(await Promise.all(entries));
  }
  return (await checked(value)) as T;
}
