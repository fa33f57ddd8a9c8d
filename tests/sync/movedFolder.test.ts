import { expect, onTestFinished, test, vi } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { press, says } from '../backup/backupSteps';
import { openDataPage, typeNasLogin } from '../dataPage';
import { startWebDavServer } from '../webDavServers';
import { comeBack, openSyncPanel, signInAsReader, startSharedService, syncPanel } from './computers';
import { readFirstSermon, setUpFirst, setUpSecond, shot } from './wizardSteps';

vi.mock('../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

const isInStep = (app: OpenedApp) =>
  expect.poll(() => syncPanel(app).getByRole('status').first().innerText()).toContain('동기화됨');

test.skipIf(lacks('rclone', 'openssl'))(
  'a folder that was moved on the NAS is named anew on one computer, and both stay in step',
  async () => {
    const [service, nas] = [await startSharedService(), await startWebDavServer('rclone')];
    const options = { service: service.address };
    const [study, laptop] = [await openApp(options), await openApp(options)];
    onTestFinished(async ({ task }) => {
      if (task.result?.state === 'fail')
        for (const [name, app] of Object.entries({ study, laptop })) await shot(app, `moved-failed-${name}`);
      for (const running of [study, laptop, nas, service]) await running.close();
    });
    await setUpFirst(study, nas);
    await setUpSecond(laptop);
    // At once after the sign-in, which may still be bringing the account's key.
    await comeBack(laptop);
    await syncPanel(laptop).getByText('다시 참여하거나 새 공간 만들기').click();
    await press(laptop, '다시 참여');
    await isInStep(laptop);

    await nas.rclone('moveto', ':webdav:Halvenmoor', ':webdav:교회');
    await openDataPage(study.page);
    await typeNasLogin(study.page, { port: nas.port });
    await press(study, '연결');
    await says(study, /기기 맞추기의 폴더가 여기에 없습니다/);
    await shot(study, 'moved-lost');
    await typeNasLogin(study.page, { port: nas.port, folderPath: '교회' });
    await press(study, '연결');
    await says(study, '연결되었습니다');
    await openSyncPanel(study);
    await isInStep(study);
    await shot(study, 'moved-found');

    // The sign-in takes the new place to the account, and from there to the other computer.
    await study.restart();
    await signInAsReader(study);
    await laptop.restart();
    await comeBack(laptop);
    await isInStep(laptop);
    await laptop.page.keyboard.press('Escape');
    expect(await readFirstSermon(laptop)).toContain('서재에서 쓴 문장');
  },
  600_000,
);
