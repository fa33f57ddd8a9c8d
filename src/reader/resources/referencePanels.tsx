import './referencePanels.css';
import { X } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { referencePanelTexts } from '../../i18n';
import { DownloadButton, InstalledWorkButtons } from '../../modules/ui';
import { getCommonTexts, useEscape, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { getRegistryModule } from '../../scripture';
import { requestGuideNavigation } from '../../shell';
import { CommentaryPanel } from '../panels/CommentaryPanel';
import { DictionaryPanel } from '../panels/DictionaryPanel';
import { EncyclopediaPageViewer } from '../panels/EncyclopediaPageViewer';
import { EncyclopediaPanel } from '../panels/EncyclopediaPanel';
import { ResourceListPopup } from '../panels/ResourceListPopup';
import { useOpenBook } from '../panels/useOpenBook';
import type { ReferenceMode, ReferenceResources } from './useReferenceResources';

interface ReferencePanelsProps {
  /** Null while only the passage is shown. Always keep the panels mounted: what was searched stays. */
  mode: ReferenceMode | null;
  /** The passage as the reader shows it. */
  reference: string;
  /** From `useReferenceResources`, which the reader calls: its tabs ask whether anything is chosen. */
  resources: ReferenceResources;
  /** The list that is open to choose from. */
  picker: ReferenceMode | null;
  onPickerChange(picker: ReferenceMode | null): void;
  onClose(): void;
}

/** Commentaries, dictionaries and encyclopedias beside the passage: place it after `.hv-reader` inside `.hv-study`. */
export function ReferencePanels({ mode, reference, resources, picker, onPickerChange, onClose }: ReferencePanelsProps) {
  const t = useTexts(referencePanelTexts);
  const { book, open, step, close } = useOpenBook();
  const { lists, chosen, choose } = resources;
  const shown = useRef<HTMLElement>(null);
  // Whoever opens a panel at a keyboard can ask at once; on a phone the keyboard would cover the page.
  useEffect(() => {
    if (!mode || picker || !matchMedia('(pointer: fine)').matches) return;
    shown.current?.querySelector<HTMLElement>('[type="search"]')?.focus();
  }, [mode, picker]);
  useEscape('panel', () => {
    // Not from behind another screen.
    if (!mode || !shown.current?.checkVisibility()) return false;
    onClose();
    return true;
  });
  const openPage = (code: string, page: number) => {
    const title = lists.encyclopedia.find((resource) => resource.code === code)?.name ?? '';
    void open(code, title, page);
  };
  const panels = {
    commentary: <CommentaryPanel resources={resources} reference={reference} />,
    dictionary: <DictionaryPanel resources={resources} onChoose={() => onPickerChange('dictionary')} />,
    encyclopedia: (
      <EncyclopediaPanel
        resources={resources}
        isShown={mode === 'encyclopedia'}
        onChoose={() => onPickerChange('encyclopedia')}
        onOpenPage={openPage}
        onSearch={close}
      />
    ),
  };
  return (
    <>
      {(['commentary', 'dictionary', 'encyclopedia'] as const).map((kind) => (
        <aside
          key={kind}
          ref={kind === mode ? shown : undefined}
          className="hv-side hv-reference kv-scroll"
          aria-label={t[kind].title}
          hidden={kind !== mode}
        >
          <header className="hv-reference__head">
            <h2>{t[kind].title}</h2>
            <Button className="hv-end" variant="ghost" size="sm" onClick={() => onPickerChange(kind)}>
              {t[kind].pick}
            </Button>
            <Button variant="ghost" size="sm" icon aria-label={getCommonTexts().close} onClick={onClose}>
              <X size={16} aria-hidden />
            </Button>
          </header>
          {panels[kind]}
        </aside>
      ))}
      {picker && (
        <ResourceListPopup
          title={t[picker].pick}
          items={lists[picker].map(({ code, name, state, isOutdated }) => ({
            id: code,
            title: name,
            badge: t.badges[state],
            isMissing: state === 'missing',
            action:
              state === 'missing' ? (
                <DownloadButton code={code} title={name} onDone={() => resources.add(picker, code)} />
              ) : (
                <>
                  {isOutdated && <DownloadButton isUpdate code={code} title={name} />}
                  {state === 'registered' && getRegistryModule(code) && (
                    <InstalledWorkButtons
                      code={code}
                      title={name}
                      onRemoved={() =>
                        choose(
                          picker,
                          chosen[picker].filter((each) => each !== code),
                        )
                      }
                    />
                  )}
                </>
              ),
          }))}
          emptyText={resources.isListed ? t[picker].noneHere : undefined}
          actions={
            <Button
              variant="secondary"
              onClick={() => {
                onPickerChange(null);
                requestGuideNavigation('bible-import');
              }}
            >
              {t.toImport}
            </Button>
          }
          selectedIds={chosen[picker]}
          onChange={(codes) => choose(picker, codes)}
          onClose={() => onPickerChange(null)}
        />
      )}
      {book && <EncyclopediaPageViewer book={book} onStep={step} onClose={close} />}
    </>
  );
}
