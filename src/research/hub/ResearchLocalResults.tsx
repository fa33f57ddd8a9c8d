import { Square, Volume2, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { bibleTexts } from '../../i18n';
import { FormattedStudyBody, ReferenceLibraryFormattedBody } from '../../original/ui';
import { announce, classNames, textDirection, useTexts } from '../../platform';
import { Button, FailureNote } from '../../platform/ui';
import { getInstalledReferenceModules } from '../../scripture';
import { useReadAloudLanguage } from '../../speech/content';
import { ReadAloudContent, ReadAloudRegion, ResearchLocalReadAloudControls } from '../../speech/content/ui';
import {
  filterHitsByCategory,
  REFERENCE_CATEGORY_FILTERS,
  type ReferenceCategoryFilter,
  type ReferenceHit,
  type ReferenceSearchResult,
  referenceHitMetadataLanguageCode,
  referenceHitPlaybackKey,
  referenceHitReadAloudSourceLang,
  type VerseCount,
} from '../search';
import { HitList } from './HitList';
import { useResearchHubText } from './hubText';

function HitReader({
  hit,
  fontSize,
  onError,
}: {
  hit: ReferenceHit;
  fontSize: number;
  onError(message: string): void;
}) {
  const playbackKey = referenceHitPlaybackKey(hit);
  const metadataLanguageCode = referenceHitMetadataLanguageCode(hit);
  const lang = useReadAloudLanguage(playbackKey, hit.body, metadataLanguageCode, hit.ttsLang);
  const isBible = hit.category === 'bible';
  const { tabs } = useTexts(bibleTexts);
  const Body = isBible ? FormattedStudyBody : ReferenceLibraryFormattedBody;
  const { pageNumber, paragraphIndex } = hit.metadata ?? {};
  const source = [hit.resourceTitle, pageNumber && `p. ${pageNumber}`, paragraphIndex && `¶${paragraphIndex + 1}`];
  return (
    <article
      className="research-reader"
      aria-label={hit.title}
      data-correction-scope={hit.resourceCode}
      data-correction-label={hit.resourceTitle}
    >
      <header className="hv-line" translate="no">
        <div className="min-w-0 flex-1">
          <h2 dir="auto">
            {isBible ? (
              <button
                type="button"
                className="hvi-link"
                title={tabs.read}
                onClick={() => announce('halvenmoor-open-bible-passage', { reference: hit.title })}
              >
                {hit.title}
              </button>
            ) : (
              hit.title
            )}
          </h2>
          <p className="hvi-hint" dir="auto">
            {source.filter(Boolean).join(' · ')}
          </p>
        </div>
        <ResearchLocalReadAloudControls
          text={hit.body}
          passageTts={isBible}
          {...{ playbackKey, lang, metadataLanguageCode, onError }}
        />
      </header>
      <ReadAloudRegion
        {...{ playbackKey, lang }}
        className={classNames('research-reader__text kv-scroll', isBible && 'is-scripture')}
      >
        <ReadAloudContent sourceLang={referenceHitReadAloudSourceLang(hit)} dir={textDirection(hit.body)}>
          <Body text={hit.body} fontSize={isBible ? fontSize + 2 : fontSize} align="start" />
        </ReadAloudContent>
      </ReadAloudRegion>
    </article>
  );
}

/** "개역한글 83절 중 20절 표시": what is shown is never taken for all there is. */
function verseCountText({ bible, phrase, words }: VerseCount, query: string): [string, string] {
  const korean = ({ all, shown }: VerseCount['words']) => `${all}절${shown < all ? ` 중 ${shown}절 표시` : ''}`;
  const english = ({ all, shown }: VerseCount['words']) => `${all}${shown < all ? ` (${shown} shown)` : ''}`;
  // One word can't stand apart: "forgiv" finds forgive and forgiving.
  const looser = /\s/.test(query.trim()) ? 'with the words apart or in old forms' : 'in other forms';
  return [
    `${bible} ${[phrase.all && korean(phrase), words.all && `낱말로 ${korean(words)}`].filter(Boolean).join(', ')}`,
    `${bible}: ${[phrase.all && `verses ${english(phrase)}`, words.all && `${looser} ${english(words)}`].filter(Boolean).join(', ')}`,
  ];
}

const LIBRARY_DOCS = ['책·문서', 'Library docs'] as const;

/** Where the reader offers free resources of a kind. */
const PANELS_WITH_DOWNLOADS = { dictionary: 'dictionary', topical: 'encyclopedia' } as const;

/** Without a single resource of its kind a category stays empty for every word. */
function MissingResourceHint({ kind }: { kind: keyof typeof PANELS_WITH_DOWNLOADS }) {
  const { shown } = useResearchHubText();
  const { tabs, reader } = useTexts(bibleTexts);
  const [isMissing, setMissing] = useState(false);
  useEffect(() => {
    let isShown = true;
    getInstalledReferenceModules().then(
      (modules) => isShown && setMissing(!modules[kind].length),
      () => {},
    );
    return () => {
      isShown = false;
    };
  }, [kind]);
  const panel = reader.modeNames[PANELS_WITH_DOWNLOADS[kind]];
  return (
    isMissing && (
      <>
        <br />
        {shown(
          `아직 설치된 자료가 없습니다. 「${tabs.read}」의 「${panel}」에서 무료 자료를 내려받으세요.`,
          `None is installed yet. Download a free one under “${tabs.read}”, “${panel}”.`,
        )}
      </>
    )
  );
}

interface ResearchLocalResultsProps {
  loading: boolean;
  result: ReferenceSearchResult | null;
  /** More hits come behind these, unless the search was stopped. */
  isPartial: boolean;
  onStop(): void;
  categoryFilter: ReferenceCategoryFilter;
  onCategoryFilterChange(filter: ReferenceCategoryFilter): void;
  /** One that isn't among the shown hits leaves the first of them open. */
  selectedId: string | null;
  onSelectHit(id: string): void;
  allTtsPlaying: boolean;
  onPlayAll?(): void;
  ttsError: string;
  onTtsError(message: string): void;
  fontSize?: number;
}

/** The hits of one search, and beside them the one that is being read. */
export function ResearchLocalResults({
  loading,
  result,
  isPartial,
  categoryFilter,
  selectedId,
  allTtsPlaying,
  ttsError,
  fontSize = 16,
  ...on
}: ResearchLocalResultsProps) {
  const { t, kx, shown } = useResearchHubText();
  const all = result?.hits ?? [];
  const hits = filterHitsByCategory(all, categoryFilter);
  const current = hits.find(({ id }) => id === selectedId) ?? hits[0];
  const stop = t('progress.cancel');
  const labelOf = (id: ReferenceCategoryFilter) =>
    id === 'library_docs'
      ? kx(...LIBRARY_DOCS)
      : t(id === 'all' ? 'research.history_filter_all' : `reference_library.category.${id}`);
  const count = categoryFilter === 'all' ? `${all.length}` : `${hits.length} / ${all.length}`;
  const entryCounts = (result?.more ?? [])
    .filter(({ category }) => categoryFilter === 'all' || categoryFilter === category)
    .map(({ category, more, isOpen }) => {
      const shown = filterHitsByCategory(all, category).length;
      const name = labelOf(category);
      return kx(
        `${name} ${shown + more}개${isOpen ? ' 이상' : ''} 중 ${shown}개 표시`,
        `${name}: ${isOpen ? 'at least ' : ''}${shown + more} (${shown} shown)`,
      );
    });
  const verseCounts = categoryFilter === 'all' || categoryFilter === 'bible' ? (result?.verseCounts ?? []) : [];
  const hasMore =
    entryCounts.length > 0 ||
    verseCounts.some(({ phrase, words }) => phrase.all + words.all > phrase.shown + words.shown);
  const counts = [verseCounts.map((count) => kx(...verseCountText(count, result?.query ?? ''))), entryCounts].filter(
    ({ length }) => length,
  );
  if (hasMore) counts.at(-1)?.push(kx('낱말을 더 넣으면 좁혀집니다.', 'Add a word to narrow the search.'));
  const found = all.length > 0 && shown(`로컬 ${count}건`, `${count} local`);
  const PlayIcon = allTtsPlaying ? Square : Volume2;
  return (
    <section className="research-results" aria-label={kx('결과', 'Results')} aria-busy={loading}>
      <div className="research-results__bar">
        <div className="hv-choices">
          {REFERENCE_CATEGORY_FILTERS.map(({ id }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === categoryFilter}
              onClick={() => on.onCategoryFilterChange(id)}
            >
              {id === 'library_docs' ? shown(...LIBRARY_DOCS) : labelOf(id)}
            </button>
          ))}
        </div>
        <p className="hv-line hv-end hvi-hint" role="status">
          {loading && <span className="hvi-spinner" />}
          {loading
            ? kx('설치된 자료 검색 중…', 'Searching installed resources…')
            : isPartial
              ? shown('검색을 멈췄습니다.', 'Search stopped.')
              : found}
        </p>
        {isPartial && <span className="hvi-hint">{found}</span>}
        {loading && (
          <Button variant="ghost" size="sm" icon aria-label={stop} title={stop} onClick={on.onStop}>
            <X size={16} aria-hidden />
          </Button>
        )}
        {current && on.onPlayAll && (
          <Button variant="ghost" size="sm" aria-pressed={allTtsPlaying} onClick={on.onPlayAll}>
            <PlayIcon size={16} aria-hidden />
            {kx('읽기', 'Read')}
          </Button>
        )}
      </div>
      {counts.map((line) => (
        <p key={line[0]} className="hvi-hint research-results__verses">
          {line.join(' · ')}
        </p>
      ))}
      {ttsError && <FailureNote message={ttsError} />}
      {current ? (
        <div className="research-results__found">
          <HitList
            key={`${result?.query} ${categoryFilter}`}
            {...{ hits, current, isPartial }}
            label={kx('결과', 'Results')}
            categoryLabel={labelOf}
            onSelect={on.onSelectHit}
          />
          <HitReader key={current.id} hit={current} fontSize={fontSize} onError={on.onTtsError} />
        </div>
      ) : (
        result &&
        !loading && (
          <p className="research-results__none">
            {all.length
              ? kx('선택한 분류에 해당하는 결과가 없습니다.', 'No results in this category.')
              : shown(
                  `「${result.query}」에 대한 로컬 자료가 없습니다. 다른 낱말로 찾거나 「자료 가져오기」에서 사전을 더해 보세요.`,
                  `No local results for "${result.query}". Try another word, or add a dictionary under “Import resources”.`,
                )}
            {all.length > 0 && (categoryFilter === 'dictionary' || categoryFilter === 'topical') && (
              <MissingResourceHint kind={categoryFilter} />
            )}
          </p>
        )
      )}
    </section>
  );
}
