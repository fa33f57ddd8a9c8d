import type { CatalogTranslate } from '../../platform';
import type { ResearchSearchHistoryEntry as Entry } from '../../storage';
import { researchHistorySectionOf } from './historyTables';
import type { ResearchHistoryChannel } from './researchSearchHistory';

/** Each with the text that names it. */
const SECTIONS = {
  all: 'research.history_filter_all',
  hub: 'tabs.research',
  bible: 'reference_library.category.bible',
  wordfind: 'reference_library.tabs.wordfind',
  dictionary: 'reference_library.category.dictionary',
  topical: 'reference_library.category.topical',
  commentary: 'reference_library.category.commentary',
  strongs: null,
} as const;
export const RESEARCH_HISTORY_SECTIONS = Object.keys(SECTIONS) as readonly (keyof typeof SECTIONS)[];

export function researchHistorySectionLabel(section: keyof typeof SECTIONS, t: CatalogTranslate): string {
  const key = SECTIONS[section];
  return key ? t(key) : "Strong's";
}

export const entriesOfSection = (entries: readonly Entry[], section: string): readonly Entry[] =>
  section === 'all' ? entries : entries.filter((entry) => researchHistorySectionOf(entry) === section);

export const entriesOfChannel = (entries: readonly Entry[], channel: ResearchHistoryChannel): readonly Entry[] =>
  channel === 'all' ? entries : entries.filter((entry) => entry.channel === channel);

/** A group has a channel or a section only where that is not what the user has chosen. */
interface HistoryGroup {
  channel?: Entry['channel'];
  section?: (typeof RESEARCH_HISTORY_SECTIONS)[number];
  entries: readonly Entry[];
}

export function groupResearchHistoryEntries(
  entries: readonly Entry[],
  channel: ResearchHistoryChannel,
  section: string,
): HistoryGroup[] {
  if (section !== 'all') return [{ entries }];
  return (['local', 'ai'] as const)
    .flatMap((each) =>
      RESEARCH_HISTORY_SECTIONS.slice(1).map((id) => ({
        channel: channel === 'all' ? each : undefined,
        section: id,
        entries: entriesOfSection(entriesOfChannel(entries, each), id),
      })),
    )
    .filter((group) => group.entries.length);
}
