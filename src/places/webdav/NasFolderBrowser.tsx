import './webDav.css';
import { type CSSProperties, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { nasFolderTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { isListableName, type NasServer, pathSegments } from './nasFolders';
import { type FolderRow, type NoteRow, useFolderTree } from './useFolderTree';

interface NasFolderBrowserProps extends NasServer {
  /** The top of the tree. */
  startPath: string;
  selectedPath: string;
  disabled?: boolean;
  /** Why no folder can be made or chosen now. */
  lockedReason?: string;
  onSelect(path: string): void;
  onCancel?(): void;
}

interface NewFolder {
  name: string;
  error?: string;
  creating?: boolean;
}

const indent = (depth: number) => ({ '--depth': depth }) as CSSProperties;

export function NasFolderBrowser(props: NasFolderBrowserProps) {
  const { request, origin, startPath, selectedPath, disabled = false, lockedReason, onSelect, onCancel } = props;
  const t = useTexts(nasFolderTexts);
  const tree = useFolderTree({ request, origin }, startPath, selectedPath);
  const [form, setForm] = useState<NewFolder | null>(null);
  const box = useRef<HTMLDivElement>(null);
  const id = useId();
  const isBlocked = disabled || Boolean(lockedReason) || Boolean(form?.creating);
  const mayChoose = !isBlocked && pathSegments(tree.selected).every(isListableName);
  const activeId = tree.current && `${id}${encodeURIComponent(tree.current.path)}`;

  useEffect(() => box.current?.focus(), []);
  useEffect(() => {
    if (activeId) document.getElementById(activeId)?.scrollIntoView({ block: 'nearest' });
  }, [activeId]);

  function onTreeKey(event: KeyboardEvent) {
    const act = event.key === 'Enter' ? () => mayChoose && onSelect(tree.selected) : tree.keys.get(event.key);
    // Enter on a button in the tree is that button's.
    if (disabled || !act || event.target !== event.currentTarget) return;
    event.preventDefault();
    act();
  }

  function closeForm() {
    setForm(null);
    box.current?.focus();
  }

  async function create(name: string) {
    if (isBlocked) return;
    setForm({ name, creating: true });
    await tree.create(name).then(closeForm, (error) => setForm({ name, error: errorMessage(error) || t.createFailed }));
  }

  function folderRow(row: FolderRow) {
    const { path, expandable, expanded, depth } = row;
    const name = row.name || t.root;
    return (
      // biome-ignore lint/a11y/useKeyWithClickEvents: the tree takes the keys
      // biome-ignore lint/a11y/useFocusableInteractive: the tree has the focus, and names its active row
      <div
        key={path}
        id={`${id}${encodeURIComponent(path)}`}
        role="treeitem"
        className="hv-nas-tree__row"
        style={indent(depth)}
        aria-label={name}
        aria-level={depth + 1}
        aria-selected={row === tree.current}
        aria-expanded={expandable ? expanded : undefined}
        onClick={() => tree.select(path)}
      >
        {expandable ? (
          <button
            type="button"
            tabIndex={-1}
            className="hv-nas-tree__toggle"
            aria-label={fillTextPlaceholders(t.toggle, { name })}
            onClick={(event) => {
              event.stopPropagation();
              tree.setOpen(path, !expanded);
              box.current?.focus();
            }}
          >
            {expanded ? '▾' : '▸'}
          </button>
        ) : (
          <span className="hv-nas-tree__toggle" />
        )}
        {name}
      </div>
    );
  }

  const noteRow = ({ kind, path, depth, text }: NoteRow) => (
    <div key={`${path}/`} role="status" className="hv-nas-tree__row" style={indent(depth + 1)}>
      {kind === 'error' ? (
        <>
          <span className="hvi-error">{text || t.loadFailed}</span>
          <Button variant="ghost" size="sm" disabled={disabled} onClick={() => tree.retry(path)}>
            {t.retry}
          </Button>
        </>
      ) : (
        <span className="hvi-hint">{t[kind]}</span>
      )}
    </div>
  );

  return (
    <div className="hv-connect">
      {lockedReason && <p className="hvi-note hvi-note--warn">{lockedReason}</p>}
      <p className="hvi-hint hv-nas__path">
        {t.selectedPath}: <b>/{tree.selected}</b>
      </p>
      <div
        ref={box}
        role="tree"
        className="hv-nas-tree"
        aria-label={t.tree}
        aria-activedescendant={activeId}
        tabIndex={disabled ? undefined : 0}
        onKeyDown={onTreeKey}
      >
        {tree.rows.map((row) => (row.kind === 'folder' ? folderRow(row) : noteRow(row)))}
      </div>
      {form && (
        <form
          className="hv-connect"
          onSubmit={(event) => {
            event.preventDefault();
            void create(form.name);
          }}
        >
          <label className="hvi-field">
            <span className="hvi-label">{fillTextPlaceholders(t.newName, { path: tree.selected })}</span>
            <input
              // biome-ignore lint/a11y/noAutofocus: the user has just asked for this field
              autoFocus
              className="hvi-input"
              value={form.name}
              readOnly={form.creating}
              aria-invalid={Boolean(form.error)}
              onChange={({ target }) => setForm({ name: target.value })}
            />
          </label>
          {form.error && (
            <p role="alert" className="hvi-error">
              {form.error}
            </p>
          )}
          <div className="hv-connect__actions">
            <Button type="submit" variant="secondary" disabled={isBlocked || !form.name.trim()}>
              {form.creating ? t.creating : t.create}
            </Button>
            <Button variant="ghost" disabled={form.creating} onClick={closeForm}>
              {t.cancel}
            </Button>
          </div>
        </form>
      )}
      <div className="hv-connect__actions">
        {!form && (
          <Button variant="secondary" disabled={isBlocked} onClick={() => setForm({ name: '' })}>
            {t.newFolder}
          </Button>
        )}
        {onCancel && (
          <Button variant="ghost" className="ms-auto" disabled={form?.creating} onClick={onCancel}>
            {t.cancel}
          </Button>
        )}
        <Button disabled={!mayChoose} onClick={() => onSelect(tree.selected)}>
          {t.use}
        </Button>
      </div>
    </div>
  );
}
