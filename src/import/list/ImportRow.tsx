/*
 * Draws one entry of the import list with its tick box, title, badges and tools, and below them
 * the facts and the opened detail. Selection and opening belong to the parent, which is told of
 * clicks through `onSelect` and `onPress`. Restore, export, trash and delete run through
 * `list.act`, and all tools are disabled while the list is busy.
 */
import { Download, Pencil, Trash2, Undo2 } from 'lucide-react';
import type { MouseEvent, ReactNode } from 'react';
import { importListTexts } from '../../i18n';
import { shownSourceName, summarizeBibleValidation, type UserImportManageItem } from '../../modules';
import { fillTextPlaceholders as fill, formatDateTime, useI18n, useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { isPdfDocCode } from '../../storage';
import { dotted } from '../fieldHelp';
import { importListGroup } from './importGroups';
import { deleteImports, exportImport, restoreImports, trashImports } from './listActions';
import { isOnControl } from './marqueeSelection';
import type { ImportList } from './useImportList';

interface ImportRowProps {
  item: UserImportManageItem;
  list: ImportList;
  showsFacts: boolean;
  isSelected: boolean;
  onSelect(shift: boolean): void;
  /**
   * `isOnTitle` tells a press on the title button from one elsewhere on the row.
   */
  onPress(event: MouseEvent, isOnTitle: boolean): void;
  onEdit(): void;
  /** The detail, while it is open. */
  children?: ReactNode;
}

function RowFacts({ item }: { item: UserImportManageItem }) {
  const t = useTexts(importListTexts);
  const { locale } = useI18n();
  const { report, verseCount, entryCount } = item;
  // Verses go before entries: 5 verses and 3 entries read as 5 verses. If both are zero or
  // missing, the text for no count is used.
  const counted =
    verseCount || entryCount
      ? fill(verseCount ? t.verses : t.entries, { count: (verseCount || entryCount).toLocaleString() })
      : t.noCount;
  // Where the entry can be used is named only if it is installed, not in the trash and not failed.
  // A summary from the report takes the place of the plain count, and the code of a PDF document
  // is left out.
  return (
    <p className="hvi-hint">
      {dotted(
        item.installed &&
          item.trashedAt === undefined &&
          report?.status !== 'failed' &&
          t.available[importListGroup(item)],
        !isPdfDocCode(item.code) && item.code,
        item.format?.toUpperCase(),
        (report && summarizeBibleValidation(report, locale === 'ko')) || counted,
        item.importedAt ? formatDateTime(item.importedAt, locale) : t.noTime,
        item.fileName && shownSourceName(item.fileName),
        report?.portableFilePath && `${t.portableFile} ${report.portableFilePath}`,
      )}
    </p>
  );
}

export function ImportRow({ item, list, showsFacts, isSelected, onSelect, onPress, onEdit, children }: ImportRowProps) {
  const t = useTexts(importListTexts);
  const hasFailed = item.report?.status === 'failed';
  // Tests for undefined, so any stored time counts as trashed, even 0.
  const isTrashed = item.trashedAt !== undefined;
  // The button shows an icon only, so its name is given both to screen readers and to the tooltip.
  const tool = (name: string, Icon: typeof Pencil, onClick: () => unknown) => (
    <Button variant="ghost" size="sm" icon aria-label={name} data-tooltip={name} disabled={list.busy} onClick={onClick}>
      <Icon size={16} aria-hidden />
    </Button>
  );
  // `data-selected` and `data-open` are undefined when off because React would write false out as
  // "false", and a selector for the bare attribute would still match. Clicks bubble up to the row,
  // where `isOnControl` decides whether it acts on them too. The tick box uses `onClick`, as a
  // change event doesn't carry the shift key. The last tool depends on the state: it moves an
  // entry to the trash, or deletes one that is already there.
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: its title is the button for the keyboard.
    <li
      className="hv-import__row"
      data-selectable-id={item.code}
      data-selected={isSelected || undefined}
      data-open={children ? true : undefined}
      onClick={(event) => isOnControl(event) || onPress(event, false)}
    >
      <div className="hv-import__bar">
        <input
          type="checkbox"
          aria-label={`${t.select}: ${item.title}`}
          checked={isSelected}
          readOnly
          onClick={({ shiftKey }) => onSelect(shiftKey)}
        />
        <button
          type="button"
          className="hv-import__name"
          aria-expanded={Boolean(children)}
          onClick={(event) => onPress(event, true)}
        >
          {item.title}
        </button>
        {!item.installed && <Badge tone="warn" text={t.noDb} />}
        {!item.installed && !hasFailed && item.category === 'bible' && <Badge text={t.needsInstall} />}
        {hasFailed && <Badge tone="bad" text={t.failed} />}
        <span className="hv-line">
          {isTrashed && tool(t.restore, Undo2, () => list.act(() => restoreImports([item])))}
          {item.installed &&
            !hasFailed &&
            !isPdfDocCode(item.code) &&
            tool(t.export, Download, () => list.act(() => exportImport(item)))}
          {tool(t.edit, Pencil, onEdit)}
          {tool(isTrashed ? t.delete : t.moveToTrash, Trash2, () =>
            list.act(() => (isTrashed ? deleteImports : trashImports)([item])),
          )}
        </span>
      </div>
      {showsFacts && <RowFacts item={item} />}
      {children && (
        <div className="hv-import__stack" data-no-marquee>
          {children}
        </div>
      )}
    </li>
  );
}
