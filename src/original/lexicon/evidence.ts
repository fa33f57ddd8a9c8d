import { formatPassageReferenceForLanguage, type PassageReference } from '../../scripture/references';
import { fetchTaggedChapter, type TaggedVerse } from '../tagged/taggedBibleService';
import { loadStrongsOccurrences } from './lexiconFiles';
import { singleVerse } from './lexiconPlaces';
import {
  findByMeaning,
  findOriginalWord,
  isRare,
  isRareName,
  lookupStrongsByKoreanPhonetic,
  lookupStrongsByTransliteration,
  QUOTED_FORMS,
} from './lexiconSearch';
import { lookupBundledStrongsEntry } from './strongsLexiconService';
import { parseStrongNumber, type StrongsEntry } from './strongsNumber';

export interface EvidenceOccurrence {
  reference: string;
  originalForm: string;
  morphology: string;
  /** The verse and its neighbours, a line each. */
  context: string;
}

/** What this device knows of a word before an AI is asked about it. */
export interface DictionaryEvidence {
  strong: string;
  word: string;
  transliteration: string;
  definition: string;
  occurrences: EvidenceOccurrence[];
}

const MOST_OCCURRENCES = 8;
const FORMS_APART = ' · ';

/**
 * The commonest entry that means the term. Only a word that no gloss has may be the sound of one (아가페, Torah), or one
 * that sermons quote (야훼).
 */
export async function entryOfTerm(term: string): Promise<StrongsEntry | null> {
  if (parseStrongNumber(term)) return lookupBundledStrongsEntry(term);
  const [written] = await findOriginalWord(term);
  if (written) return written;
  const { exact, meaning, containing } = await findByMeaning(term);
  // A dictionary is asked about people and things: 마르다 is Martha, and no verb for "to wither".
  const isThing = ({ morph = '' }: StrongsEntry) => !/(?:^|:)V/.test(morph);
  const meant = exact.find(isThing) ?? exact[0] ?? meaning[0];
  // 그룹 is a cherub rather than the town of that name.
  const usual = meant && isRareName(meant) ? meaning.find((entry) => isThing(entry) && !isRare(entry)) : meant;
  if (usual) return usual;
  const spelled = (await lookupStrongsByKoreanPhonetic(term)) ?? (await lookupStrongsByTransliteration(term));
  if (spelled && QUOTED_FORMS.has(spelled.strong)) return spelled;
  // A Korean word of one syllable sounds like half a dozen others: 춤 is no fast. One of two often sounds like a rare one,
  // which nobody quotes: 신앙 is no "thousands".
  const isChance = (spelled && isRare(spelled) ? /^[가-힣]{1,2}$/ : /^[가-힣]$/).test(term.trim());
  return meant ?? (containing.length || isChance ? null : spelled);
}

async function verifiedOccurrences(entry: StrongsEntry, locale: string, signal?: AbortSignal) {
  const folder = entry.strong.startsWith('G') ? 'greek-tagged' : 'hebrew-tagged';
  const candidates = [...(entry.refs?.slice(0, 16) ?? []), ...(await loadStrongsOccurrences(folder, entry.strong))];
  const label = (place: PassageReference, verse = place.startVerse) =>
    formatPassageReferenceForLanguage({ ...place, startVerse: verse, endVerse: verse }, locale);
  const places = [
    ...new Map(candidates.flatMap((text) => singleVerse(text) ?? []).map((at) => [label(at), at])).values(),
  ];

  const chapters = new Map<string, Promise<readonly TaggedVerse[] | null>>();
  const distinct = (texts: (string | undefined)[]) => [...new Set(texts.filter(Boolean))].join(FORMS_APART);
  async function occurrenceAt(place: PassageReference): Promise<EvidenceOccurrence[]> {
    const key = `${place.book} ${place.chapter}`;
    if (!chapters.has(key))
      chapters.set(
        key,
        fetchTaggedChapter(folder, place, signal).catch(() => null),
      );
    const around = ((await chapters.get(key)) ?? []).filter(({ verse }) => Math.abs(verse - place.startVerse) <= 1);
    const words = around
      .find(({ verse }) => verse === place.startVerse)
      ?.words.filter(({ strong }) => parseStrongNumber(strong) === entry.strong);
    if (!words?.length) return [];
    const lines = around.map((row) => `${label(place, row.verse)} ${row.words.map(({ word }) => word).join(' ')}`);
    return [
      {
        reference: label(place),
        originalForm: distinct(words.map(({ word }) => word)),
        morphology: distinct(words.map(({ morph }) => morph)),
        context: lines.join('\n').slice(0, 1500),
      },
    ];
  }

  const found: EvidenceOccurrence[] = [];
  while (places.length && found.length < MOST_OCCURRENCES) {
    found.push(...(await Promise.all(places.splice(0, MOST_OCCURRENCES - found.length).map(occurrenceAt))).flat());
    signal?.throwIfAborted();
  }
  return found;
}

/** The term's lexicon entry and verses that really have its number. Rejects only when it is cancelled. */
export async function gatherBundledDictionaryEvidence(
  term: string,
  locale = 'ko',
  signal?: AbortSignal,
): Promise<DictionaryEvidence | undefined> {
  try {
    signal?.throwIfAborted();
    const entry = await entryOfTerm(term);
    signal?.throwIfAborted();
    if (!entry) return undefined;
    const { strong, word = '', transliteration = '' } = entry;
    const definition = (entry.definition || entry.gloss || '').slice(0, 2400);
    return { strong, word, transliteration, definition, occurrences: await verifiedOccurrences(entry, locale, signal) };
  } catch (error) {
    signal?.throwIfAborted();
    console.warn('[Dictionary] Bundled evidence unavailable', error);
    return undefined;
  }
}
