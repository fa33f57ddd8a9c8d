import { useCallback, useEffect, useState } from 'react';
import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, getAppLocale, hasErrorCode, onAppEvent, pickTexts } from '../../platform';
import {
  ensureBibleRegistryIndexListener,
  getInstantBibleRegistrySnapshot,
  type ReadVersionOption,
  readSermonWritingBiblePreferences,
  refreshBibleRegistryIndex,
  sermonBibleLanguageForOption,
  setBibleRegistryIndexUpdateHandler,
  writeSermonWritingBiblePreference,
} from '../../scripture';
import { listOutdatedModules } from '../registry/moduleInstallManager';

export interface Message {
  type: 'success' | 'error';
  text: string;
  /** Ids of modules that left the list. The message is over once one of them is back. */
  gone?: readonly string[];
}

export const success = (text: string, values = {}): Message => ({
  type: 'success',
  text: fillTextPlaceholders(text, values),
});
export const failure = (text: string, values = {}): Message => ({
  type: 'error',
  text: fillTextPlaceholders(text, values),
});

/** What the parts of the manager share: the lists, the last message, and one way to run a change. */
export function useManager(onUpdated?: () => void) {
  const [snapshot, setSnapshot] = useState(getInstantBibleRegistrySnapshot);
  const [outdated, setOutdated] = useState<ReadonlySet<string>>(new Set());
  const [sermonBibles, setSermonBibles] = useState(readSermonWritingBiblePreferences);
  const [message, setMessage] = useState<Message | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [isBusy, setIsBusy] = useState(false);

  const reload = useCallback(async () => {
    setIsLoading(true);
    try {
      const fresh = await refreshBibleRegistryIndex({ force: true });
      setSnapshot(fresh);
      setMessage((before) =>
        fresh.registryActive.some(({ moduleId }) => before?.gone?.includes(moduleId)) ? null : before,
      );
      setOutdated(await listOutdatedModules());
    } catch (error) {
      console.warn('[BibleVersionRegistry] loadCatalog failed', error);
      setMessage(failure(errorMessage(error) || pickTexts(bibleTexts).importPanel.errors.loadFailed));
    }
    setIsLoading(false);
  }, []);

  useEffect(() => {
    ensureBibleRegistryIndexListener();
    setBibleRegistryIndexUpdateHandler(setSnapshot);
    const stops = [
      onAppEvent('kv-reference-resources-changed', reload),
      onAppEvent('halvenmoor-sermon-writing-bible-changed', () => setSermonBibles(readSermonWritingBiblePreferences())),
      () => setBibleRegistryIndexUpdateHandler(null),
    ];
    void reload();
    return () => {
      for (const stop of stops) stop();
    };
  }, [reload]);

  /** Shows what the task tells or throws. Also a failed one may have changed something, so the lists are read anew. */
  async function run(task: () => Promise<Message | null>, { changesLists = true, blocks = true } = {}): Promise<void> {
    if (blocks) setIsBusy(true);
    setMessage(null);
    const told = await task().catch((error) =>
      hasErrorCode(error, 'EXPORT_CANCELED') ? null : failure(errorMessage(error)),
    );
    if (changesLists) await reload();
    if (told) setMessage(told);
    if (changesLists && told?.type === 'success') onUpdated?.();
    if (blocks) setIsBusy(false);
  }

  function chooseSermonBible(bible: ReadVersionOption): void {
    const isSaved = writeSermonWritingBiblePreference(bible, sermonBibleLanguageForOption(bible) ?? getAppLocale());
    setMessage(
      isSaved
        ? success(pickTexts(bibleTexts).importPanel.sermonWriting.setSuccess, bible)
        : failure(pickTexts(moduleManagerTexts).sermonBibleNotSaved),
    );
  }

  return { snapshot, outdated, sermonBibles, message, isLoading, isBusy, reload, run, chooseSermonBible };
}

export type Manager = ReturnType<typeof useManager> & { withConsent(action: () => unknown): void };
