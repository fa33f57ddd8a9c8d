import { ensureI18nReady, runOnce } from '../../platform';
import { ensureSqliteStorageReady } from '../../storage';

/** Resolves when texts can be shown in the user's language. */
export const ensureKorvaneUiReady = runOnce(ensureI18nReady);

/** Resolves when the databases can be asked; wait for it before the first question. */
export const ensureKorvaneReady = runOnce(async () => {
  await ensureKorvaneUiReady();
  await ensureSqliteStorageReady();
});
