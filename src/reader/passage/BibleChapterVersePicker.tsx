import { ArrowLeft, X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { passagePickerTexts } from '../../i18n';
import { classNames, fillTextPlaceholders, getAppLocale, getCommonTexts, useI18n, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import {
  chapterLabel,
  KOREAN_BOOKS,
  localizeBookName,
  OT_BOOK_COUNT,
  type PassageReference,
  type VerseRange,
  wholeChapter,
} from '../../scripture/references';
import {
  addRange,
  chooseBook,
  chooseNumber,
  chosenPassage,
  chosenRanges,
  gridSize,
  isOffered,
  MOST_RANGES,
  markedNumbers,
  openChoice,
  type PassageChoice,
  type PickerStep,
  previousChoice,
} from './passageChoice';
import { isBookNumber, typedBook, typedLetter } from './typedBook';

type PickerTexts = ReturnType<typeof passagePickerTexts>;

export const verseText = ({ startVerse, endVerse }: VerseRange): string =>
  startVerse === endVerse ? `${startVerse}` : `${startVerse}-${endVerse}`;

const chapterLabels = ({ book, chapter, endChapter }: PassageChoice) => ({
  chapter: chapterLabel(book, chapter, getAppLocale()),
  endChapter: chapterLabel(book, endChapter ?? chapter, getAppLocale()),
});

function statusText(choice: PassageChoice, { status }: PickerTexts): string {
  const { step, start, end, ranges } = choice;
  const verses = start === null ? '' : verseText({ startVerse: start, endVerse: end ?? start });
  const fill = (text: string) => fillTextPlaceholders(text, { ...choice, ...chapterLabels(choice), verses });
  if (step === 'chapter') return status.chapter;
  if (start === null && ranges) return ranges.length < MOST_RANGES ? status.nextRange : status.allRanges;
  if (start === null) return status.verse;
  if (ranges) return fill(status.range);
  if (end !== null && (choice.endChapter !== null || step === 'endVerse')) return fill(status.intoChapter);
  if (step === 'endChapter' || step === 'endVerse') return fill(status[step]);
  return fill(end === null || end === start ? status.oneVerse : status.verses);
}

/** The arrow keys go through the cells as they lie on the screen. */
function moveInGrid(event: KeyboardEvent<HTMLElement>): void {
  const cell = document.activeElement;
  if (!(cell instanceof HTMLElement)) return;
  const cells = [...event.currentTarget.querySelectorAll<HTMLElement>('button:not(:disabled)')];
  const index = cells.indexOf(cell);
  const inColumn = ({ offsetLeft }: HTMLElement) => offsetLeft === cell.offsetLeft;
  const next = {
    ArrowRight: cells[index + 1],
    ArrowLeft: cells[index - 1],
    ArrowDown: cells.slice(index + 1).find(inColumn),
    ArrowUp: cells.slice(0, Math.max(0, index)).findLast(inColumn),
  }[event.key];
  if (!next) return;
  event.preventDefault();
  next.focus();
}

/** Only the cell to start on is in the tab order; the arrow keys reach the others. */
function useStartCell() {
  const grid = useRef<HTMLDivElement>(null);
  useEffect(() => grid.current?.querySelector<HTMLElement>('[tabindex="0"]')?.focus(), []);
  return grid;
}

/** After such a pause something else is typed. */
const TYPING_PAUSE_MS = 1000;

/**
 * The keys of a grid: the arrows, and what is typed. `placeOf` gives the place of the cell that it means, or -1; after
 * what `goesOn` accepts, a space is typed too and presses nothing.
 */
function useGridKeys(placeOf: (typed: string, from: number) => number, goesOn?: (typed: string) => boolean) {
  const last = useRef({ typed: '', at: 0 });
  return (event: KeyboardEvent<HTMLElement>) => {
    moveInGrid(event);
    const typed = event.timeStamp - last.current.at > TYPING_PAUSE_MS ? '' : last.current.typed;
    if (event.key === ' ' && goesOn?.(typed)) event.preventDefault();
    // A press chooses: what follows is a word of its own.
    else if (event.key === ' ' || event.key === 'Enter') last.current.typed = '';
    const letter = event.ctrlKey || event.metaKey || event.altKey ? '' : typedLetter(event);
    if (!letter) return;
    const cells = [...event.currentTarget.querySelectorAll<HTMLElement>('button')];
    const from = cells.findIndex((cell) => cell.matches(':focus'));
    last.current = { typed: typed + letter, at: event.timeStamp };
    cells[placeOf(last.current.typed, from)]?.focus();
  };
}

function BookGrid({ chosen, onChoose }: { chosen: string | null; onChoose(book: string): void }) {
  const t = useTexts(passagePickerTexts);
  const { locale } = useI18n();
  const grid = useStartCell();
  const onKeyDown = useGridKeys((typed, from) => typedBook(typed, from, locale), isBookNumber);
  return (
    <div ref={grid} className="hv-picker__cells kv-scroll" role="listbox" aria-label={t.book} onKeyDown={onKeyDown}>
      {[
        { name: t.oldTestament, books: KOREAN_BOOKS.slice(0, OT_BOOK_COUNT) },
        { name: t.newTestament, books: KOREAN_BOOKS.slice(OT_BOOK_COUNT) },
      ].map(({ name, books }) => (
        <div key={name} role="group" aria-label={name} className="hv-picker__books">
          <span className="hv-picker__group">{name}</span>
          {books.map((book) => (
            <button
              key={book}
              type="button"
              role="option"
              id={`bible-book-option-${book}`}
              aria-selected={book === chosen}
              tabIndex={book === (chosen ?? KOREAN_BOOKS[0]) ? 0 : -1}
              className="hv-picker__cell"
              onClick={() => onChoose(book)}
            >
              {localizeBookName(book, locale)}
            </button>
          ))}
        </div>
      ))}
    </div>
  );
}

function NumberGrid({ choice, onChoose }: { choice: PassageChoice; onChoose(number: number): void }) {
  const grid = useStartCell();
  const onKeyDown = useGridKeys((typed) => Number(typed) - 1);
  const [first, last] = markedNumbers(choice) ?? [0, 0];
  const numbers = Array.from({ length: gridSize(choice) }, (_, index) => index + 1);
  const start = first || numbers.find((number) => isOffered(choice, number));
  return (
    <div ref={grid} role="group" className="hv-picker__cells hv-picker__numbers kv-scroll" onKeyDown={onKeyDown}>
      {numbers.map((number) => (
        <button
          key={number}
          type="button"
          aria-pressed={number === first || number === last}
          tabIndex={number === start ? 0 : -1}
          disabled={!isOffered(choice, number)}
          className={classNames('hv-picker__cell', number > first && number < last && 'is-between')}
          onClick={() => onChoose(number)}
        >
          {number}
        </button>
      ))}
    </div>
  );
}

interface RangeChipsProps {
  ranges: readonly VerseRange[];
  label: string;
  /** Stands before the first. */
  lead?: string;
}

export function RangeChips({ ranges, label, lead }: RangeChipsProps) {
  const t = useTexts(passagePickerTexts);
  return (
    <ul className="hv-picker__ranges" aria-label={label}>
      {lead && <li className="hvi-hint">{lead}</li>}
      {ranges.map((range, index) => (
        <li key={index} className="hvi-badge">
          {fillTextPlaceholders(t.versesOf, { verses: verseText(range) })}
        </li>
      ))}
      {!ranges.length && <li className="hvi-hint">{t.noRange}</li>}
    </ul>
  );
}

interface BibleChapterVersePickerProps {
  passage: PassageReference | null;
  /** Where to start. */
  step: PickerStep;
  /** The CSS name of the control that it hangs on. */
  anchor: string;
  onChoose(passage: PassageReference): void;
  onClose(): void;
}

/** Leads from the book over the chapter to the verses. Nothing changes outside before a whole passage is chosen. */
export function BibleChapterVersePicker({ passage, step, anchor, onChoose, onClose }: BibleChapterVersePickerProps) {
  const t = useTexts(passagePickerTexts);
  const { locale } = useI18n();
  const [choice, setChoice] = useState(() => openChoice(passage, step));
  const { book, chapter, start, ranges } = choice;
  const result = chosenPassage(choice);

  const choose = (chosen: PassageReference | null) => {
    if (!chosen) return;
    onClose();
    onChoose(chosen);
  };
  const atBooks = choice.step === 'book' || !book;
  const title = atBooks
    ? t.book
    : fillTextPlaceholders(t.step[choice.step as Exclude<PickerStep, 'book'>], chapterLabels(choice));
  return (
    <ModalFrame
      onClose={onClose}
      layerClassName="hv-popover-layer"
      className="hv-popover"
      style={{ positionAnchor: anchor }}
      aria-label={title}
    >
      <div className="hv-picker__head">
        {!atBooks && (
          <Button
            variant="ghost"
            icon
            aria-label={t.back[choice.step as Exclude<PickerStep, 'book'>]}
            onClick={() => setChoice(previousChoice(choice))}
          >
            <ArrowLeft className="hvi-flip" size={18} aria-hidden />
          </Button>
        )}
        <h2 className="hv-picker__title">
          {!atBooks && <span className="hv-muted">{localizeBookName(book, locale)} </span>}
          {title}
        </h2>
        <Button variant="ghost" icon aria-label={getCommonTexts().close} onClick={onClose}>
          <X size={18} aria-hidden />
        </Button>
      </div>
      {atBooks ? (
        <BookGrid chosen={book} onChoose={(chosen) => setChoice(chooseBook(chosen))} />
      ) : (
        <>
          <NumberGrid
            key={choice.step}
            choice={choice}
            onChoose={(number) => setChoice(chooseNumber(choice, number))}
          />
          {ranges && <RangeChips ranges={chosenRanges(choice)} label={t.selectedRanges} lead={t.selectedVerses} />}
          <div className="hv-picker__foot">
            <span className="hvi-hint" role="status">
              {statusText(choice, t)}
            </span>
            {choice.step === 'verse' && start === null && !ranges && chapter && (
              <Button variant="secondary" onClick={() => choose(wholeChapter(book, chapter))}>
                {t.wholeChapter}
              </Button>
            )}
            {choice.step === 'verse' && start !== null && !ranges && (
              <>
                <Button variant="ghost" onClick={() => setChoice({ ...choice, step: 'endChapter' })}>
                  {t.anotherChapter}
                </Button>
                <Button variant="ghost" onClick={() => setChoice(addRange(choice))}>
                  {t.severalRanges}
                </Button>
              </>
            )}
            {choice.step === 'verse' && ranges && start === null && ranges.length < MOST_RANGES && (
              <span className="hv-muted hv-num">{fillTextPlaceholders(t.rangeCounter, { n: ranges.length + 1 })}</span>
            )}
            {choice.step === 'verse' && ranges && start !== null && ranges.length < MOST_RANGES - 1 && (
              <Button variant="ghost" onClick={() => setChoice(addRange(choice))}>
                {t.addRange}
              </Button>
            )}
            <Button disabled={!result} onClick={() => choose(result)}>
              {t.done}
            </Button>
          </div>
        </>
      )}
    </ModalFrame>
  );
}
