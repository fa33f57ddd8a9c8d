import { Download, Pencil, Trash2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { type BibleRegistryEntry, moduleBible } from '../../scripture';
import { isPdfDocCode } from '../../storage';
import { UNKNOWN_LANGUAGE } from '../intake/importLanguage';
import { hasVerses } from '../moduleChanges';
import { ModuleRow, SermonButton } from './ModuleRow';
import { ownModuleActions } from './ownModuleActions';
import type { Manager } from './useManager';
import { WorkCredit } from './WorkCredit';

interface OwnModuleRowProps {
  entry: BibleRegistryEntry;
  manager: Manager;
  isSelected: boolean;
  onSelect(isSelected: boolean): void;
}

export function OwnModuleRow({ entry, manager, isSelected, onSelect }: OwnModuleRowProps) {
  const panel = useTexts(bibleTexts).importPanel;
  const t = panel.registry;
  const { code, title, language, installed, verseCount } = entry;
  const isBook = isPdfDocCode(code);
  const [newTitle, setNewTitle] = useState<string | null>(null);
  const actions = ownModuleActions(manager);
  const quiet = { variant: 'ghost', size: 'sm', disabled: manager.isBusy } as const;
  const iconButton = (name: string, icon: ReactNode, onClick: () => unknown) => (
    <Button {...quiet} icon aria-label={name} data-tooltip={name} onClick={onClick}>
      {icon}
    </Button>
  );

  const renameLine = newTitle !== null && (
    <form
      className="hv-line hv-module__rename"
      onSubmit={(event) => {
        event.preventDefault();
        if (newTitle.trim()) void actions.rename(entry, newTitle.trim(), () => setNewTitle(null));
      }}
    >
      <input
        className="hvi-input"
        // biome-ignore lint/a11y/noAutofocus: the user has just asked to type here.
        autoFocus
        aria-label={panel.titleLabel}
        value={newTitle}
        onChange={({ target }) => setNewTitle(target.value)}
      />
      <Button {...quiet} variant="secondary" type="submit">
        {t.saveEdit}
      </Button>
      <Button {...quiet} onClick={() => setNewTitle(null)}>
        {t.cancelEdit}
      </Button>
    </form>
  );

  return (
    <ModuleRow
      title={title}
      facts={[
        !isBook && code,
        language !== UNKNOWN_LANGUAGE && language.toUpperCase(),
        verseCount > 0 && `${verseCount.toLocaleString()}${panel.verify.versesUnit}`,
        installed && t.statusInstalled,
      ]}
      badge={!installed && <Badge tone="warn" text={t.statusRegistered} />}
      lead={
        <input
          type="checkbox"
          aria-label={title}
          checked={isSelected}
          onChange={({ target }) => onSelect(target.checked)}
        />
      }
      credit={<WorkCredit code={code} />}
      below={renameLine}
    >
      {entry.trashed ? (
        <>
          <Button {...quiet} onClick={() => actions.restore([entry])}>
            {t.restoreOne}
          </Button>
          <Button {...quiet} className="hv-risk" onClick={() => actions.delete([entry])}>
            {t.deletePermanent}
          </Button>
        </>
      ) : (
        <>
          {hasVerses(entry.category) &&
            (installed ? (
              <SermonButton bible={moduleBible(code, title, language)} manager={manager} />
            ) : (
              <Button {...quiet} variant="secondary" onClick={() => manager.withConsent(() => actions.install(entry))}>
                {t.installOne}
              </Button>
            ))}
          {/* Its PDF file is the user's own already. */}
          {!isBook && iconButton(t.exportPortable, <Download size={16} aria-hidden />, () => actions.export(entry))}
          {/* A work of the registry, listed under its code, keeps its name. */}
          {entry.moduleId !== code &&
            iconButton(t.editName, <Pencil size={16} aria-hidden />, () => setNewTitle(title))}
          {iconButton(t.deleteOne, <Trash2 size={16} aria-hidden />, () => actions.trash([entry]))}
        </>
      )}
    </ModuleRow>
  );
}
