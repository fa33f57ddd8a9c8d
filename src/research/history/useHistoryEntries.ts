import { useEffect, useState } from 'react';
import type { ResearchSearchHistoryEntry, ResearchSearchHistoryFilter } from '../../storage';
import { queryResearchSearchHistory, subscribeResearchSearchHistory } from './researchSearchHistory';

/** Follows the history; null until it is read. While the search text changes, the entries before stay. */
export function useHistoryEntries({
  channel,
  section,
  scope,
  search,
  limit,
}: ResearchSearchHistoryFilter): readonly ResearchSearchHistoryEntry[] | null {
  const [read, setRead] = useState<{ scope?: string; entries: ResearchSearchHistoryEntry[] }>();
  useEffect(() => {
    let newest = 0;
    const stop = subscribeResearchSearchHistory(async () => {
      const own = ++newest;
      const entries = await queryResearchSearchHistory({ channel, section, scope, search, limit });
      if (own === newest) setRead({ scope, entries });
    });
    return () => {
      newest++;
      stop();
    };
  }, [channel, section, scope, search, limit]);
  return read && read.scope === scope ? read.entries : null;
}
