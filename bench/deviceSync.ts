import { randomBytes } from 'node:crypto';
import { readdirSync, statSync } from 'node:fs';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { register } from '../tests/ai/appWithModel';
import { openApp } from '../tests/app';
import { press, storeKey } from '../tests/backup/backupSteps';
import { goTo, manuscriptOf, whenSaved } from '../tests/sermonDesk';
import { comeBack, connectNas, openSyncPanel, startSharedService, syncPanel } from '../tests/sync/computers';
import { startWebDavServer } from '../tests/webDavServers';
import { restore, tenYears } from './backup';
import { millisecondsOf, type Speed } from './speed';

const PATIENCE = { timeout: 180_000 };
const MIB = 1024 * 1024;

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const [service, nas] = [await startSharedService(), await startWebDavServer('rclone')];
  const app = await openApp({ service: service.address });
  const bytesOnNas = () =>
    readdirSync(nas.folder, { recursive: true, encoding: 'utf8' })
      .map((path) => statSync(join(nas.folder, path)))
      .reduce((sum, file) => sum + (file.isFile() ? file.size : 0), 0);
  const whenInStep = (version: number) =>
    syncPanel(app)
      .getByText(new RegExp(`동기화됨.*판 ${version}`))
      .waitFor(PATIENCE);
  try {
    await restore(app.page, await tenYears(folder, 0));
    await register(app);
    await storeKey(app);
    await connectNas(app, nas.port);
    await app.page.keyboard.press('Escape');
    await comeBack(app);
    const publishing = await millisecondsOf(async () => {
      await press(app, '기기 맞추기 켜기');
      await whenInStep(1);
    });
    const database = bytesOnNas();

    await mkdir(join(folder, 'pieces'));
    for (let at = 0; at * MIB < database; at++) await writeFile(join(folder, 'pieces', `${at}`), randomBytes(MIB));
    const copying = await millisecondsOf(() => nas.rclone('copy', join(folder, 'pieces'), ':webdav:pieces'));

    const before = bytesOnNas();
    await app.page.keyboard.press('Escape');
    await goTo(app.page, '설교 자료');
    await app.page.locator('.hv-entry__open').first().click();
    await manuscriptOf(app.page).press('End');
    await app.page.keyboard.type('한 문단을 더 씁니다.');
    await whenSaved(app.page);
    await openSyncPanel(app);
    await whenInStep(2);
    return [
      {
        what: 'the first publish of 1,500 sermons, against rclone copying as many bytes',
        ratio: publishing / copying,
        atMost: 3,
      },
      {
        what: 'the bytes sent after one paragraph, against the whole database',
        ratio: (bytesOnNas() - before) / database,
        atMost: 0.1,
      },
    ];
  } finally {
    await app.close();
    await nas.close();
    await service.close();
    await rm(folder, { recursive: true });
  }
}
