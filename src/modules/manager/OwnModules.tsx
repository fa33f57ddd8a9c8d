import { Library } from 'lucide-react';
import { useState } from 'react';
import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { isModernUi, useTexts } from '../../platform';
import { Button, EmptyStateCard, Switch } from '../../platform/ui';
import { hasVerses } from '../moduleChanges';
import { isEncyclopediaResourceCategory, type ModuleListView } from '../userBibleRegistryService';
import { OwnModuleRow } from './OwnModuleRow';
import { ownModuleActions } from './ownModuleActions';
import type { Manager } from './useManager';

const GROUPS = [
  'categoryBible',
  'categoryCommentary',
  'categoryDictionary',
  'categoryEncyclopedia',
  'categoryOther',
] as const;

function groupOf(category: string): (typeof GROUPS)[number] {
  if (hasVerses(category)) return 'categoryBible';
  if (category === 'commentary') return 'categoryCommentary';
  if (category === 'dictionary') return 'categoryDictionary';
  return isEncyclopediaResourceCategory(category) ? 'categoryEncyclopedia' : 'categoryOther';
}

interface OwnModulesProps {
  manager: Manager;
  /** Module ids. */
  selection: readonly string[];
  onSelect(selection: readonly string[]): void;
}

/** What the user has brought in, and its trash. */
export function OwnModules({ manager, selection, onSelect }: OwnModulesProps) {
  const panel = useTexts(bibleTexts).importPanel;
  const { emptyGuide } = useTexts(moduleManagerTexts);
  const t = panel.registry;
  const [view, setView] = useState<ModuleListView>('active');
  const entries = view === 'trash' ? manager.snapshot.registryTrash : manager.snapshot.registryActive;
  const selected = entries.filter(({ moduleId }) => selection.includes(moduleId));
  const actions = ownModuleActions(manager);
  const tool = (name: string, isPossible: boolean, onClick: () => unknown, className?: string) => (
    <Button variant="ghost" size="sm" className={className} disabled={manager.isBusy || !isPossible} onClick={onClick}>
      {name}
    </Button>
  );
  const hasSelection = selected.length > 0;

  const emptyState = () => {
    if (manager.isLoading && !manager.snapshot.updatedAt) return <p className="hv-modules__empty">{panel.loading}</p>;
    if (view === 'trash' || !isModernUi())
      return <p className="hv-modules__empty">{view === 'trash' ? t.trashEmpty : t.empty}</p>;
    return <EmptyStateCard compact icon={Library} title={emptyGuide.title} steps={emptyGuide.steps} />;
  };

  return (
    <section className="hv-card" aria-label={t.registeredTitle} aria-busy={manager.isBusy}>
      <header className="hv-modules__head">
        <h2 data-tooltip={t.registeredHint}>{t.registeredTitle}</h2>
        <span className="hv-cap hv-num">{entries.length}</span>
        {manager.isBusy && <span className="hvi-spinner" />}
        <Switch<ModuleListView>
          className="hv-end"
          label={t.registeredTitle}
          value={view}
          options={[
            { value: 'active', label: t.tabActive },
            { value: 'trash', label: t.tabTrash },
          ]}
          onChange={(next) => {
            setView(next);
            onSelect([]);
          }}
        />
      </header>
      {entries.length ? (
        <div className="hv-modules__tools">
          {tool(t.selectAll, true, () => onSelect(entries.map(({ moduleId }) => moduleId)))}
          {tool(t.clearSelection, hasSelection, () => onSelect([]))}
          {view === 'active' ? (
            <span className="hv-line hv-end">
              {tool(
                t.installSelected,
                selected.some(({ installed }) => !installed),
                () => manager.withConsent(() => actions.installAll(selected)),
              )}
              {tool(t.moveToTrash, hasSelection, () => actions.trash(selected), 'hv-risk')}
            </span>
          ) : (
            <span className="hv-line hv-end">
              {tool(t.restoreOne, hasSelection, () => actions.restore(selected))}
              {tool(t.deletePermanent, hasSelection, () => actions.delete(selected), 'hv-risk')}
              {tool(t.emptyTrash, true, () => actions.emptyTrash(entries), 'hv-risk')}
            </span>
          )}
        </div>
      ) : (
        emptyState()
      )}
      {GROUPS.map((group) => {
        const members = entries.filter(({ category }) => groupOf(category) === group);
        if (!members.length) return null;
        return (
          <div key={group}>
            <h3 className="hv-month">
              <b>{t[group]}</b> · {members.length}
            </h3>
            <ul>
              {members.map((entry) => (
                <OwnModuleRow
                  key={entry.moduleId}
                  {...{ entry, manager }}
                  isSelected={selected.includes(entry)}
                  onSelect={(isOn) =>
                    onSelect(isOn ? [...selection, entry.moduleId] : selection.filter((id) => id !== entry.moduleId))
                  }
                />
              ))}
            </ul>
          </div>
        );
      })}
    </section>
  );
}
