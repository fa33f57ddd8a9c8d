// The desktop host keeps Google's refresh token between two starts, tied to the account that connected Drive.
import { getVellicordAccountKey, refreshGoogleDriveDesktopAccess, VellicordApiError } from '../../api';
import { type Cancelable, getCommandHostInvoke, type HostInvoke } from '../../platform';
import { spareFromOnePassReset } from '..';
import { type GoogleDriveSession, sessionOfTokenAnswer } from './accessTokens';

/** Printable ASCII without the bar, which parts the pieces. */
const RECORD = /^v1\|([!-{}~]{1,128})\|([!-{}~]{1,2048})$/;

export interface GoogleDriveRefreshRecord {
  accountId: string;
  refreshToken: string;
}

export interface GoogleDriveDesktopDeps {
  invoke: HostInvoke;
  /** Empty when nobody is signed in. */
  accountKey(options: Cancelable): Promise<string>;
  refresh(refreshToken: string, options: Cancelable): Promise<Record<string, unknown>>;
  now(): number;
}

export interface GoogleDriveRestoreOutcome {
  session: GoogleDriveSession | null;
  /** "deferred" is worth another try later; "none": there is nothing to restore. */
  kind: 'current' | 'restored' | 'deferred' | 'none' | 'cancelled' | 'other-account' | 'revoked';
}

export const isGoogleDriveRefreshToken = (value: unknown): value is string =>
  typeof value === 'string' && /^[!-{}~]{1,2048}$/.test(value);

export function parseGoogleDriveRefreshRecord(text: unknown): GoogleDriveRefreshRecord | null {
  const [, accountId, refreshToken] = (typeof text === 'string' && RECORD.exec(text)) || [];
  return accountId && refreshToken ? { accountId, refreshToken } : null;
}

export function encodeGoogleDriveRefreshRecord(accountId: string, refreshToken: string): string {
  const record = `v1|${accountId}|${refreshToken}`;
  if (!RECORD.test(record)) throw new Error('Invalid Google Drive refresh record');
  return record;
}

export function createGoogleDriveDesktopDeps(): GoogleDriveDesktopDeps | null {
  const invoke = getCommandHostInvoke();
  return (
    invoke && { invoke, accountKey: getVellicordAccountKey, refresh: refreshGoogleDriveDesktopAccess, now: Date.now }
  );
}

export const canKeepGoogleDriveRefresh = async ({ invoke }: GoogleDriveDesktopDeps): Promise<boolean> =>
  (await invoke('google_drive_refresh_storage_available').catch(() => false)) === true;

export async function forgetGoogleDriveDesktopRefresh({ invoke }: GoogleDriveDesktopDeps): Promise<void> {
  await invoke('clear_google_drive_refresh').catch((cause) => {
    throw new Error('Could not remove the saved Google Drive connection', { cause });
  });
}

async function save({ invoke }: GoogleDriveDesktopDeps, accountId: string, refreshToken: string): Promise<boolean> {
  try {
    if (!spareFromOnePassReset()) return false;
    await invoke('save_google_drive_refresh', { record: encodeGoogleDriveRefreshRecord(accountId, refreshToken) });
    return true;
  } catch {
    return false;
  }
}

/** After a sign-in. What can't be remembered clears the old record, or the next start is back in the old Google account. */
export async function rememberGoogleDriveDesktopRefresh(
  deps: GoogleDriveDesktopDeps,
  refreshToken: string | null,
  { signal }: Cancelable = {},
): Promise<'saved' | 'unavailable' | 'failed'> {
  const canKeep = await canKeepGoogleDriveRefresh(deps);
  const accountId = canKeep && refreshToken ? await deps.accountKey({ signal }).catch(() => '') : '';
  if (signal?.aborted) return canKeep ? 'failed' : 'unavailable';
  if (accountId && refreshToken && (await save(deps, accountId, refreshToken))) return 'saved';
  await forgetGoogleDriveDesktopRefresh(deps).catch(() => {});
  return canKeep ? 'failed' : 'unavailable';
}

const isRevocation = (error: unknown) =>
  error instanceof VellicordApiError && error.status === 409 && error.code === 'GOOGLE_DRIVE_REFRESH_REVOKED';

/** Never throws. Only a revocation, another account or a damaged record removes the record. */
export async function restoreGoogleDriveDesktopSession(
  deps: GoogleDriveDesktopDeps,
  { signal }: Cancelable = {},
): Promise<GoogleDriveRestoreOutcome> {
  const without = (kind: GoogleDriveRestoreOutcome['kind']) => ({ session: null, kind });
  async function cleared(kind: GoogleDriveRestoreOutcome['kind']) {
    // By now the record may be that of a new sign-in.
    if (signal?.aborted) return without('deferred');
    await forgetGoogleDriveDesktopRefresh(deps).catch(() => {});
    return without(kind);
  }

  if (!(await canKeepGoogleDriveRefresh(deps))) return without('none');
  try {
    const kept = await deps.invoke('load_google_drive_refresh');
    if (kept === null) return without('none');
    const record = parseGoogleDriveRefreshRecord(kept);
    if (!record) return await cleared('none');
    const accountId = await deps.accountKey({ signal });
    if (!accountId) return without('deferred');
    if (accountId !== record.accountId) return await cleared('other-account');
    const answer = await deps.refresh(record.refreshToken, { signal });
    const session = sessionOfTokenAnswer(answer, deps.now());
    if (!session || signal?.aborted) return without('deferred');
    if (isGoogleDriveRefreshToken(answer.refresh_token)) await save(deps, accountId, answer.refresh_token);
    return { session, kind: 'restored' };
  } catch (error) {
    return isRevocation(error) ? cleared('revoked') : without('deferred');
  }
}
