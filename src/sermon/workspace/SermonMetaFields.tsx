/*
 * Lets the details of one sermon be edited, from its date to its category. The fields show what
 * the `sermon` prop holds, cut or normalized for the input, and each edit goes straight through
 * `change` to `changeSermon`; there is no save button and no draft copy. A new value therefore
 * appears when the parent passes in the changed record. The only state kept here is whether the
 * form for a new series is open.
 */
import { type ComponentProps, useState } from 'react';
import type { SermonRecord } from '../../api';
import { sermonSeriesTexts, sermonTexts } from '../../i18n';
import {
  type Fields,
  fillTextPlaceholders,
  inBackground,
  textChoices,
  textOf,
  useBeforeTyping,
  useTexts,
} from '../../platform';
import { endAfterMove, LAST_DAY } from '../../platform/days';
import { ChoiceSelect } from '../../platform/ui';
import { loadSeries, useSeries } from '../list/sermonList';
import { useChoices } from '../open/choices';
import { changeSermon } from '../open/openSermon';
import { useWorkspace } from '../open/useOpenSermon';
import {
  changeRecurrenceRule,
  isReminderEnabled,
  normalizeCompletionStatus,
  normalizeServiceType,
  parseRecurrenceRule,
} from '../records';
import { SeriesForm } from '../series/SeriesForm';
import { CategorySelect } from './CategorySelect';

/** Asks for a series that doesn't exist yet. */
const NEW_SERIES = 'new';

const REMINDER_MINUTES = [10, 30, 60, 120];

/**
 * `props` is spread last, so a caller can override the caption and the other presets.
 */
const Pick = (props: ComponentProps<typeof ChoiceSelect>) => (
  <ChoiceSelect unboxed compactSheet caption={props.label} {...props} />
);

/**
 * `max` stands before the spread, so a caller's own limit wins, and `onChange` after it, so
 * `onText` always gets the plain text.
 */
const Entry = ({
  label,
  onText,
  ...input
}: ComponentProps<'input'> & { label: string; onText(text: string): void }) => (
  <label className="hv-line">
    {label}
    <input
      max={input.type === 'date' ? LAST_DAY : undefined}
      {...input}
      onChange={({ target }) => onText(target.value)}
    />
  </label>
);

/**
 * The order within a series can be set only while the sermon's series is in the loaded list. It is
 * kept a whole number from 1 up: '2.6' becomes 3, '0' becomes 1, and an emptied field stores null.
 * Null is also what choosing no series stores.
 */
export function SermonMetaFields({ sermon }: { sermon: SermonRecord }) {
  const { meta: t, setup, serviceTypes, completion } = useTexts(sermonTexts);
  const seriesTexts = useTexts(sermonSeriesTexts);
  const workspace = useWorkspace();
  const { series } = useSeries();
  // Set when the entry for a new series is picked. That entry's value is never stored: the sermon
  // keeps its series until the new one has been saved.
  const [makesSeries, setMakesSeries] = useState(false);
  const change = (fields: Fields) => void changeSermon(sermon.id, fields);
  // Without a rule the frequency reads 'none' and the field for the end date is left out.
  const rule = parseRecurrenceRule(sermon.recurrence_rule);
  // The stored rule goes in together with the edit, because each of the two fields reports only
  // its own part: the frequency comes without an end date, and the end date without a frequency.
  const changeRule = (fields: Parameters<typeof changeRecurrenceRule>[1]) =>
    change({ recurrence_rule: changeRecurrenceRule(sermon.recurrence_rule, fields) });
  // A time input wants hours and minutes, so '19:30:00' is cut to '19:30'. A missing time ends up
  // empty.
  const [start = '', end = ''] = [sermon.scheduled_time, sermon.scheduled_end_time].map((time) =>
    textOf(time).slice(0, 5),
  );
  const before = useBeforeTyping({ start, end });
  // A missing, zero or unreadable number counts as 60.
  const minutes = Number(sermon.reminder_minutes) || 60;
  // The sermon's own value joins the usual ones, or the select couldn't show it: 45 gives 10, 30,
  // 45, 60, 120. The set keeps 60 from appearing twice, and the comparison by number is needed
  // because a plain `sort` goes by text and would put 120 before 30.
  const minuteChoices = [...new Set([...REMINDER_MINUTES, minutes])]
    .sort((a, b) => a - b)
    .map((n) => ({ value: `${n}`, label: fillTextPlaceholders(t.minutesBefore, { n }) }));

  // In the management workspace the category also becomes the current choice, the one the AI draft
  // form shows. In any other workspace only the sermon changes.
  function changeCategory(category: string) {
    if (workspace === 'management') useChoices.setState({ category });
    change({ category });
  }

  return (
    <div className="hv-meta">
      <Entry
        label={t.date}
        type="date"
        value={textOf(sermon.sermon_date).slice(0, 10)}
        onText={(sermon_date) => change({ sermon_date })}
      />
      <Pick
        label={t.service}
        value={normalizeServiceType(sermon.service_type)}
        options={textChoices({ '': t.unspecified, ...serviceTypes })}
        onChange={(service_type) => change({ service_type })}
      />
      <Pick
        label={t.series}
        placeholder={t.none}
        value={textOf(sermon.series_id)}
        options={[
          { value: '', label: t.none },
          ...series.map(({ id, title }) => ({ value: id, label: title })),
          { value: NEW_SERIES, label: seriesTexts.add },
        ]}
        onChange={(id) => (id === NEW_SERIES ? setMakesSeries(true) : change({ series_id: id || null }))}
      />
      {series.some(({ id }) => id === textOf(sermon.series_id)) && (
        <Entry
          label={t.seriesOrder}
          type="number"
          min={1}
          value={textOf(sermon.series_order)}
          onText={(order) => change({ series_order: order ? Math.max(1, Math.round(Number(order))) : null })}
        />
      )}
      <Entry
        label={t.startTime}
        type="time"
        {...before.field}
        value={start}
        onText={(scheduled_time) => {
          // A time field can report a change in the middle of typing, with the hour only half
          // entered. The end is therefore moved from the pair that `before` holds, not from the
          // values of the last render, which may already contain such a half-typed start.
          const was = before.form();
          const scheduled_end_time = endAfterMove(was.start, was.end, scheduled_time);
          // Moving the start takes an existing end along but never creates one.
          change({ scheduled_time, ...(was.end && { scheduled_end_time }) });
        }}
      />
      <Entry
        label={t.endTime}
        type="time"
        id="sermon-scheduled-end-time"
        min={start || undefined}
        value={end}
        onText={(scheduled_end_time) => change({ scheduled_end_time })}
      />
      <Pick
        label={t.completion}
        value={normalizeCompletionStatus(sermon.completion_status)}
        options={textChoices(completion)}
        onChange={(completion_status) => change({ completion_status })}
      />
      <Pick
        label={t.recurrence}
        value={rule?.frequency ?? 'none'}
        options={textChoices(t.frequencies)}
        onChange={(frequency) => changeRule({ frequency })}
      />
      {rule && <Entry label={t.until} type="date" value={rule.until ?? ''} onText={(until) => changeRule({ until })} />}
      <div className="hv-line">
        <label className="hv-line">
          <input
            type="checkbox"
            checked={isReminderEnabled(sermon)}
            onChange={({ target }) => change({ reminder_enabled: target.checked ? 1 : 0 })}
          />
          {t.reminder}
        </label>
        {isReminderEnabled(sermon) && (
          <ChoiceSelect
            unboxed
            compactSheet
            label={t.reminder}
            value={`${minutes}`}
            options={minuteChoices}
            onChange={(chosen) => change({ reminder_minutes: Number(chosen) })}
          />
        )}
      </div>
      {isReminderEnabled(sermon) && !start && <span>{t.reminderWithoutStart}</span>}
      <div className="hv-line">
        {setup.category}
        <CategorySelect
          value={sermon.category}
          onChange={changeCategory}
          classification={
            workspace === 'analysis'
              ? { value: textOf(sermon.classification), onChange: (name) => change({ classification: name || null }) }
              : undefined
          }
        />
      </div>
      {makesSeries && (
        <SeriesForm
          series={null}
          onClose={() => setMakesSeries(false)}
          onSaved={(series_id) => {
            setMakesSeries(false);
            change({ series_id });
            // The list is reloaded after the sermon has got its new series. Until that is done the
            // series isn't among the options, and the field for the order stays hidden.
            inBackground('sermon series', loadSeries);
          }}
        />
      )}
    </div>
  );
}
