import { GripVertical, Plus } from 'lucide-react';
import { type DragEvent, useEffect, useRef, useState } from 'react';
import { calendarTexts, sermonCalendarTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, useTexts } from '../../platform';
import { type Calendar, dragToDay, useCanDrag } from '../../platform/calendar';
import { CalendarGrid, DayBar, DayCard } from '../../platform/calendar/ui';
import { shiftDay, weekOf } from '../../platform/days';
import { Button } from '../../platform/ui';
import { type CalendarActions, detailsOf, pressOccurrence, serviceOf, stageOf, titleOf } from './calendarContext';
import type { Occurrence } from './occurrences';

interface MonthViewProps {
  calendar: Calendar;
  byDate: ReadonlyMap<string, readonly Occurrence[]>;
  /** The chosen day may lie in another month. */
  ofSelected: readonly Occurrence[];
  actions: CalendarActions;
}

export function MonthView({ calendar, byDate, ofSelected, actions }: MonthViewProps) {
  const t = useTexts(sermonCalendarTexts);
  const [dragged, setDragged] = useState<Occurrence | null>(null);
  const [presses, setPresses] = useState(0);
  const { from, month, selected, select } = calendar;
  const on = (day: string) => byDate.get(day) ?? [];

  function press(day: string) {
    select(day);
    setPresses((count) => count + 1);
  }
  function drop(day: string) {
    setDragged(null);
    // Who only meant to press it let go on the same day.
    if (!dragged || day === dragged.date) return;
    select(day);
    actions.onCopyToDate(day, dragged.sermon);
  }
  return (
    <div className="hv-calendar" data-view="month">
      <CalendarGrid
        {...{ month, selected }}
        weeks={Array.from({ length: 6 }, (_, week) => weekOf(shiftDay(from, week * 7))).map((days) => ({
          days,
          lanes: 2,
          bars: days.map((day, column) => (
            <DayBars key={day} column={column} occurrences={on(day)} onPress={() => press(day)} onDrag={setDragged} />
          )),
        }))}
        contentsOf={(day) => fill(t.events, { count: on(day).length })}
        onSelect={press}
        onMove={select}
        onDrop={dragged ? drop : undefined}
      />
      <DayDetail date={selected} presses={presses} occurrences={ofSelected} actions={actions} onDrag={setDragged} />
    </div>
  );
}

/** Null once it ends. */
type OnDrag = (dragged: Occurrence | null) => void;

const draggedAs = (occurrence: Occurrence, onDrag: OnDrag) => ({
  onDragStart(event: DragEvent) {
    dragToDay(event, occurrence.sermon.id, occurrence.sermon.title);
    onDrag(occurrence);
  },
  onDragEnd: () => onDrag(null),
});

const Dot = ({ occurrence }: { occurrence: Occurrence }) => (
  <i
    className={classNames('hv-dot', `hv-dot--${stageOf(occurrence)}`, occurrence.virtual && 'is-virtual')}
    title={titleOf(occurrence)}
    aria-hidden
  />
);

interface DayBarsProps {
  column: number;
  occurrences: readonly Occurrence[];
  onPress(): void;
  onDrag: OnDrag;
}

/** The first sermon of a day by name, the others as dots with their number. */
function DayBars({ column, occurrences, onPress, onDrag }: DayBarsProps) {
  const t = useTexts(sermonCalendarTexts);
  const canDrag = useCanDrag();
  const [first, ...others] = occurrences;
  // The day under the bars does the same, and is the one that the keys go to.
  const bar = { column, tabIndex: -1, onClick: onPress };
  return (
    <>
      {first && (
        <DayBar
          {...bar}
          lane={0}
          className={classNames(first.virtual && 'is-repetition')}
          data-tone="sermon"
          title={[titleOf(first), serviceOf(first)].filter(Boolean).join(' · ')}
          draggable={canDrag}
          {...draggedAs(first, onDrag)}
        >
          <Dot occurrence={first} />
          <span>{titleOf(first)}</span>
        </DayBar>
      )}
      {others.length > 0 && (
        <DayBar {...bar} lane={1} className="hv-bar--more">
          {others.slice(0, 2).map((occurrence) => (
            <Dot key={occurrence.sermon.id} occurrence={occurrence} />
          ))}
          <span className="hv-wide">{fill(t.moreCount, { count: others.length })}</span>
          <span className="hv-narrow">+{others.length}</span>
        </DayBar>
      )}
    </>
  );
}

interface DayDetailProps {
  date: string;
  /** How often a day was pressed. */
  presses: number;
  occurrences: readonly Occurrence[];
  actions: CalendarActions;
  onDrag: OnDrag;
}

function DayDetail({ date, presses, occurrences, actions, onDrag }: DayDetailProps) {
  const t = useTexts(sermonCalendarTexts);
  const { dragHint, stages } = useTexts(calendarTexts);
  const canDrag = useCanDrag();
  const card = useRef<HTMLElement>(null);
  // Below the six weeks nobody would notice what a press on a day has brought.
  useEffect(() => {
    if (presses) card.current?.scrollIntoView({ block: 'nearest' });
  }, [presses]);
  return (
    <DayCard ref={card} day={date}>
      {!occurrences.length && <p className="hv-cap">{t.emptyDay}</p>}
      <ul>
        {occurrences.map((occurrence) => (
          <li key={occurrence.sermon.id}>
            <button
              type="button"
              className="hv-sermon-event"
              draggable={canDrag}
              title={canDrag ? dragHint : undefined}
              {...draggedAs(occurrence, onDrag)}
              onClick={() => pressOccurrence(actions, occurrence)}
            >
              {canDrag && <GripVertical className="hv-agenda__grip" size={16} aria-hidden />}
              <b>{titleOf(occurrence)}</b>
              <span className="hv-cap">{detailsOf(occurrence, stages[stageOf(occurrence)])}</span>
            </button>
            <div className="hv-agenda__actions">
              <Button variant="ghost" size="sm" onClick={() => pressOccurrence(actions, occurrence)}>
                {occurrence.virtual ? t.createOccurrence : t.openSermon}
              </Button>
            </div>
          </li>
        ))}
      </ul>
      <div className="hv-agenda__add">
        <Button variant="secondary" size="sm" onClick={() => actions.onCreateOnDate(date)}>
          <Plus size={14} aria-hidden />
          {t.createOnDate}
        </Button>
      </div>
    </DayCard>
  );
}
