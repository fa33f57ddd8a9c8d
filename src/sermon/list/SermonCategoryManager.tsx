import { Check, ChevronDown, ChevronUp, Pencil, Plus, Trash2, X } from 'lucide-react';
import { type KeyboardEvent, useCallback, useEffect, useState } from 'react';
import type { SermonCategory } from '../../api';
import { sermonListTexts, sermonRecordTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  type IconComponent,
  showAlertDialog,
  showConfirmDialog,
  taskQueue,
  useI18n,
  useTexts,
} from '../../platform';
import { SortableList } from '../../platform/sorting/ui';
import { Button, Dialog } from '../../platform/ui';
import { useWorkspace } from '../open/useOpenSermon';
import { RESERVED_ANALYSIS_CATEGORY_NAMES } from '../records';
import { sermonCategoryLabel } from './categoryLabels';
import { followCategory } from './listSearch';
import { CATEGORY_OPERATIONS, loadCategories, useSermonLists } from './sermonList';
import './list.css';

const LONGEST_NAME = 50;

/** So that the stored order ends as the last one shown. */
const inTurn = taskQueue();

const isKey = (key: string, event: KeyboardEvent) => event.key === key && !event.nativeEvent.isComposing;

const Tool = ({
  icon: Icon,
  name,
  ...button
}: {
  icon: IconComponent;
  name: string;
  disabled?: boolean;
  onClick(): void;
}) => (
  <Button variant="ghost" size="sm" icon aria-label={name} title={name} {...button}>
    <Icon size={15} />
  </Button>
);

export function SermonCategoryManager({ onClose }: { onClose(): void }) {
  const { categories: t, retry, loading } = useTexts(sermonListTexts);
  const { categoryNameTaken } = useTexts(sermonRecordTexts);
  const { locale } = useI18n();
  const workspace = useWorkspace();
  const store = CATEGORY_OPERATIONS[workspace];
  const stored = useSermonLists((lists) => lists[workspace].categories);
  const [state, setState] = useState<'loading' | 'failed' | 'ready'>('loading');
  const [order, setOrder] = useState<SermonCategory[] | null>(null);
  const [newName, setNewName] = useState('');
  const [renaming, setRenaming] = useState<{ id: string; name: string } | null>(null);
  const shown =
    order ??
    stored.filter(({ name }) => workspace === 'management' || !RESERVED_ANALYSIS_CATEGORY_NAMES.includes(name));
  const load = useCallback(
    () =>
      loadCategories(workspace).then(
        () => setState('ready'),
        () => setState('failed'),
      ),
    [workspace],
  );
  useEffect(() => void load(), [load]);

  const change = (failure: string, write: () => Promise<unknown>) =>
    inTurn(async () => {
      const isStored = await write().then(
        () => true,
        (error) => void showAlertDialog(fillTextPlaceholders(failure, { error: errorMessage(error) })),
      );
      await load();
      return isStored;
    });

  /** What is wrong with a name stands in a message, and the name stays in its field. */
  function refuses(name: string, own?: SermonCategory): boolean {
    const labelOf = (stored: string) => sermonCategoryLabel(stored, locale);
    const isTaken = shown.some((other) => other.id !== own?.id && labelOf(other.name) === labelOf(name));
    if (isTaken) void showAlertDialog(categoryNameTaken);
    else if (name.length > LONGEST_NAME) void showAlertDialog(fillTextPlaceholders(t.tooLong, { n: LONGEST_NAME }));
    else return false;
    return true;
  }

  async function add() {
    if (!newName.trim() || refuses(newName.trim())) return;
    // The next one can be typed while this one is stored.
    setNewName('');
    if (!(await change(t.addFailed, () => store.add(newName.trim())))) setNewName((typed) => typed || newName);
  }

  async function rename(category: SermonCategory) {
    const { id, name } = category;
    const wanted = renaming?.name.trim();
    if (wanted && wanted !== name) {
      if (refuses(wanted, category)) return;
      if (!(await change(t.renameFailed, () => store.rename(id, wanted)))) return;
      followCategory(sermonCategoryLabel(name, locale), sermonCategoryLabel(wanted, locale));
    }
    setRenaming(null);
  }

  async function move(from: number, to: number) {
    const moved = shown.toSpliced(from, 1).toSpliced(to, 0, ...shown.slice(from, from + 1));
    setOrder(moved);
    await change(t.orderFailed, () => store.reorder(moved.map(({ id }) => id)));
    setOrder((last) => (last === moved ? null : last));
  }

  async function remove({ id, name, sermon_count = 0 }: SermonCategory) {
    const label = sermonCategoryLabel(name, locale);
    const message = fillTextPlaceholders(t.confirmDelete, { name: label, count: sermon_count });
    const isAgreed = await showConfirmDialog({ message, confirmLabel: t.delete, tone: 'danger' });
    if (isAgreed && (await change(t.deleteFailed, () => store.remove(id)))) followCategory(label);
  }

  function renameByKey(category: SermonCategory, event: KeyboardEvent) {
    if (isKey('Enter', event)) void rename(category);
    if (!isKey('Escape', event)) return;
    // The dialog stays open.
    event.preventDefault();
    setRenaming(null);
  }

  return (
    <Dialog title={t.title} onClose={onClose}>
      <div className="hv-fields">
        <p className="hvi-hint">{order ? t.savingOrder : t.subtitle}</p>
        <div className="hv-line">
          <input
            className="hvi-input"
            data-autofocus
            aria-label={t.newName}
            placeholder={t.newName}
            value={newName}
            onChange={({ target }) => setNewName(target.value)}
            onKeyDown={(event) => isKey('Enter', event) && add()}
          />
          <Button variant="secondary" disabled={!newName.trim()} onClick={add}>
            <Plus size={16} aria-hidden />
            {t.add}
          </Button>
        </div>
        {state === 'failed' && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.loadFailed}
            <Button variant="secondary" size="sm" className="hv-end" onClick={load}>
              {retry}
            </Button>
          </p>
        )}
        {!shown.length && state !== 'failed' && <p className="hvi-hint">{state === 'loading' ? loading : t.empty}</p>}
        <SortableList
          items={shown}
          idOf={({ id }) => id}
          nameOf={({ name }) => sermonCategoryLabel(name, locale)}
          label={t.title}
          disabled={renaming !== null}
          onMove={move}
        >
          {(category, index) => (
            <div className="hv-line hv-category">
              {renaming?.id === category.id ? (
                <>
                  <input
                    className="hvi-input"
                    autoFocus
                    aria-label={t.rename}
                    value={renaming.name}
                    onChange={({ target }) => setRenaming({ ...renaming, name: target.value })}
                    onKeyDown={(event) => renameByKey(category, event)}
                  />
                  <Tool icon={Check} name={t.confirmRename} onClick={() => rename(category)} />
                  <Tool icon={X} name={t.cancelRename} onClick={() => setRenaming(null)} />
                </>
              ) : (
                <>
                  <span className="hv-category__name">
                    <b>{sermonCategoryLabel(category.name, locale)}</b>
                    <span className="hv-cap">
                      {fillTextPlaceholders(t.sermonCount, { count: category.sermon_count ?? 0 })}
                    </span>
                  </span>
                  <span className="hv-line hv-category__tools">
                    <Tool icon={ChevronUp} name={t.up} disabled={index === 0} onClick={() => move(index, index - 1)} />
                    <Tool
                      icon={ChevronDown}
                      name={t.down}
                      disabled={index === shown.length - 1}
                      onClick={() => move(index, index + 1)}
                    />
                    <Tool icon={Pencil} name={t.rename} onClick={() => setRenaming(category)} />
                    <Tool icon={Trash2} name={t.delete} onClick={() => remove(category)} />
                  </span>
                </>
              )}
            </div>
          )}
        </SortableList>
      </div>
    </Dialog>
  );
}
