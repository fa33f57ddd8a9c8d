import { register, signIn } from '../ai/appWithModel';
import type { OpenedApp } from '../app';
import { LONG, press, says } from '../backup/backupSteps';
import { openDataPage } from '../dataPage';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { NAS_PASSWORD, NAS_USER, type WebDavServer } from '../webDavServers';

export const wizard = ({ page }: OpenedApp) => page.getByRole('region', { name: '백업과 기기 맞추기 준비' });
export const shot = (app: OpenedApp, name: string) =>
  process.env.SHOTS ? app.page.screenshot({ path: `${process.env.SHOTS}/${name}.png` }) : null;

export async function connectInWizard(app: OpenedApp, nas: WebDavServer, folder = ''): Promise<void> {
  const field = (label: string) => wizard(app).getByLabel(label, { exact: true });
  await wizard(app)
    .getByRole('button', { name: /내 NAS/ })
    .click();
  await field('서버 주소').fill('127.0.0.1');
  await wizard(app).getByText('포트와 폴더 직접 지정').click();
  await field('HTTPS 포트').fill(String(nas.port));
  if (folder)
    await wizard(app)
      .getByLabel(/^폴더 경로/)
      .fill(new URL(folder, nas.url).pathname.slice(1));
  await field('사용자 이름').fill(NAS_USER);
  await field('비밀번호').fill(NAS_PASSWORD);
  await wizard(app).getByRole('button', { name: '연결', exact: true }).click();
}

/** The first computer has a sermon and everything set up; its data page is open. */
export async function setUpFirst(study: OpenedApp, nas: WebDavServer, folder = ''): Promise<void> {
  await register(study);
  await goTo(study.page, '직접 작성');
  await manuscriptOf(study.page).fill('서재에서 쓴 문장');
  await whenSaved(study.page);
  await signIn(study);
  await openDataPage(study.page);
  await connectInWizard(study, nas, folder);
  await wizard(study).getByLabel('안전한 곳에 보관했습니다').click(LONG);
  await wizard(study).getByRole('button', { name: '마치기' }).click(LONG);
  await says(study, /^마지막 백업 \d/);
  await says(study, /이 기기는 최신입니다/);
}

/** The second one only signs in, finishes and applies. It is signed out then, as after every start. */
export async function setUpSecond(laptop: OpenedApp): Promise<void> {
  await signIn(laptop);
  await openDataPage(laptop.page);
  await wizard(laptop).getByRole('button', { name: '마치기' }).click(LONG);
  await applyVersion(laptop);
}

export async function applyVersion(app: OpenedApp): Promise<void> {
  await says(app, '다른 기기의 최신본을 받았습니다');
  await Promise.all([app.page.waitForEvent('load', LONG), press(app, '지금 적용')]);
}

export async function readFirstSermon({ page }: OpenedApp): Promise<string> {
  await goTo(page, '설교 자료');
  await page.locator('.hv-entry__open').first().click();
  return manuscriptOf(page).innerText();
}
