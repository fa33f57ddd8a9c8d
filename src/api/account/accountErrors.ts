import { accountTexts } from '../../i18n';
import { errorMessage, pickTexts } from '../../platform';

/** What the user reads when something about the account failed. */
export function accountErrorText(error: unknown): string {
  const { errors, failed } = pickTexts(accountTexts);
  const code = error instanceof Error && 'code' in error ? String(error.code) : '';
  const known: Readonly<Record<string, string>> = errors;
  return (Object.hasOwn(known, code) && known[code]) || errorMessage(error) || failed;
}
