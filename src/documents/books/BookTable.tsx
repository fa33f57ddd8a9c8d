import { useVirtualizer } from '@tanstack/react-virtual';
import { BookMarked, Check, Pencil, RotateCcw, Trash2, X } from 'lucide-react';
import { type CSSProperties, type FormEvent, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { bookTexts } from '../../i18n';
import {
  fillTextPlaceholders as fill,
  type IconComponent,
  showAlertDialog,
  useTexts,
  useUnsavedInput,
} from '../../platform';
import { Badge, IconButton, ListRow, MenuButton, MenuItem } from '../../platform/ui';
import type { BookShelf } from './bookShelf';
import { eraseBooks, restoreBooks, trashBook } from './bookTrash';
import {
  type BookFields,
  bookTitle,
  categoryOf,
  failureOf,
  firstAuthor,
  groupByFolder,
  isAnalysed,
  type VaultBook,
} from './vaultBook';
import { vaultWork } from './vaultEvents';

interface RowProps {
  shelf: BookShelf;
  book: VaultBook;
  style?: CSSProperties;
}

const EDITED = ['title', 'author', 'publisher', 'notes'] as const;

interface EditedRowProps extends RowProps {
  /** Only this is sent: the rest may still be found while the book is read. */
  typed: BookFields;
  onType(typed: BookFields): void;
  onSaved(): void;
  onCancel(): void;
  /** Asks first when something was typed. */
  onClose(): void;
}

/** The row itself becomes the form. */
function EditedRow({ shelf, book, style, typed, onType, onSaved, onCancel, onClose }: EditedRowProps) {
  const t = useTexts(bookTexts);
  const subjects = useStore(shelf.state, (state) => state.subjects);
  const fields = { ...book, ...typed };
  const names = new Set([fields.subject, ...subjects.map(({ subject }) => subject)].filter(Boolean));
  const labels = { ...t.table, notes: t.table.other };
  const first = useRef<HTMLSelectElement>(null);
  useEffect(() => first.current?.focus(), []);
  async function save(event: FormEvent) {
    event.preventDefault();
    try {
      await shelf.update(book.id, typed);
      onSaved();
    } catch (error) {
      void showAlertDialog([t.errors.failed, failureOf(error)].filter(Boolean).join('\n'));
    }
  }
  return (
    <li className="hv-entry books__edited" style={style}>
      <form
        onSubmit={save}
        onKeyDown={(event) => event.key === 'Escape' && !event.nativeEvent.isComposing && onClose()}
      >
        <select
          ref={first}
          className="hvi-input"
          aria-label={t.table.category}
          value={fields.subject ?? ''}
          onChange={({ target }) => onType({ ...typed, subject: target.value })}
        >
          <option value="">{t.table.select}</option>
          {[...names].map((name) => (
            <option key={name}>{name}</option>
          ))}
        </select>
        {EDITED.map((name) => (
          <input
            key={name}
            className="hvi-input"
            aria-label={labels[name]}
            placeholder={labels[name]}
            value={fields[name] ?? ''}
            onChange={({ target }) => onType({ ...typed, [name]: target.value })}
          />
        ))}
        <IconButton icon={Check} name={t.table.save} type="submit" />
        <IconButton icon={X} name={t.table.cancel} onClick={onCancel} />
      </form>
    </li>
  );
}

/** The unusual state alone: a book that was read needs no mark. */
function BookState({ book }: { book: VaultBook }) {
  const t = useTexts(bookTexts);
  const task = useStore(vaultWork, ({ tasks }) => tasks[book.filename ?? '']);
  if (book.away) return <Badge tone="info" text={t.away} title={t.awayHint} />;
  if (book.scanned) return <Badge tone="info" text={t.scanned} title={book.analysis_error} />;
  if (book.analysis_status === 'error') return <Badge tone="bad" text={t.notRead} title={book.analysis_error} />;
  if (isAnalysed(book) && !task) return null;
  return <Badge tone="info" text={task ? t.progress.processing : t.waiting} />;
}

function BookRow({ shelf, book, style, onEdit }: RowProps & { onEdit(): void }) {
  const t = useTexts(bookTexts);
  const isTrash = useStore(shelf.state, ({ view }) => view === 'trash');
  const selected = useStore(shelf.state, ({ selection }) => selection.has(book.id));
  const foundOn = useStore(shelf.state, ({ hits }) => hits?.get(book.id));
  const title = bookTitle(book);
  const actions: readonly [IconComponent, string, () => void, risk?: boolean][] = isTrash
    ? [
        [RotateCcw, t.trash.restore, () => void restoreBooks(shelf, [book.id])],
        [Trash2, t.trash.erase, () => void eraseBooks(shelf, [book.id]), true],
      ]
    : [
        [Pencil, t.table.edit, onEdit],
        [Trash2, t.table.delete, () => void trashBook(shelf, book.id), true],
      ];
  return (
    <ListRow
      style={style}
      title={<span title={title}>{title}</span>}
      sub={
        [
          foundOn && fill(t.foundOnPage, { page: foundOn }),
          firstAuthor(book.author),
          book.publisher,
          book.published_date,
          book.notes,
        ]
          .filter(Boolean)
          .join(' · ') || t.detail.unknownAuthor
      }
      onOpen={() => shelf.openBook(book, foundOn ? { mode: 'pdf', page: foundOn } : {})}
      selection={{
        label: fill(t.selectBook, { title }),
        selected,
        onChange: (on) => shelf.select([book.id], on),
      }}
      lead={<BookMarked size={18} aria-hidden />}
      details={[categoryOf(book, t.table.otherCategory)]}
      state={
        <span className="hv-line">
          <BookState book={book} />
          <MenuButton size="sm" className="hv-narrow" name={fill(t.manageBook, { title })}>
            {actions.map(([icon, name, act, risk]) => (
              <MenuItem
                key={name}
                risk={risk}
                // The row of a phone has no room for a form.
                onSelect={icon === Pencil ? () => shelf.openBook(book, { edits: true }) : act}
              >
                {name}
              </MenuItem>
            ))}
          </MenuButton>
        </span>
      }
      actions={actions.map(([icon, name, act, risk]) => (
        <IconButton key={name} icon={icon} name={name} className={risk ? 'hv-risk' : undefined} onClick={act} />
      ))}
    />
  );
}

const MOST_UNWINDOWED = 100;
const ROW_REM = 4;
const PHONE_ROW_REM = 3.25;

const remInPixels = () => Number.parseFloat(getComputedStyle(document.documentElement).fontSize) || 16;

/** The books of each folder under its name. */
export function BookTable({ shelf, books }: { shelf: BookShelf; books: readonly VaultBook[] }) {
  const t = useTexts(bookTexts);
  const selection = useStore(shelf.state, (state) => state.selection);
  /** Kept here, since a row that is scrolled away goes. */
  const [edited, setEdited] = useState<{ id: number; typed: BookFields } | null>(null);
  const mayDiscardInput = useUnsavedInput(!!edited && Object.keys(edited.typed).length > 0);
  const box = useRef<HTMLDivElement>(null);
  async function edit(id: number | null) {
    if (await mayDiscardInput()) setEdited(id === null ? null : { id, typed: {} });
  }
  const rows = groupByFolder(books, t.detail.defaultVault).flatMap(([name, group]) => [{ name, group }, ...group]);
  const isWindowed = rows.length > MOST_UNWINDOWED;
  const rowRem = matchMedia('(max-width: 599px)').matches ? PHONE_ROW_REM : ROW_REM;
  const view = useVirtualizer({
    enabled: isWindowed,
    count: rows.length,
    getScrollElement: () => box.current,
    estimateSize: () => rowRem * remInPixels(),
    overscan: 8,
  });
  const shown = isWindowed
    ? view.getVirtualItems().map(({ index, start }) => ({ index, style: { insetBlockStart: start } }))
    : rows.map((_, index) => ({ index, style: undefined }));
  return (
    <div ref={box} className={isWindowed ? 'books__list books__list--windowed kv-scroll' : 'books__list'}>
      <ul style={isWindowed ? { blockSize: view.getTotalSize() } : undefined}>
        {shown.map(({ index, style }) => {
          const row = rows[index];
          if (!row) return null;
          if (!('group' in row)) {
            const props = { shelf, book: row, style };
            return row.id === edited?.id ? (
              <EditedRow
                key={row.id}
                {...props}
                typed={edited.typed}
                onType={(typed) => setEdited({ id: row.id, typed })}
                // What was typed since it was sent is not saved yet.
                onSaved={() => setEdited((now) => (now === edited ? null : now))}
                onCancel={() => setEdited(null)}
                onClose={() => edit(null)}
              />
            ) : (
              <BookRow key={row.id} {...props} onEdit={() => edit(row.id)} />
            );
          }
          const ids = row.group.map(({ id }) => id);
          return (
            <li key={`folder ${row.name}`} className="books__folder" style={style}>
              <input
                type="checkbox"
                aria-label={fill(t.selectGroup, { name: row.name })}
                checked={ids.every((id) => selection.has(id))}
                onChange={({ target }) => shelf.select(ids, target.checked)}
              />
              <b>{row.name}</b> {ids.length}
            </li>
          );
        })}
      </ul>
    </div>
  );
}
