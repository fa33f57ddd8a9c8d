import { useMemo } from 'react';
import { originalTexts } from '../i18n';
import { useTexts } from '../platform';
import { readVerseReference } from './tagged/originalPassage';
import { TaggedOriginalPassageText } from './tagged/TaggedOriginalPassageText';
import type { TaggedLanguage } from './tagged/taggedBibleService';

interface BridgeProps {
  reference: string;
  lang: TaggedLanguage;
  fontSize?: number;
  fallbackVerses?: readonly { num: string | number; text: string }[];
}

/** The Hebrew or Greek text of a written reference, word by word. */
export function KvTaggedOriginalBridge({ reference, lang, fontSize = 17, fallbackVerses }: BridgeProps) {
  const { tagged } = useTexts(originalTexts);
  const parsed = useMemo(() => readVerseReference(reference), [reference]);
  if (!parsed) return <p className="hv-cap">{tagged.needsVerse}</p>;
  const fallbackText = fallbackVerses?.map(({ num, text }) => `${num} ${text}`).join('\n');
  return <TaggedOriginalPassageText {...{ lang, parsed, fontSize, fallbackText }} rtl={lang === 'he'} />;
}
