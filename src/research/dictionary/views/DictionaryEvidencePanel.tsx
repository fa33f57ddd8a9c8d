import { dictionaryEntryTexts } from '../../../i18n';
import {
  type DictionaryEvidence,
  explainGrammar,
  firstPlaces,
  lookupBundledStrongsEntry,
  STRONGS_LEXICON_TITLE,
  type StrongsEntry,
  useLookup,
} from '../../../original';
import { OriginalWordListenButton } from '../../../original/pronunciation/ui';
import { useI18n, useTexts } from '../../../platform';
import { taggedTextOf } from '../exportEntry';

const STEP_DATA = 'https://github.com/STEPBible/STEPBible-Data';
const MORPHHB = 'https://github.com/openscriptures/morphhb';

const Source = ({ href, name }: { href: string; name: string }) => (
  <a href={href} target="_blank" rel="noopener noreferrer">
    {name} · CC BY 4.0
  </a>
);

function Quotation({ entry: { word = '', strong, transliteration, definition, gloss } }: { entry: StrongsEntry }) {
  return (
    <>
      <p>
        <bdi>{word}</bdi> · {[strong, transliteration].filter(Boolean).join(' · ')}{' '}
        <OriginalWordListenButton text={word} transliteration={transliteration} />
      </p>
      {(definition || gloss) && <blockquote lang="en">{definition || gloss}</blockquote>}
      <p className="dictionary-entry__note">
        <Source href={STEP_DATA} name={STRONGS_LEXICON_TITLE} />
      </p>
    </>
  );
}

function SuppliedEvidence({ evidence }: { evidence: DictionaryEvidence }) {
  const texts = useTexts(dictionaryEntryTexts).evidence;
  const { locale } = useI18n();
  const { strong, occurrences = [] } = evidence;
  return (
    <>
      <p className="dictionary-entry__note">{texts.supplied}</p>
      <Quotation entry={evidence} />
      {occurrences.length ? (
        <>
          <h4>{texts.occurrences}</h4>
          <ul>
            {occurrences.map(({ reference, originalForm, morphology }) => (
              <li key={reference}>
                {reference} · <bdi>{originalForm}</bdi> <OriginalWordListenButton text={originalForm} />
                {morphology && <span className="hv-cap"> · {explainGrammar(morphology, locale)}</span>}
              </li>
            ))}
          </ul>
          <p className="dictionary-entry__note">
            {texts.comparedWith} ·{' '}
            <Source href={strong.startsWith('G') ? STEP_DATA : MORPHHB} name={taggedTextOf(strong)} />
          </p>
        </>
      ) : (
        <p>{texts.noOccurrence}</p>
      )}
    </>
  );
}

function EntryForComparison({ strong }: { strong: string }) {
  const texts = useTexts(dictionaryEntryTexts).evidence;
  const { locale } = useI18n();
  const { value: entry, isLoading } = useLookup(strong || null, () => lookupBundledStrongsEntry(strong));
  return (
    <>
      {entry && <p className="dictionary-entry__note">{texts.separate}</p>}
      {entry ? <Quotation entry={entry} /> : <p>{isLoading ? texts.checking : texts.noEntry}</p>}
      {entry?.refs?.length ? <p>{texts.references + firstPlaces(entry, 5, locale).join(' · ')}</p> : null}
      <p className="dictionary-entry__note">{texts.verify}</p>
    </>
  );
}

/** What comes from the app's own data, apart from what the AI wrote. */
export function DictionaryEvidencePanel({ strong, evidence }: { strong: string; evidence?: DictionaryEvidence }) {
  const { title } = useTexts(dictionaryEntryTexts).evidence;
  return (
    <section className="dictionary-evidence" aria-label={title}>
      <h3>{title}</h3>
      {evidence ? <SuppliedEvidence evidence={evidence} /> : <EntryForComparison strong={strong} />}
    </section>
  );
}
