import { backupFileErrorTexts } from '../../i18n';
import { CodedError, fillTextPlaceholders, pickTexts } from '../../platform';

/** Why a backup can't be made or read, in the user's language. */
export const refusal = (
  code: keyof ReturnType<typeof backupFileErrorTexts>,
  values: Record<string, unknown> = {},
  cause?: unknown,
) => new CodedError(code, fillTextPlaceholders(pickTexts(backupFileErrorTexts)[code], values), { cause });
