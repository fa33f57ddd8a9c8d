import './researchHub.css';
import { History, Search } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import {
  errorMessage,
  getAppLocale,
  isFurtherLanguage,
  isModernUi,
  onAppEvent,
  pickUiLanguageLabel,
} from '../../platform';
import { Badge, Button, Dialog, EmptyStateCard, FailureNote, ProgressBar, Switch } from '../../platform/ui';
import { forceStopPassageTts, speakPassageSequence, usePassageTts } from '../../speech';
import { RESEARCH_HISTORY_RERUN_EVENT } from '../history';
import { ResearchSearchHistoryPanel } from '../history/ResearchSearchHistoryPanel';
import { RESEARCH_MODES, type ResearchMode, researchModeOf } from '../researchModes';
import {
  buildReferenceHitsTtsSequence,
  filterHitsByCategory,
  prepareReferenceHitsReadAloud,
  type ReferenceCategoryFilter,
} from '../search';
import { RESEARCH_MODE_CARDS, useResearchHubText } from './hubText';
import { ResearchLocalResults } from './ResearchLocalResults';
import { SearchInputActions, type SpeechProps } from './SearchInputActions';
import { SearchSuggestionChips } from './SearchSuggestionChips';
import { useHubSearch } from './useHubSearch';

const RESEARCH_HUB_PLAY_ALL_KEY = 'research-hub:all-hits';

/** The step that a host with an AI request of its own adds. */
interface AiStepProps {
  aiLoading?: boolean;
  aiProgress?: number;
  onRequestAi?(): void;
  onCancelAi?(): void;
}

interface ResearchHubPanelProps extends SpeechProps, AiStepProps {
  mode: ResearchMode;
  onModeChange(mode: ResearchMode): void;
  query: string;
  onQueryChange(query: string): void;
  /** Without the AI step; only names of books are suggested. */
  offlineOnly?: boolean;
  /** Each new number above 0 searches the query. */
  externalSearchToken?: number;
  /** Stands under the search field. */
  children?: ReactNode;
}

function AiStep({ mode, query, aiLoading, aiProgress = 0, onRequestAi, onCancelAi }: ResearchHubPanelProps) {
  const { kx, shown } = useResearchHubText();
  const [korean, english] = RESEARCH_MODE_CARDS[mode].askAi;
  if (aiLoading) return <ProgressBar message={`${kx(korean, english)}…`} progress={aiProgress} onCancel={onCancelAi} />;
  return (
    <div className="hv-line gap-2">
      <Button variant="secondary" disabled={!query.trim() || !onRequestAi} onClick={() => onRequestAi?.()}>
        {kx(korean, english)}
      </Button>
      <span className="hvi-hint">{shown('AI 해설 · 선택', 'AI insight · Optional')}</span>
    </div>
  );
}

/** Stands where the results will be. */
function HubIdentity({ offlineOnly }: { offlineOnly: boolean }) {
  const { kx, shown } = useResearchHubText();
  const scope = isModernUi()
    ? shown(
        '이 기기에 설치하거나 가져온 성경·사전·주석·주제·도서 자료를 한 번에 검색합니다',
        'Search every Bible, dictionary, commentary, topic and book installed on this device at once',
      )
    : shown(
        'PC에 설치하거나 가져온 모든 성경·사전·주석·주제·도서 자료를 한 번에 검색합니다. 원어 본문과 사전·주석 한 권만 보려면 원어 & 주석 메뉴를 사용하세요.',
        'Search all installed and imported Bibles, dictionaries, commentaries, topics, and books at once. Use Original & Commentary to view original text and look up one selected resource.',
      );
  return (
    <div className="research-hub__identity">
      <EmptyStateCard compact icon={Search} title={shown('로컬 통합 자료검색', 'Local resource search')} body={scope} />
      <p className="hv-line" role="group" aria-label={kx('검색 특성', 'Search characteristics')}>
        <Badge
          tone="ok"
          text={offlineOnly ? shown('오프라인 전용', 'Offline only') : shown('로컬 DB 우선', 'Local DB first')}
        />
        <Badge tone="ok" text={shown('검색은 AI 호출 없음', 'Search uses no AI')} />
      </p>
      <p className="hvi-hint">{shown('검색하면 여기에 나옵니다', 'Results appear here after you search')}</p>
      <ResearchSearchHistoryPanel className="mt-4" />
    </div>
  );
}

function HistoryButton() {
  const { t, own } = useResearchHubText();
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <div className="hv-end">
      <Button variant="ghost" size="sm" aria-haspopup="dialog" onClick={() => setIsOpen(true)}>
        <History size={16} aria-hidden />
        {t('research.history_title')}
      </Button>
      {isOpen && (
        <Dialog {...own} title={t('research.history_title')} className="search-history-dialog" onClose={close}>
          <ResearchSearchHistoryPanel variant="full" closeOnRerun onClose={close} />
        </Dialog>
      )}
    </div>
  );
}

/** One field that asks everything on this device. */
export default function ResearchHubPanel(props: ResearchHubPanelProps) {
  const { mode, onModeChange, query, onQueryChange, offlineOnly = false, externalSearchToken = 0 } = props;
  const { t, kx, shown, own, uiLang } = useResearchHubText();
  const { loading, result, isPartial, suggestions, failure, search, stop } = useHubSearch(offlineOnly);
  const [filter, setFilter] = useState<ReferenceCategoryFilter>('all');
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [ttsError, setTtsError] = useState('');
  const isReadingAll = usePassageTts(({ playbackKey }) => playbackKey === RESEARCH_HUB_PLAY_ALL_KEY);

  function searchFor(text: string, searchMode = mode) {
    onQueryChange(text);
    setSelectedId(null);
    setTtsError('');
    void search(text, searchMode);
  }
  const rerun = useEffectEvent((text: string, modeId?: string) => {
    const { id } = researchModeOf(modeId);
    onModeChange(id);
    searchFor(text, id);
  });
  useEffect(
    () =>
      onAppEvent(
        RESEARCH_HISTORY_RERUN_EVENT,
        (entry) => entry.source === 'hub' && entry.channel === 'local' && rerun(entry.query, entry.researchMode),
      ),
    [],
  );
  const searchForHost = useEffectEvent(() => query.trim() && searchFor(query));
  useEffect(() => {
    if (externalSearchToken > 0) searchForHost();
  }, [externalSearchToken]);

  async function readAll() {
    if (isReadingAll) return forceStopPassageTts();
    setTtsError('');
    try {
      const hits = filterHitsByCategory(result?.hits ?? [], filter);
      await prepareReferenceHitsReadAloud(hits);
      speakPassageSequence(buildReferenceHitsTtsSequence(hits), {
        playbackKey: RESEARCH_HUB_PLAY_ALL_KEY,
        onError: setTtsError,
      });
    } catch (error) {
      setTtsError(errorMessage(error));
    }
  }
  function submit(event: FormEvent) {
    event.preventDefault();
    searchFor(query);
  }
  function chooseMode(chosen: ResearchMode) {
    onModeChange(chosen);
    // What is on the screen was found without the lexicon.
    if (chosen === 'original_dict' && (loading || result) && query.trim()) searchFor(query, chosen);
  }

  const [korean, english] = RESEARCH_MODE_CARDS[mode][offlineOnly ? 'offline' : 'withAi'];
  const phrase = ([korean, english]: readonly [string, string]) => kx(korean, english);
  return (
    <section
      {...own}
      className="hv-body research-hub"
      aria-label={kx('자료 검색 워크플로우', 'Resource search workflow')}
    >
      <div className="research-hub__ask">
        <form className="hvi-search research-field" onSubmit={submit}>
          <input
            aria-label={t('research.search_label')}
            placeholder={t('research.search_placeholder')}
            value={query}
            spellCheck={false}
            enterKeyHint="search"
            onChange={(event) => onQueryChange(event.target.value)}
            // This Enter only ends the syllable.
            onKeyDown={(event) => event.key === 'Enter' && event.nativeEvent.isComposing && event.preventDefault()}
          />
          {!props.aiLoading && (
            <SearchInputActions
              isListening={props.isListening}
              listeningTarget={props.listeningTarget}
              onToggleSpeech={props.onToggleSpeech}
              speechTarget={researchModeOf(mode).speechTarget}
              searchTitle={kx('로컬 자료 검색', 'Search local resources')}
              searchTooltip={kx('설치된 성경·사전·주제·주석에서 검색합니다.', 'Search installed local resources.')}
              micTooltip={kx('음성으로 검색어를 입력합니다.', 'Voice input for search term.')}
            />
          )}
        </form>
        <Switch
          label={kx('탐구 유형 선택', 'Choose research type')}
          value={mode}
          options={RESEARCH_MODES.map((row) => ({
            value: row.id,
            label: pickUiLanguageLabel(uiLang, row),
            tooltip: `${phrase(RESEARCH_MODE_CARDS[row.id].line)} — ${phrase(RESEARCH_MODE_CARDS[row.id].tooltip)}`,
          }))}
          onChange={chooseMode}
        />
        <HistoryButton />
      </div>
      {!result && (
        <p className="hvi-hint">
          {offlineOnly && isFurtherLanguage(uiLang) ? t('ux.search_installed_local_resources') : shown(korean, english)}
        </p>
      )}
      {!offlineOnly && <AiStep {...props} />}
      {props.children && (
        <div className="contents" lang={getAppLocale()} dir="ltr">
          {props.children}
        </div>
      )}
      <SearchSuggestionChips suggestions={suggestions} onSelect={searchFor} />
      {failure ? (
        <FailureNote
          message={`${kx('검색하지 못했습니다.', 'Could not search.')} ${failure.message}`}
          onRetry={() => searchFor(failure.query)}
        />
      ) : loading || result ? (
        <ResearchLocalResults
          {...{ loading, result, isPartial, selectedId, ttsError }}
          onStop={stop}
          categoryFilter={filter}
          onCategoryFilterChange={(chosen) => {
            setFilter(chosen);
            setSelectedId(null);
          }}
          onSelectHit={setSelectedId}
          allTtsPlaying={isReadingAll}
          onPlayAll={readAll}
          onTtsError={setTtsError}
        />
      ) : (
        <HubIdentity offlineOnly={offlineOnly} />
      )}
    </section>
  );
}
