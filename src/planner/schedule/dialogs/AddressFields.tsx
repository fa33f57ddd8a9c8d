import { type CompositionEvent, type KeyboardEvent, useId, useRef } from 'react';
import { scheduleDialogTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Button, Switch } from '../../../platform/ui';
import { type AddressResult, lookupPostcode } from '../../day/placeSearch';
import { type SearchField, useAddressSuggestions } from './addressSuggestions';
import type { EventForm } from './eventForm';
import { DialogTextField, showAtOnce } from './FormDialog';
import { MapLinks } from './MapLinks';

const UNFINISHED_SYLLABLE = /[ㄱ-ㆎ]+$/;

function linesOf(hit: AddressResult, field: SearchField): [string, string] {
  const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' · ');
  if (field !== 'place') return [hit.roadAddress, joined(hit.jibunAddress, hit.postcode)];
  if (hit.placeName) return [hit.placeName, joined(hit.roadAddress || hit.jibunAddress, hit.category)];
  return [hit.buildingName ?? hit.roadAddress, joined(hit.buildingName && hit.roadAddress, hit.postcode)];
}

export function AddressFields({ form, change }: { form: EventForm; change(fields: Partial<EventForm>): void }) {
  const t = useTexts(scheduleDialogTexts).where;
  const words = form.overseas ? t.overseas : t.domestic;
  const { list, activeRow, setActiveRow, ...suggestions } = useAddressSuggestions();
  const listId = useId();
  const detail = useRef<HTMLInputElement>(null);
  const picks = useRef(0);
  /** What the user types themselves; a postcode that is still looked up belongs to the address before. */
  function type(fields: Partial<EventForm>) {
    picks.current++;
    change(fields);
  }

  async function pick(hit: AddressResult, field: SearchField) {
    const own = ++picks.current;
    const { postcode, roadAddress: address, jibunAddress, buildingName } = hit;
    const place = buildingName && (field === 'place' || !form.place.trim()) ? buildingName : form.place;
    change({ place, postcode, address, jibunAddress });
    suggestions.close();
    detail.current?.focus();
    const found = hit.placeName && (await lookupPostcode(address, jibunAddress));
    if (found && own === picks.current) change({ postcode: found });
  }

  function onKeyDown(event: KeyboardEvent, field: SearchField) {
    if (event.nativeEvent.isComposing) return;
    const hits = list?.hits ?? [];
    const active = hits[activeRow];
    const isArrow = event.key === 'ArrowDown' || event.key === 'ArrowUp';
    if (event.key === 'Escape' && list) suggestions.close();
    else if (event.key === 'ArrowDown' && list?.hasMore && activeRow === hits.length - 1)
      void suggestions.loadMore(list, form[field]);
    else if (event.key === 'ArrowDown' && hits.length) setActiveRow((activeRow + 1) % hits.length);
    else if (event.key === 'ArrowUp' && hits.length) setActiveRow((activeRow > 0 ? activeRow : hits.length) - 1);
    else if (event.key === 'Enter' && active) void pick(active, field);
    else if ((isArrow && !list) || (event.key === 'Enter' && (list || form[field].trim())))
      suggestions.search(field, form[field]);
    else return;
    event.preventDefault();
  }

  const searching = (field: SearchField) => ({
    role: 'combobox',
    'aria-expanded': list?.field === field,
    'aria-controls': listId,
    'aria-activedescendant': list?.field === field && activeRow >= 0 ? `${listId}${activeRow}` : undefined,
    onKeyDown: (event: KeyboardEvent) => onKeyDown(event, field),
    onCompositionEnd: (event: CompositionEvent<HTMLInputElement>) =>
      suggestions.searchAfterPause(field, event.currentTarget.value),
    onBlur: suggestions.closeAfterPress,
  });
  const keepFocus = { tabIndex: -1, onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() };

  const searchField = (field: SearchField) => (
    <div className="hvi-field">
      <DialogTextField
        label={words[field]}
        placeholder={words[`${field}Example`]}
        value={form[field]}
        onText={(text) => {
          (field === 'place' ? change : type)({ [field]: text });
          if (!form.overseas) suggestions.searchAfterPause(field, text.replace(UNFINISHED_SYLLABLE, ''));
        }}
        {...(!form.overseas && searching(field))}
      />
      {field === 'place' && <p className="hvi-hint">{words.placeHint}</p>}
      {list?.field === field && (
        <>
          <p className="hvi-hint" role="status">
            {list.state !== 'ok' && t.states[list.state]}
          </p>
          <div
            id={listId}
            className="hv-plan-picks"
            role="listbox"
            aria-label={t.results}
            hidden={!list.hits.length}
            {...keepFocus}
          >
            {[...list.hits.entries()].map(([row, hit]) => (
              <button
                key={row}
                id={`${listId}${row}`}
                ref={row === activeRow ? showAtOnce : undefined}
                type="button"
                className="hv-plan-pick"
                role="option"
                aria-selected={row === activeRow}
                tabIndex={-1}
                onMouseMove={() => setActiveRow(row)}
                onClick={() => pick(hit, field)}
              >
                <b>{linesOf(hit, field)[0]}</b>
                <small className="hv-cap">{linesOf(hit, field)[1]}</small>
              </button>
            ))}
          </div>
          {list.hasMore && (
            <Button variant="ghost" size="sm" {...keepFocus} onClick={() => suggestions.loadMore(list, form[field])}>
              {t.more}
              {list.total > list.hits.length && ` (${list.hits.length}/${list.total})`}
            </Button>
          )}
          <small className="hv-cap">{t.sources[list.source]}</small>
        </>
      )}
    </div>
  );

  const askedField = form.address.trim() || !form.jibunAddress.trim() ? 'address' : 'jibunAddress';
  return (
    <>
      <Switch
        label={t.region}
        value={form.overseas}
        options={[
          { value: false, label: t.domestic.name },
          { value: true, label: t.overseas.name },
        ]}
        onChange={(overseas) => {
          suggestions.close();
          change({ overseas });
        }}
      />
      {searchField('place')}
      <fieldset>
        <legend className="hvi-sr">{t.legend}</legend>
        <div className="hv-plan-pair">
          <DialogTextField
            label={t.postcode}
            value={form.postcode}
            onText={(postcode) => type({ postcode })}
            {...(!form.overseas && { inputMode: 'numeric', placeholder: '04524' })}
          />
          {!form.overseas && (
            <Button
              variant="secondary"
              onKeyDown={(event) => list && (event.key !== 'Enter' || activeRow >= 0) && onKeyDown(event, askedField)}
              onClick={({ currentTarget }) => {
                suggestions.search(askedField, form[askedField], { isAsked: true });
                // The answer stands below the fields, which may lie under the dialog's edge.
                currentTarget.closest('fieldset')?.scrollIntoView();
              }}
            >
              {t.search}
            </Button>
          )}
        </div>
        {searchField('address')}
        {searchField('jibunAddress')}
        <DialogTextField
          ref={detail}
          label={t.detail}
          placeholder={t.detailExample}
          value={form.addressDetail}
          onText={(addressDetail) => change({ addressDetail })}
        />
      </fieldset>
      <MapLinks {...form} googleOnly={form.overseas} />
    </>
  );
}
