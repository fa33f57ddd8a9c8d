import { textTable } from '../textTable';

/** Shown while the closing window waits for the last backup. */
export const closeBackupTexts = textTable({
  title: ['마지막 변경을 백업하고 있습니다', 'Backing up your last changes'],
  hint: ['백업이 끝나면 창이 저절로 닫힙니다.', 'The window closes by itself when the backup is done.'],
  now: ['백업하지 않고 닫기', 'Close without backing up'],
});
