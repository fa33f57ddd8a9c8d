import { type FormEvent, useEffect, useRef, useState } from 'react';
import { bibleTexts, strongsTabTexts } from '../../i18n';
import {
  firstPlaces,
  isOfflineStrongsLexiconAvailable,
  pickPrimaryLemma,
  resolveEntryLanguage,
  type StrongsEntry,
  searchStrongsEntries,
  useKoreanStrongsGloss,
} from '../../original';
import { OriginalScriptCameraPanel } from '../../original/camera/ui';
import { OriginalScriptText, StrongsEntryText, useStrongsDictionary } from '../../original/ui';
import { errorMessage, localizePhrase, useI18n, useTexts } from '../../platform';
import { Badge, Button, FailureNote, SectionHead } from '../../platform/ui';
import { useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';

const MOST_REFERENCES = 12;

function Meaning({ entry }: { entry: StrongsEntry }) {
  const t = useTexts(strongsTabTexts);
  const { strongs } = useTexts(bibleTexts);
  const { locale } = useI18n();
  const { openStrongs } = useStrongsDictionary();
  const { strong, word = '', transliteration, refs } = entry;
  const { displayGloss, displayDefinition, koLoading } = useKoreanStrongsGloss({ textViewLang: locale, strong, entry });
  return (
    <dl className="hv-strongs__entry">
      <dt>{t.word}</dt>
      <dd>
        <OriginalScriptText text={word} className="text-2xl" /> <span className="hv-cap">{transliteration}</span>
      </dd>
      <dt>{t.number}</dt>
      <dd>
        <Button
          variant="secondary"
          size="sm"
          title={localizePhrase('상세 원어 분석 팝업')}
          onClick={() => openStrongs(strong)}
        >
          {strong} · {t.openPopover}
        </Button>
      </dd>
      <dt>{t.language}</dt>
      <dd>{strongs[resolveEntryLanguage(strong, entry) ?? 'greek']}</dd>
      {displayGloss && (
        <>
          <dt>{t.gloss}</dt>
          <dd>{displayGloss}</dd>
        </>
      )}
      <dt>{t.definition}</dt>
      <dd>
        {koLoading && !displayDefinition ? (
          localizePhrase('한글 설명을 불러오는 중…')
        ) : (
          <StrongsEntryText text={displayDefinition} />
        )}
      </dd>
      {Boolean(refs?.length) && (
        <>
          <dt>
            {strongs.refs} <small className="block">{t.refsNote}</small>
          </dt>
          <dd>{firstPlaces(entry, MOST_REFERENCES, locale).join(', ')}</dd>
        </>
      )}
    </dl>
  );
}

/** One of several words that were found: its number alone says nothing. */
function Match({ entry, isChosen, onChoose }: { entry: StrongsEntry; isChosen: boolean; onChoose(): void }) {
  const { locale } = useI18n();
  const { displayGloss } = useKoreanStrongsGloss({ textViewLang: locale, strong: entry.strong, entry });
  return (
    <button type="button" aria-pressed={isChosen} onClick={onChoose}>
      {isChosen && '✓ '}
      {entry.strong} <bdi>{pickPrimaryLemma(entry.word)}</bdi> {displayGloss}
    </button>
  );
}

interface LookUp {
  isSearching?: boolean;
  results?: readonly StrongsEntry[];
  selected?: StrongsEntry;
  failure?: string;
}

/** Looks a Strong's number, an original word or a gloss up in the lexicon of this device. */
export default function StrongsNumberTab() {
  const t = useTexts(strongsTabTexts);
  const { strongs } = useTexts(bibleTexts);
  const [query, setQuery] = useState('');
  const [lexicon, setLexicon] = useState<'checking' | 'ready' | 'missing'>('checking');
  const [{ isSearching, results, selected, failure }, setLookUp] = useState<LookUp>({});
  const newest = useRef(0);
  const dictation = useDictation(setQuery);
  useEffect(() => {
    isOfflineStrongsLexiconAvailable().then(
      (isThere) => setLexicon(isThere ? 'ready' : 'missing'),
      () => setLexicon('missing'),
    );
  }, []);

  async function lookUp(text: string) {
    if (!text.trim()) return;
    const own = ++newest.current;
    setQuery(text);
    setLookUp({ results, selected, isSearching: true });
    const answer = await searchStrongsEntries(text.trim()).then(
      (found): LookUp => ({ results: found, selected: found[0] }),
      (error): LookUp => ({ failure: errorMessage(error) || strongs.searchFailed }),
    );
    if (own === newest.current) setLookUp(answer);
  }
  function submit(event: FormEvent) {
    event.preventDefault();
    void lookUp(query);
  }

  const tone = ({ checking: 'idle', ready: 'ok', missing: 'warn' } as const)[lexicon];
  const problem = failure || dictation.error;
  const hasSeveral = results !== undefined && results.length > 1;
  return (
    <div className="hv-strongs">
      <section>
        <SectionHead title={t.searchTitle} actions={<Badge tone={tone} text={t[lexicon]} />} />
        {lexicon === 'missing' ? (
          <p className="hvi-note hvi-note--warn">{strongs.unavailable}</p>
        ) : (
          <form className="hv-line gap-2" onSubmit={submit}>
            <div className="hvi-search research-field">
              <input
                aria-label={t.searchTitle}
                placeholder={strongs.placeholder}
                value={query}
                onChange={(event) => setQuery(event.target.value)}
              />
              <VoiceInputButton listening={dictation.listening} onToggle={dictation.toggle} />
            </div>
            <Button type="submit" aria-label={strongs.search} aria-busy={isSearching}>
              {isSearching ? <span className="hvi-spinner" /> : strongs.search}
            </Button>
          </form>
        )}
        <p className="hvi-hint mt-2" role="status">
          {results?.length === 0 ? strongs.notFound : t.searchGuide}
        </p>
      </section>
      <p className="hvi-sr" role="status">
        {selected && !isSearching && [selected.strong, selected.word, selected.gloss].join(' ')}
      </p>
      {problem && <FailureNote message={problem} />}
      {selected && (
        <section aria-label={t.resultTitle}>
          <SectionHead title={t.resultTitle} guide={hasSeveral ? t.resultPick : undefined} />
          {hasSeveral && (
            <div className="hv-choices mb-3 flex-wrap" role="group" aria-label={t.number}>
              {results.map((entry) => (
                <Match
                  key={entry.strong}
                  entry={entry}
                  isChosen={entry === selected}
                  onChoose={() => setLookUp({ results, selected: entry })}
                />
              ))}
            </div>
          )}
          <Meaning entry={selected} />
        </section>
      )}
      {lexicon !== 'missing' && (
        <section className="hv-camera-section">
          <SectionHead title={t.cameraTitle} actions={<Badge tone="info" text={t.aiUse} />} />
          <OriginalScriptCameraPanel onOpenStrong={lookUp} />
        </section>
      )}
    </div>
  );
}
