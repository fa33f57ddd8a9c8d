import { sqliteListAppMetaKeys } from '../../storage';

/** Followed by a code: an import has begun to write, and has not ended. */
export const PENDING_IMPORT_PREFIX = 'user_import_pending:';

export const pendingImportKeys = (): Promise<string[]> => sqliteListAppMetaKeys(PENDING_IMPORT_PREFIX);
