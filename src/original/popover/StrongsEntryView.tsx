import { useMemo } from 'react';
import { classNames, errorMessage, useCatalogTranslation } from '../../platform';
import { getStrongsAttribution } from '../lexicon/dictionaryRecord';
import { lookupStrongsEntry } from '../lexicon/lexiconSearch';
import { useLookup } from '../useLookup';
import { StrongsWordCard, Waiting } from './StrongsWordCard';

interface StrongsEntryViewProps {
  strong: string;
  showAttribution?: boolean;
  preferKorean?: boolean;
  className?: string;
}

/** The lexicon's entry for one number. */
export function StrongsEntryView({ strong, showAttribution = true, preferKorean, className }: StrongsEntryViewProps) {
  const { t } = useCatalogTranslation();
  const { value: entry, error, isLoading } = useLookup(strong, () => lookupStrongsEntry(strong));
  const word = useMemo(() => entry && { word: '', ...entry }, [entry]);
  return (
    <div className={classNames('strongs-entries', className)}>
      {isLoading && <Waiting>{t('strongs_ui.loading')}</Waiting>}
      {word && <StrongsWordCard word={word} textViewLang={preferKorean ? 'ko' : 'en'} />}
      {!isLoading && !word && (
        <p className="hv-risk" role="alert">
          {errorMessage(error) || t('strongs_ui.not_found_strong', { strong })}
        </p>
      )}
      {showAttribution && (
        <p className="strongs-credit" dir="ltr">
          {getStrongsAttribution().lines.join(' · ')}
        </p>
      )}
    </div>
  );
}
