import { act, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { OnePassStatusCard } from './OnePassEntry';
import { runnerOf } from './setupActions';

const SAFE = /안전하게 보관|kept safe/;

test('the work is called safe only while its backups are made', async () => {
  localStorage.setItem('halvenmoor:webdav:auto-backup:config:v1', '{"enabled":true}');
  localStorage.setItem('halvenmoor:webdav:auto-backup:state:v1', '{"lastError":"AUTO_WEBDAV_AUTH"}');
  const ignore = () => {};
  const actions = { onBackupNow: ignore, onRestore: ignore, onChangeSettings: ignore };
  render(<OnePassStatusCard place="nas" allDevicesSame={false} {...actions} />, { wrapper: I18nProvider });
  screen.getByText(/NAS가 로그인을 거부했습니다|The NAS refused the login/);
  expect(screen.queryByText(SAFE)).toBeNull();

  await act(() => runnerOf('nas').reconnect());
  screen.getByText(SAFE);

  act(() => runnerOf('nas').saveConfig({ enabled: false }));
  screen.getByText(/자동 백업이 꺼져 있습니다|Automatic backups are off/);
  expect(screen.queryByText(SAFE)).toBeNull();
});
