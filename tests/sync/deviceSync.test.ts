import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { register } from '../ai/appWithModel';
import { type OpenedApp, openApp } from '../app';
import { LONG, press, says, storeKey } from '../backup/backupSteps';
import { goTo, manuscriptOf, whenSaved } from '../sermonDesk';
import { startWebDavServer, type WebDavServerKind } from '../webDavServers';
import { comeBack, connectNas, startSharedService, syncPanel } from './computers';

const phase = (app: OpenedApp, text: string | RegExp) =>
  syncPanel(app).getByRole('status').filter({ hasText: text }).first().waitFor(LONG);
const shot = (app: OpenedApp, name: string) =>
  process.env.SHOTS ? app.page.screenshot({ path: `${process.env.SHOTS}/${name}.png` }) : null;

test.skipIf(lacks('rclone', 'apache2', 'openssl', 'sqlite3')).each<WebDavServerKind>(['apache', 'rclone'])(
  'two computers stay in step through %s',
  async (kind) => {
    const [service, nas] = [await startSharedService(), await startWebDavServer(kind)];
    await nas.rclone('mkdir', ':webdav:설교');
    const study = await openApp({ service: service.address });
    const laptop = await openApp({ service: service.address });
    try {
      await register(study);
      await storeKey(study);
      await connectNas(study, nas.port, '설교');
      await study.page.keyboard.press('Escape');
      await goTo(study.page, '직접 작성');
      await manuscriptOf(study.page).fill('서재에서 쓴 문장');
      await whenSaved(study.page);
      await comeBack(study);
      await press(study, '기기 맞추기 켜기');
      await phase(study, '동기화됨');
      await shot(study, `${kind}-study`);

      await storeKey(laptop);
      await connectNas(laptop, nas.port, '설교');
      await laptop.page.keyboard.press('Escape');
      await comeBack(laptop);
      await press(laptop, '기기 맞추기 켜기');
      await says(laptop, '다른 기기의 최신본을 받았습니다');
      await shot(laptop, `${kind}-laptop-apply`);
      await Promise.all([laptop.page.waitForEvent('load', LONG), press(laptop, '지금 적용')]);
      await goTo(laptop.page, '설교 자료');
      await laptop.page.locator('.hv-entry__open').first().click();
      expect(await manuscriptOf(laptop.page).innerText()).toContain('서재에서 쓴 문장');
      await shot(laptop, `${kind}-laptop-banner`);
      await comeBack(laptop);
      await phase(laptop, '동기화됨');
      await shot(laptop, `${kind}-laptop-synced`);

      // Looking around sends nothing.
      const files = () => readdirSync(nas.folder, { recursive: true, encoding: 'utf8' });
      const versions = () => files().filter((path) => /m-\d{12}-/.test(path)).length;
      await study.page.keyboard.press('Escape');
      for (const place of await study.page.locator('.hv-rail nav').getByRole('button').all()) {
        await place.click();
        await study.page.waitForTimeout(500);
      }
      await study.page.waitForTimeout(6000);
      expect(versions()).toBe(1);

      // The last sentence of Saturday night. After the exit nobody answers the page any more.
      expect(study.errors).toEqual([]);
      await goTo(study.page, '설교 자료');
      await study.page.locator('.hv-entry__open').first().click();
      await manuscriptOf(study.page).fill('서재에서 쓴 문장, 그리고 마지막 문장');
      await study.page.getByTitle('프로그램 종료').click();
      await study.page.getByRole('dialog').locator('[data-autofocus]').click();
      await expect.poll(versions, LONG).toBe(2);
      await says(laptop, '다른 기기의 최신본을 받았습니다');
      await Promise.all([laptop.page.waitForEvent('load', LONG), press(laptop, '지금 적용')]);
      await goTo(laptop.page, '설교 자료');
      await laptop.page.locator('.hv-entry__open').first().click();
      expect(await manuscriptOf(laptop.page).innerText()).toContain('마지막 문장');

      // The place sees no word, and the recovery key opens it without us.
      const sentence = Buffer.from('서재에서');
      const paths = files().map((path) => join(nas.folder, path));
      expect(paths.filter((path) => statSync(path).isFile() && readFileSync(path).includes(sentence))).toEqual([]);
      const space = dirname(dirname(paths.find((path) => /m-\d{12}-/.test(path)) ?? ''));
      const database = join(laptop.downloads, '..', 'opened.db');
      const opening = ['tests/sync/openSpace.mjs', space, 'abab'.repeat(16), 'sermons'];
      writeFileSync(database, execFileSync(process.execPath, opening));
      expect(String(execFileSync('sqlite3', [database, 'SELECT * FROM sermons']))).toContain('마지막 문장');
      expect(laptop.errors).toEqual([]);
    } catch (error) {
      await shot(study, `${kind}-failed-study`);
      await shot(laptop, `${kind}-failed-laptop`);
      throw error;
    } finally {
      for (const running of [study, laptop, nas, service]) await running.close();
    }
  },
  600_000,
);
