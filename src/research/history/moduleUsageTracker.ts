// What the user did in the four study modules; it never leaves the device.
import { announce, isPlainObject, jsonReader, storedValue } from '../../platform';
import {
  ensureSqliteStorageReady,
  notSavedError,
  type ResearchSearchHistoryEntry,
  sqliteGetResearchItemsByType,
} from '../../storage';
import { ensureResearchSearchHistoryReady, listResearchSearchHistory } from './researchSearchHistory';
import {
  aiKindForResearchMode,
  localKindForResearchMode,
  RESEARCH_KINDS,
  RESEARCH_USAGE_MODULES,
  type UsageModule,
  usageModuleForRefTab,
  usageModuleForSearchKind,
} from './usageKinds';

export const MODULE_USAGE_UPDATED_EVENT = 'kv-module-usage-updated';

export interface ModuleUsageEntry {
  id: string;
  module: UsageModule;
  kind: string;
  label: string;
  timestamp: number;
}

const MOST_ENTRIES = 500;

const isEntry = (value: unknown): value is ModuleUsageEntry =>
  isPlainObject(value) && typeof value.label === 'string' && typeof value.timestamp === 'number';

/** The oldest first. */
const log = storedValue<readonly ModuleUsageEntry[]>({
  key: 'kv_module_usage_v1',
  read: jsonReader((value) => (Array.isArray(value) ? value.filter(isEntry) : undefined)),
  write: JSON.stringify,
  fallback: [],
});

/** Throws when the settings store refuses. */
function record(module: UsageModule, kind: string, label: string): void {
  const timestamp = Date.now();
  const id = `${timestamp}-${Math.random().toString(36).slice(2, 9)}`;
  if (!log.set([...log.get(), { id, module, kind, label, timestamp }].slice(-MOST_ENTRIES))) throw notSavedError();
  announce(MODULE_USAGE_UPDATED_EVENT);
}

export const recordModuleAction = (kind: string, label: string): void =>
  record(usageModuleForSearchKind(kind), kind, label.trim() || kind);

/** @public */
export const recordModuleSave = (module: UsageModule, label: string, kind = 'manual_save'): void =>
  record(module, kind, label.trim() || 'save');

export function recordLocalResearchSearch(mode: string, query: string): void {
  if (query.trim()) recordModuleAction(localKindForResearchMode(mode), query);
}

/** @public */
export function recordLocalRefLibrarySearch(tab: string, query: string): void {
  if (query.trim()) record(usageModuleForRefTab(tab), 'local_ref_library', query.trim());
}

/** @public */
export const resetModuleUsage = (): void => log.remove();

function historyEntryToUsage({
  id,
  channel,
  source,
  query,
  researchMode,
  refTab,
  createdAt,
}: ResearchSearchHistoryEntry): ModuleUsageEntry {
  const shared = { id: `hist-${id}`, label: query.trim(), timestamp: createdAt };
  if (source === 'ref_library') return { ...shared, kind: 'local_ref_library', module: usageModuleForRefTab(refTab) };
  const kind = channel === 'ai' ? aiKindForResearchMode(researchMode) : localKindForResearchMode(researchMode);
  return { ...shared, kind, module: usageModuleForSearchKind(kind) };
}

const usageDedupeKey = ({ kind, label, timestamp }: ModuleUsageEntry) =>
  [kind, label.trim().toLowerCase(), Math.floor(timestamp / 60_000)].join('|');

/** The hub writes a search into both; within one minute it counts once. */
export function mergeResearchHistoryIntoUsage(entries: readonly ModuleUsageEntry[]): readonly ModuleUsageEntry[] {
  const seen = new Set(entries.map(usageDedupeKey));
  const searches = listResearchSearchHistory()
    .map(historyEntryToUsage)
    .filter((entry) => entry.label && !seen.has(usageDedupeKey(entry)) && seen.add(usageDedupeKey(entry)));
  return [...entries, ...searches].sort((a, b) => a.timestamp - b.timestamp).slice(-MOST_ENTRIES);
}

const SAVED_TYPES_BY_MODULE: Readonly<Record<UsageModule, readonly string[]>> = {
  study: ['exploration', 'analysis', 'book_analysis', 'passage_comparison'],
  encyclopedia: ['encyclopedia'],
  original_dict: ['dictionary'],
  curious: ['worldview'],
};

async function countSavedResearchItems(module: UsageModule): Promise<number> {
  try {
    await ensureSqliteStorageReady();
    const lists = await Promise.all(
      SAVED_TYPES_BY_MODULE[module].map((type) => sqliteGetResearchItemsByType(type, 'active')),
    );
    return lists.flat().length;
  } catch (error) {
    console.warn('[moduleUsage] the saved records could not be counted', error);
    return 0;
  }
}

interface KindCount {
  kind: string;
  count: number;
}

export function aggregateResearchSubActions(
  modules: readonly { module: UsageModule; subActions: readonly KindCount[] }[],
): KindCount[] {
  const counts = modules.flatMap(({ module, subActions }) => (module === 'study' ? [] : subActions));
  return RESEARCH_KINDS.map((kind) => ({
    kind,
    count: counts.reduce((sum, each) => (each.kind === kind ? sum + each.count : sum), 0),
  })).filter(({ count }) => count > 0);
}

/** @public */
export async function getUsageDashboardSnapshot() {
  await ensureResearchSearchHistoryReady();
  const all = mergeResearchHistoryIntoUsage(log.get());
  const summarize = async (module: UsageModule) => {
    const own = all.filter((entry) => entry.module === module);
    const kinds = own.map(({ kind }) => kind);
    return {
      module,
      actionCount: own.length,
      savedCount: await countSavedResearchItems(module),
      sharePercent: all.length ? Math.round((100 * own.length) / all.length) : 0,
      subActions: [...new Set(kinds)]
        .map((kind) => ({ kind, count: kinds.filter((each) => each === kind).length }))
        .sort((a, b) => b.count - a.count),
      recent: own.slice(-6).reverse(),
    };
  };
  const modules = await Promise.all((['study', ...RESEARCH_USAGE_MODULES] as const).map(summarize));
  return {
    totalActions: all.length,
    totalSaved: modules.reduce((sum, { savedCount }) => sum + savedCount, 0),
    modules,
    recentAll: all.slice(-12).reverse(),
    researchSubActions: aggregateResearchSubActions(modules),
    loadedAt: Date.now(),
  };
}
