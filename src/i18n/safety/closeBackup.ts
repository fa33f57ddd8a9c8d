import { textTable } from '../textTable';

/** Shown while the closing window waits for the last backup. A tab in a browser of the user's own doesn't close itself. */
export const closeBackupTexts = textTable({
  title: ['마지막 변경을 백업하고 있습니다', 'Backing up your last changes'],
  hint: ['백업이 끝날 때까지 창을 열어 두세요.', 'Keep the window open until the backup is done.'],
  now: ['백업하지 않고 닫기', 'Close without backing up'],
});
