import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { BackupRows, BackupWork, useBackupsByHand } from './BackupsByHand';

function Page() {
  const backups = useBackupsByHand({ recoveryKey: '', onOpen: () => {} });
  return (
    <>
      <BackupWork backups={backups} at="top" />
      <BackupRows backups={backups} />
    </>
  );
}

test.each([
  ['지금 백업', 'Google Drive에 백업'],
  ['불러오기', 'NAS에서'],
])('what “%s” asks next stands beneath it, before the next row', (pressed, next) => {
  fakeCommandHost();
  render(<Page />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: pressed }));
  const names = screen.getAllByRole('button').map((button) => button.textContent);
  const places = [pressed, next, '백업 파일 저장'].map((name) => names.findIndex((text) => text?.startsWith(name)));
  expect(places).toEqual([...places].sort((a, b) => a - b));
  expect(places).not.toContain(-1);
});
