import { ownErrorWords } from './codedError';
import { isFullDisk } from './files/freeBytes';
import { pickLocaleText } from './language/appLocale';

/** How each browser says that a request got no answer. */
const isUnanswered = (error: unknown): boolean =>
  error instanceof TypeError && /^(failed to fetch|load failed|networkerror)/i.test(error.message);

/** What the user reads of an error. What the system says of a full disk or a lost connection is English, and no help. */
export function errorMessage(error: unknown): string {
  // Whoever names a cause has said in words of ours what it led to.
  if (isFullDisk(error) && !(error instanceof Error && error.cause))
    return pickLocaleText(
      '저장할 공간이 없습니다. 디스크의 공간을 비우고 다시 시도하세요.',
      'There is no room left to save. Make room on the disk and try again.',
    );
  if (isUnanswered(error))
    return pickLocaleText(
      '연결하지 못했습니다. 프로그램이 켜져 있는지, 인터넷이 되는지 확인하고 다시 시도하세요.',
      'There was no answer. Check that the program is running and that the internet works, then try again.',
    );
  return ownErrorWords(error);
}
