import { expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { register, signIn } from '../ai/appWithModel';
import { type OpenedApp, openApp } from '../app';
import { LONG, press, says } from '../backup/backupSteps';
import { openDataPage } from '../dataPage';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { NAS_PASSWORD, NAS_USER, startWebDavServer, type WebDavServerKind } from '../webDavServers';
import { startSharedService } from './computers';

const wizard = ({ page }: OpenedApp) => page.getByRole('region', { name: '백업과 기기 맞추기 준비' });
const shot = (app: OpenedApp, name: string) =>
  process.env.SHOTS ? app.page.screenshot({ path: `${process.env.SHOTS}/${name}.png` }) : null;

async function connectNas(app: OpenedApp, port: number, folder: string) {
  const field = (label: string) => wizard(app).getByLabel(label, { exact: true });
  await wizard(app)
    .getByRole('button', { name: /내 NAS/ })
    .click();
  await field('서버 주소').fill('127.0.0.1');
  await wizard(app).getByText('포트와 폴더 직접 지정').click();
  await field('HTTPS 포트').fill(String(port));
  if (folder)
    await wizard(app)
      .getByLabel(/^폴더 경로/)
      .fill(folder);
  await field('사용자 이름').fill(NAS_USER);
  await field('비밀번호').fill(NAS_PASSWORD);
  await wizard(app).getByRole('button', { name: '연결', exact: true }).click();
}

test.skipIf(lacks('rclone', 'apache2', 'openssl')).each<[WebDavServerKind, string]>([
  ['apache', '설교'],
  ['rclone', ''],
])(
  'the wizard sets up the first computer on %s, and the second one only signs in and finishes',
  async (kind, folder) => {
    const [service, nas] = [await startSharedService(), await startWebDavServer(kind)];
    if (folder) await nas.rclone('mkdir', `:webdav:${folder}`);
    const study = await openApp({ service: service.address });
    const laptop = await openApp({ service: service.address });
    try {
      await register(study);
      await goTo(study.page, '직접 작성');
      await manuscriptOf(study.page).fill('서재에서 쓴 문장');
      await whenSaved(study.page);
      await signIn(study);
      await openDataPage(study.page);
      await connectNas(study, nas.port, folder && new URL(folder, nas.url).pathname.slice(1));
      await wizard(study).getByLabel('안전한 곳에 보관했습니다').click(LONG);
      await shot(study, `${kind}-study-finish`);
      await wizard(study).getByRole('button', { name: '마치기' }).click(LONG);
      await says(study, /설교가 안전하게 보관되고 있습니다 · 마지막 백업 .* · 모든 기기가 같은 내용입니다/);
      await shot(study, `${kind}-study-done`);

      await signIn(laptop);
      await openDataPage(laptop.page);
      await wizard(laptop).getByRole('button', { name: '마치기' }).click(LONG);
      await says(laptop, '다른 기기의 최신본을 받았습니다');
      await shot(laptop, `${kind}-laptop-apply`);
      await Promise.all([laptop.page.waitForEvent('load', LONG), press(laptop, '지금 적용')]);
      await goTo(laptop.page, '설교 자료');
      await laptop.page.locator('.hv-entry__open').first().click();
      expect(await manuscriptOf(laptop.page).innerText()).toContain('서재에서 쓴 문장');
      expect([...study.errors, ...laptop.errors]).toEqual([]);
    } catch (error) {
      await shot(study, `${kind}-failed-study`);
      await shot(laptop, `${kind}-failed-laptop`);
      throw error;
    } finally {
      for (const running of [study, laptop, nas, service]) await running.close();
    }
  },
  300_000,
);
