import { pickLocaleText } from '../../platform';
import { STRONGS_LEXICON_NOTICE } from '../../scripture';
import { lookupStrongsEntry } from './lexiconSearch';
import { pickPrimaryLemma, type StrongsEntry } from './strongsNumber';

export const STRONGS_LEXICON_TITLE = 'STEPBible Extended Strong’s Lexicon';

export const getStrongsAttribution = () => STRONGS_LEXICON_NOTICE;
/** @public */
export const getStrongsCopyrightNotice = (): string =>
  `${STRONGS_LEXICON_NOTICE.title} · STEP Bible (${STRONGS_LEXICON_NOTICE.url}) · CC BY 4.0`;

/** A lexicon entry in the form of a dictionary's answer. */
export function strongsEntryToDictionary(term: string, entry: StrongsEntry) {
  const { strong, transliteration = '', refs = [] } = entry;
  const gloss = entry.gloss?.trim() ?? '';
  const definition = (entry.definition ?? gloss).trim();
  const isGreek = entry.lang === 'greek';
  const credit = getStrongsAttribution().lines.join(' · ');
  return {
    term,
    strongsNumber: strong,
    originalWord: pickPrimaryLemma(entry.word),
    language: isGreek ? pickLocaleText('헬라어', 'Greek') : pickLocaleText('히브리어', 'Hebrew'),
    phonetic: transliteration,
    transliteration,
    partOfSpeech: entry.morph ?? '',
    literalMeaning: gloss,
    etymology: `${strong} — STEPBible Extended Strong's (${isGreek ? 'TBESG' : 'TBESH'}, CC BY 4.0)`,
    usage: definition.split('\n').slice(0, 3).join('\n') || gloss,
    nuance: definition,
    imagery: definition.length > 200 ? `${definition.slice(0, 400)}…` : definition,
    biblicalExamples: refs.length
      ? refs.slice(0, 8)
      : [`${strong}: ${gloss || entry.word?.trim() || term} — ${credit}`],
  };
}

/** @public */
export async function searchStrongsDictionary(term: string) {
  const entry = await lookupStrongsEntry(term);
  return entry && strongsEntryToDictionary(term, entry);
}
