/*
 * Shows the sermons of the management list with figures above them, and the import beside them.
 * The `view` of the section store picks the tab: 'import' gives the import panel, any other value
 * the database view. `SermonImport` offers the same panel under the head of the sermon screen, and
 * both components open a sermon in the same way, in the management workspace.
 */
import { sermonListTexts } from '../../i18n';
import { formatLocalizedDate, useI18n, useTexts } from '../../platform';
import { formatIsoDate } from '../../platform/days';
import { Button } from '../../platform/ui';
import { useSermonDbCollapsed } from '../../shell';
import { ScreenHead, SermonDbTopToggle } from '../../shell/ui';
import { SermonDatabaseView } from '../list/SermonDatabaseView';
import { goToSection, showNewSermonOn, showSermon, useSection } from '../list/sections';
import { useSermonLists } from '../list/sermonList';
import { sermonScheduleDate } from '../records';
import { SermonImportPanel } from '../transfer/SermonImportPanel';

const open = (id: string) => showSermon({ id, workspace: 'management' });

export function SermonImport() {
  return (
    <>
      <ScreenHead screenId="sermon" />
      <div className="hv-body hv-page">
        <SermonImportPanel onOpen={open} />
      </div>
    </>
  );
}

/**
 * With the database folded away, the head drops its figures and takes over the import and write
 * buttons, but only if there are sermons.
 */
export function SermonArchive() {
  const t = useTexts(sermonListTexts);
  const { locale } = useI18n();
  const view = useSection((place) => place.view);
  // Kept apart from `sermons`, because a missing list and an empty one look different: the first
  // shows dashes, the second a count of 0.
  const stored = useSermonLists(({ management }) => management.sermons);
  const sermons = stored ?? [];
  const [isCollapsed] = useSermonDbCollapsed();
  // The first seven characters of an ISO date are year and month: '2027-01-13' gives '2027-01',
  // which the scheduled dates are then matched against as a prefix.
  const month = formatIsoDate(new Date()).slice(0, 7);
  // An unreadable date parses to NaN, and `Math.max` would pass that on to the end, so `|| 0` lets
  // such a sermon drop out. A sermon without `updated_at` counts by its creation.
  const lastEdit = sermons.reduce(
    (last, { updated_at, created_at }) => Math.max(last, Date.parse(updated_at || created_at) || 0),
    0,
  );
  // For the sermons in progress, `completion_status` wins where it is set: 'preparing' with a
  // `status` of 'final' still counts. Only without it does `status` decide, and then everything
  // but 'final' counts.
  const figures = [
    { ...t.figures.all, value: sermons.length },
    {
      ...t.figures.thisMonth,
      value: sermons.filter((sermon) => sermonScheduleDate(sermon)?.startsWith(month)).length,
    },
    {
      ...t.figures.inProgress,
      value: sermons.filter(({ completion_status, status }) =>
        completion_status ? completion_status === 'preparing' : status !== 'final',
      ).length,
    },
    { ...t.figures.lastEdit, value: formatLocalizedDate(lastEdit, locale) },
  ];
  const shownFigures = stored ? figures : figures.map((figure) => ({ ...figure, value: '–' }));
  // Made here because both views need it: the import puts it into its own bar, the database view
  // receives it as a prop.
  const tabs = (
    <div className="hvi-seg" role="tablist" aria-label={t.title}>
      {(['history', 'import'] as const).map((id) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={view === id}
          onClick={() => useSection.setState({ view: id })}
        >
          {t.tabs[id]}
        </button>
      ))}
    </div>
  );
  return (
    <>
      <ScreenHead
        screenId="sermon-db"
        actions={
          // Folded away in a wide window, it must come back in a narrow one, too.
          <span className={isCollapsed ? 'hv-line' : 'hv-wide'}>
            {isCollapsed && sermons.length > 0 && (
              <>
                <Button variant="secondary" size="sm" onClick={() => goToSection('import')}>
                  {t.empty.import}
                </Button>
                <Button size="sm" onClick={() => goToSection('manual')}>
                  {t.empty.write}
                </Button>
              </>
            )}
            <SermonDbTopToggle />
          </span>
        }
        figures={isCollapsed ? undefined : shownFigures}
        hideTasks={isCollapsed || !sermons.length}
      />
      {view === 'import' ? (
        <div className="hv-shelf">
          <section className="hv-shelf__main kv-scroll">
            <header className="hv-line hv-shelf__bar">{tabs}</header>
            <div className="hv-body hv-page">
              <SermonImportPanel onOpen={open} />
            </div>
          </section>
        </div>
      ) : (
        <SermonDatabaseView
          tabs={tabs}
          onOpen={open}
          onWrite={() => goToSection('manual')}
          onImport={() => goToSection('import')}
          onCreateOnDate={showNewSermonOn}
        />
      )}
    </>
  );
}
