/** A Bible that this device can read without a connection. */
export interface ReadVersionOption {
  /** "bundled:krv", "user:import-ab12", or "result:…" for a version that only a study result has. */
  key: string;
  id: string;
  code: string;
  title: string;
  language: string;
  source: 'bundled' | 'user-module';
  /** For a Bible with a module database: `localKvSourceFile` of the code. */
  sourceFile?: string;
  /** The code of its module database. */
  kvCode?: string;
  /** For the user's own Bibles: it has all books. */
  isWhole?: boolean;
  /** The key of the built-in version in whose place it stands. */
  replaces?: string;
}

const LOCAL_KV_SOURCE_PREFIX = 'local:';
/** Written by earlier releases. */
const LEGACY_KV_SYNC_SOURCE_PREFIX = 'kv-sync:';

export const localKvSourceFile = (code: string): string => LOCAL_KV_SOURCE_PREFIX + code.trim();

export function kvCodeFromSourceFile(sourceFile: string | null | undefined): string | null {
  const text = sourceFile?.trim() ?? '';
  const prefix = [LOCAL_KV_SOURCE_PREFIX, LEGACY_KV_SYNC_SOURCE_PREFIX].find((start) => text.startsWith(start));
  return (prefix && text.slice(prefix.length).trim()) || null;
}

/** One that lies in a module database: the user's own, or one of the module registry. */
export const moduleBible = (code: string, title: string, language: string): ReadVersionOption => ({
  key: `user:${code}`,
  id: code,
  code,
  title: title.trim() || code,
  language,
  source: 'user-module',
  sourceFile: localKvSourceFile(code),
  kvCode: code,
});
