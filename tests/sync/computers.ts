import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { AiServerChoice } from '../../cloud/ai/aiServer';
import { cloudService } from '../../cloud/service';
import { Secrets } from '../../nodeKit/secrets';
import { signIn } from '../ai/appWithModel';
import type { OpenedApp } from '../app';
import { press, says } from '../backup/backupSteps';
import { openDataPage, typeNasLogin } from '../dataPage';

/** The account service that several computers share, as `npm run service` runs it. */
export async function startSharedService() {
  const data = await mkdtemp(join(tmpdir(), 'halvenmoor-service-'));
  const ai = new AiServerChoice(data, new Secrets(data));
  const server = createServer(cloudService({ data, ai, shared: { openRegistration: false } }));
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return {
    /** Its folder, for what its owner names there. */
    data,
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      server.close();
      server.closeAllConnections();
      await rm(data, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

export const syncPanel = ({ page }: OpenedApp) => page.getByRole('region', { name: /^(기기 맞추기|Device sync)$/ });

export async function connectNas(app: OpenedApp, port: number, folderPath = ''): Promise<void> {
  await typeNasLogin(app.page, { port, folderPath });
  await app.page.getByLabel('로그인 상태 유지').check();
  await says(app, '로그인 상태 유지가 설정되었습니다');
  await press(app, '연결');
  await says(app, '연결되었습니다');
  await app.page.waitForFunction(() =>
    localStorage.getItem('halvenmoor:webdav:connection:v1')?.includes('"rememberAuthentication":true'),
  );
}

export async function openSyncPanel({ page }: OpenedApp): Promise<void> {
  await openDataPage(page);
  const fold = page.locator('#backup-group-sync');
  if ((await fold.getAttribute('open')) === null) await fold.locator('> summary').click();
}

/**
 * While another computer is being edited on, the question who edits comes some time after a sign-in and would cover
 * the page: it is answered with "read-only".
 */
export async function signInAsReader(app: OpenedApp): Promise<void> {
  const question = app.page.getByRole('dialog', { name: /에서 (편집 중입니다|마지막으로 편집했습니다)$/ });
  await app.page.addLocatorHandler(question, () => app.page.keyboard.press('Escape'));
  await signIn(app);
}

/** After a start or a reload: signs in and opens the panel. */
export async function comeBack(app: OpenedApp): Promise<void> {
  await signInAsReader(app);
  await openSyncPanel(app);
}
