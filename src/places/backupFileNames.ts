import { CodedError, pickLocaleText, randomHex } from '../platform';

const MANUAL = /^halvenmoor-backup-[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}\.hvbak$/;
const AUTO = /^halvenmoor-auto-(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)(\d\d)Z-[\da-f]{8}\.hvbak$/;
const KEY_WRAP = /^halvenmoor-keywrap-\d{8}T\d{6}Z-[\da-f]{8}\.hvkw$/;

export const isManualBackupFileName = (name: string): boolean => MANUAL.test(name);
export const isAutoBackupFileName = (name: string): boolean => AUTO.test(name);
export const isBackupFileName = (name: string): boolean => MANUAL.test(name) || AUTO.test(name);
export const isKeyWrapFileName = (name: string): boolean => KEY_WRAP.test(name);

/** As 20240501T103000Z: of one width, so that names sort by their time. Empty for what is no time. */
const stampOf = (time: Date) => (Number.isNaN(time.getTime()) ? '' : time.toISOString().replace(/[-:]|\.\d+/g, ''));

export function autoBackupFileName(time: Date, random = randomHex().slice(0, 8)): string {
  if (!stampOf(time))
    throw new Error(
      pickLocaleText('자동 백업 이름: 시각이 올바르지 않습니다.', 'Auto-backup name: the time is invalid.'),
    );
  if (!/^[\da-f]{8}$/.test(random))
    throw new Error(
      pickLocaleText(
        '자동 백업 이름: 무작위 값은 소문자 hex 8자여야 합니다.',
        'Auto-backup name: the random value must be 8 lowercase hex characters.',
      ),
    );
  return `halvenmoor-auto-${stampOf(time)}-${random}.hvbak`;
}

/** In milliseconds since 1970; null for another name, or for a day that no calendar has. */
export function autoBackupTimeFromName(name: string): number | null {
  if (!AUTO.test(name)) return null;
  const time = new Date(name.replace(AUTO, '$1-$2-$3T$4:$5:$6Z'));
  return name.includes(`-${stampOf(time)}-`) ? time.getTime() : null;
}

export function buildKeyWrapFileName(isoTime: string, random: string): string {
  const name = `halvenmoor-keywrap-${stampOf(new Date(isoTime))}-${random}.hvkw`;
  if (!KEY_WRAP.test(name)) throw new CodedError('KEYWRAP_NAME', 'KEYWRAP_NAME');
  return name;
}

/** @public */
export const newestKeyWrapNames = (names: readonly string[], count = 3): string[] =>
  [...new Set(names)].filter(isKeyWrapFileName).sort().reverse().slice(0, Math.max(0, count));
