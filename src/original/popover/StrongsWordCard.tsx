import { memo } from 'react';
import { useCatalogTranslation, useI18n } from '../../platform';
import { explainGrammar } from '../lexicon/grammar';
import { useKoreanStrongsGloss } from '../lexicon/koreanGloss';
import { transliterationToHangul } from '../lexicon/koreanPhonetics';
import { lookupStrongsEntry } from '../lexicon/lexiconSearch';
import {
  originalLanguageTag,
  originalTextDirection,
  originalWordClassName,
  resolveDisplayLemma,
  resolveEntryLanguage,
  resolveWordTransliteration,
  type TaggedWord,
} from '../lexicon/originalWord';
import { ListenButton } from '../pronunciation/ListenButtons';
import { useLookup } from '../useLookup';
import { StrongsEntryText } from './StrongsEntryText';

export const Waiting = ({ children }: { children: string }) => (
  <p className="strongs-waiting" role="status">
    <span className="hvi-spinner" /> {children}
  </p>
);

/** One word: how it sounds, what it means, where it comes from. A look-up that fails reads as "not found". */
export const StrongsWordCard = memo(function StrongsWordCard({
  word,
  textViewLang,
}: {
  word: TaggedWord;
  textViewLang: 'ko' | 'en';
}) {
  const { t } = useCatalogTranslation();
  const { locale } = useI18n();
  const { strong = '', morph } = word;
  const { value: entry, isLoading } = useLookup(strong || null, () => lookupStrongsEntry(strong));
  const { displayGloss, displayDefinition, isKoreanView, koLoading } = useKoreanStrongsGloss({
    textViewLang,
    strong,
    entry,
    englishGloss: entry?.gloss || (isLoading ? '' : word.gloss),
  });
  const lemma = resolveDisplayLemma(word, entry);
  const language = resolveEntryLanguage(strong, entry);
  const transliteration = resolveWordTransliteration(word, entry);
  const sound = locale === 'ko' && transliterationToHangul(transliteration, language);
  return (
    <article className="strongs-card">
      <header translate="no">
        <span
          className={originalWordClassName(language, { popover: true })}
          lang={originalLanguageTag(language)}
          dir={originalTextDirection(language)}
        >
          {lemma}
        </span>
        <code className="strongs-card__number">{entry?.strong ?? strong}</code>
        {lemma && language && (
          <ListenButton key={lemma} word={lemma} lang={language} transliteration={transliteration} isLabelled />
        )}
      </header>
      {transliteration && (
        <p className="strongs-card__sound" translate="no">
          {sound && (
            <span>
              <small>{t('strongs_ui.korean_phonetic')}</small> <bdi lang="ko">[{sound}]</bdi>
            </span>
          )}
          <span>
            <small>{t('strongs_ui.transliteration')}</small> <i dir="ltr">{transliteration}</i>
          </span>
        </p>
      )}
      {morph && (
        <p className="hv-cap" translate="no">
          {explainGrammar(morph, textViewLang)} <code>{morph}</code>
        </p>
      )}
      <div key={textViewLang} className="strongs-card__texts" translate="yes">
        {displayGloss && (
          <section>
            <h3 translate="no">{t('strongs_ui.meaning')}</h3>
            <p className="strongs-card__gloss" lang={textViewLang} dir="ltr">
              {displayGloss}
            </p>
          </section>
        )}
        {entry && displayDefinition && (
          <section>
            <h3 translate="no">{t('strongs_ui.definition')}</h3>
            <div lang={textViewLang} dir="ltr">
              <StrongsEntryText text={displayDefinition} koreanStyle={isKoreanView} compact />
            </div>
          </section>
        )}
      </div>
      {isLoading || (koLoading && !displayDefinition) ? (
        <Waiting>{t('strongs_ui.loading_entry')}</Waiting>
      ) : (
        !entry && <p className="hv-cap">{t(strong ? 'strongs_ui.not_found' : 'strongs_ui.no_number')}</p>
      )}
    </article>
  );
});
