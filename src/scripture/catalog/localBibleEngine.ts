import { announce, ensureI18nReady, runOnce } from '../../platform';
import { ensureSqliteStorageReady } from '../../storage';

/** A Bible that can be read on this device without a connection. */
export interface LocalBibleCatalogEntry {
  id: string;
  code: string;
  title: string;
  language: string;
  source: 'bundled' | 'user-module';
  available: boolean;
  /** For the user's own Bibles: `localKvSourceFile` of the code. */
  sourceFile?: string;
  /** For the user's own Bibles: the code of the module database. */
  kvCode?: string;
}

export const LOCAL_KV_SOURCE_PREFIX = 'local:';
/** Written by earlier releases. */
export const LEGACY_KV_SYNC_SOURCE_PREFIX = 'kv-sync:';

export const localKvSourceFile = (code: string): string => LOCAL_KV_SOURCE_PREFIX + code.trim();

export function kvCodeFromSourceFile(sourceFile: string | null | undefined): string | null {
  const text = sourceFile?.trim() ?? '';
  const prefix = [LOCAL_KV_SOURCE_PREFIX, LEGACY_KV_SYNC_SOURCE_PREFIX].find((start) => text.startsWith(start));
  return (prefix && text.slice(prefix.length).trim()) || null;
}

/** Resolves when texts can be shown in the user's language. */
export const ensureKorvaneUiReady = runOnce(ensureI18nReady);

/** Resolves when the databases can be asked; wait for it before the first question. */
export const ensureKorvaneReady = runOnce(async () => {
  await ensureKorvaneUiReady();
  await ensureSqliteStorageReady();
});

/** Tells the screens that a Bible was installed, changed or removed. */
export const dispatchHalvenmoorBibleCatalogUpdated = (): void => {
  if (typeof window !== 'undefined') announce('halvenmoor-bible-catalog-updated');
};
