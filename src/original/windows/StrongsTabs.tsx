import { Upload } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { originalTexts } from '../../i18n';
import {
  describeLinkedStrongsDictionary,
  importStrongsDictionaryPortableModule,
  PORTABLE_MODULE_EXTENSION,
} from '../../modules';
import { errorMessage, fillTextPlaceholders, pickLocalFiles, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { useLookup } from '../useLookup';
import { EnglishStrongsTab } from './EnglishStrongsTab';

const TABS = ['code', 'english'] as const;
export type StrongsTab = (typeof TABS)[number];

/** "코드: a.kvmodule · 영문: b.kvmodule", for the dictionaries that the user has linked. */
export function useLinkedDictionaryNames(isShown = true) {
  const { linked } = useTexts(originalTexts);
  const { value, retry } = useLookup(isShown ? 'names' : null, () =>
    Promise.all([describeLinkedStrongsDictionary('korean'), describeLinkedStrongsDictionary('english')]),
  );
  const [korean, english] = value ?? [];
  const names = [korean && `${linked.code}: ${korean}`, english && `${linked.english}: ${english}`];
  return { names: names.filter(Boolean).join(' · '), reload: retry };
}

interface StrongsTabsProps {
  tab: StrongsTab;
  onTab(tab: StrongsTab): void;
  strong: string;
  onDictionaryImported(): void;
  /** The code dictionary. */
  children: ReactNode;
}

export function StrongsTabs({ tab, onTab, strong, onDictionaryImported, children }: StrongsTabsProps) {
  const { tabs, link } = useTexts(originalTexts);
  const [outcome, setOutcome] = useState<{ isRunning?: boolean; hasFailed?: boolean; message?: string }>({});
  const [imports, setImports] = useState(0);

  async function importDictionary() {
    const [file] = await pickLocalFiles(PORTABLE_MODULE_EXTENSION);
    if (!file) return;
    setOutcome({ isRunning: true });
    try {
      const result = await importStrongsDictionaryPortableModule(file, tab === 'english' ? tab : null);
      if (result.skipped) return setOutcome({});
      const kind = result.strongsDictionaryKind;
      if (!kind) throw new Error(link.unverified);
      setOutcome({ message: fillTextPlaceholders(link[kind], { title: result.title }) });
      setImports(imports + 1);
      onTab(kind === 'english' ? kind : 'code');
      onDictionaryImported();
    } catch (error) {
      setOutcome({ hasFailed: true, message: errorMessage(error) });
    }
  }
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
    event.preventDefault();
    event.currentTarget.querySelector<HTMLElement>('[aria-selected="false"]')?.focus();
    onTab(tab === 'code' ? 'english' : 'code');
  }
  return (
    <>
      <div className="floating-window__tabs">
        <div className="hvi-seg" role="tablist" aria-label={tabs.label} onKeyDown={onKeyDown}>
          {TABS.map((id) => (
            <button
              key={id}
              type="button"
              role="tab"
              aria-selected={id === tab}
              tabIndex={id === tab ? 0 : -1}
              onClick={() => onTab(id)}
            >
              {tabs[id]}
            </button>
          ))}
        </div>
        <Button
          variant="ghost"
          size="sm"
          icon
          aria-label={link.button}
          data-tooltip={`${link.button}: ${link.note}`}
          disabled={outcome.isRunning}
          onClick={importDictionary}
        >
          {outcome.isRunning ? <span className="hvi-spinner" /> : <Upload size={15} aria-hidden />}
        </Button>
      </div>
      {outcome.message && (
        <p className={outcome.hasFailed ? 'hvi-note hvi-note--bad' : 'hvi-note'} role="status">
          {outcome.message}
        </p>
      )}
      <div key={imports} className="floating-window__panel" role="tabpanel" aria-label={tabs[tab]}>
        {tab === 'code' ? children : <EnglishStrongsTab strong={strong} />}
      </div>
    </>
  );
}
