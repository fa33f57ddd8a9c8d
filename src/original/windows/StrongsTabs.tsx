import type { KeyboardEvent, ReactNode } from 'react';
import { originalTexts } from '../../i18n';
import { describeLinkedStrongsDictionary } from '../../modules';
import { useTexts } from '../../platform';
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
  /** The code dictionary. */
  children: ReactNode;
}

export function StrongsTabs({ tab, onTab, strong, children }: StrongsTabsProps) {
  const { tabs } = useTexts(originalTexts);
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
    event.preventDefault();
    event.currentTarget.querySelector<HTMLElement>('[aria-selected="false"]')?.focus();
    onTab(tab === 'code' ? 'english' : 'code');
  }
  return (
    <>
      <div className="hvi-seg" role="tablist" aria-label={tabs.label} onKeyDown={onKeyDown}>
        {TABS.map((id) => (
          <button
            key={id}
            type="button"
            role="tab"
            className="hvi-seg__btn"
            aria-selected={id === tab}
            tabIndex={id === tab ? 0 : -1}
            onClick={() => onTab(id)}
          >
            {tabs[id]}
          </button>
        ))}
      </div>
      <div className="floating-window__panel" role="tabpanel" aria-label={tabs[tab]}>
        {tab === 'code' ? children : <EnglishStrongsTab strong={strong} />}
      </div>
    </>
  );
}
