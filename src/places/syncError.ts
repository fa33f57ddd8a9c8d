import { syncErrorTexts } from '../i18n';
import { CodedError, hasErrorCode, pickTexts } from '../platform';

export type SyncErrorCode = keyof ReturnType<typeof syncErrorTexts>['byCode'];

/** A failure that device sync knows. Without a message of its own it has the text of its code. */
export class SyncError extends CodedError {
  declare readonly code: SyncErrorCode;

  constructor(code: SyncErrorCode, message: string = pickTexts(syncErrorTexts).byCode[code], options?: ErrorOptions) {
    super(code, message, options);
    this.name = 'SyncError';
  }
}

/** What the user reads is chosen by the code, since a message may be a developer's. */
export function syncErrorText(error: unknown): string {
  const { byCode, other } = pickTexts(syncErrorTexts);
  return Object.entries(byCode).find(([code]) => hasErrorCode(error, code))?.[1] ?? other;
}
