import type { Page } from 'playwright-core';
import { expect, onTestFinished, test, vi } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { confirmRestore, LONG, press, says } from '../backup/backupSteps';
import { openDataPage } from '../dataPage';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { startWebDavServer } from '../webDavServers';
import { openSyncPanel, signInAsReader, startSharedService, syncPanel } from './computers';
import { applyVersion, setUpFirst, setUpSecond, shot } from './wizardSteps';

// So many sign-ins would keep a busy machine from everything else.
vi.mock('../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

/** A sentence at the end of the open manuscript, which the screen has called saved. */
async function write({ page }: OpenedApp, sentence: string): Promise<void> {
  await manuscriptOf(page).click();
  await page.keyboard.press('Control+End');
  await page.keyboard.press('Enter');
  await page.keyboard.insertText(sentence);
  await page
    .locator('.hv-paper__foot [data-status=saved]')
    .waitFor({ state: 'detached', timeout: 2000 })
    .catch(() => {});
  await whenSaved(page);
}

async function writeNew(app: OpenedApp, sentence: string): Promise<void> {
  await goTo(app.page, '직접 작성');
  await write(app, sentence);
}

const textOf = async (page: Page) => (await manuscriptOf(page).innerText()).replaceAll(/\s+/g, ' ').trim();

/** Opens every sermon of the list, up to the wanted one. */
async function* sermons({ page }: OpenedApp): AsyncGenerator<string> {
  const entries = page.locator('.hv-entry__open');
  for (let at = 0; ; at++) {
    await goTo(page, '설교 자료');
    await entries.first().waitFor();
    if (at === (await entries.count())) return;
    await entries.nth(at).click();
    await manuscriptOf(page).waitFor();
    yield await textOf(page);
  }
}

async function manuscripts(app: OpenedApp): Promise<string[]> {
  const texts: string[] = [];
  for await (const text of sermons(app)) texts.push(text);
  return texts.sort();
}

async function open(app: OpenedApp, begin: string): Promise<void> {
  for await (const text of sermons(app)) if (text.startsWith(begin)) return;
  throw new Error(`No sermon begins with ${begin}`);
}

const isSynced = ({ page }: OpenedApp) => page.getByLabel('이 기기에서 편집 중 · 동기화됨').waitFor(LONG);

async function takeEditing(app: OpenedApp): Promise<void> {
  const sure = app.page.getByRole('dialog').getByRole('button', { name: '가져오기', exact: true });
  await app.page.addLocatorHandler(sure, () => sure.click());
  await app.page.getByRole('button', { name: '편집권 가져오기', exact: true }).click(LONG);
  await isSynced(app);
}

/** As whoever comes back to the window. */
async function receive(app: OpenedApp): Promise<void> {
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await applyVersion(app);
  await signInAsReader(app);
}

test.skipIf(lacks('rclone', 'openssl'))(
  'after an evening on two computers, with restores on both, every saved sentence stands in its sermon',
  async () => {
    const [service, nas] = [await startSharedService(), await startWebDavServer('rclone')];
    const options = { service: service.address };
    const [study, laptop] = [await openApp(options), await openApp(options)];
    onTestFinished(async ({ task }) => {
      if (task.result?.state === 'fail')
        for (const [name, app] of Object.entries({ study, laptop })) await shot(app, `evening-failed-${name}`);
      for (const running of [study, laptop, nas, service]) await running.close();
    });
    await setUpFirst(study, nas);
    await setUpSecond(laptop);
    await signInAsReader(laptop);

    // The laptop begins a sermon while the study has the edit right, and the study writes on.
    await writeNew(laptop, '노트북에서 시작한 설교.');
    await study.page.keyboard.press('Escape');
    await open(study, '서재');
    await write(study, '서재에서 덧붙인 문장.');
    await isSynced(study);
    await receive(laptop);
    const [first, second] = ['서재에서 쓴 문장 서재에서 덧붙인 문장.', '노트북에서 시작한 설교.'];
    expect(await manuscripts(laptop)).toEqual([second, first]);

    // The backup is older than what the study has added.
    await openDataPage(study.page);
    for (const name of ['불러오기', 'NAS에서']) await press(study, name);
    await study.page
      .getByRole('button', { name: /^자동 백업 · / })
      .last()
      .click(LONG);
    await says(study, /다른 기기에도 전해집니다/);
    await confirmRestore(study);
    await study.page.keyboard.press('Escape');
    expect(await manuscripts(study)).toEqual([first]);
    await signInAsReader(study);
    await isSynced(study);
    await receive(laptop);
    expect(await manuscripts(laptop)).toEqual([second, first]);

    // Without a network.
    await open(laptop, '노트북');
    await laptop.page.evaluate(() => {
      Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => false });
      dispatchEvent(new Event('offline'));
    });
    await write(laptop, '네트워크 없이 쓴 문장.');
    await laptop.page.evaluate(() => {
      Reflect.deleteProperty(navigator, 'onLine');
      dispatchEvent(new Event('online'));
    });
    await takeEditing(laptop);
    await receive(study);
    const longer = `${second} 네트워크 없이 쓴 문장.`;
    expect(await manuscripts(study)).toEqual([longer, first]);

    // What the laptop had before the first version of this evening.
    await openSyncPanel(laptop);
    await syncPanel(laptop)
      .getByRole('region', { name: /^보관본/ })
      .getByRole('button', { name: '되돌리기' })
      .first()
      .click();
    await Promise.all([
      laptop.page.waitForEvent('load', LONG),
      laptop.page.getByRole('alertdialog').getByRole('button', { name: '되돌리기' }).click(),
    ]);
    expect(await manuscripts(laptop)).toEqual([longer, first]);
    await signInAsReader(laptop);
    await isSynced(laptop);
    await receive(study);
    expect(await manuscripts(study)).toEqual([longer, first]);

    // Both change one sermon.
    await open(laptop, '서재');
    await write(laptop, '노트북의 마무리.');
    await isSynced(laptop);
    await open(study, '서재');
    await write(study, '서재의 마무리.');
    await receive(study);
    const both = [longer, `${first} 노트북의 마무리.`, `${first} 서재의 마무리.`];
    expect(await manuscripts(study)).toEqual(both);
    await takeEditing(study);
    await receive(laptop);
    expect(await manuscripts(laptop)).toEqual(both);
    // Whoever asks for the edit right that the other one has is refused.
    const errors = [...study.errors, ...laptop.errors].filter((error) => !error.includes('409'));
    expect(errors).toEqual([]);
  },
  900_000,
);
