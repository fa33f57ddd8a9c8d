import { useCallback, useEffect, useRef, useState } from 'react';
import { importListTexts } from '../../i18n';
import { listUserImportsForManage, type ModuleListView, type UserImportManageItem } from '../../modules';
import { errorMessage, fillTextPlaceholders as fill, onAppEvent, pickTexts } from '../../platform';
import type { ImportOutcome } from '../useImportScreen';

/** The items of a view, kept up to date, and one action on them at a time. */
export function useImportList(view: ModuleListView, refreshToken: number) {
  const [loaded, setLoaded] = useState<{ view: ModuleListView; items: UserImportManageItem[] } | null>(null);
  const [outcome, setOutcome] = useState<ImportOutcome>({});
  const [busy, setBusy] = useState(false);
  const loads = useRef(0);
  const load = useCallback(async () => {
    const turn = ++loads.current;
    const items = await listUserImportsForManage(Infinity, view, true).catch((error) => {
      setOutcome({ error: () => fill(pickTexts(importListTexts).loadFailed, { message: errorMessage(error) }) });
      return [];
    });
    if (turn !== loads.current) return;
    setLoaded({ view, items });
    setOutcome((before) => (items.some(({ code }) => before.gone?.includes(code)) ? {} : before));
  }, [view]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the token asks for another load.
  useEffect(() => {
    void load();
    const undos = [
      onAppEvent('kv-reference-resources-changed', load),
      onAppEvent('halvenmoor-bible-catalog-updated', load),
    ];
    return () => {
      for (const undo of undos) undo();
    };
  }, [load, refreshToken]);

  return {
    /** Null while they load. */
    items: loaded?.view === view ? loaded.items : null,
    outcome,
    busy,
    async act(action: () => Promise<ImportOutcome>) {
      setBusy(true);
      setOutcome({});
      setOutcome(await action().catch((error) => ({ error: errorMessage(error) })));
      await load();
      setBusy(false);
    },
  };
}

export type ImportList = ReturnType<typeof useImportList>;
