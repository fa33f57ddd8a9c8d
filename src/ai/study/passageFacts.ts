// What a prompt on a passage rests on: its text in the installed Bible, and its words in the Hebrew or Greek text.

import { getTaggedVersesForPassage, originalLanguageOfReference } from '../../original';
import { type Cancelable, pickLocaleText } from '../../platform';
import { formatPassageReferenceForLanguage, readTypedReference } from '../../scripture/references';
import { lines, paragraphs } from '../aiText';
import { passageFromBible } from '../scripture/installedBible';

/** The passage whole: a study of its first half would pass for one of all of it. */
export async function passageFacts(reference: string, given = '', options: Cancelable = {}): Promise<string> {
  const found = await passageFromBible(reference, options);
  const text = found?.bible_verses.map(({ ref, text }) => `${ref} ${text}`).join('\n') || given.trim();
  const passage = readTypedReference(reference);
  const english = passage ? formatPassageReferenceForLanguage(passage, 'en') : reference;
  return paragraphs(
    pickLocaleText(`본문: ${reference}`, `Passage: ${english}`),
    text && lines(pickLocaleText('[성경 본문]', '[Bible text]'), text),
  );
}

/** Nouns, verbs and the like. Articles and particles would fill the prompt. */
const SAYS_MUCH = /^(?:V-|N-|A-|ADV|H(?:\w+\/)*[NVA])/;

/** Each word once, with its form in the passage; empty when this device lacks the tagged text. */
export async function originalWords(reference: string): Promise<string> {
  const [language, passage] = [originalLanguageOfReference(reference), readTypedReference(reference)];
  const verses = language && passage && (await getTaggedVersesForPassage(language, passage).catch(() => null));
  if (!verses || !passage) return '';
  const seen = new Set<string>();
  const words = verses.flatMap(({ chapter = passage.chapter, verse, words }) =>
    words.flatMap(({ word, strong = word, morph = '', gloss }) => {
      if (seen.has(strong) || !SAYS_MUCH.test(morph)) return [];
      seen.add(strong);
      return [[word, strong, morph, gloss, `${chapter}:${verse}`].filter(Boolean).join(' | ')];
    }),
  );
  return words.length
    ? lines(
        pickLocaleText(
          '[본문의 원어: 형태 | 스트롱 번호 | 문법 | 뜻 | 장절]',
          '[Words of the original text: form | Strong number | grammar | gloss | verse]',
        ),
        ...words,
      )
    : '';
}
