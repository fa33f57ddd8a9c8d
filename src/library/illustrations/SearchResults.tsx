import { Lightbulb, Search } from 'lucide-react';
import { useSyncExternalStore } from 'react';
import { CutNote } from '../../ai/answer/ui';
import { illustrationFinderTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, EmptyStateCard, ProcessingProgress } from '../../platform/ui';
import { IllustrationMaterialCard, KindName } from './IllustrationMaterialCard';
import {
  getIllustrationSelection,
  isIllustrationSelected,
  makeIllustrationSelectionItem,
  setIllustrationSelection,
  subscribeIllustrationSelection,
  toggleIllustrationSelection,
} from './illustrationMaterialSelection';
import { cancelIllustrationSearch, changeSelection, useIllustrationFinder } from './illustrationSearch';
import { ILLUSTRATION_KINDS, type IllustrationSearchResult, illustrationKindName } from './itemText';

const ILLUSTRATION_PROGRESS_STEPS = [
  ['analyze', 20],
  ['search', 55],
  ['cite', 85],
  ['done', 100],
] as const;

function Found({ result }: { result: IllustrationSearchResult }) {
  const { intent_summary, search_focus, items } = result;
  const { results: t, selection, categoryDesc } = useTexts(illustrationFinderTexts);
  const { kindFilter, isStored } = useIllustrationFinder();
  // Draws again whenever the picks change, also from the sermon screen.
  useSyncExternalStore(subscribeIllustrationSelection, () =>
    getIllustrationSelection()
      .map(({ id }) => id)
      .join('\n'),
  );
  const shown = items
    .map((item, position) => makeIllustrationSelectionItem(item, position, illustrationKindName(item.category)))
    .filter(({ category }) => kindFilter === 'all' || category === kindFilter);
  const pickShown = () =>
    setIllustrationSelection([...getIllustrationSelection(), ...shown.filter(({ id }) => !isIllustrationSelected(id))]);
  const filterOf = (kind: typeof kindFilter) => ({
    'aria-pressed': kind === kindFilter,
    onClick: () => useIllustrationFinder.setState({ kindFilter: kind }),
  });
  return (
    <>
      {!isStored && (
        <p className="hvi-note hvi-note--warn" role="alert">
          {t.notStored}
        </p>
      )}
      <CutNote answer={result} />
      <div>
        {intent_summary && (
          <p>
            <span className="hv-cap">{t.intentTitle}</span> {intent_summary}
          </p>
        )}
        {search_focus.length > 0 && (
          <p>
            <span className="hv-cap">{t.focusTitle}</span> {search_focus.join(' · ')}
          </p>
        )}
        <p className="hvi-hint">{t.check}</p>
      </div>
      <div className="hv-line flex-wrap">
        <div className="hv-choices me-auto">
          <button type="button" title={t.tooltips.filterAll} {...filterOf('all')}>
            {fillTextPlaceholders(t.count, { count: items.length })}
          </button>
          {ILLUSTRATION_KINDS.map((kind) => {
            const { length } = items.filter(({ category }) => category === kind);
            return (
              length > 0 && (
                <button key={kind} type="button" title={categoryDesc[kind]} {...filterOf(kind)}>
                  <KindName kind={kind} /> ({length})
                </button>
              )
            );
          })}
        </div>
        <Button
          variant="ghost"
          size="sm"
          title={selection.tooltips.selectAllVisible}
          onClick={() => changeSelection(pickShown)}
        >
          {selection.selectAllVisible}
        </Button>
      </div>
      {shown.map((item) => (
        <IllustrationMaterialCard
          key={item.id}
          item={item}
          isPicked={isIllustrationSelected(item.id)}
          onToggle={() => changeSelection(() => toggleIllustrationSelection(item))}
        />
      ))}
    </>
  );
}

export function SearchResults() {
  const { results: t, progress } = useTexts(illustrationFinderTexts);
  const isSearching = useIllustrationFinder(({ search }) => search !== null);
  const result = useIllustrationFinder((finder) => finder.result);
  if (isSearching) {
    const steps = ILLUSTRATION_PROGRESS_STEPS.map(([step, threshold]) => ({ threshold, ...progress.steps[step] }));
    return (
      <ProcessingProgress
        active
        title={progress.title}
        badge={progress.badge}
        steps={steps}
        onCancel={cancelIllustrationSearch}
      />
    );
  }
  if (!result) return <EmptyStateCard compact icon={Lightbulb} title={t.start} body={t.startHint} />;
  return result.items.length ? (
    <Found result={result} />
  ) : (
    <EmptyStateCard compact icon={Search} title={t.empty} body={t.emptyHint} />
  );
}
