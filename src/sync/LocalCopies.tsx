/*
 * Shows the copies kept on this device in two groups, conflict and preserved, and lets the user
 * restore either kind or delete a conflict copy. The list is read once after mounting and again
 * after a deletion. Both actions go through `run`, whose owner shows the returned string or the
 * failure, so nothing is caught here. While `busy` is set the buttons are disabled.
 */
import { useEffect, useState } from 'react';
import { syncTexts } from '../i18n';
import { fillTextPlaceholders as fill, getAppLocale, inBackground, showConfirmDialog, useTexts } from '../platform';
import { Button } from '../platform/ui';
import { deleteConflictCopy, type LocalCopyItem, listLocalCopies, restoreLocalCopy } from './engine';

/**
 * Null gives `none`, so callers choose the words for a time that isn't known.
 */
export const timeText = (time: string | null, none: string): string =>
  time ? new Date(time).toLocaleString(getAppLocale(), { dateStyle: 'medium', timeStyle: 'short' }) : none;

interface Props {
  busy: boolean;
  /** Runs an action of the panel, and shows what it gives or how it failed. */
  run(action: () => Promise<string>): Promise<void>;
}

/** The data that received versions have replaced, and the way back to it. */
export function LocalCopies({ busy, run }: Props) {
  const t = useTexts(syncTexts);
  // Unknown until read: "there are no copies" would be a false alarm.
  const [copies, setCopies] = useState<readonly LocalCopyItem[]>();
  // If reading fails, `copies` stays undefined, and neither a list nor the text for an empty group
  // appears.
  useEffect(() => inBackground('device sync', async () => setCopies(await listLocalCopies())), []);

  const restore = (copy: LocalCopyItem) =>
    run(async () => {
      if (await showConfirmDialog({ message: t.restoreCopyConfirm, confirmLabel: t.restoreCopy }))
        await restoreLocalCopy(copy.kind, copy.id);
      // Declining and restoring both end here, and the empty string leaves the message blank.
      return '';
    });
  const nameOf = ({ kind, at, generation, deviceLabel }: LocalCopyItem) =>
    fill(kind === 'conflict' ? t.conflictItem : t.preservedItem, {
      time: timeText(at, t.noTime),
      generation,
      device: deviceLabel || t.noTime,
    });
  const remove = (copy: LocalCopyItem) =>
    run(async () => {
      // The title names the copy, so the user sees which of several rows is about to go.
      const question = { title: nameOf(copy), message: t.deleteConflictConfirm, confirmLabel: t.deleteConflict };
      if (!(await showConfirmDialog({ ...question, tone: 'danger' }))) return '';
      await deleteConflictCopy(copy.id);
      // Read again only after the deletion has succeeded; if it throws, the row stays.
      setCopies(await listLocalCopies());
      return t.conflictDeleted;
    });

  const groups = [
    { kind: 'conflict', title: t.conflictsTitle, none: t.noConflicts },
    { kind: 'preserved', title: t.preservedTitle, none: t.noPreserved },
  ] as const;
  return groups.map(({ kind, title, none }) => {
    // Undefined before the first read, and an empty array when the group has nothing: only the
    // latter shows the `none` text.
    const own = copies?.filter((copy) => copy.kind === kind);
    return (
      <section key={kind} aria-label={title}>
        <h3>{title}</h3>
        {own?.length === 0 && <p className="hvi-hint">{none}</p>}
        <ul className="hv-sync__copies">
          {own?.map((copy) => (
            <li key={copy.id}>
              <span>{nameOf(copy)}</span>
              <Button variant="secondary" size="sm" disabled={busy} onClick={() => restore(copy)}>
                {t.restoreCopy}
              </Button>
              {kind === 'conflict' && (
                <Button variant="ghost" size="sm" disabled={busy} onClick={() => remove(copy)}>
                  {t.deleteConflict}
                </Button>
              )}
            </li>
          ))}
        </ul>
      </section>
    );
  });
}
