import { execFileSync } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { readdirSync } from 'node:fs';
import { mkdir, mkdtemp, readdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { register, signIn } from '../tests/ai/appWithModel';
import { type OpenedApp, openApp } from '../tests/app';
import { connectNas, unfold } from '../tests/backup/backupSteps';
import { openDataPage } from '../tests/dataPage';
import { goTo, manuscriptOf } from '../tests/sermonDesk';
import { startWebDavServer } from '../tests/webDavServers';
import { pressToPaint } from './kit/press';
import { millisecondsOf, type Speed } from './speed';

const PICTURES = 20;
const PATIENCE = { timeout: 180_000 };

/** 1,500 sermons of 7,000 syllables and the pictures, as a backup of the older layout. */
export async function tenYears(folder: string, pictures = PICTURES): Promise<string> {
  const syllables = (seed: number) =>
    Array.from({ length: 7000 }, (_, at) =>
      at % 4 ? String.fromCharCode(0xac00 + ((at * at + seed * at) % 997)) : '는 ',
    ).join('');
  const sql = ['BEGIN; CREATE TABLE sermons (id, title, content); CREATE TABLE generated_images (id);'];
  for (let n = 0; n < 1500; n++) sql.push(`INSERT INTO sermons VALUES ('s${n}', '설교 ${n}', '${syllables(n)}');`);
  await mkdir(join(folder, 'media'));
  for (let n = 0; n < pictures; n++) {
    sql.push(`INSERT INTO generated_images VALUES ('p${n}');`);
    await writeFile(
      join(folder, 'media', `p${n}.png`),
      Buffer.concat([Buffer.from('\x89PNG\r\n\x1a\n\0\0\0\rIHDR', 'latin1'), randomBytes(1_500_000)]),
    );
  }
  execFileSync('sqlite3', ['sermons.db'], { cwd: folder, input: `${sql.join('\n')} COMMIT;` });
  execFileSync('zip', ['-0r', 'older.zip', 'sermons.db', 'media'], { cwd: folder });
  return join(folder, 'older.zip');
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click(PATIENCE);

async function typeKey(page: Page): Promise<void> {
  await openDataPage(page);
  await page.locator('summary', { hasText: /^복구 키$/ }).click();
  await page.getByLabel('복구 키 입력').fill('ab'.repeat(32));
}

export async function restore(page: Page, file: string): Promise<number> {
  await typeKey(page);
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, '백업 파일 불러오기')]);
  await chooser.setFiles(file);
  await page.getByRole('button', { name: '이 백업 불러오기' }).waitFor(PATIENCE);
  const done = page.getByText('백업을 복원했습니다');
  const time = await millisecondsOf(async () => {
    await press(page, '이 백업 불러오기');
    await done.waitFor(PATIENCE);
  });
  await done.waitFor({ ...PATIENCE, state: 'detached' });
  return time;
}

/** The longest wait for a typed letter to be seen. */
async function longestWait(page: Page, letter: string, goesOn: (typed: number) => boolean) {
  const selector = '.hv-editor .hv-manuscript';
  let [text, longest] = ['', 0];
  while (goesOn(text.length)) {
    text += letter;
    longest = Math.max(longest, await pressToPaint(page, () => page.keyboard.press(letter), { selector, text }));
  }
  return { typed: text.length, longest };
}

/** The automatic backup begins when the computer is online again. */
async function typingDuringBackup(app: OpenedApp): Promise<number> {
  const nas = await startWebDavServer('rclone');
  try {
    await app.page.keyboard.press('Escape');
    await register(app);
    await signIn(app);
    await typeKey(app.page);
    await press(app.page, '이 기기에 키 저장');
    await connectNas(app, nas.port);
    await unfold(app, /^자동 백업/);
    await app.page.getByLabel('NAS에 자동 백업').check();
    await app.page.keyboard.press('Escape');
    await goTo(app.page, '직접 작성');
    await manuscriptOf(app.page).click();
    await longestWait(app.page, 'w', (typed) => typed < 20);
    await app.page.evaluate(() => dispatchEvent(new Event('online')));
    const isUnderWay = () => !readdirSync(nas.folder).some((name) => name.includes('-auto-'));
    const during = await longestWait(app.page, 'd', isUnderWay);
    const without = await longestWait(app.page, 'o', (typed) => typed < during.typed);
    return during.longest / without.longest;
  } finally {
    await nas.close();
  }
}

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const [old, empty] = [await openApp(), await openApp()];
  const { page } = old;
  async function save(): Promise<number> {
    const time = await millisecondsOf(async () => {
      await press(page, '백업 파일 저장');
      await page.getByText('백업이 완료되었습니다').waitFor(PATIENCE);
    });
    await press(page, '확인');
    return time;
  }
  try {
    await restore(page, await tenYears(folder));
    await typeKey(page);
    const making = await save();
    await page.getByLabel(/복구 키로 암호화/).uncheck();
    await save();
    const [sealed = '', plain = ''] = (await readdir(old.downloads)).sort().map((name) => join(old.downloads, name));
    execFileSync('unzip', ['-q', plain, '*.json', '-d', 'entries'], { cwd: folder });
    const zipping = await millisecondsOf(() => execFileSync('zip', ['-6r', 'entries.zip', 'entries'], { cwd: folder }));
    return [
      {
        what: 'a sealed backup of 1,500 sermons and 20 pictures, against zip -6',
        ratio: making / zipping,
        atMost: 2.2,
      },
      {
        what: 'restoring it on an empty device, against making it',
        ratio: (await restore(empty.page, sealed)) / making,
        atMost: 4,
      },
      {
        what: 'the longest wait for a typed letter during an automatic backup, against without one',
        ratio: await typingDuringBackup(old),
        atMost: 4.5,
      },
    ];
  } finally {
    await Promise.all([old.close(), empty.close(), rm(folder, { recursive: true })]);
  }
}
