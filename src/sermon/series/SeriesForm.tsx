/*
 * Edits one sermon series in a dialog, or a new one when it gets null. All inputs are kept as
 * strings in one state object and change it through the same function. Submitting checks the title
 * and the days, turns the strings into the stored shape and sends them to the api. The id in the
 * answer goes to the owner, which closes the dialog, while a failure is shown above the fields and
 * leaves the input in place. Cancelling first asks about unsaved input.
 */
import { type FormEvent, useId, useState } from 'react';
import { api } from '../../api';
import { sermonSeriesTexts } from '../../i18n';
import { errorMessage, getCommonTexts, textOf, useTexts, useUnsavedInput } from '../../platform';
import { LAST_DAY } from '../../platform/days';
import { Button, ChoiceSelect, Dialog, FailureNote } from '../../platform/ui';
import { SERIES_STATUSES, type SermonSeries } from './seriesRecords';

interface SeriesFormProps {
  /** Null for a new one. */
  series: SermonSeries | null;
  onSaved(id: string): void;
  onClose(): void;
}

/** The form may have been scrolled to its end, where it is saved. */
const showAtOnce = (note: HTMLElement | null): void => note?.scrollIntoView({ block: 'nearest' });

export function SeriesForm({ series, onSaved, onClose }: SeriesFormProps) {
  const t = useTexts(sermonSeriesTexts);
  const common = getCommonTexts();
  // Without its setter, this state keeps the object of the first render. A series list that
  // reloads behind the dialog therefore changes neither the input nor what it is compared with. A
  // planned count of 0 shows as an empty field, and an empty field is saved as 0 again.
  const [first] = useState({
    title: series?.title ?? '',
    description: series?.description ?? '',
    status: series?.status ?? SERIES_STATUSES[0],
    planned: series?.plannedCount ? String(series.plannedCount) : '',
    startDate: series?.startDate ?? '',
    endDate: series?.endDate ?? '',
  });
  const [form, setForm] = useState(first);
  // Compares identity, not content. `change` builds a new object each time, so typing a letter and
  // deleting it still counts as unsaved input.
  const mayDiscardInput = useUnsavedInput(form !== first);
  // The order matters: nothing closes during a save, and `onClose` runs only after the user has
  // agreed to lose the input.
  const close = async () => !isBusy && (await mayDiscardInput()) && onClose();
  const formId = useId();
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');
  const change = (fields: Partial<typeof form>) => setForm((last) => ({ ...last, ...fields }));

  async function save(event: FormEvent) {
    event.preventDefault();
    if (isBusy) return;
    // The form has `noValidate`, so the browser doesn't insist on a title. One made of spaces
    // counts as empty.
    if (!form.title.trim()) return setError(t.titleRequired);
    // Date inputs give year, month and day with leading zeros, so comparing text compares days:
    // '2026-05-03' < '2026-05-10'. The same day twice is accepted, and so is a range with one end
    // left open.
    if (form.startDate && form.endDate && form.endDate < form.startDate) return setError(t.datesReversed);
    setIsBusy(true);
    setError('');
    try {
      // The id is sent only for an existing series. Empty texts and days become null, and the
      // planned count becomes a number: '12' gives 12, '' gives 0.
      const { data } = await api.saveSermonSeries({
        ...(series && { id: series.id }),
        title: form.title.trim(),
        description: form.description || null,
        status: form.status,
        start_date: form.startDate || null,
        end_date: form.endDate || null,
        planned_count: Number(form.planned) || 0,
      });
      onSaved(textOf(data.id));
    } catch (failure) {
      setError(errorMessage(failure) || t.saveFailed);
    } finally {
      setIsBusy(false);
    }
  }
  // Draws the single-line inputs. React would write a false `data-autofocus` as the text "false",
  // so the attribute is left out with undefined for all but the title.
  const field = (name: 'title' | 'planned' | 'startDate' | 'endDate', label: string, type: string) => (
    <label className="hvi-field">
      <span className="hvi-label">{label}</span>
      <input
        className="hvi-input"
        type={type}
        min={type === 'number' ? 0 : undefined}
        max={type === 'date' ? LAST_DAY : undefined}
        data-autofocus={name === 'title' || undefined}
        value={form[name]}
        onChange={({ target }) => change({ [name]: target.value })}
      />
    </label>
  );
  return (
    <Dialog
      title={series ? t.edit : t.add}
      onClose={close}
      actions={
        <>
          <Button variant="secondary" onClick={close}>
            {common.cancel}
          </Button>
          <Button type="submit" form={formId} disabled={isBusy}>
            {common.save}
          </Button>
        </>
      }
    >
      <form
        id={formId}
        className="hv-fields"
        noValidate
        onSubmit={save}
        // The Enter that ends a Korean syllable isn't meant for the form.
        onKeyDown={(event) => event.key === 'Enter' && event.nativeEvent.isComposing && event.preventDefault()}
      >
        {error && (
          <div key={error} ref={showAtOnce}>
            <FailureNote message={error} />
          </div>
        )}
        {field('title', t.name, 'text')}
        <label className="hvi-field">
          <span className="hvi-label">{t.description}</span>
          <textarea
            className="hvi-input"
            rows={3}
            value={form.description}
            onChange={({ target }) => change({ description: target.value })}
          />
        </label>
        <div className="hvi-field">
          <span className="hvi-label">{t.status}</span>
          <ChoiceSelect
            label={t.status}
            value={form.status}
            options={SERIES_STATUSES.map((value) => ({ value, label: t.statuses[value] }))}
            onChange={(value) => change({ status: SERIES_STATUSES.find((known) => known === value) ?? 'active' })}
          />
        </div>
        {field('planned', t.plannedCount, 'number')}
        {field('startDate', t.startDate, 'date')}
        {field('endDate', t.endDate, 'date')}
      </form>
    </Dialog>
  );
}
