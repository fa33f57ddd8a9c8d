// What a prompt on a passage rests on: its text in the installed Bible, and its words in the Hebrew or Greek text.

import { getTaggedVersesForPassage } from '../../original';
import { type Cancelable, getAppLocale, pickLocaleText } from '../../platform';
import {
  formatPassageReferenceForLanguage,
  formatReferenceParts,
  isOldTestamentBook,
  type PassageReference,
  passagesToLookUp,
  readTypedReference,
  versesInChapter,
} from '../../scripture/references';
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

const VERSES_BEFORE = 4;

/** The references of what stands around a passage of one chapter: a few verses before it, and the next one. */
export function referencesAround({ book, chapter, endChapter, startVerse, endVerse }: PassageReference): string[] {
  if ((endChapter ?? chapter) !== chapter) return [];
  const before = { startVerse: Math.max(1, startVerse - VERSES_BEFORE), endVerse: startVerse - 1 };
  const after = { startVerse: endVerse + 1, endVerse: endVerse + 1 };
  return [before, after]
    .filter(({ endVerse }) => endVerse > 0 && endVerse <= versesInChapter(book, chapter))
    .map((range) => formatReferenceParts({ book, chapter, ...range }, getAppLocale()));
}

/** For whoever asks about the context of a passage. */
export async function versesAround(reference: string, options: Cancelable = {}): Promise<string> {
  const passage = readTypedReference(reference);
  const found = await Promise.all(
    (passage ? referencesAround(passage) : []).map((range) => passageFromBible(range, options)),
  );
  const verses = found.flatMap((range) => range?.bible_verses ?? []).map(({ ref, text }) => `${ref} ${text}`);
  return verses.length
    ? lines(
        pickLocaleText('[앞뒤 문맥: 본문이 아님]', '[Context before and after, not part of the passage]'),
        ...verses,
      )
    : '';
}

/** Nouns, verbs and the like. Articles and particles would fill the prompt. */
const SAYS_MUCH = /^(?:V-|N-|A-|ADV|H(?:\w+\/)*[NVA])/;

/** Each word once, with its form in the passage; empty when this device lacks the tagged text. */
export async function originalWords(reference: string): Promise<string> {
  const found = passagesToLookUp(reference).map(async (passage) => {
    const language = isOldTestamentBook(passage.book) ? 'he' : 'gr';
    const verses = await getTaggedVersesForPassage(language, passage).catch(() => []);
    return verses.map((verse) => ({ chapter: passage.chapter, ...verse }));
  });
  const seen = new Set<string>();
  const words = (await Promise.all(found)).flat().flatMap(({ chapter, verse, words }) =>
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
