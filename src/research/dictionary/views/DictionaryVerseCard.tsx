import { type ReactNode, useEffect } from 'react';
import { dictionaryEntryTexts } from '../../../i18n';
import { explainGrammar, useLookup } from '../../../original';
import { OriginalWordListenButton } from '../../../original/pronunciation/ui';
import { onAppEvent, useTexts } from '../../../platform';
import { fetchSermonWritingPassage } from '../../../sermon';
import type { DictionaryExampleVerse } from '../studyResult';
import { findWordInVerse } from '../verseWord';

function highlightVerseWord(text: string, match: ReturnType<typeof findWordInVerse>, original: ReactNode): ReactNode {
  if (!match) return text;
  return (
    <>
      {text.slice(0, match.start)}
      <mark>
        {match.word}
        {original}
      </mark>
      {text.slice(match.start + match.word.length)}
    </>
  );
}

/** An example of the AI in the user's own Bible. What the AI says about it is marked as such. */
export function DictionaryVerseCard({ verse, language }: { verse: DictionaryExampleVerse; language: 'ko' | 'en' }) {
  const texts = useTexts(dictionaryEntryTexts).verse;
  const {
    value: passage,
    isLoading,
    retry,
  } = useLookup(verse.ref ? `${language} ${verse.ref}` : null, () =>
    fetchSermonWritingPassage(verse.ref, language === 'ko' ? 'krv' : 'kjv', language),
  );
  useEffect(() => onAppEvent('halvenmoor-sermon-writing-bible-changed', retry));

  const matchLanguage = passage?.matchLanguage;
  const word = matchLanguage && (matchLanguage === 'ko' ? verse.translationMatchKo : verse.translationMatchEn)?.trim();
  const matches = passage?.verses.map(({ text }) => findWordInVerse(text, word, matchLanguage ?? language)) ?? [];
  const sounds = [verse.koreanPronunciation, verse.transliteration];
  const sound = (language === 'ko' ? sounds : sounds.toReversed()).find(Boolean)?.trim();
  const form = verse.originalForm?.trim();
  const original = form && (
    <small>
      (<bdi>{form}</bdi>
      {sound && `, ${sound}`})
    </small>
  );
  return (
    <article className="dictionary-verse">
      <h4>
        {passage?.reference ?? verse.ref} <small>{passage?.translationLabel}</small>
      </h4>
      {passage?.verses.map(({ number, text }, at) => (
        <p key={number} className="dictionary-verse__text" lang={matchLanguage}>
          <sup>{number}</sup> {highlightVerseWord(text, matches[at] ?? null, original)}
        </p>
      ))}
      {!passage && <p className="hv-cap">{isLoading ? texts.loading : texts.unavailable}</p>}
      {word && !matches.some(Boolean) && (
        <p className="hv-cap">
          {texts.mismatch} {original}{' '}
          {form && <OriginalWordListenButton text={form} transliteration={verse.transliteration} />}
        </p>
      )}
      {verse.text && (
        <p>
          <b>{texts.context}</b> · {verse.text}
        </p>
      )}
      {verse.participantResponse && (
        <p>
          <b>{texts.responses}</b> · {verse.participantResponse}
        </p>
      )}
      {verse.morphology && <p className="hv-cap">{explainGrammar(verse.morphology, language)}</p>}
    </article>
  );
}
