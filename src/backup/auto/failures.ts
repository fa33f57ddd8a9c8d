import { hasErrorCode } from '../../platform';
import type { AutoBackupErrorCode } from './autoState';

const isBusy = (status: number) => status === 408 || status === 429 || status >= 500;

/** Errors are told by their names, so that the transports needn't be loaded for it. */
export function classifyAutoBackupError(error: unknown): AutoBackupErrorCode | 'SIGNED_OUT' {
  if (Object(error).reason === 'certificate') return 'AUTO_CERTIFICATE';
  if (error instanceof TypeError || hasErrorCode(error, 'SYNC_PROVIDER_UNAVAILABLE')) return 'AUTO_NETWORK';
  if (hasErrorCode(error, 'BACKUP_TOO_LARGE')) return 'AUTO_TOO_LARGE';
  if (hasErrorCode(error, 'BACKUP_BUSY')) return 'AUTO_BUSY';
  const { name, status = 0, problem, retryable } = Object(error);
  if (name === 'WebDavStatusError') {
    if (status === 401 || status === 403) return 'AUTO_WEBDAV_AUTH';
    if (status === 507) return 'AUTO_NO_SPACE';
    return isBusy(status) ? 'AUTO_PLACE_BUSY' : 'AUTO_WEBDAV_STATUS';
  }
  if (name === 'VellicordApiError')
    return status === 401 ? 'SIGNED_OUT' : retryable || !status || status >= 500 ? 'AUTO_NETWORK' : 'AUTO_FAILED';
  // Only Drive's errors have a status besides.
  if (status === 401 || problem === 'notAllowed' || problem === 'apiOff') return 'AUTO_DRIVE_AUTH';
  if (problem === 'full') return 'AUTO_DRIVE_QUOTA';
  return status === 403 || isBusy(status) ? 'AUTO_PLACE_BUSY' : 'AUTO_FAILED';
}
