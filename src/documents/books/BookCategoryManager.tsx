import { Check, ChevronDown, ChevronUp, GripVertical, Pencil, Plus, Trash2, X } from 'lucide-react';
import { type KeyboardEvent, useCallback, useEffect, useRef, useState } from 'react';
import { api } from '../../api';
import { bookTexts } from '../../i18n';
import {
  announce,
  fillTextPlaceholders as fill,
  isPlainObject,
  showAlertDialog,
  showConfirmDialog,
  textOf,
  useTexts,
} from '../../platform';
import { Button, Dialog, IconButton, Switch } from '../../platform/ui';
import { categoryOrder, inOrder } from './bookShelf';
import { failureOf } from './vaultBook';

const TYPES = ['subject', 'author', 'publisher'] as const;
type Classification = (typeof TYPES)[number];

interface Entry {
  name: string;
  count: number;
}

const isKey = (key: string, event: KeyboardEvent) => event.key === key && !event.nativeEvent.isComposing;

function entriesOf(stats: Record<string, unknown>, type: Classification): Entry[] {
  const list = stats[`${type}s`];
  return Array.isArray(list)
    ? list.filter(isPlainObject).map((entry) => ({ name: textOf(entry[type]), count: Number(entry.count) || 0 }))
    : [];
}

function keepOrder(type: Classification, change: (names: readonly string[]) => readonly string[]): void {
  const order = categoryOrder.get();
  if (order[type]) categoryOrder.set({ ...order, [type]: change(order[type]) });
}

interface BookCategoryManagerProps {
  /** After each change of the books. */
  onUpdate(): void;
  onClose(): void;
}

/** Categories, authors and publishers of all books: add, rename, delete and put in order. */
export function BookCategoryManager({ onUpdate, onClose }: BookCategoryManagerProps) {
  const t = useTexts(bookTexts).categoryManager;
  const [stats, setStats] = useState<Record<string, unknown> | 'failed' | null>(null);
  const [type, setType] = useState<Classification>('subject');
  const [order, setOrder] = useState(categoryOrder.get);
  const [added, setAdded] = useState('');
  const [isAdding, setAdding] = useState(false);
  const [renaming, setRenaming] = useState<{ from: string; to: string } | null>(null);
  const dragged = useRef(-1);

  const load = useCallback(async () => {
    try {
      const { data } = await api.getMetadataStats();
      setStats(isPlainObject(data) ? data : {});
    } catch (error) {
      console.warn('Failed to fetch metadata stats', error);
      setStats((before) => before ?? 'failed');
    }
    setOrder(categoryOrder.get());
  }, []);
  useEffect(() => void load(), [load]);

  const known = isPlainObject(stats) ? stats : {};
  const entries = inOrder(entriesOf(known, type), order[type], ({ name }) => name);
  const label = t.tabs[type];

  async function change(failure: string, write: () => Promise<unknown>): Promise<boolean> {
    try {
      await write();
    } catch (error) {
      void showAlertDialog(fill(failure, { message: failureOf(error) }));
      return false;
    }
    await load();
    onUpdate();
    return true;
  }
  async function add() {
    if (isAdding || !added.trim()) return;
    setAdding(true);
    if (await change(t.errors.insertFailed, () => api.addCategory(added.trim(), type)))
      // The next one may be typed by now.
      setAdded((typed) => (typed === added ? '' : typed));
    setAdding(false);
  }
  async function rename() {
    const { from = '', to = '' } = renaming ?? {};
    const wanted = to.trim();
    const isUnchanged = !wanted || to === from;
    const write = async () => {
      await api.bulkUpdateBook(type, from, wanted);
      keepOrder(type, (names) => names.map((name) => (name === from ? wanted : name)));
    };
    if (isUnchanged || (await change(t.errors.updateFailed, write))) setRenaming(null);
  }
  async function remove(name: string) {
    const message = fill(t.confirmDelete, { name });
    if (!(await showConfirmDialog({ message, confirmLabel: t.deleteTooltip, tone: 'danger' }))) return;
    await change(t.errors.deleteFailed, async () => {
      await api.deleteCategory(name, type);
      keepOrder(type, (names) => names.filter((other) => other !== name));
    });
  }
  function move(from: number, to: number) {
    const names = entries.map(({ name }) => name);
    const moved = names.toSpliced(from, 1).toSpliced(to, 0, ...names.slice(from, from + 1));
    categoryOrder.set({ ...categoryOrder.get(), [type]: moved });
    setOrder(categoryOrder.get());
    announce('category_order_updated');
  }
  function renameByKey(event: KeyboardEvent) {
    if (isKey('Enter', event)) void rename();
    if (!isKey('Escape', event)) return;
    // The dialog stays open.
    event.preventDefault();
    setRenaming(null);
  }

  return (
    <Dialog title={t.title} onClose={onClose}>
      <div className="book-work">
        <p className="hvi-hint">{fill(t.subtitle, { count: Number(known.totalBooks) || 0 })}</p>
        <Switch
          label={t.title}
          value={type}
          options={TYPES.map((value) => ({
            value,
            label: t.tabs[value],
            tooltip: fill(t.tabSwitch, { name: t.tabs[value] }),
          }))}
          onChange={(wanted) => {
            setType(wanted);
            setRenaming(null);
          }}
        />
        <div className="hv-line">
          <input
            className="hvi-input"
            data-autofocus
            aria-label={fill(t.namePlaceholder, { name: label })}
            placeholder={fill(t.namePlaceholder, { name: label })}
            value={added}
            onChange={({ target }) => setAdded(target.value)}
            onKeyDown={(event) => isKey('Enter', event) && add()}
          />
          <Button variant="secondary" disabled={isAdding || !added.trim()} onClick={add}>
            <Plus size={16} aria-hidden />
            {isAdding ? t.adding : t.addButton}
          </Button>
        </div>
        {stats === 'failed' && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.loadFailed}
          </p>
        )}
        {!entries.length && stats !== 'failed' && (
          <p className="hvi-hint">{stats ? fill(t.empty, { name: label }) : t.loading}</p>
        )}
        <ol className="book-rows">
          {entries.map(({ name, count }, at) => (
            <li
              key={name}
              className="hv-line"
              draggable={!renaming}
              onDragStart={() => {
                dragged.current = at;
              }}
              onDragEnd={() => {
                dragged.current = -1;
              }}
              onDragOver={(event) => event.preventDefault()}
              onDrop={() => dragged.current >= 0 && move(dragged.current, at)}
            >
              {renaming?.from === name ? (
                <>
                  <input
                    className="hvi-input"
                    autoFocus
                    aria-label={t.renameTooltip}
                    value={renaming.to}
                    onChange={({ target }) => setRenaming({ from: name, to: target.value })}
                    onKeyDown={renameByKey}
                  />
                  <IconButton icon={Check} name={t.saveName} onClick={rename} />
                  <IconButton icon={X} name={t.cancelEdit} onClick={() => setRenaming(null)} />
                </>
              ) : (
                <>
                  <GripVertical size={15} aria-hidden />
                  <b>{name}</b>
                  <span className="hv-cap hv-end">{fill(t.bookCount, { count })}</span>
                  <IconButton icon={ChevronUp} name={t.moveUp} disabled={at === 0} onClick={() => move(at, at - 1)} />
                  <IconButton
                    icon={ChevronDown}
                    name={t.moveDown}
                    disabled={at === entries.length - 1}
                    onClick={() => move(at, at + 1)}
                  />
                  <IconButton
                    icon={Pencil}
                    name={t.renameTooltip}
                    onClick={() => setRenaming({ from: name, to: name })}
                  />
                  <IconButton icon={Trash2} name={t.deleteTooltip} className="hv-risk" onClick={() => remove(name)} />
                </>
              )}
            </li>
          ))}
        </ol>
      </div>
    </Dialog>
  );
}
