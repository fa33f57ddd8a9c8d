import { keyStoreErrorTexts } from '../../i18n';
import { CodedError, pickTexts } from '../../platform';

export type KeyStoreFailure = keyof ReturnType<typeof keyStoreErrorTexts>;

export const keyStoreError = (why: KeyStoreFailure, code = 'KEY_STORE_FAILED') =>
  new CodedError(code, pickTexts(keyStoreErrorTexts)[why]);

/** Its message is its code; the screens have the words. */
export const bareError = (code: string) => new CodedError(code, code);
