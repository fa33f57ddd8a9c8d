import { escapeRegExp, yieldToPage } from '../../platform';
import { transliterationToHangul } from './koreanPhonetics';
import { loadKoreanGlosses, type StrongsLexiconFile } from './lexiconFiles';
import { loadStrongsLexicon, strongsEntryOfNumber } from './strongsLexiconService';
import {
  normalizeTransliterationKey,
  parseStrongNumber,
  type StrongsEntry,
  transliterationKeyVariants,
} from './strongsNumber';

type Lexicon = StrongsLexiconFile;
type Found = StrongsEntry | null;

const HANGUL = /[\uac00-\ud7af]/;
const PAUSE_EVERY = 2000;

const indexed = ({ entries, index }: Lexicon, by: keyof Lexicon['index'], key: string): Found =>
  entries[index[by][key] ?? ''] ?? null;

const withWord = (lexicon: Lexicon, text: string) => indexed(lexicon, 'word', text.trim().normalize('NFC'));

const withTransliteration = (lexicon: Lexicon, text: string): Found =>
  transliterationKeyVariants(text)
    .map((key) => indexed(lexicon, 'transliteration', key))
    .find(Boolean) ?? null;

function nearTransliteration(lexicon: Lexicon, text: string): Found {
  const key = normalizeTransliterationKey(text);
  if (key.length < 4) return null;
  const near = Object.keys(lexicon.index.transliteration).find(
    (other) =>
      Math.abs(other.length - key.length) <= 2 &&
      (other.startsWith(key) || key.startsWith(other)) &&
      indexed(lexicon, 'transliteration', other),
  );
  return near ? indexed(lexicon, 'transliteration', near) : null;
}

const soundsOfLexicon = new WeakMap<Lexicon, Map<string, StrongsEntry>>();

/** The first entry for each Korean sound. */
async function koreanSounds(lexicon: Lexicon): Promise<Map<string, StrongsEntry>> {
  const known = soundsOfLexicon.get(lexicon);
  if (known) return known;
  const sounds = new Map<string, StrongsEntry>();
  for (const [at, entry] of Object.values(lexicon.entries).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const sound = transliterationToHangul(entry.transliteration, entry.lang);
    if (sound.length >= 2 && !sounds.has(sound)) sounds.set(sound, entry);
  }
  soundsOfLexicon.set(lexicon, sounds);
  return sounds;
}

function overlap(a: string, b: string): number {
  const [shorter, longer] = a.length < b.length ? [a, b] : [b, a];
  return longer.startsWith(shorter) ? shorter.length : longer.includes(shorter) ? shorter.length - 1 : 0;
}

async function withSound(lexicon: Lexicon, text: string): Promise<{ exact?: StrongsEntry; near?: StrongsEntry }> {
  if (!HANGUL.test(text)) return {};
  const typed = text.replace(/\s/g, '');
  const sounds = await koreanSounds(lexicon);
  if (sounds.has(typed)) return { exact: sounds.get(typed) };
  let best: { score: number; near?: StrongsEntry } = { score: 2 };
  for (const [sound, near] of sounds) {
    const score = overlap(sound, typed);
    if (score > best.score) best = { score, near };
  }
  return best;
}

export async function lookupStrongsByTransliteration(text: string): Promise<Found> {
  const lexicon = await loadStrongsLexicon();
  return withTransliteration(lexicon, text) ?? nearTransliteration(lexicon, text);
}

export async function lookupStrongsByKoreanPhonetic(text: string): Promise<Found> {
  if (!HANGUL.test(text)) return null;
  const { exact, near } = await withSound(await loadStrongsLexicon(), text);
  return exact ?? near ?? null;
}

/** By number, transliteration, original word or Korean sound. The answer may only resemble the text. */
export async function lookupStrongsEntry(text: string): Promise<Found> {
  const strong = parseStrongNumber(text);
  if (strong) return strongsEntryOfNumber(strong);
  return (
    (await lookupStrongsByTransliteration(text)) ??
    withWord(await loadStrongsLexicon(), text) ??
    lookupStrongsByKoreanPhonetic(text)
  );
}

/** The best hits first: the word itself, entries that mean it, entries that mention it, and what only resembles it. */
export async function searchStrongsEntries(text: string, limit = 40): Promise<StrongsEntry[]> {
  const query = text.trim().toLowerCase();
  if (!query) return [];
  const strong = parseStrongNumber(query);
  if (strong) return [await strongsEntryOfNumber(strong)].filter((entry) => entry !== null);

  const isKorean = HANGUL.test(query);
  const [lexicon, korean] = await Promise.all([loadStrongsLexicon(), isKorean ? loadKoreanGlosses() : null]);
  const sound = await withSound(lexicon, query);
  const exact = withTransliteration(lexicon, query) ?? withWord(lexicon, text) ?? sound.exact;

  const word = escapeRegExp(query);
  const isTheWord = new RegExp(`(^|[,;:/] ?)(to )?${word}(하다)?($|[,;:/])`);
  // Korean endings are written onto their word.
  const hasTheWord = new RegExp(`(?<!\\p{L})${word}${isKorean ? '' : '(?!\\p{L})'}`, 'u');
  const meaning: StrongsEntry[] = [];
  const containing: StrongsEntry[] = [];
  const mentioning: StrongsEntry[] = [];
  for (const [at, entry] of Object.values(lexicon.entries).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const gloss = ((korean ? korean[entry.strong]?.glossKo : entry.gloss) ?? '').toLowerCase();
    if (gloss.includes(query) && hasTheWord.test(gloss)) (isTheWord.test(gloss) ? meaning : containing).push(entry);
    else if (
      [entry.strong, entry.word, entry.transliteration, gloss, entry.definition].some((field) =>
        field?.toLowerCase().includes(query),
      )
    )
      mentioning.push(entry);
  }
  if (exact && !meaning.length && !containing.length) return [exact];

  const commonFirst = (entries: StrongsEntry[]) =>
    entries.sort((a, b) => (b.refs?.length ?? 0) - (a.refs?.length ?? 0));
  const near = nearTransliteration(lexicon, query) ?? sound.near;
  const hits = new Set([exact, ...commonFirst(meaning), ...commonFirst(containing), ...mentioning, near]);
  return [...hits].filter((entry) => entry != null).slice(0, limit);
}
