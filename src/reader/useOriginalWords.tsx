import { useMemo } from 'react';
import { TaggedWords, useTaggedPassage } from '../original/ui';
import { type VersionPassage, wordsWithStrongs } from '../scripture';
import { readTypedReference } from '../scripture/references';

/** Makes the words of the Hebrew or Greek among these passages pressable. Until their tags are there, they stay plain. */
export function useOriginalWords(reference: string, passages: readonly VersionPassage[]) {
  const lang = passages.find(({ originalLang, verses }) => originalLang && verses.length)?.originalLang;
  const passage = useMemo(() => (lang ? readTypedReference(reference) : null), [lang, reference]);
  const hasStrongs = passages.some((each) => each.verses.some(({ tagged }) => tagged));
  const { verses, handlers, popover } = useTaggedPassage(lang, passage, hasStrongs);
  const byNumber = useMemo(
    () =>
      new Map(
        verses?.map(({ chapter, verse, words }) => [passage?.endChapter ? `${chapter}:${verse}` : `${verse}`, words]),
      ),
    [verses, passage],
  );
  return {
    handlers,
    popover,
    wordsOf({ originalLang }: VersionPassage, { num, text, tagged }: VersionPassage['verses'][number]) {
      if (tagged) return <TaggedWords words={wordsWithStrongs(tagged)} plainText={text} />;
      const words = originalLang === lang && byNumber.get(num);
      return words ? <TaggedWords words={words} plainText={text} /> : null;
    },
  };
}
