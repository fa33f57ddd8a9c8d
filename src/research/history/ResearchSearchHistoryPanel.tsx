import './searchHistory.css';
import { LayoutGrid, List, Search } from 'lucide-react';
import { useState } from 'react';
import type { CatalogKey } from '../../i18n/catalogs';
import { classNames, errorMessage, showConfirmDialog, storedValue, useCatalogTranslation } from '../../platform';
import { Button, FailureNote, Fold, Switch } from '../../platform/ui';
import { HistoryEntry } from './HistoryEntry';
import { HistorySelectionControls } from './HistorySelectionControls';
import {
  entriesOfChannel,
  entriesOfSection,
  groupResearchHistoryEntries,
  RESEARCH_HISTORY_SECTIONS,
  researchHistorySectionLabel,
} from './historySections';
import { MOST_ENTRIES } from './historyTables';
import {
  clearResearchSearchHistory,
  dispatchResearchHistoryRerun,
  permanentDeleteResearchSearchHistory,
  type ResearchHistoryChannel,
  restoreResearchSearchHistory,
  softDeleteResearchSearchHistory,
  updateResearchSearchHistory,
} from './researchSearchHistory';
import { useHistoryEntries } from './useHistoryEntries';

interface PanelProps {
  /** "sidebar" only counts; "full" is where entries are worked on. */
  variant?: 'sidebar' | 'full';
  defaultOpen?: boolean;
  fillParent?: boolean;
  closeOnRerun?: boolean;
  onClose?(): void;
  className?: string;
}

export const ResearchSearchHistoryPanel = ({ variant = 'sidebar', ...panel }: PanelProps) =>
  variant === 'full' ? <FullHistory {...panel} /> : <HistorySummary {...panel} />;

function HistorySummary({ defaultOpen = true, className }: PanelProps) {
  const { t } = useCatalogTranslation();
  const entries = useHistoryEntries({ limit: MOST_ENTRIES });
  return (
    <div className={classNames('search-history-summary', className)}>
      <Fold open={defaultOpen} title={`${t('research.history_title')} ${entries?.length ?? ''}`}>
        <ul className="hv-line flex-wrap">
          {entries &&
            RESEARCH_HISTORY_SECTIONS.map((id) => (
              <li key={id} className="hvi-badge hvi-badge--plain">
                {researchHistorySectionLabel(id, t)} ({entriesOfSection(entries, id).length})
              </li>
            ))}
        </ul>
      </Fold>
    </div>
  );
}

const storedView = storedValue<'list' | 'grid'>({
  key: 'kv_history_view_research',
  read: (text) => (text === 'grid' ? text : 'list'),
  fallback: 'list',
});

interface Filter {
  scope: 'active' | 'trash';
  channel: ResearchHistoryChannel;
  section: string;
  search: string;
}

const MOST_LISTED = 120;
const withCount = (label: string, { length }: readonly unknown[]) => (length ? `${label} (${length})` : label);

function emptyMessageKey({ scope, search, channel }: Filter): CatalogKey {
  if (scope === 'trash') return 'research.history_empty_trash';
  if (search.trim()) return 'research.history_empty_search';
  return channel === 'all' ? 'research.history_empty' : `research.history_empty_${channel}`;
}

function HistoryFilters({ filter, onChange }: { filter: Filter; onChange(change: Partial<Filter>): void }) {
  const { t } = useCatalogTranslation();
  const counted = useHistoryEntries({ scope: filter.scope, search: filter.search, limit: MOST_ENTRIES }) ?? [];
  const searchName = t('research.history_search_placeholder');
  return (
    <>
      <label className="hvi-search">
        <Search size={16} aria-hidden />
        <input
          type="search"
          data-autofocus
          aria-label={searchName}
          placeholder={searchName}
          value={filter.search}
          onChange={(event) => onChange({ search: event.target.value })}
        />
      </label>
      <div className="search-history__bar">
        <Switch
          label={t('research.history_title')}
          value={filter.scope}
          options={(['active', 'trash'] as const).map((value) => ({
            value,
            label: t(`research.history_scope_${value}`),
          }))}
          onChange={(scope) => onChange({ scope })}
        />
        <Switch
          label={`${t('research.history_filter_local')} · ${t('research.history_filter_ai')}`}
          value={filter.channel}
          options={(['all', 'local', 'ai'] as const).map((value) => ({
            value,
            label: withCount(t(`research.history_filter_${value}`), entriesOfChannel(counted, value)),
          }))}
          onChange={(channel) => onChange({ channel })}
        />
      </div>
      <div className="hv-choices">
        {RESEARCH_HISTORY_SECTIONS.map((id) => (
          <button key={id} type="button" aria-pressed={id === filter.section} onClick={() => onChange({ section: id })}>
            {withCount(
              researchHistorySectionLabel(id, t),
              id === 'all' ? [] : entriesOfSection(entriesOfChannel(counted, filter.channel), id),
            )}
          </button>
        ))}
      </div>
    </>
  );
}

function FullHistory({ fillParent, closeOnRerun, onClose, className }: PanelProps) {
  const { t } = useCatalogTranslation();
  const [filter, setFilter] = useState<Filter>({ scope: 'active', channel: 'all', section: 'all', search: '' });
  const [view, setView] = useState(storedView.get);
  const [ticked, setTicked] = useState<readonly string[] | null>(null);
  const [isBusy, setIsBusy] = useState(false);
  const [failure, setFailure] = useState('');
  const entries = useHistoryEntries({ ...filter, limit: MOST_LISTED });
  const listed = entries?.map(({ id }) => id) ?? [];
  const selected = ticked?.filter((id) => listed.includes(id)) ?? null;
  const { channel, section } = filter;
  const isTrash = filter.scope === 'trash';

  async function act(
    task: () => Promise<unknown>,
    question?: { title?: string; message: string; confirmLabel: string },
  ): Promise<boolean> {
    if (question && !(await showConfirmDialog({ ...question, tone: 'danger' }))) return false;
    setIsBusy(true);
    setFailure('');
    try {
      await task();
      setTicked(null);
      return true;
    } catch (error) {
      setFailure(errorMessage(error));
      return false;
    } finally {
      setIsBusy(false);
    }
  }
  const inTurn = (ids: readonly string[], task: (id: string) => Promise<void>) => async () => {
    for (const id of ids) await task(id);
  };
  const restore = (ids: readonly string[]) => act(inTurn(ids, restoreResearchSearchHistory));
  const remove = (ids: readonly string[]) => {
    const [task, askForOne, askForMany]: [(id: string) => Promise<void>, CatalogKey, CatalogKey] = isTrash
      ? [
          permanentDeleteResearchSearchHistory,
          'research.history_permanent_delete_confirm',
          'library.bulk_permanent_delete_confirm',
        ]
      : [softDeleteResearchSearchHistory, 'research.history_delete_confirm', 'library.bulk_move_to_trash_confirm'];
    const [only] = ids.length === 1 ? ids : [];
    return act(inTurn(ids, task), {
      title: entries?.find(({ id }) => id === only)?.query,
      message: t(only ? askForOne : askForMany, { count: ids.length }),
      confirmLabel: t(isTrash ? 'research.history_permanent_delete' : 'library.move_to_trash'),
    });
  };
  const clearLabel = t(isTrash ? 'library.empty_trash' : `research.history_clear_${channel}`);
  const clearQuestion = isTrash ? 'empty_trash' : channel === 'all' ? 'clear' : (`clear_${channel}` as const);

  return (
    <div className={classNames('search-history', fillParent && 'search-history--filling', className)}>
      <HistoryFilters
        filter={filter}
        onChange={(change) => {
          setFilter({ ...filter, ...change });
          setTicked(null);
        }}
      />
      {listed.length > 0 && (
        <div className="search-history__bar">
          <Switch
            iconsOnly
            label={`${t('library.view_list')} · ${t('library.view_grid')}`}
            value={view}
            options={[
              { value: 'grid' as const, label: t('library.view_grid'), icon: <LayoutGrid size={16} aria-hidden /> },
              { value: 'list' as const, label: t('library.view_list'), icon: <List size={16} aria-hidden /> },
            ]}
            onChange={(chosen) => {
              setView(chosen);
              storedView.set(chosen);
            }}
          />
          <HistorySelectionControls
            {...{ listed, selected, isTrash, isBusy }}
            onSelect={setTicked}
            onRestore={restore}
            onDelete={remove}
          />
          <Button
            variant="ghost"
            size="sm"
            className="hv-risk hv-end"
            disabled={isBusy || selected !== null}
            onClick={() =>
              act(() => clearResearchSearchHistory(channel, filter.scope), {
                message: t(`research.history_${clearQuestion}_confirm`),
                confirmLabel: clearLabel,
              })
            }
          >
            {clearLabel}
          </Button>
        </div>
      )}
      {failure && <FailureNote message={failure} />}
      <div className="search-history__entries kv-scroll">
        {!entries && <span className="hvi-spinner" />}
        {entries?.length === 0 && <p className="hv-cap">{t(emptyMessageKey(filter))}</p>}
        {groupResearchHistoryEntries(entries ?? [], channel, section).map((group) => (
          <section key={`${group.channel} ${group.section}`}>
            {group.section && (
              <h3 className="hv-month">
                {group.channel && `${t(`research.history_channel_${group.channel}`)} · `}
                <b>{researchHistorySectionLabel(group.section, t)}</b> ·{' '}
                {t('research.history_result_count', { count: group.entries.length })}
              </h3>
            )}
            <ul className={`search-history__${view}`}>
              {group.entries.map((entry) => (
                <HistoryEntry
                  key={entry.id}
                  {...{ entry, isBusy }}
                  showsChannel={channel === 'all' && !group.channel}
                  selection={
                    selected
                      ? {
                          isSelected: selected.includes(entry.id),
                          toggle: () =>
                            setTicked(
                              selected.includes(entry.id)
                                ? selected.filter((id) => id !== entry.id)
                                : [...selected, entry.id],
                            ),
                        }
                      : undefined
                  }
                  onRerun={() => {
                    dispatchResearchHistoryRerun(entry);
                    if (closeOnRerun) onClose?.();
                  }}
                  onRename={(query) => act(() => updateResearchSearchHistory(entry.id, query))}
                  onRestore={() => restore([entry.id])}
                  onDelete={() => remove([entry.id])}
                />
              ))}
            </ul>
          </section>
        ))}
      </div>
    </div>
  );
}
