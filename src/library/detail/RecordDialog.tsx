import './recordDialog.css';
import { useEffect, useMemo, useRef, useState } from 'react';
import { libraryTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  formatLocalizedDate,
  getCommonTexts,
  notify,
  useI18n,
  useTexts,
  useUnsavedInput,
} from '../../platform';
import { Button, Dialog, FailureNote } from '../../platform/ui';
import type { LibraryList } from '../list/listState';
import { RecordTypeIcon } from '../RecordTypeIcon';
import type { LibraryItem } from '../records/libraryItems';
import { recordSummaryText, recordTitle } from '../records/recordSummary';
import { recordTypeKey, recordTypeLabel } from '../records/recordTypes';
import { readRecord, withContent } from '../records/storedRecords';
import { RecordDetailBody } from './RecordDetailBody';
import { RecordEditor } from './RecordEditor';
import { isEditChanged, type RecordEdit, saveRecordEdit, startRecordEdit } from './recordEdit';
import { relatedRecords } from './relatedRecords';

interface RecordDialogProps {
  list: LibraryList;
  item: LibraryItem;
  startsEditing: boolean;
}

function SideColumn({ list, item }: Omit<RecordDialogProps, 'startsEditing'>) {
  const t = useTexts(libraryTexts).detail;
  const { locale } = useI18n();
  const related = useMemo(() => relatedRecords(item, list.items), [item, list.items]);
  return (
    <aside className="record-dialog__side">
      <h3>{t.facts}</h3>
      <dl>
        <dt>{t.kind}</dt>
        <dd>{recordTypeLabel(item.type)}</dd>
        <dt>{t.createdAt}</dt>
        <dd>{formatLocalizedDate(item.created_at, locale)}</dd>
        <dt>ID</dt>
        <dd>{String(item.id).slice(0, 12)}</dd>
      </dl>
      <h3>{fillTextPlaceholders(t.relatedTitle, { count: related.length })}</h3>
      {!related.length && <p className="hv-cap">{t.noRelated}</p>}
      {related.map((other) => (
        <button key={other.id} type="button" className="hvi-row" onClick={() => list.openRecordDetail(other)}>
          <RecordTypeIcon of={recordTypeKey(other.type)} />
          <span className="hvi-row__text">
            <span className="hvi-row__title">{recordTitle(other)}</span>
            <span className="hvi-row__sub">
              {formatLocalizedDate(other.created_at, locale)} · {recordSummaryText(other).slice(0, 80)}
            </span>
          </span>
        </button>
      ))}
    </aside>
  );
}

function OpenRecord({ list, item, startsEditing }: RecordDialogProps) {
  const t = useTexts(libraryTexts);
  const { locale } = useI18n();
  const [edit, setEdit] = useState<RecordEdit | null>(() => (startsEditing ? startRecordEdit(item) : null));
  const [isSaving, setIsSaving] = useState(false);
  const [failure, setFailure] = useState('');
  const { cancel, save } = getCommonTexts();
  const page = useRef<HTMLElement>(null);
  const isReading = edit === null;
  useEffect(() => {
    // The button that ended the edit is gone, and the focus with it.
    if (isReading && document.activeElement === document.body) page.current?.focus();
  }, [isReading]);

  const mayDiscardInput = useUnsavedInput(edit !== null && isEditChanged(edit));
  const mayLeave = async () => !isSaving && (await mayDiscardInput());
  function endEdit() {
    setEdit(null);
    setFailure('');
  }
  async function store(changed: RecordEdit) {
    setIsSaving(true);
    try {
      await saveRecordEdit(changed);
      notify({ type: 'success', message: t.errors.updated });
      setFailure('');
      // What was typed meanwhile is still to be stored.
      setEdit((now) => (now === changed ? null : now && { ...now, start: changed }));
    } catch (error) {
      setFailure(`${t.errors.updateFailed} ${errorMessage(error)}`);
    } finally {
      setIsSaving(false);
    }
  }

  /** The list may still show it as it was before the last correction. */
  const beginEdit = async () => setEdit(startRecordEdit(await readRecord(item.id).catch(() => item)));

  const can = list.actionsOf(item);
  const buttons = edit ? (
    <>
      <Button key="leave" variant="secondary" disabled={isSaving} onClick={async () => (await mayLeave()) && endEdit()}>
        {cancel}
      </Button>
      <Button disabled={isSaving} onClick={() => store(edit)}>
        {save}
      </Button>
    </>
  ) : (
    !can.includes('saveImage') && (
      <>
        {can.includes('edit') && (
          <Button key="leave" variant="secondary" onClick={beginEdit}>
            {t.actions.edit}
          </Button>
        )}
        {can.includes('open') && (
          <Button title={t.detail.continue} onClick={() => list.act('open', item)}>
            {t.actions.open}
          </Button>
        )}
        {can.includes('restore') && <Button onClick={() => list.act('restore', item)}>{t.actions.restore}</Button>}
      </>
    )
  );
  return (
    <Dialog
      className="record-dialog"
      title={recordTitle(item)}
      tabs={
        <div className="record-dialog__kind">
          <p className="hv-line">
            <RecordTypeIcon of={recordTypeKey(item.type)} />
            {recordTypeLabel(item.type)} · {formatLocalizedDate(item.created_at, locale)}
          </p>
          {list.isTrash && <p className="hvi-note">{t.trash.readOnly}</p>}
          {failure && <FailureNote message={failure} />}
        </div>
      }
      actions={buttons}
      onClose={async () => (await mayLeave()) && list.set({ opened: null })}
    >
      {edit ? (
        <RecordEditor edit={edit} onChange={setEdit} />
      ) : (
        <div className="record-dialog__columns">
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keys scroll it. */}
          <article ref={page} className="record-view" tabIndex={0} data-autofocus aria-label={recordTitle(item)}>
            <RecordDetailBody record={item} isReadOnly={list.isTrash} />
          </article>
          <SideColumn {...{ list, item }} />
        </div>
      )}
    </Dialog>
  );
}

/** One record, to read, correct or take up again. In the trash it is only read. */
export default function RecordDialog({ item, ...dialog }: RecordDialogProps) {
  const [read, setRead] = useState<LibraryItem>();
  useEffect(() => {
    if (!item.content) void withContent(item).then(setRead);
  }, [item]);
  const whole = item.content ? item : read?.id === item.id && read;
  return whole && <OpenRecord key={item.id} {...dialog} item={whole} />;
}
