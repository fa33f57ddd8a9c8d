import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { register, signIn } from '../ai/appWithModel';
import { type OpenedApp, openApp } from '../app';
import { LONG, says } from '../backup/backupSteps';
import { openDataPage } from '../dataPage';
import { manuscriptOf, whenSaved } from '../sermonDesk';
import { startWebDavServer, type WebDavServer } from '../webDavServers';
import { signInAsReader, startSharedService } from './computers';
import { applyVersion, connectInWizard, readFirstSermon, setUpFirst, setUpSecond, shot, wizard } from './wizardSteps';

// Three sign-ins at once would keep a busy machine from everything else.
vi.mock('../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

const LACKS = lacks('rclone', 'apache2', 'openssl');
const WHOLE_JOURNEY_MS = 600_000;

let service: Awaited<ReturnType<typeof startSharedService>>;
let nas: WebDavServer | undefined;
let study: OpenedApp;
let laptop: OpenedApp;
beforeEach(async () => {
  service = await startSharedService();
  study = await openApp({ service: service.address });
  laptop = await openApp({ service: service.address });
});
afterEach(async ({ task }) => {
  if (task.result?.state === 'fail')
    for (const app of [study, laptop]) await shot(app, `failed-${app.origin.slice(-5)}`);
  for (const running of [study, laptop, nas, service]) await running?.close();
});

test.skipIf(LACKS)(
  'the wizard sets up the first computer in a folder of Apache, and the second one only signs in and finishes',
  async () => {
    nas = await startWebDavServer('apache');
    await nas.rclone('mkdir', ':webdav:설교');
    await setUpFirst(study, nas, '설교');
    await shot(study, 'first-done');
    await setUpSecond(laptop);
    expect(await readFirstSermon(laptop)).toContain('서재에서 쓴 문장');
    expect([...study.errors, ...laptop.errors]).toEqual([]);
  },
  WHOLE_JOURNEY_MS,
);

test.skipIf(LACKS)(
  'the computers hand editing to and fro, and what was written just before the exit is on the other one',
  async () => {
    nas = await startWebDavServer('rclone');
    await setUpFirst(study, nas);
    await setUpSecond(laptop);
    await signIn(laptop);
    // Escape answers the question with "read-only"; that of the sign-in may have come too early.
    const question = laptop.page.getByRole('dialog', { name: '다른 기기 (PC)에서 편집 중입니다' });
    const readOnly = laptop.page.getByText('읽기 전용 권장 — 다른 기기 (PC)에서 편집 중');
    await question.or(readOnly).first().waitFor(LONG);
    if (await question.count()) await laptop.page.keyboard.press('Escape');
    await readOnly.waitFor(LONG);
    await shot(laptop, 'read-only');
    await laptop.page.getByRole('button', { name: '편집권 가져오기', exact: true }).click();
    await laptop.page.getByLabel(/^이 기기에서 편집 중/).waitFor(LONG);

    // Coming back to its window, the first one hears of it.
    await study.page.keyboard.press('Escape');
    await study.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await says(study, '이제 다른 기기 (PC)에서 편집합니다.');
    await says(study, '읽기 전용 권장 — 다른 기기 (PC)에서 편집 중');
    await shot(study, 'lost');
    await study.page.getByRole('button', { name: '편집권 가져오기', exact: true }).click();
    await study.page.getByLabel(/^이 기기에서 편집 중/).waitFor(LONG);

    await manuscriptOf(study.page).fill('닫기 직전에 쓴 문장');
    await whenSaved(study.page);
    await study.page.getByTitle('프로그램 종료').click();
    await study.page.getByRole('dialog').getByRole('button', { name: /종료/ }).last().click();
    await says(study, '이제 이 탭을 닫아도 됩니다');

    await laptop.page.reload();
    await signInAsReader(laptop);
    await applyVersion(laptop);
    expect(await readFirstSermon(laptop)).toContain('닫기 직전에 쓴 문장');
  },
  WHOLE_JOURNEY_MS,
);

test.skipIf(LACKS)(
  'when the service and the computer are lost, a new account gets the old key from the NAS',
  async () => {
    nas = await startWebDavServer('rclone');
    await setUpFirst(study, nas);
    const keyFile = async () =>
      (await nas?.rclone('lsf', '--files-only', '--include', '*.hvkw', ':webdav:Halvenmoor')) ?? '';
    const before = await keyFile();

    const newService = await startSharedService();
    const fresh = await openApp({ service: newService.address });
    try {
      await register(fresh);
      await signIn(fresh);
      await openDataPage(fresh.page);
      await connectInWizard(fresh, nas);
      await says(fresh, '이곳에 이전 백업의 복구 키가 있습니다');
      await shot(fresh, 'older-keys');
      await wizard(fresh).getByLabel('이전 비밀번호').fill('태초에 말씀이 계시니라');
      await wizard(fresh).getByRole('button', { name: '이전 복구 키 쓰기' }).click();
      await wizard(fresh).getByRole('button', { name: '마치기' }).waitFor(LONG);
      expect(before).not.toBe('');
      await expect.poll(async () => (await keyFile()).trim().split('\n'), LONG).toHaveLength(1);
    } finally {
      await fresh.close();
      await newService.close();
    }
  },
  WHOLE_JOURNEY_MS,
);
