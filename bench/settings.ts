import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { builtPages } from '../host/server/appFiles';
import { buildApp } from '../scripts/setup.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { buildSermonPage } from '../tests/sermonPage/build';
import { pressToPaint } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 7;

/** The app as a user of many years has it. */
async function openFull(folder: string): Promise<OpenedApp> {
  const pages = await buildSermonPage(folder);
  const app = await openApp({ pages });
  await app.page.waitForFunction(() => window.sermonPage);
  await app.page.evaluate(() =>
    window.sermonPage.storage.dbRun(
      'sermons',
      `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1500)
       INSERT INTO sermons (id, title, content, created_at, updated_at, extra_json)
       SELECT 's' || i, '설교 ' || i, ?1, ?2, ?2, '{}' FROM n`,
      ['<p>하나님은 오늘도 우리를 부르십니다.</p>'.repeat(300), '2020-01-01T00:00:00.000Z'],
    ),
  );
  Object.assign(pages, builtPages(['dist', 'public']));
  await app.restart();
  return app;
}

async function timeDialog({ page }: OpenedApp, button: string, sight: string): Promise<number> {
  const opener = page.getByRole('banner').getByRole('button', { name: button });
  const time = await pressToPaint(page, () => opener.click(), { selector: '[role="dialog"] .hv-option', text: sight });
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return time;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const [full, empty] = [await openFull(folder), await openApp()];
  const against = async (button: string, sight: string) => {
    for (const app of [full, empty]) await timeDialog(app, button, sight);
    return timesLonger(
      ROUNDS,
      () => timeDialog(full, button, sight),
      () => timeDialog(empty, button, sight),
    );
  };
  try {
    return [
      { what: 'open the settings with 1,500 sermons, against none', ratio: await against('설정', '밝기'), atMost: 1.3 },
      {
        what: 'open the backup page with 1,500 sermons, against none',
        ratio: await against('보관·불러오기', '고급 설정'),
        atMost: 1.3,
      },
    ];
  } finally {
    await Promise.all([full.close(), empty.close()]);
    await rm(folder, { recursive: true, force: true });
  }
}
