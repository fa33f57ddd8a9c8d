/*
 * Chooses how the sermons are laid out, by view, chrome, theme and width. The branches are tried
 * in order: cards, then the timeline or the classic list, then the table, and what is left is the
 * modern list by date. One rowProps function feeds them all with the facts, the selection and the
 * actions. Except for a dated list short enough for month groups, the rows go through WindowedList
 * with a height from SERMON_LIST_LAYOUT. The hooks of SermonViews run before its first branch, so
 * a change of view leaves their order alone.
 */
import './views.css';
import { Fragment, memo, type ReactNode, type RefObject, startTransition, useEffect, useMemo, useState } from 'react';
import { sermonListTexts } from '../../../i18n';
import {
  fillTextPlaceholders,
  isMobileApp,
  isModernUi,
  useHasRoom,
  useI18n,
  useMinWidthMedia,
  useTexts,
  useUiTheme,
} from '../../../platform';
import { formatDay } from '../../../platform/days';
import type { ListView } from '../listSearch';
import type { SermonFacts } from '../sermonFacts';
import { WindowedList } from '../WindowedList';
import type { RowActions, SermonRowProps } from './rowParts';
import { ClassicCard, SermonCard } from './SermonCard';
import { SermonListRow } from './SermonListRow';
import { StampedRow } from './StampedRow';
import { TableHead, TableRow } from './TableRow';

/** In pixels. */
const SERMON_LIST_LAYOUT = {
  classicRow: 96,
  classicPhoneRow: 132,
  timelineRow: 96,
  classicCardRow: 356,
  cardRow: 252,
  wideRow: 64,
  mediumRow: 84,
  narrowRow: 52,
  tableRow: 58,
  /** Longer lists have no months. */
  mostInGroups: 250,
};

interface SermonViewsProps {
  /** What the views stand in. */
  frame: RefObject<HTMLElement | null>;
  view: Exclude<ListView, 'calendar'>;
  rows: readonly SermonFacts[];
  /**
   * A changed selection has to come as a new set, since the memoized view compares its props by
   * identity.
   */
  selected: ReadonlySet<string>;
  actions: RowActions;
}

/** The list of the quiet theme is a table with tabs. */
export const useIsTable = (view: ListView): boolean => useUiTheme() === 'quiet' && isModernUi() && view === 'list';

export const SermonViews = memo(function SermonViews({ frame, view, rows, selected, actions }: SermonViewsProps) {
  const [isWide, isMedium] = [useMinWidthMedia(768), useMinWidthMedia(600)];
  const [hasRoomForThree, hasRoomForTwo] = [useHasRoom(frame, 46), useHasRoom(frame, 30)];
  const isTable = useIsTable(view);
  const layout = SERMON_LIST_LAYOUT;
  // The key travels with the props, and each caller takes it out again, because React wants a key
  // given directly and not inside a spread.
  const rowProps = (facts: SermonFacts): SermonRowProps & { key: string } => ({
    key: facts.sermon.id,
    facts,
    isSelected: selected.has(facts.sermon.id),
    actions,
  });
  const windowed = (rowHeight: number, row: (facts: SermonFacts) => ReactNode) => (
    <WindowedList items={rows} rowHeight={rowHeight}>
      {row}
    </WindowedList>
  );
  if (view === 'card') {
    // The modern chrome goes by the room inside the frame, three columns before two before one.
    // The classic chrome has one column in the mobile app and three elsewhere.
    const columns = isModernUi() ? (hasRoomForThree ? 3 : hasRoomForTwo ? 2 : 1) : isMobileApp() ? 1 : 3;
    const Card = isModernUi() ? SermonCard : ClassicCard;
    // The windowed list works on whole lines of cards. Seven sermons in three columns make three
    // lines, of 3, 3 and 1; an empty list makes none.
    const lines = Array.from({ length: Math.ceil(rows.length / columns) }, (_, at) =>
      rows.slice(at * columns, (at + 1) * columns),
    );
    return (
      <WindowedList items={lines} rowHeight={isModernUi() ? layout.cardRow : layout.classicCardRow}>
        {(line) => (
          <li
            key={line.map(({ sermon }) => sermon.id).join('-')}
            className="hv-sermon-cards"
            style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
          >
            {line.map((facts) => {
              const { key, ...props } = rowProps(facts);
              return <Card key={key} {...props} />;
            })}
          </li>
        )}
      </WindowedList>
    );
  }
  // Cards have returned already, so in the classic chrome this takes the list as well as the
  // timeline, in both cases with StampedRow.
  if (view === 'timeline' || !isModernUi())
    return windowed(
      view === 'timeline' ? layout.timelineRow : isMobileApp() ? layout.classicPhoneRow : layout.classicRow,
      (facts) => {
        const { key, ...props } = rowProps(facts);
        return <StampedRow key={key} {...props} onTimeline={view === 'timeline'} />;
      },
    );
  if (isTable)
    return (
      <>
        <TableHead />
        {windowed(layout.tableRow, (facts) => {
          const { key, ...props } = rowProps(facts);
          return <TableRow key={key} {...props} />;
        })}
      </>
    );
  // The wider query is asked first, since a screen of 768 pixels passes both. The height matters
  // only to a list too long for months.
  return (
    <DatedRows
      {...{ rows, rowProps }}
      rowHeight={isWide ? layout.wideRow : isMedium ? layout.mediumRow : layout.narrowRow}
    />
  );
});

interface DatedRowsProps {
  rows: readonly SermonFacts[];
  rowHeight: number;
  rowProps(facts: SermonFacts): SermonRowProps & { key: string };
}

/** By the days of the sermons, the newest first. */
function DatedRows({ rows, rowHeight, rowProps }: DatedRowsProps) {
  // Sorts a copy, as the rows belong to the caller. Days written year first sort correctly as
  // text, and sermons with an empty day come last.
  const sorted = useMemo(() => rows.toSorted((a, b) => b.day.localeCompare(a.day)), [rows]);
  // A list of exactly 250 still gets its months; from 251 on each row carries its own month.
  const isLong = rows.length > SERMON_LIST_LAYOUT.mostInGroups;
  const listRow = (facts: SermonFacts) => {
    const { key, ...props } = rowProps(facts);
    return <SermonListRow key={key} {...props} withMonth={isLong} />;
  };
  if (!isLong) return <MonthGroups rows={sorted}>{listRow}</MonthGroups>;
  return (
    <WindowedList items={sorted} rowHeight={rowHeight}>
      {listRow}
    </WindowedList>
  );
}

/**
 * Compares each row only with the last group, so the rows must come sorted by day. Otherwise a
 * month could open twice, and its key in MonthGroups would repeat. Rows without a day share the
 * group with the empty month.
 */
function groupByMonth(rows: readonly SermonFacts[]) {
  const groups: { month: string; from: number; rows: SermonFacts[] }[] = [];
  for (const [at, facts] of rows.entries()) {
    const month = facts.day.slice(0, 7);
    if (groups.at(-1)?.month !== month) groups.push({ month, from: at, rows: [] });
    groups.at(-1)?.rows.push(facts);
  }
  return groups;
}

/** More than are in sight. */
const FIRST_ROWS = 20;

function MonthGroups({ rows, children }: { rows: readonly SermonFacts[]; children(facts: SermonFacts): ReactNode }) {
  const t = useTexts(sermonListTexts);
  const { locale } = useI18n();
  // Hundreds of rows at once would hold the typing up: the months out of sight come right after the first.
  const [drawn, setDrawn] = useState(0);
  // The first drawing has drawn at 0 and the effect then raises it to the full length, as a
  // transition that typing can interrupt.
  useEffect(() => startTransition(() => setDrawn(rows.length)), [rows.length]);
  // Whole months are kept or left out by where they start. A month that begins at row 15 is drawn
  // in full even if it runs to row 60, while one that begins at row 20 waits for the effect.
  const groups = groupByMonth(rows).filter(({ from }) => from < Math.max(drawn, FIRST_ROWS));
  return groups.map(({ month, rows: inMonth }) => (
    <Fragment key={month}>
      <h2 className="hv-month">
        <b>{month ? formatDay(`${month}-01`, locale, { year: 'numeric', month: 'long' }) : '–'}</b> ·{' '}
        {fillTextPlaceholders(inMonth.length === 1 ? t.one : t.count, { count: inMonth.length })}
      </h2>
      <ol>{inMonth.map(children)}</ol>
    </Fragment>
  ));
}
