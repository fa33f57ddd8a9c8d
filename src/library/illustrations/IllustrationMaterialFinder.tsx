import './illustrations.css';
import { History, Search } from 'lucide-react';
import { illustrationFinderTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, WorkspaceModeTabs } from '../../platform/ui';
import { useScreenGuideContext } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { IllustrationSearchForm } from './IllustrationSearchForm';
import { clearIllustrationSelection, useIllustrationSelectionCount } from './illustrationMaterialSelection';
import { changeSelection, useIllustrationFinder } from './illustrationSearch';
import { SearchHistory } from './SearchHistory';
import { SearchResults } from './SearchResults';

const VIEWS = [
  { id: 'search', Icon: Search },
  { id: 'history', Icon: History },
] as const;

function SelectionBar() {
  const t = useTexts(illustrationFinderTexts).selection;
  const count = useIllustrationSelectionCount();
  if (!count) return null;
  return (
    <div className="hv-line illustration-picks hv-foot">
      <p className="me-auto" role="status">
        <b className="block">{t.barTitle}</b>
        {fillTextPlaceholders(t.barHint, { count })}
      </p>
      <Button
        variant="secondary"
        size="sm"
        title={t.tooltips.clearAll}
        onClick={() => changeSelection(clearIllustrationSelection)}
      >
        {t.clearAll}
      </Button>
    </div>
  );
}

/** Asks the AI for illustrations; what the user picks goes into the next sermon. */
export default function IllustrationMaterialFinder() {
  const t = useTexts(illustrationFinderTexts);
  const view = useIllustrationFinder((finder) => finder.view);
  useScreenGuideContext('illustrations', { view });
  return (
    <div className="hv-screen">
      <ScreenHead screenId="illustrations">
        <WorkspaceModeTabs
          tiles
          tileLayout="stacked"
          variant="teal"
          activeId={view}
          tabs={VIEWS.map(({ id, Icon }) => ({
            id,
            label: t.tabs[id],
            hint: t.tabHints[id],
            tooltip: t.tabTooltips[id],
            icon: <Icon size={16} aria-hidden />,
          }))}
          onChange={(chosen) => useIllustrationFinder.setState({ view: chosen === 'history' ? chosen : 'search' })}
        />
      </ScreenHead>
      <div className="hv-body kv-scroll">
        {view === 'history' ? (
          <SearchHistory />
        ) : (
          <>
            <div className="illustration-finder">
              <IllustrationSearchForm />
              <div className="illustration-results">
                <SearchResults />
              </div>
            </div>
            <SelectionBar />
          </>
        )}
      </div>
    </div>
  );
}
