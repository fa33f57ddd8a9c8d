import { expect, onTestFinished, test, vi } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { register, signIn } from '../ai/appWithModel';
import { type OpenedApp, openApp } from '../app';
import { LONG, says } from '../backup/backupSteps';
import { openDataPage } from '../dataPage';
import { GoogleStandIn } from '../googleStandIn';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { signInAsReader, startSharedService } from './computers';
import { applyVersion, readFirstSermon, wizard } from './wizardSteps';

vi.mock('../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

test.skipIf(lacks('openssl'))(
  'two computers stay in step through Google Drive, also after a restart',
  async () => {
    const [google, service] = [await GoogleStandIn.start(), await startSharedService()];
    await google.nameClientIn(service.data);
    const options = { service: service.address, outside: google.outside, openLink: google.consent };
    const [study, laptop] = [await openApp(options), await openApp(options)];
    onTestFinished(async () => {
      for (const running of [study, laptop, google, service]) await running.close();
    });
    const pressInWizard = (app: OpenedApp, name: string | RegExp) =>
      wizard(app).getByRole('button', { name }).click(LONG);

    await register(study);
    await goTo(study.page, '직접 작성');
    await manuscriptOf(study.page).fill('서재에서 쓴 문장');
    await whenSaved(study.page);
    await signIn(study);
    await openDataPage(study.page);
    await pressInWizard(study, /Google Drive/);
    await pressInWizard(study, 'Google 계정 연결');
    await wizard(study).getByLabel('안전한 곳에 보관했습니다').click(LONG);
    await pressInWizard(study, '마치기');
    await says(study, /이 기기는 최신입니다/);

    // The account knows the place, but only Google lets a computer in.
    await signIn(laptop);
    await openDataPage(laptop.page);
    await pressInWizard(laptop, 'Google 계정 연결');
    await pressInWizard(laptop, '마치기');
    await applyVersion(laptop);
    expect(await readFirstSermon(laptop)).toContain('서재에서 쓴 문장');
    await signInAsReader(laptop);

    await study.restart();
    await signInAsReader(study);
    await readFirstSermon(study);
    await manuscriptOf(study.page).fill('다시 시작한 뒤에 쓴 문장');
    await whenSaved(study.page);
    await expect.poll(() => google.files.filter(({ name }) => /-m-\d{12}-/.test(name)), LONG).toHaveLength(2);
    // Only then does the service tell others of it.
    await study.page.getByLabel('이 기기에서 편집 중 · 동기화됨').waitFor(LONG);
    // Coming back to its window, the laptop asks at once.
    await laptop.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await applyVersion(laptop);
    expect(await readFirstSermon(laptop)).toContain('다시 시작한 뒤에 쓴 문장');
    expect([...study.errors, ...laptop.errors]).toEqual([]);
  },
  600_000,
);
