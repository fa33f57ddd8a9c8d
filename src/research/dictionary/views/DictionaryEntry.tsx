import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { CutNote } from '../../../ai/answer/ui';
import { dictionaryEntryTexts, dictionaryTexts } from '../../../i18n';
import { OriginalWordListenButton } from '../../../original/pronunciation/ui';
import { useI18n, useTexts } from '../../../platform';
import { Fold } from '../../../platform/ui';
import { describeDerivative } from '../exportEntry';
import type { Study } from '../study';
import { type DictionaryStudyResult, PLACE_FACTS } from '../studyResult';
import { DictionaryEvidencePanel } from './DictionaryEvidencePanel';
import { DictionaryVerseCard } from './DictionaryVerseCard';
import { EntryHead } from './EntryHead';
import { EntryImages } from './EntryImages';
import { MarkedUpText } from './MarkedUpText';

/** Nothing when it has nothing to say. */
const Section = ({ title, text = '', children }: { title: string; text?: string; children?: ReactNode }) =>
  (text || children) && (
    <section>
      <h3>{title}</h3>
      {text && <MarkedUpText text={text} />}
      {children}
    </section>
  );

function WordDetails({ entry }: { entry: DictionaryStudyResult }) {
  const { sections } = useTexts(dictionaryEntryTexts);
  const { result } = useTexts(dictionaryTexts);
  if (!entry.morphology && !entry.derivatives.length && !entry.etymology) return null;
  return (
    <Fold title={sections.details}>
      <Section title={sections.morphology} text={entry.morphology} />
      <Section title={sections.derivatives}>
        {entry.derivatives.length > 0 &&
          entry.derivatives.map((derivative, at) => (
            <p key={at}>
              <bdi>{derivative.originalWord}</bdi>
              <OriginalWordListenButton text={derivative.originalWord} transliteration={derivative.transliteration} />
              {describeDerivative(derivative)}
            </p>
          ))}
      </Section>
      <Section title={result.etymology} text={entry.etymology} />
    </Fold>
  );
}

export function DictionaryEntry({ study }: { study: Study }) {
  const { sections, place: placeNames } = useTexts(dictionaryEntryTexts);
  const { result } = useTexts(dictionaryTexts);
  const { locale } = useI18n();
  const { entry, isSaved } = useStore(study.store);
  const place = entry.geographicContext;
  return (
    <div className="dictionary-entry">
      <article className="hv-card">
        <EntryHead study={study} />
        <CutNote answer={entry} />
        <Section title={result.definition} text={entry.definition} />
        <DictionaryEvidencePanel strong={entry.strongsNumber} evidence={entry.researchEvidence} />
        <Section
          title={sections.nuance}
          text={[...new Set([entry.semanticNuance, entry.semanticImagery])].filter(Boolean).join('\n\n')}
        />
        <WordDetails entry={entry} />
        <Section title={sections.culture} text={entry.culturalContext} />
        {place?.isPlaceName && (
          <Section title={sections.place}>
            <dl>
              {PLACE_FACTS.map((fact) => (
                <div key={fact}>
                  <dt>{placeNames[fact]}</dt>
                  <dd>{place[fact] || placeNames.unknown}</dd>
                </div>
              ))}
            </dl>
          </Section>
        )}
        <Section title={sections.meaning} text={entry.biblicalMeaning} />
        <Section title={result.visualExplanation} text={entry.visualExplanation}>
          <EntryImages study={study} />
          <p className="dictionary-entry__note">{result.visualDisclaimer}</p>
        </Section>
        <Section title={result.faithAnalysis} text={entry.faithAnalysis} />
        <Section title={result.significance} text={entry.significance} />
      </article>
      <aside>
        {entry.verses.length > 0 && <h3>{result.verses}</h3>}
        {entry.verses.map((verse, at) => (
          <DictionaryVerseCard key={at} verse={verse} language={locale} />
        ))}
        {isSaved && (
          <p className="hv-line dictionary-entry__note" title={result.autoSaveTitle}>
            <Check size={14} aria-hidden /> {result.autoSaveMessage}
          </p>
        )}
      </aside>
    </div>
  );
}
