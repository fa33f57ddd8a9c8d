import { containsHangul, escapeRegExp, otherNumber, yieldToPage } from '../../platform';
import { loadKoreanGlosses, loadStrongsOccurrences, type StrongsLexiconFile } from './lexiconFiles';
import { foldOriginalWord, soundDistance, soundsOf } from './sounds';
import { loadStrongsLexicon, strongsEntryOfNumber } from './strongsLexiconService';
import { type OriginalLanguage, parseStrongNumber, type StrongsEntry } from './strongsNumber';
import { numberOfForm } from './wordForms';

type Found = StrongsEntry | null;

const PAUSE_EVERY = 2000;

/** Words that sermons quote in another form than the lexicon's, or that sound like commoner ones. */
export const QUOTED_FORMS = new Map(
  `G0005 abba,G0239 hallelujah,G2188 에바다,G2486 익두스,G2758 kenosis,G3323 messia,G3563 nous,G4657 skybala,G5008 달리다쿰,
   G5055 tetelestai,G5381 philoxenia,G5457 phos,G5479 chara,G5614 hosanna,H0127 adamah,H0160 ahavah,H0168 ohel,
   H0802 ishah,H0835 ashrei 아쉬레,H1254 bara,H1288 barak,H1350 goel,H1471 goyim 고임,H1697 davar,H1823 demut,
   H1980 halakh,H1984 hallel halal,H2403 chattat,H2398 chata,H2617 hesed chesed,H3045 yada,H3068 yahweh yhwh 야훼 야웨,
   H3070 여호와이레,H3071 여호와닛시,H3073 여호와샬롬,H3374 yirah,H3722 kipper,H3742 cherubim kerubim,H4397 malak malakh,
   H4428 melek,H4682 맛짜,H4912 mashal,H5002 neum,H5030 navi,H5650 eved,H5771 avon,H5828 ezer,
   H6635 tsebaot tsbaot sabaoth,H7121 qara,H7225 bereshit,H7356 rachamim,H7706 elshaddai,H5945 elelyon,
   H8002 shelamim,H8085 shema,H8314 seraph seraphim 스랍,H8414 tohu`
    .split(/,\s*/)
    .map((row) => [row.slice(0, 5), row.slice(6).split(' ')]),
);

const quotedForms = new Set([...QUOTED_FORMS.values()].flat());
export const isQuotedForm = (text: string): boolean => quotedForms.has(text.trim().toLowerCase());

interface IndexedWord {
  entry: StrongsEntry;
  language: OriginalLanguage;
  forms: readonly string[];
  sounds: readonly string[];
  isQuoted: boolean;
}

const indexes = new WeakMap<StrongsLexiconFile, Promise<IndexedWord[]>>();

async function indexWords({ entries }: StrongsLexiconFile): Promise<IndexedWord[]> {
  const words: IndexedWord[] = [];
  for (const [at, entry] of Object.values(entries).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const language = entry.lang ?? (entry.strong.startsWith('G') ? 'greek' : 'hebrew');
    const quoted = QUOTED_FORMS.get(entry.strong) ?? [];
    const sounds = [entry.transliteration ?? '', ...quoted].map((text) => soundsOf(text, language)).filter(Boolean);
    const forms = (entry.word ?? '').split(/[,·]/).map(foldOriginalWord).filter(Boolean);
    words.push({ entry, language, forms, sounds, isQuoted: quoted.length > 0 });
  }
  return words;
}

async function wordIndex(): Promise<IndexedWord[]> {
  const lexicon = await loadStrongsLexicon();
  const known = indexes.get(lexicon) ?? indexWords(lexicon);
  indexes.set(lexicon, known);
  return known;
}

const occurrences = async ({ strong }: StrongsEntry) =>
  (await loadStrongsOccurrences(strong.startsWith('G') ? 'greek-tagged' : 'hebrew-tagged', strong)).length;

const languageOfScript = (text: string): OriginalLanguage | null =>
  /[\u05d0-\u05ea]/.test(text) ? 'hebrew' : /[α-ω]/i.test(text.normalize('NFD')) ? 'greek' : null;

/** Entries of a word in Greek or Hebrew letters, with or without points and accents, also of an inflected form. */
export async function findOriginalWord(text: string): Promise<StrongsEntry[]> {
  const language = languageOfScript(text);
  const form = foldOriginalWord(text);
  if (!language || !form) return [];
  const written = text.trim().normalize('NFC');
  const entries = (await wordIndex()).filter((word) => word.forms.includes(form)).map(({ entry }) => entry);
  const rated = await Promise.all(
    entries.map(async (entry) => ({
      entry,
      uses: Number(entry.word?.normalize('NFC') === written) * 1000 + (await occurrences(entry)),
    })),
  );
  if (rated.length) return rated.sort((a, b) => b.uses - a.uses).map(({ entry }) => entry);
  const strong = await numberOfForm(text, language);
  const entry = strong && (await strongsEntryOfNumber(strong));
  return entry ? [entry] : [];
}

/** Up to here two spellings mean the same word; beyond it they only resemble each other. */
const SAME_SOUND = 0.2;
const MOST_DISTANT = 0.7;
/** How much nearer a word seems that occurs a hundred times or more. */
const COMMON = 0.2;

interface SoundMatch {
  entry: StrongsEntry;
  isSame: boolean;
}

/** Entries that sound like what was typed in Hangul or Latin letters, the nearest and commonest first. */
export async function findBySound(text: string): Promise<SoundMatch[]> {
  const typed = { greek: soundsOf(text, 'greek'), hebrew: soundsOf(text, 'hebrew') };
  if (typed.greek.length < 2 || languageOfScript(text)) return [];
  const near: { word: IndexedWord; distance: number }[] = [];
  for (const [at, word] of (await wordIndex()).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const distances = word.sounds.map((sounds) => soundDistance(typed[word.language], sounds, MOST_DISTANT));
    const distance = Math.min(...distances);
    if (distance <= MOST_DISTANT) near.push({ word, distance });
  }
  const rated = await Promise.all(
    near.map(async ({ word: { entry, isQuoted }, distance }) => {
      const uses = Math.min(1, (await occurrences(entry)) / 100) + Number(isQuoted);
      const isNoun = /(?:^|:)N/.test(entry.morph ?? '');
      return { entry, isSame: distance <= SAME_SOUND, cost: distance - COMMON * uses - Number(isNoun) / 100 };
    }),
  );
  return rated.sort((a, b) => a.cost - b.cost).map(({ entry, isSame }) => ({ entry, isSame }));
}

interface Meanings {
  /** Entries whose gloss is the word, and nothing else. */
  exact: StrongsEntry[];
  /** These, and those that have other meanings besides. */
  meaning: StrongsEntry[];
  containing: StrongsEntry[];
  mentioning: StrongsEntry[];
}

const commonFirst = (a: StrongsEntry, b: StrongsEntry) => (b.refs?.length ?? 0) - (a.refs?.length ?? 0);

/** Entries by what they mean, in the language of the query, the commonest first. */
export async function findByMeaning(text: string): Promise<Meanings> {
  // The Korean glosses know baptism by one of its two names, and the screen may show the other.
  const query = text.trim().toLowerCase().replaceAll('침례', '세례');
  const isKorean = containsHangul(query);
  const [{ entries }, korean] = await Promise.all([loadStrongsLexicon(), isKorean ? loadKoreanGlosses() : null]);
  const word = escapeRegExp(query);
  const isTheWord = new RegExp(`(?:^|[,;:/] ?)(?:to )?${word}(?:하다)?(?:$|[,;:/(])`);
  // Korean endings are written onto their word.
  const hasTheWord = new RegExp(`(?<![\\p{L}-])${word}${isKorean ? '' : '(?!\\p{L})'}`, 'u');
  const found: Meanings = { exact: [], meaning: [], containing: [], mentioning: [] };
  for (const [at, entry] of Object.values(entries).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const gloss = ((korean ? korean[entry.strong]?.glossKo : entry.gloss) ?? '').toLowerCase();
    if (gloss === query) found.exact.push(entry);
    if (gloss.includes(query) && hasTheWord.test(gloss))
      (isTheWord.test(gloss) ? found.meaning : found.containing).push(entry);
    else if (hasTheWord.test(entry.definition?.toLowerCase() ?? '')) found.mentioning.push(entry);
  }
  for (const entries of [found.exact, found.meaning, found.containing]) entries.sort(commonFirst);
  return found;
}

/** Entries that begin with the text or have it somewhere: λογ, koinon, forgiv. */
async function findByPart(text: string): Promise<StrongsEntry[]> {
  const part = text.toLowerCase();
  const form = foldOriginalWord(text);
  const typed = { greek: form || soundsOf(text, 'greek'), hebrew: form || soundsOf(text, 'hebrew') };
  const korean = containsHangul(text) ? await loadKoreanGlosses() : null;
  // ㄹ is an l or an r.
  const read = (sound: string) => (korean ? sound.replace(/[lr]/gi, 'L') : sound);
  const [beginning, having, mentioning]: [StrongsEntry[], StrongsEntry[], StrongsEntry[]] = [[], [], []];
  for (const [at, { entry, language, forms, sounds }] of (await wordIndex()).entries()) {
    if (at % PAUSE_EVERY === 0) await yieldToPage();
    const start = read(typed[language]);
    const places = start.length > 1 ? (form ? forms : sounds).map((word) => read(word).indexOf(start)) : [];
    const gloss = (korean ? korean[entry.strong]?.glossKo : entry.gloss) ?? '';
    if (places.includes(0)) beginning.push(entry);
    else if (places.some((place) => place > 0) || gloss.toLowerCase().includes(part)) having.push(entry);
    else if (entry.definition?.toLowerCase().includes(part)) mentioning.push(entry);
  }
  return [...beginning.sort(commonFirst), ...having.sort(commonFirst), ...mentioning];
}

export const isRare = ({ refs = [] }: StrongsEntry) => refs.length < 5;

/** Parah is a town that the Bible names once. */
export const isRareName = (entry: StrongsEntry) => /^[A-Z]/.test(entry.gloss ?? '') && isRare(entry);

/** What English works call a person or place of the Korean Bible: Methuselah for 므두셀라. */
export async function englishNamesOf(name: string): Promise<string[]> {
  if (!containsHangul(name)) return [];
  const korean = await loadKoreanGlosses();
  const numbers = Object.keys(korean).filter((strong) => korean[strong]?.glossKo === name);
  const entries = await Promise.all(numbers.map(strongsEntryOfNumber));
  // Not the titles of God.
  const nouns = entries.flatMap((entry) => (/(?:^|:)N(?!.*-T$)/.test(entry?.morph ?? '') ? (entry?.gloss ?? '') : []));
  // 길 is a way, and hardly ever Kir.
  if (nouns.some((gloss) => /^[a-z]+$/.test(gloss))) return [];
  return [...new Set(nouns.flatMap((gloss) => gloss.split('/')))].filter((word) => /^[A-Z][a-z]/.test(word));
}

const withSameSound = async (text: string): Promise<Found> =>
  (await findBySound(text)).find(({ isSame }) => isSame)?.entry ?? null;

export const lookupStrongsByTransliteration = async (text: string): Promise<Found> =>
  containsHangul(text) ? null : withSameSound(text);

export const lookupStrongsByKoreanPhonetic = async (text: string): Promise<Found> =>
  containsHangul(text) ? withSameSound(text) : null;

/** By number, original word or sound; null when none is that word. */
export async function lookupStrongsEntry(text: string): Promise<Found> {
  const strong = parseStrongNumber(text);
  if (strong) return strongsEntryOfNumber(strong);
  return (await findOriginalWord(text))[0] ?? withSameSound(text);
}

/** The best hits first: the word itself, what means it, what mentions it, what has it within a word, what resembles it. */
export async function searchStrongsEntries(text: string, limit = 40): Promise<StrongsEntry[]> {
  const query = text.trim();
  if (!query) return [];
  // Printed concordances give the number without its letter.
  const forms = /^\d+$/.test(query) ? [`G${query}`, `H${query}`] : [query];
  const numbers = forms.flatMap((form) => parseStrongNumber(form) ?? []);
  if (numbers.length) return (await Promise.all(numbers.map(strongsEntryOfNumber))).filter((entry) => entry !== null);
  if (languageOfScript(query)) {
    const words = await findOriginalWord(query);
    return (words.length ? words : await findByPart(query)).slice(0, limit);
  }

  const { meaning, containing, mentioning } = await findByMeaning(query);
  // Glosses are in the singular: "work" for "works".
  if (!meaning.length)
    for (const word of otherNumber(query.toLowerCase())) meaning.push(...(await findByMeaning(word)).meaning);
  const alike = await findBySound(query);
  const same = alike.filter(({ isSame }) => isSame).map(({ entry }) => entry);
  const quoted = same.filter((entry) => QUOTED_FORMS.has(entry.strong)).slice(0, 1);
  const isOnlyHeard = same.length > 0 && !meaning.length && !containing.length;
  const meant = meaning.filter((entry) => !isRareName(entry) || !same.includes(entry));
  const words = isOnlyHeard ? same : [...quoted, ...meant, ...same, ...meaning, ...containing, ...mentioning];
  const parts = words.length < limit ? await findByPart(query) : [];
  const resembling = meaning.length || isOnlyHeard ? [] : alike.map(({ entry }) => entry);
  return [...new Set([...words, ...parts, ...resembling])].slice(0, limit);
}
