import './picker.css';
import { Files, FolderOpen } from 'lucide-react';
import { type ChangeEvent, type DragEvent, type ReactNode, useReducer, useRef, useSyncExternalStore } from 'react';
import { importPickerTexts } from '../../i18n';
import { errorMessage } from '../errorText';
import { localizePhrase } from '../language/phrases';
import { fillTextPlaceholders as fill } from '../language/texts';
import { useTexts } from '../language/useI18n';
import { isMobileApp, subscribeAppShell } from '../runtime/deviceLayout';
import { Button } from '../widgets/Button';
import { collectDroppedFiles, fileEndingOf, filterImportFiles, normalizeAcceptList, rootLabelOf } from './droppedFiles';
import { IDLE_PICKER, type ImportTile, type ImportTileSelection, pickerReducer } from './pickerState';

export interface ImportTilePickerProps {
  /** Extensions, media types or "*". */
  accept: readonly string[];
  /** Stands for {types} in the help lines. */
  acceptLabel: string;
  onImport(files: File[], origin: Omit<ImportTileSelection, 'accepted'>): unknown;
  tiles?: readonly ImportTile[];
  multipleFiles?: boolean;
  includeSubfolders?: boolean;
  confirmBeforeImport?: boolean;
  /** The caller imports, and tells how far it is. */
  busy?: boolean;
  disabled?: boolean;
  labels?: Partial<Record<keyof ReturnType<typeof importPickerTexts>['labels'], string>>;
  advanced?: ReactNode;
  compact?: boolean;
  className?: string;
}

const MOST_SKIPPED_LINES = 50;

export const staysInside = ({ currentTarget, relatedTarget }: DragEvent) =>
  relatedTarget instanceof Node && currentTarget.contains(relatedTarget);

function extensionCounts(files: readonly File[]): string {
  const counts = new Map<string, number>();
  for (const extension of files.map(({ name }) => fileEndingOf(name) || '-'))
    counts.set(extension, (counts.get(extension) ?? 0) + 1);
  return [...counts]
    .sort(([a, ofA], [b, ofB]) => ofB - ofA || (a < b ? -1 : 1))
    .map((entry) => entry.join(' '))
    .join(' · ');
}

function SelectionSummary({ rootLabel, accepted, skipped }: ImportTileSelection) {
  const t = useTexts(importPickerTexts);
  return (
    <>
      <b className="hv-line">
        <FolderOpen size={16} aria-hidden /> {rootLabel ?? t.selectedFiles}
      </b>
      <p>{fill(t.summary, { accepted: accepted.length, skipped: skipped.length })}</p>
      <p className="hvi-hint">{extensionCounts(accepted)}</p>
      {skipped.length > 0 && (
        <details>
          <summary>{t.showSkipped}</summary>
          <ul className="hvi-hint">
            {skipped.slice(0, MOST_SKIPPED_LINES).map(({ path, reason }) => (
              <li key={path}>{`${path} — ${t.reasons[reason]}`}</li>
            ))}
            {skipped.length > MOST_SKIPPED_LINES && (
              <li>{fill(t.more, { count: skipped.length - MOST_SKIPPED_LINES })}</li>
            )}
          </ul>
        </details>
      )}
    </>
  );
}

/** Takes a folder or files by click or drop, sorts out what can't be imported, and hands over the rest. */
export function ImportTilePicker({
  accept,
  acceptLabel,
  onImport,
  tiles = ['folder', 'files'],
  multipleFiles = true,
  includeSubfolders = true,
  confirmBeforeImport = true,
  busy = false,
  disabled = false,
  labels,
  advanced,
  compact = false,
  className = '',
}: ImportTilePickerProps) {
  const t = useTexts(importPickerTexts);
  const isMobile = useSyncExternalStore(subscribeAppShell, () => isMobileApp());
  const [{ phase, overTile, selection, message }, dispatch] = useReducer(pickerReducer, IDLE_PICKER);
  const inputs = { folder: useRef<HTMLInputElement>(null), files: useRef<HTMLInputElement>(null) };
  const isLocked = phase === 'importing' || busy || disabled;
  const types = normalizeAcceptList(accept);
  const shownTiles = tiles.filter((tile) => !isMobile || tile !== 'folder');
  const label = (key: keyof typeof t.labels) =>
    fill(labels?.[key] ? localizePhrase(labels[key]) : t.labels[key], {
      types: acceptLabel,
      count: selection?.accepted.length ?? 0,
    });

  async function startImport({ accepted, ...origin }: ImportTileSelection) {
    dispatch({ type: 'importStart' });
    try {
      await onImport(accepted, origin);
      dispatch({ type: 'importDone' });
      dispatch({ type: 'clear' });
    } catch (error) {
      dispatch({ type: 'importError', message: errorMessage(error) });
    }
  }

  function take(files: File[], source: ImportTileSelection['source']) {
    const picked = {
      source,
      rootLabel: rootLabelOf(files),
      ...filterImportFiles(files, accept, { includeSubfolders }),
    };
    dispatch({ type: 'picked', selection: picked });
    if (!confirmBeforeImport && picked.accepted.length) void startImport(picked);
  }

  const onChosen =
    (tile: ImportTile) =>
    ({ target }: ChangeEvent<HTMLInputElement>) => {
      const files = [...(target.files ?? [])];
      target.value = '';
      if (files.length && !isLocked) take(files, tile);
    };

  const takes = ({ dataTransfer }: DragEvent) => !isLocked && dataTransfer.types.includes('Files');
  const dragHandlers = (tile: ImportTile) => ({
    onDragEnter: (event: DragEvent) => takes(event) && dispatch({ type: 'dragEnter', tile }),
    onDragOver(event: DragEvent) {
      event.preventDefault();
      event.dataTransfer.dropEffect = isLocked ? 'none' : 'copy';
    },
    // The next tile is entered before this one is left.
    onDragLeave: (event: DragEvent) => overTile === tile && !staysInside(event) && dispatch({ type: 'dragLeave' }),
    onDrop(event: DragEvent) {
      event.preventDefault();
      event.stopPropagation();
      if (!takes(event)) return;
      dispatch({ type: 'scanStart' });
      collectDroppedFiles(event.dataTransfer).then(
        (files) => take(files, 'drop'),
        () => dispatch({ type: 'importError', message: t.folderUnreadable }),
      );
    },
  });

  const clearButton = (
    <Button variant="ghost" size="sm" disabled={isLocked} onClick={() => dispatch({ type: 'clear' })}>
      {label('clear')}
    </Button>
  );

  return (
    <div className={`hv-intake ${className}`} data-compact={compact || undefined}>
      <fieldset className="hv-intake__tiles" aria-label={t.group}>
        {shownTiles.map((tile) => {
          const Icon = tile === 'folder' ? FolderOpen : Files;
          const kind = tile === 'files' && !multipleFiles ? 'file' : tile;
          return (
            <button
              key={tile}
              type="button"
              className="hv-intake__tile"
              data-over={overTile === tile || undefined}
              disabled={isLocked}
              onClick={() => inputs[tile].current?.click()}
              {...(!isMobile && dragHandlers(tile))}
            >
              <Icon size={compact ? 22 : 28} aria-hidden />
              <b>{label(`${kind}Title`)}</b>
              <span className="hvi-hint">{label(overTile === tile ? 'dropHere' : `${kind}Help`)}</span>
            </button>
          );
        })}
      </fieldset>
      <input ref={inputs.folder} type="file" hidden {...{ webkitdirectory: '' }} onChange={onChosen('folder')} />
      <input
        ref={inputs.files}
        type="file"
        hidden
        multiple={multipleFiles}
        accept={types.includes('*') ? undefined : types.join()}
        onChange={onChosen('files')}
      />
      <p className="hv-intake__status hv-line hvi-hint" role="status">
        {!busy && (phase === 'importing' || phase === 'scanning') && (
          <>
            <span className="hvi-spinner" aria-hidden /> {t[phase]}
          </>
        )}
      </p>
      {phase === 'error' && (
        <div className="hv-line">
          <p className="hvi-note hvi-note--bad" role="alert">
            {message === 'noAccepted' ? t.noAccepted : localizePhrase(message ?? '')}
          </p>
          {clearButton}
        </div>
      )}
      {phase === 'selected' && selection && (
        <div className="hv-intake__summary">
          <SelectionSummary {...selection} />
          <div className="hv-line">
            <Button variant="primary" disabled={isLocked} onClick={() => startImport(selection)}>
              {label('importButton')}
            </Button>
            {clearButton}
          </div>
        </div>
      )}
      {advanced && (
        <details>
          <summary>{t.advanced}</summary>
          {advanced}
        </details>
      )}
    </div>
  );
}
