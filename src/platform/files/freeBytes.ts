import { invokeDesktopCommandQuietly } from '../runtime/hosts';

/** The room that is left for the user's data: what the browser grants, and what the disk has. Null when nobody knows. */
export async function freeBytes(): Promise<number | null> {
  const { quota, usage } = (await navigator.storage?.estimate?.().catch(() => null)) ?? {};
  const onDisk = await invokeDesktopCommandQuietly('disk_free_bytes');
  const known = [quota !== undefined && usage !== undefined && quota - usage, onDisk].filter(
    (bytes) => typeof bytes === 'number',
  );
  return known.length ? Math.max(0, Math.min(...known)) : null;
}

/** The browser's or the system's own word for it stands at the end of a chain of causes: a store that could not write closes, and says why. */
export function isFullDisk(error: unknown): boolean {
  if (!(error instanceof Error)) return false;
  return (
    error.name === 'QuotaExceededError' ||
    /FILE_ERROR_NO_SPACE|ENOSPC|Failed to write blobs/.test(error.message) ||
    isFullDisk(error.cause)
  );
}
