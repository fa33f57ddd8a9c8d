import type { OpenedApp } from '../app';
import { openDataPage, typeNasLogin } from '../dataPage';

/** A device asks once a minute for what the others have sent. */
export const LONG = { timeout: 120_000 };
/** It holds the sermon 은혜, a deck, a to-do and one of everything else. */
export const FIRST_RELEASE = 'tests/backup/first-release.hvbak';

export const press = ({ page }: OpenedApp, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click(LONG);
export const says = ({ page }: OpenedApp, text: string | RegExp) => page.getByText(text).first().waitFor(LONG);
export const unfold = ({ page }: OpenedApp, title: RegExp) => page.locator('summary', { hasText: title }).click();

/** Opens the data page and stores the key of `FIRST_RELEASE`. */
export async function storeKey(app: OpenedApp) {
  await openDataPage(app.page);
  await unfold(app, /^복구 키$/);
  await app.page.getByLabel('복구 키 입력').fill('ABAB-'.repeat(16));
  await press(app, '이 기기에 키 저장');
  await says(app, '키를 이 기기에 저장했습니다.');
}

export async function pickBackup(app: OpenedApp, file: string) {
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), press(app, '백업 파일 불러오기')]);
  await chooser.setFiles(file);
}

/** The page loads once to restore, and once to show what has come. */
export async function confirmRestore(app: OpenedApp) {
  await press(app, '이 백업 불러오기');
  const done = app.page.locator('.hv-restore-cover', { hasText: '백업을 복원했습니다' });
  const reload = done.getByRole('button', { name: '지금 다시 로드' });
  await reload.waitFor(LONG);
  // After three seconds it happens by itself, perhaps before this press.
  await reload.click({ timeout: 3000 }).catch(() => {});
  await done.waitFor({ ...LONG, state: 'detached' });
  await openDataPage(app.page);
}

/** On the data page; the login is kept. */
export async function connectNas(app: OpenedApp, port: number) {
  await typeNasLogin(app.page, { port, folderPath: '' });
  await app.page.getByLabel('로그인 상태 유지').check();
  await says(app, '로그인 상태 유지가 설정되었습니다');
  await press(app, '연결');
  await says(app, '연결되었습니다');
  await app.page.waitForFunction(() =>
    localStorage.getItem('halvenmoor:webdav:connection:v1')?.includes('"rememberAuthentication":true'),
  );
}
