/*
 * Drops Bibles and dictionaries of several formats on the import screen, approves them and checks
 * the reported counts. The first test also exports a module, trashes it, brings it back from its
 * file and reads the results after a restart. The second imports two text files in a row, to show
 * that a choice made for one does not stick to the next. Each test has an app of its own, which is
 * closed even when a step fails.
 */
import { existsSync } from 'node:fs';
import { mkdtemp, readdir, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, test } from 'vitest';
import { openApp } from '../app';
import { approveAndConvert, dropOnMethod, openImportScreen } from '../importScreen';

/**
 * The path depends on the working directory, and without the folder the first test is skipped.
 */
const SAMPLES = resolve('../shared/samples/modules');

test.skipIf(!existsSync(SAMPLES))(
  'files and a folder are dropped, approved, kept and read (skipped where the samples are missing)',
  async () => {
    const app = await openApp();
    try {
      const { page } = app;
      const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
      const told = (text: string) => page.getByText(text).first().waitFor();
      // Names are gathered from before the first drop, since a worker that started earlier would
      // not be reported. One that ends before it can tell its name is passed over.
      const workers: string[] = [];
      page.on('worker', (worker) =>
        worker
          .evaluate(() => self.name)
          .then(
            (name) => workers.push(name),
            () => {},
          ),
      );
      await openImportScreen(page);

      // This gives an empty list when no step of the guide is current, which is how the finished
      // import is recognised below.
      const step = () => page.locator('.hvi-sguide [aria-current="step"]').allInnerTexts();
      await dropOnMethod(page, 2, join(SAMPLES, 'krv.mdb'));
      await expect.poll(step).toEqual([expect.stringContaining('가져오기')]);
      await approveAndConvert(page);
      // The Bible asks for a further tick before it is stored; the dictionary after it does not.
      await page.getByRole('dialog').getByRole('checkbox').click();
      await told('넣었습니다: 절 238개 ·');
      await told('본문 샘플 · 룻기 1장');
      await expect.poll(step).toEqual([]);
      // The name shows that the database was read in a worker.
      expect(workers.join()).toContain('readSource');

      // Nothing of the Bible before it stays in the form.
      await dropOnMethod(page, 2, join(SAMPLES, 'hitchcock.dictionary.SQLite3'));
      await approveAndConvert(page);
      await told('넣었습니다: 항목 183개');

      // A whole folder is dropped. The code typed in below names both the exported file and the
      // row in the list.
      await dropOnMethod(page, 2, join(SAMPLES, 'oeb-usfm'));
      await press('검사·분석');
      await page.getByRole('textbox', { name: '코드' }).fill('oeb');
      await press('고른 자료 1개 넣기');
      await told('성공 1 · 중복 건너뜀 0 · 실패 0');
      // The file may arrive after the message, so the folder is asked repeatedly.
      await expect.poll(() => readdir(app.downloads)).toContain('oeb.kvmodule');

      const row = page.locator('[data-selectable-id="oeb"]');
      await row.getByRole('button', { name: '휴지통으로 이동' }).click();
      // The confirmation may be either kind of dialog.
      await page
        .getByRole('alertdialog')
        .or(page.getByRole('dialog'))
        .getByRole('button', { name: '휴지통으로 이동' })
        .click();
      await row.waitFor({ state: 'detached' });
      // The waiting has to begin before the click, or the event could be missed. It is awaited
      // only afterwards, as nothing would open the chooser until then.
      const chooser = page.waitForEvent('filechooser');
      await press('다른 기기에서 가져오기');
      await (await chooser).setFiles(join(app.downloads, 'oeb.kvmodule'));
      await press('등록하기');
      // The trashed module still holds its code, so registering the file asks whether to overwrite
      // it.
      await press('덮어쓰기');
      await row.waitFor();
      expect(app.errors).toEqual([]);

      // From here on the page is taken from the app anew, and the modules must come from storage.
      await app.restart();
      await app.page.getByRole('button', { name: '말씀 탐구' }).first().click();
      const field = app.page.getByRole('textbox', { name: '본문 입력' });
      await field.fill('룻 1:1');
      await field.press('Enter');
      await app.page.getByRole('button', { name: '역본 선택' }).click();
      await app.page.getByRole('dialog').getByRole('checkbox', { name: /oeb/ }).check();
      await app.page.getByRole('button', { name: '완료' }).click();
      await app.page.getByText('In the time when the judges ruled').first().waitFor();
      // The button is found under its short name and under the longer one ending in 선택.
      await app.page.getByRole('button', { name: /^사전( 선택)?$/ }).click();
      await app.page
        .getByRole('dialog')
        .getByRole('checkbox', { name: /hitchcock/ })
        .check();
      await app.page.keyboard.press('Escape');
      const panel = app.page.getByRole('complementary', { name: '사전', exact: true });
      await panel.getByRole('searchbox').fill('Beth-el');
      await app.page.keyboard.press('Enter');
      await panel.getByText('the house of God').first().waitFor();
    } finally {
      await app.close();
    }
  },
  240_000,
);

test('the kind that was chosen for one file is not that of the next', async () => {
  const app = await openApp();
  const folder = await mkdtemp(join(tmpdir(), 'import-kinds-'));
  try {
    const { page } = app;
    await openImportScreen(page);
    // A blank line separates the entries, each a headword with its explanation, which makes two.
    await writeFile(join(folder, 'words.txt'), '은혜\n값없는 선물\n\n믿음\n바라는 것들의 실상');
    await writeFile(join(folder, 'mark.txt'), '마가복음 1장\n1 복음의 시작이라\n2 길을 예비하리라');
    await dropOnMethod(page, 2, join(folder, 'words.txt'));
    await page.locator('summary').getByText('등록 정보').filter({ visible: true }).click();
    await page.getByRole('button', { name: /종류/ }).filter({ visible: true }).click();
    await page.getByRole('dialog').getByText('사전', { exact: true }).click();
    await approveAndConvert(page);
    // The second file must not be dropped before the first import has reported its end.
    await page.getByText('넣었습니다: 항목 2개').first().waitFor();
    await dropOnMethod(page, 2, join(folder, 'mark.txt'));
    // No kind is chosen this time. Had the dictionary stuck, the report would count entries (항목)
    // and not verses (절).
    await approveAndConvert(page);
    await page.getByRole('dialog').getByRole('checkbox').click();
    await page.getByText('넣었습니다: 절 2개').first().waitFor();
  } finally {
    await app.close();
    await rm(folder, { recursive: true });
  }
});
