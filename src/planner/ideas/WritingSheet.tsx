/*
 * The sheet on which the open note is written: title, day, category, stage, favourite, media and
 * text. It keeps no copy of the note. Every input shows the store's value and sends its change to
 * `editNote`, and the store's new state draws the sheet again. Local state holds just whether the
 * day picker is open. Saving, deleting and file copies are handed to the modules that own them.
 */
import { Star } from 'lucide-react';
import { useRef, useState } from 'react';
import { calendarTexts, ideaBankTexts } from '../../i18n';
import { textChoices, useI18n, useTexts } from '../../platform';
import { formatDay, formatShortDay, isoDay, monthCells } from '../../platform/days';
import { Button, ChoiceSelect, Dialog, MenuButton, MenuItem, PickButton } from '../../platform/ui';
import { MonthSteps } from '../MonthSteps';
import { CaptureRow } from './CaptureRow';
import { saveNoteFiles } from './deviceFiles';
import { NoteMedia } from './NoteMedia';
import { deleteOpenNote, editNote, saveNote, useOpenNote } from './openNote';
import { stampNow, UNTITLED } from './store/ideaItem';

export function WritingSheet({ onSavedFolder }: { onSavedFolder(): void }) {
  const t = useTexts(ideaBankTexts);
  const { locale } = useI18n();
  // Taken without a selector, so any change in the store draws the sheet again. The inputs rely on
  // this: they are controlled, and a letter typed appears once the note has it.
  const { note, isStored, isChanged } = useOpenNote();
  const [isPickingDay, setPickingDay] = useState(false);
  const body = useRef<HTMLTextAreaElement>(null);
  // The note stores year, month and day apart; the picker and the formatting functions work with
  // this one string.
  const day = isoDay(note.year, note.month, note.day);
  // Gets the pressed cell of the picker, in the same form as `day`.
  function moveTo(picked: string) {
    // With a time and no zone the string is read as local midnight. A bare date would be read as
    // UTC, and west of Greenwich that is still the day before. `time` and `updatedAt` are taken
    // out so that moving a note to another day leaves these two as they were.
    const { time, updatedAt, ...date } = stampNow(new Date(`${picked}T00:00:00`));
    editNote(date);
    setPickingDay(false);
  }
  return (
    <section className="hv-card hv-idea-sheet" aria-label={t.content}>
      <div className="hv-line">
        <input
          className="hv-idea-title"
          aria-label={t.title}
          placeholder={t.titleHint}
          value={note.title === UNTITLED ? '' : note.title}
          onChange={(event) => editNote({ title: event.target.value })}
          onKeyDown={(event) => {
            // During composition, as when typing Korean or Japanese, Enter accepts the characters
            // being formed and must not leave the field.
            if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
            // Otherwise the same key press could put a line break into the text, which has the
            // focus by the time the key takes effect.
            event.preventDefault();
            body.current?.focus();
          }}
        />
        <small className="hv-cap flex-none" role="status">
          {isStored && !isChanged && t.saved}
        </small>
        <Button className="hv-wide" onClick={saveNote}>
          {t.save}
        </Button>
        <MenuButton name={t.more}>
          <MenuItem onSelect={() => saveNoteFiles(note)}>{t.saveFiles}</MenuItem>
          <MenuItem onSelect={onSavedFolder}>{t.savedFolder}</MenuItem>
          {isStored && (
            <MenuItem risk onSelect={deleteOpenNote}>
              {t.delete}
            </MenuItem>
          )}
        </MenuButton>
      </div>
      <div className="hv-idea-tools" role="group" aria-label={t.category}>
        <PickButton onClick={() => setPickingDay(true)}>{formatShortDay(day, locale)}</PickButton>
        <ChoiceSelect
          unboxed
          compactSheet
          label={t.category}
          placeholder={note.kind}
          value={note.kind}
          options={textChoices(t.kinds)}
          onChange={(kind) => editNote({ kind })}
        />
        <ChoiceSelect
          unboxed
          compactSheet
          label={t.stage}
          placeholder={note.stage}
          value={note.stage}
          options={textChoices(t.stages)}
          onChange={(stage) => editNote({ stage })}
        />
        <Button
          variant="ghost"
          size="sm"
          icon
          aria-label={t.sections.favorite}
          aria-pressed={note.favorite}
          onClick={() => editNote({ favorite: !note.favorite })}
        >
          <Star size={16} fill={note.favorite ? 'currentColor' : 'none'} aria-hidden />
        </Button>
        <small className="hv-cap hv-end hv-wide">
          {[formatDay(day, locale, { weekday: 'long' }), note.author].filter(Boolean).join(' · ')}
        </small>
      </div>
      <CaptureRow />
      <NoteMedia key={note.id} note={note} />
      <textarea
        ref={body}
        className="hv-idea-body"
        aria-label={t.content}
        placeholder={t.contentHint}
        value={note.body}
        onChange={(event) => editNote({ body: event.target.value })}
      />
      <Button className="hv-narrow hv-foot hv-idea-save" size="lg" onClick={saveNote}>
        {t.save}
      </Button>
      {isPickingDay && <DayPicker day={day} onPick={moveTo} onClose={() => setPickingDay(false)} />}
    </section>
  );
}

/**
 * Lets the user leaf through months and pick a day. It closes nothing itself: `onPick` hands the
 * day up, and the sheet saves it and takes the dialog away.
 */
function DayPicker({ day, onPick, onClose }: { day: string; onPick(day: string): void; onClose(): void }) {
  const { weekdays } = useTexts(calendarTexts);
  const { locale } = useI18n();
  // Holds a whole day string though it stands for a month; it starts at the note's day, and the
  // heading formats just its year and month. Leafing changes this and not the note, so closing the
  // dialog leaves the date as it was.
  const [month, setMonth] = useState(day);
  // Empty cells fill the week outside the month so that the days stand under their weekdays;
  // having no day of their own, cells are keyed by position. The button's number is what follows
  // the first eight characters: '07' becomes 7.
  return (
    <Dialog title={useTexts(ideaBankTexts).date} onClose={onClose}>
      <MonthSteps month={month} onChange={setMonth}>
        {formatDay(month, locale, { year: 'numeric', month: 'long' })}
      </MonthSteps>
      <div className="hv-small-month pb-3">
        {weekdays.map((name) => (
          <small key={name}>{name}</small>
        ))}
        {[...monthCells(month).entries()].map(([at, cell]) =>
          cell ? (
            <button
              key={at}
              type="button"
              aria-current={cell === day ? 'date' : undefined}
              onClick={() => onPick(cell)}
            >
              {Number(cell.slice(8))}
            </button>
          ) : (
            <span key={at} />
          ),
        )}
      </div>
    </Dialog>
  );
}
