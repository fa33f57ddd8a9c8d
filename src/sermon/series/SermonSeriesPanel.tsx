/*
 * Shows the sermon series as cards and lets the user add, edit, delete and bring them back. The
 * series and the sermons are loaded separately, and the panel joins them by series id. Cards and
 * form don't touch the list themselves: after a write they call back, and the panel loads the
 * series again. One state value decides whether the form is open and for which series. The guide
 * opens in a window of the desktop program if that answers, otherwise in a draggable dialog, and
 * on mobile it is a fold in the page.
 */
import './series.css';
import { ChevronDown, CircleQuestionMark, Layers, Plus, SquarePen, Trash2 } from 'lucide-react';
import { useCallback, useEffect, useId, useMemo, useRef, useState } from 'react';
import { api, type SermonListItem } from '../../api';
import { sermonSeriesTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  getIpcRenderer,
  isMobileApp,
  isPlainObject,
  notify,
  onAppEvent,
  showAlertDialog,
  showConfirmDialog,
  textOf,
  useDraggablePanel,
  useI18n,
  useTexts,
} from '../../platform';
import { formatDayRange, formatShortDay } from '../../platform/days';
import { Button, EmptyStateCard, FailureNote, Fold, ModalFrame } from '../../platform/ui';
import {
  openScheduleOn,
  openSermonFromDashboard,
  type ScreenProps,
  useScreenGuideAction,
  useScreenGuideContext,
} from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { loadSeries, loadSermonList, useSermonLists } from '../list/sermonList';
import { displayReference } from '../open/displayForm';
import { SeriesForm } from './SeriesForm';
import { SeriesHelpPage } from './SeriesHelpPage';
import { nextDay, progressPercent, readSeriesList, type SermonSeries, sermonsBySeries } from './seriesRecords';

/**
 * Holds the series list for the panel and starts loading the sermon list beside it. The list is
 * null until a first load succeeds, which the panel uses to tell "not read yet" from "none".
 */
function useSeriesList(active: boolean) {
  const t = useTexts(sermonSeriesTexts);
  const [list, setList] = useState<SermonSeries[] | null>(null);
  const [error, setError] = useState('');
  const load = useCallback(async () => {
    try {
      setList(readSeriesList(await loadSeries()));
      setError('');
    } catch (failure) {
      // The list isn't cleared, so after a failed reload the earlier cards stay on screen below
      // the error.
      setError(`${t.loadFailed} ${errorMessage(failure)}`);
    }
  }, [t]);
  useEffect(() => {
    // A hidden screen neither loads nor listens. When it becomes active again, both lists are
    // loaded anew, which covers changes made in the meantime.
    if (!active) return;
    void load();
    void loadSermonList('management');
    // The function returned by `onAppEvent` serves as the effect's cleanup. The event reloads only
    // the sermons, and the series are loaded again through `load`.
    return onAppEvent('halvenmoor:sermons-changed', () => void loadSermonList('management'));
  }, [active, load]);
  return { list, error, load };
}

/** True when the desktop program has opened the guide in a window of its own. */
async function openHelpWindow(): Promise<boolean> {
  // Without an ipc renderer the chain gives undefined, and a rejected call gives null. Neither
  // passes the check below, so the caller falls back to the dialog in both cases.
  const answer = await Promise.resolve(getIpcRenderer()?.invoke('sermon-series-help:open')).catch(() => null);
  return isPlainObject(answer) && answer.ok === true;
}

export default function SermonSeriesPanel({ active }: ScreenProps) {
  const t = useTexts(sermonSeriesTexts);
  const { list, error, load } = useSeriesList(active);
  const sermons = useSermonLists(({ management }) => management.sermons);
  // Grouped once per sermon list. Until the sermons are read the map is built from an empty array,
  // but the cards then get null instead of an empty list, so they don't claim to have no sermons.
  const bySeries = useMemo(() => sermonsBySeries(sermons ?? []), [sermons]);
  /** Null: a new one. */
  const [edited, setEdited] = useState<SermonSeries | null | undefined>();
  const [showsHelp, setShowsHelp] = useState(false);
  const add = () => setEdited(null);
  // The count is undefined until the list is read, not 0.
  useScreenGuideContext('series', { count: list?.length });
  useScreenGuideAction('series', (id) => {
    if (id === 'add') add();
    // Sermons outside any series sit under an empty key and are left out. The calendar opens on
    // the nearest coming day of the others, or on their last day when all are past.
    if (id === 'schedule') openScheduleOn(nextDay([...bySeries].flatMap(([series, linked]) => (series ? linked : []))));
  });

  // `??` lets a real 0 through, so the dash appears only while the list hasn't been read.
  const figures = [
    { label: t.figures.all, value: list?.length ?? '–' },
    ...(['active', 'planned', 'done'] as const).map((status) => ({
      label: t.statuses[status],
      value: list?.filter((series) => series.status === status).length ?? '–',
    })),
  ];
  return (
    <div className="hv-screen">
      <ScreenHead
        screenId="series"
        title={t.title}
        description={t.subtitle}
        figures={figures}
        hideTasks={!list?.length}
        tools={
          !isMobileApp() && (
            <Button
              variant="ghost"
              size="sm"
              icon
              aria-label={t.help.open}
              title={t.help.short}
              onClick={async () => setShowsHelp(!(await openHelpWindow()))}
            >
              <CircleQuestionMark size={16} aria-hidden />
            </Button>
          )
        }
      />
      <div className="hv-body">
        {isMobileApp() && (
          <Fold title={t.help.short}>
            <SeriesHelpPage embedded />
          </Fold>
        )}
        {error && <FailureNote message={error} onRetry={load} />}
        {list?.length === 0 && (
          <EmptyStateCard
            icon={Layers}
            title={t.emptyTitle}
            steps={t.emptySteps}
            action={{ label: t.add, onClick: add }}
          />
        )}
        <div className="hv-series-cards">
          {list?.map((series) => (
            <SeriesCard
              key={series.id}
              series={series}
              sermons={sermons && (bySeries.get(series.id) ?? [])}
              onEdit={() => setEdited(series)}
              onChanged={load}
            />
          ))}
        </div>
        {Boolean(list?.length) && (
          <Button variant="ghost" className="hv-narrow" onClick={add}>
            <Plus size={16} aria-hidden />
            {t.add}
          </Button>
        )}
      </div>
      {showsHelp && <HelpDialog onClose={() => setShowsHelp(false)} />}
      {edited !== undefined && (
        <SeriesForm
          series={edited}
          onClose={() => setEdited(undefined)}
          onSaved={() => {
            // Undefined closes the form. Null would open it again for a new series.
            setEdited(undefined);
            void load();
          }}
        />
      )}
    </div>
  );
}

interface SeriesCardProps {
  series: SermonSeries;
  /** Null until they are read. */
  sermons: readonly SermonListItem[] | null;
  onEdit(): void;
  onChanged(): void;
}

/**
 * Shows one series and, when opened, its sermons. Busy and error states belong to the card, so
 * deleting one series doesn't block the buttons of another.
 */
function SeriesCard({ series, sermons, onEdit, onChanged }: SeriesCardProps) {
  const t = useTexts(sermonSeriesTexts);
  const { locale } = useI18n();
  const listId = useId();
  const [isOpen, setIsOpen] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');
  const { title, description, status, startDate, endDate, plannedCount } = series;
  // Null hides both the count and the progress bar, while 0 is a known count and is shown. The bar
  // also needs a planned count above 0.
  const count = sermons?.length ?? null;

  async function remove() {
    if (!(await showConfirmDialog({ title, message: t.deleteConfirm, confirmLabel: t.delete, tone: 'danger' }))) return;
    setIsBusy(true);
    setError('');
    try {
      // Undo needs the record as the api gives it, with fields such as `start_date`, and `series`
      // is only the form read for display. The copy has to be taken before the deletion, as the
      // record is gone afterwards.
      const stored = (await api.getSermonSeriesList()).data.find(({ id }) => id === series.id);
      await api.deleteSermonSeries(series.id);
      onChanged();
      // With no copy there is nothing to put back, so no notice with an undo button is shown.
      if (!stored) return;
      // Saves the whole copy, id included, so the same series returns and not a new one. The card
      // may have left the screen by then, so a failure is shown in an alert and not in the card's
      // own error.
      const putBack = () =>
        api.saveSermonSeries({ ...stored }).then(onChanged, () => void showAlertDialog(t.saveFailed));
      notify({ type: 'success', message: fill(t.deleted, { title }), actionText: t.undo, onAction: putBack });
    } catch (failure) {
      // The card stays on screen with the reason, and the button is enabled again below.
      setError(`${t.deleteFailed} ${errorMessage(failure)}`);
    } finally {
      setIsBusy(false);
    }
  }
  return (
    <article className="hv-card hv-series-card">
      <header className="hv-line">
        <span
          className={`hvi-badge hvi-badge--${status === 'active' ? 'ok' : status === 'planned' ? 'info' : 'plain'}`}
        >
          {t.statuses[status]}
        </span>
        <Button variant="ghost" size="sm" icon className="hv-end" aria-label={`${t.edit}: ${title}`} onClick={onEdit}>
          <SquarePen size={16} aria-hidden />
        </Button>
        <Button variant="ghost" size="sm" icon disabled={isBusy} aria-label={`${t.delete}: ${title}`} onClick={remove}>
          <Trash2 size={16} aria-hidden />
        </Button>
      </header>
      <h2>
        <button
          type="button"
          className="hv-series-card__open"
          aria-expanded={isOpen}
          aria-controls={listId}
          onClick={() => setIsOpen(!isOpen)}
        >
          {title}
          <ChevronDown size={16} aria-hidden />
        </button>
      </h2>
      {description && <p>{description}</p>}
      {count !== null && <p className="hv-cap">{fill(t.sermonCount, { count })}</p>}
      {count !== null && plannedCount > 0 && (
        <>
          <span className="hv-series-card__track" aria-hidden>
            <span style={{ inlineSize: `${progressPercent(count, plannedCount)}%` }} />
          </span>
          <p className="hv-cap">{fill(t.progress, { done: count, planned: plannedCount })}</p>
        </>
      )}
      {(startDate || endDate) && <p className="hv-cap">{formatDayRange(startDate, endDate, locale)}</p>}
      {isOpen && sermons && <SeriesSermons id={listId} sermons={sermons} />}
      {error && <FailureNote message={error} />}
    </article>
  );
}

/**
 * Lists the sermons in the order it receives. Both results carry `id`, because the card's button
 * names it in `aria-controls`.
 */
function SeriesSermons({ id, sermons }: { id: string; sermons: readonly SermonListItem[] }) {
  const t = useTexts(sermonSeriesTexts);
  const { locale } = useI18n();
  if (!sermons.length)
    return (
      <p id={id} className="hvi-hint">
        {t.noSermons}
      </p>
    );
  return (
    <ol id={id} className="hvi-list hvi-list--lines">
      {sermons.map((sermon) => {
        // Only the first ten characters of the date are used, so '2026-05-10T09:00' counts as
        // '2026-05-10'. An empty part is filtered out below, which leaves no stray dot.
        const about = [
          displayReference(sermon, locale),
          formatShortDay(textOf(sermon.sermon_date).slice(0, 10), locale),
        ];
        // The place may be stored as a number or as text. As text, '2' gives the prefix "2. ", and
        // an empty place gives none.
        const place = textOf(sermon.series_order);
        return (
          <li key={sermon.id}>
            <button
              type="button"
              className="hvi-row"
              onClick={() => openSermonFromDashboard({ workspace: 'management', id: sermon.id })}
            >
              <span className="hvi-row__text">
                <span className="hvi-row__title">
                  {place && `${place}. `}
                  {textOf(sermon.title).trim() || t.untitled}
                </span>
                <span className="hvi-row__sub">{about.filter(Boolean).join(' · ')}</span>
              </span>
            </button>
          </li>
        );
      })}
    </ol>
  );
}

/**
 * Shows the guide in a modal that can be dragged by the head of the page. The handler from
 * `useDraggablePanel` goes to that head, and the resulting style goes to the frame.
 */
function HelpDialog({ onClose }: { onClose(): void }) {
  const { help: t } = useTexts(sermonSeriesTexts);
  const box = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLElement | null>(null);
  useEffect(() => {
    // The element to move is the frame around the box, to which no ref is passed here. It is
    // looked up from the inside, and only after mounting, when the box is in the document.
    panel.current = box.current?.closest<HTMLElement>('[role=dialog]') ?? null;
  }, []);
  // Takes most of the window up to a limit. A width of 1000 would give 920 and is capped at 780,
  // while a width of 600 gives 552.
  const size = { width: Math.min(innerWidth * 0.92, 780), height: Math.min(innerHeight * 0.9, 600) };
  const { panelStyle, onDragHandleMouseDown } = useDraggablePanel(
    panel,
    'sermon_series_help_position',
    () => ({ x: (innerWidth - size.width) / 2, y: (innerHeight - size.height) / 2 }),
    { panelSize: size },
  );
  return (
    <ModalFrame className="hvi-dialog hv-series-dialog" aria-label={t.open} style={panelStyle} onClose={onClose}>
      <div ref={box} className="hv-series-window">
        <SeriesHelpPage draggableHeader onHeaderMouseDown={onDragHandleMouseDown} onClose={onClose} />
      </div>
    </ModalFrame>
  );
}
