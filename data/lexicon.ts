/*
 * Joins Strong's dictionaries with the tagged texts into one lexicon by number, with two indexes
 * that lead from a written form back to a number. Greek entries take their morph and gloss from
 * the tagged words themselves; Hebrew ones take them from the TBESH list, whose senses are ranked
 * by how often the text uses them. Where no gloss is found, one is cut from the definition. The
 * reference lists are capped, so their length is no count of uses.
 */
import type { GreekWord } from './greek';
import type { HebrewWord } from './hebrew';
import type { Sources } from './sources';
import { greekEntries, hebrewEntries, plainLatinLetters, type StrongsEntry } from './strongs';
import type { TaggedVerse, TaggedWord } from './verses';

const REFERENCES_PER_ENTRY = 16;
const OCCURRENCES_PER_NUMBER = 100;

interface LexiconEntry extends StrongsEntry {
  readonly morph: string;
  readonly gloss: string;
  readonly refs: readonly string[];
}

export interface Lexicon {
  readonly entries: Record<string, LexiconEntry>;
  readonly index: { readonly transliteration: Record<string, string>; readonly word: Record<string, string> };
}

/** Strong's dictionaries with short modern glosses, the forms and the first references of the tagged texts. */
export function buildLexicon(
  sources: Sources,
  greek: readonly TaggedVerse<GreekWord>[],
  hebrew: readonly TaggedVerse<HebrewWord>[],
): Lexicon {
  const occurrences = { ...occurrencesByNumber(greek), ...occurrencesByNumber(hebrew) };
  const all = [
    ...describeGreek(greekEntries(sources), greek),
    ...describeHebrew(hebrewEntries(sources), hebrewSenses(sources, hebrew)),
  ].map((entry) => ({ ...entry, refs: (occurrences[entry.strong] ?? []).slice(0, REFERENCES_PER_ENTRY) }));

  const index: Lexicon['index'] = { transliteration: {}, word: {} };
  // The indexes keep the first number they meet for a form, so the sort gives a shared form to the
  // number with more references. Numbers that reach the cap of 16 are equal here and keep their
  // order, Greek before Hebrew.
  for (const { strong, word, transliteration } of all.toSorted((a, b) => b.refs.length - a.refs.length)) {
    // Lower case must come before the filter, which would drop capitals. Entries without a
    // transliteration leave nothing here and are not indexed by it.
    const letters = plainLatinLetters(transliteration)
      .toLowerCase()
      .replace(/[^a-z0-9]/g, '');
    if (letters) index.transliteration[letters] ??= strong;
    // NFC gives one key to a word whose marks are composed in different ways; a lookup must
    // normalize its word likewise.
    index.word[word.normalize('NFC')] ??= strong;
  }
  return { entries: Object.fromEntries(all.map((entry) => [entry.strong, entry])), index };
}

/** The first references of each Strong's number, such as {G0026: ["Mat.24.12", …]}. */
export function occurrencesByNumber(rows: readonly TaggedVerse[]): Record<string, string[]> {
  const found: Record<string, string[]> = {};
  for (const { book, chapter, verse, words } of rows) {
    // Only the first letter becomes a capital, even after a digit: "MAT" gives "Mat" and "1SA"
    // gives "1Sa".
    const code = book.code.toLowerCase().replace(/[a-z]/, (letter) => letter.toUpperCase());
    // The set lists a verse once, however often it uses the number; words without a number are
    // dropped.
    for (const strong of new Set(words.map((word) => word.strong).filter(Boolean))) {
      const references = found[strong] ?? [];
      found[strong] = references;
      // The rows are read in order, so the cap keeps the first 100 verses.
      if (references.length < OCCURRENCES_PER_NUMBER) references.push(`${code}.${chapter}.${verse}`);
    }
  }
  return found;
}

type Described = Omit<LexiconEntry, 'refs'>;

function describeGreek(entries: readonly StrongsEntry[], greek: readonly TaggedVerse<GreekWord>[]): Described[] {
  const words = greek.flatMap((row) => row.words.filter((word: TaggedWord & GreekWord) => word.lemma));
  // Where several words share a number, the last one in the text supplies the tag.
  const tags = new Map(words.map((word) => [word.strong, word]));
  const listed = entries.map((entry) => {
    const tag = tags.get(entry.strong);
    // What is left in the map after this loop are the numbers that the dictionary doesn't list.
    tags.delete(entry.strong);
    return { ...entry, morph: partOfSpeech(tag), gloss: tag?.lemmaGloss ?? shortGloss(entry.definition) };
  });
  // These numbers get entries made from their tags alone, with the gloss as the definition, so
  // that tagged words still find an entry.
  const unlisted = Array.from(tags.values(), (tag) => {
    const { strong, lemma: word = '', lemmaGloss: gloss = '' } = tag;
    return {
      strong,
      lang: 'greek' as const,
      word,
      transliteration: '',
      definition: gloss,
      morph: partOfSpeech(tag),
      gloss,
    };
  });
  return [...listed, ...unlisted];
}

/**
 * The part before the first hyphen: "N-NSM" gives "N", and a missing word gives an empty string.
 */
const partOfSpeech = (word?: GreekWord) => word?.morph.split('-')[0] ?? '';

interface HebrewSense {
  readonly word: string;
  readonly transliteration: string;
  readonly morph: string;
  readonly gloss: string;
  /** How many words of the text have this meaning. */
  readonly uses: number;
}

function describeHebrew(
  entries: readonly StrongsEntry[],
  senses: ReadonlyMap<string, readonly HebrewSense[]>,
): Described[] {
  return entries.map((entry) => {
    const isHeadword = ({ word }: HebrewSense) => withoutAccents(word) === withoutAccents(entry.word);
    // The most used sense comes first. In a tie the spelling of the dictionary's headword wins,
    // then a common word before a name made of it.
    const rows = (senses.get(entry.strong) ?? []).toSorted(
      (a, b) =>
        b.uses - a.uses ||
        Number(isHeadword(b)) - Number(isHeadword(a)) ||
        Number(isNameOfWord(a)) - Number(isNameOfWord(b)),
    );
    const { morph = '', gloss = shortGloss(entry.definition) } = rows[0] ?? {};
    // The transliteration should fit the headword, so it may come from another row than the gloss:
    // first the row with that spelling, then the top row, then the dictionary itself.
    const { transliteration } = rows.find(isHeadword) ?? rows[0] ?? entry;
    return { ...entry, transliteration, morph, gloss };
  });
}

/** The meanings that the list of short glosses gives for each Hebrew number. */
function hebrewSenses(sources: Sources, hebrew: readonly TaggedVerse<HebrewWord>[]): Map<string, HebrewSense[]> {
  const uses = new Map<string, number>();
  // Counted by the full sense, not the bare number, so that the meanings of one number can be
  // ranked against each other.
  for (const { sense } of hebrew.flatMap((row) => row.words)) uses.set(sense, (uses.get(sense) ?? 0) + 1);
  const senses = new Map<string, HebrewSense[]>();
  for (const line of sources.file('TBESH').toString('utf8').split('\n')) {
    const [sense = '', , , word = '', transliteration = '', morph = '', gloss = ''] = line.split('\t');
    // Drops whatever follows the digits: "H1234A" and "H1234B" both go under "H1234". Lines that
    // don't begin with such a number are skipped.
    const strong = sense.match(/^H\d+/)?.[0];
    if (!strong) continue;
    const row = {
      word,
      transliteration: transliteration.replace(/[.'`]/g, ''),
      morph,
      gloss,
      uses: uses.get(sense) ?? 0,
    };
    senses.set(strong, [...(senses.get(strong) ?? []), row]);
  }
  return senses;
}

/** Whether a meaning is a name made of a common word, such as "Valley (of Achor)" or "Emek", but not "God". */
const isNameOfWord = ({ morph, gloss }: HebrewSense) =>
  gloss.includes('(') || (!morph.startsWith('N:') && /(?!God)[A-Z]/.test(gloss));

/**
 * NFD parts the letters from their marks so that the accents and the meteg can be removed. The
 * vowel points stay, so words that differ only in vowels remain different.
 */
const withoutAccents = (hebrewWord: string) => hebrewWord.normalize('NFD').replace(/[\u0591-\u05af\u05bd]/g, '');

function shortGloss(definition: string): string {
  const [firstLine = ''] = definition.split('\n');
  // The label or leading parenthesis must go before the split, which would otherwise stop at its
  // own colon or bracket. "KJV: father, chief" becomes "father, chief" and then "father".
  const [gloss = ''] = firstLine.replace(/^(?:Origin|KJV): |^\([^)]*\),? /g, '').split(/[;,(:]| i\.e\./);
  return gloss.trim();
}
