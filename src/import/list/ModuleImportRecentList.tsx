import { LayoutList, List, RefreshCw } from 'lucide-react';
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { importListTexts } from '../../i18n';
import { isBrokenUserImportItem, type UserImportManageItem } from '../../modules';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { Button, ProgressBar, Switch } from '../../platform/ui';
import { OutcomeLines } from '../Facts';
import { kindLabel } from '../fieldHelp';
import type { ImportOutcome } from '../useImportScreen';
import { type ExportProgress, exportImports } from './batchExport';
import { ImportDetail, ImportEditForm } from './ImportDetail';
import { ImportRow } from './ImportRow';
import { IMPORT_LIST_GROUPS, importListGroup } from './importGroups';
import { cleanUpImports, deleteImports, emptyImportTrash, restoreImports, trashImports } from './listActions';
import { useMarqueeSelection } from './marqueeSelection';
import { useImportList } from './useImportList';

/** Everything that the user has imported. `refreshToken` asks for a new load, after which `autoOpenCode` is open. */
export function ModuleImportRecentList({
  refreshToken = 0,
  autoOpenCode,
}: {
  refreshToken?: number;
  autoOpenCode?: string;
}) {
  const t = useTexts(importListTexts);
  const [inTrash, setInTrash] = useState(false);
  const [showsFacts, setShowsFacts] = useState(true);
  const [open, setOpen] = useState<{ code: string; isEditing?: boolean } | null>(null);
  const [exporting, setExporting] = useState<ExportProgress | null>(null);
  const list = useImportList(inTrash ? 'trash' : 'active', refreshToken);
  /** As they are shown, so that a range holds what lies between its ends. */
  const items = IMPORT_LIST_GROUPS.flatMap((key) => (list.items ?? []).filter((item) => importListGroup(item) === key));
  const selection = useMarqueeSelection(items.map(({ code }) => code));
  const selected = items.filter(({ code }) => selection.selectedIds.has(code));
  /** The open details make room for a selection, but not while a rectangle is drawn: no row may move under it. */
  const [isSelecting, setIsSelecting] = useState(false);
  if (!selection.marqueeRect && isSelecting !== selected.length > 0) setIsSelecting(!isSelecting);
  const broken = items.filter(isBrokenUserImportItem).length;
  const count = { count: selected.length };
  const isEditing = open?.isEditing && items.some(({ code }) => code === open.code);
  /** What is typed in a form stays until it is saved or cancelled. */
  const openUnlessEditing = (next: typeof open) => isEditing || setOpen(next);
  const mayLeaveForm = useRef<() => Promise<boolean>>(null);
  async function changeView() {
    if ((await mayLeaveForm.current?.()) !== false) setInTrash(!inTrash);
  }
  useEffect(() => {
    if (autoOpenCode && refreshToken >= 0) setOpen((before) => (before?.isEditing ? before : { code: autoOpenCode }));
  }, [autoOpenCode, refreshToken]);

  const quiet = { variant: 'ghost', size: 'sm', disabled: list.busy } as const;
  const action = (
    label: string,
    task: () => Promise<ImportOutcome>,
    extra?: { className?: string; 'data-tooltip'?: string },
  ) => (
    <Button {...quiet} {...extra} onClick={() => list.act(task)}>
      {label}
    </Button>
  );
  const selectAll = (some: readonly UserImportManageItem[]) => selection.select(some.map(({ code }) => code));

  function press(code: string, { shiftKey, detail }: MouseEvent, isOnTitle: boolean) {
    if (!isOnTitle && selection.didDragRef.current) return;
    if (selected.length) selection.toggleOne(code, { shift: shiftKey });
    else if (open?.code !== code) openUnlessEditing({ code });
    // The second click of a double click never closes.
    else if (detail < 2) openUnlessEditing(null);
  }

  const row = (item: UserImportManageItem) => (
    <ImportRow
      key={item.code}
      item={item}
      list={list}
      showsFacts={showsFacts}
      isSelected={selection.selectedIds.has(item.code)}
      onSelect={(shift) => selection.toggleOne(item.code, { shift })}
      onPress={(event, isOnTitle) => press(item.code, event, isOnTitle)}
      onEdit={() => openUnlessEditing({ code: item.code, isEditing: true })}
    >
      {open?.code === item.code && (open.isEditing || !isSelecting) && (
        <>
          {open.isEditing && (
            <ImportEditForm
              item={item}
              list={list}
              onClose={() => setOpen({ code: item.code })}
              mayLeave={mayLeaveForm}
            />
          )}
          <ImportDetail key={item.importedAt} item={item} />
        </>
      )}
    </ImportRow>
  );

  function group(key: (typeof IMPORT_LIST_GROUPS)[number]) {
    const own = items.filter((item) => importListGroup(item) === key);
    const label = key === 'other' ? t.other : kindLabel(key);
    if (!own.length && (key !== 'encyclopedia' || inTrash)) return null;
    return (
      <section key={key} aria-label={label}>
        <div className="hv-import__bar">
          <h3>{label}</h3>
          <span className="hvi-hint">
            {own.length ? fill(own.length === 1 ? t.oneItem : t.items, { count: own.length }) : t.noEncyclopedia}
          </span>
          {own.length > 0 && (
            <Button {...quiet} className="hv-end" onClick={() => selectAll(own)}>
              {fill(t.selectGroup, { label })}
            </Button>
          )}
        </div>
        <ul>{own.map(row)}</ul>
      </section>
    );
  }

  return (
    <section className="hv-import__block" aria-label={t.heading}>
      <div className="hv-import__bar">
        <h2>{inTrash ? t.trashHeading : t.heading}</h2>
        <Button
          {...quiet}
          className="hv-end"
          icon
          aria-label={t.refresh}
          data-tooltip={t.refresh}
          onClick={() => list.act(async () => ({}))}
        >
          <RefreshCw size={16} aria-hidden />
        </Button>
        <Switch
          label={t.heading}
          iconsOnly
          value={showsFacts}
          onChange={setShowsFacts}
          options={[
            { value: true, label: t.cards, icon: <LayoutList size={16} aria-hidden /> },
            { value: false, label: t.list, icon: <List size={16} aria-hidden /> },
          ]}
        />
        <Button {...quiet} onClick={changeView}>
          {inTrash ? t.active : t.trash}
        </Button>
      </div>
      <p className="hvi-hint">{inTrash ? t.trashGuide : t.guide}</p>
      {items.length > 0 && (
        <div className="hv-import__bar">
          <Button {...quiet} data-tooltip={t.selectAllHelp} onClick={() => selectAll(items)}>
            {t.selectAll}
          </Button>
          {selected.length > 0 && (
            <>
              <Button {...quiet} onClick={selection.clearSelection}>
                {t.clear}
              </Button>
              {inTrash && action(fill(t.restoreSelected, count), () => restoreImports(selected))}
              {action(
                fill(t.exportSelected, count),
                () => exportImports(selected, setExporting).finally(() => setExporting(null)),
                { 'data-tooltip': t.exportSelectedHelp },
              )}
              {action(
                fill(inTrash ? t.deleteSelected : t.trashSelected, count),
                () => (inTrash ? deleteImports : trashImports)(selected),
                { className: 'hv-risk' },
              )}
            </>
          )}
          {inTrash && action(t.emptyTrash, () => emptyImportTrash(items), { className: 'hv-risk' })}
          <span className="hvi-hint hv-end hv-wide">
            {selected.length ? fill(t.bulk, { selected: selected.length, total: items.length }) : t.dragHint}
          </span>
        </div>
      )}
      {broken > 0 && !inTrash && (
        <>
          <p className="hvi-note hvi-note--warn">{fill(t.broken, { count: broken })}</p>
          {action(t.cleanUp, () => cleanUpImports(broken), { className: 'hv-risk' })}
        </>
      )}
      {exporting && (
        <ProgressBar
          progress={(exporting.current / exporting.total) * 100}
          message={`${fill(t.exporting, { title: exporting.title })} · ${fill(t.exportedSoFar, { count: Math.floor(exporting.current), total: exporting.total })}`}
        />
      )}
      <OutcomeLines {...list.outcome} />
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the check boxes do the same by keyboard. */}
      <div className="hv-import__groups" onMouseDown={selection.onContainerMouseDown}>
        {list.items ? IMPORT_LIST_GROUPS.map(group) : <span className="hvi-spinner" aria-hidden />}
        {selection.marqueeRect && <div className="hv-import__marquee" style={selection.marqueeRect} />}
      </div>
    </section>
  );
}
