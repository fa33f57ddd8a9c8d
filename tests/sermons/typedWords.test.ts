import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { openApp } from '../app';
import { exportedFile, goTo, manuscriptOf, openFromList, press, whenSaved } from '../sermonDesk';

const letters = (text: string) => text.replace(/\s/g, '');

/** Each looks like something that a reader of manuscripts could take for structure. */
const LINES = [
  '은혜는 값싸지 않습니다 [본회퍼, p. 45].',
  '오늘 [본문]에서 바울은 위로를 말합니다. 뒷말도 있습니다.',
  '[찬송가] 305장을 부르며 시작합시다.',
  '2 주 전에 저는 아팠습니다.',
  '3 weeks ago I fell.',
  '10년 전에 왔습니다.',
  '20대 청년이 있습니다.',
  '본문은 요10. 그리고 "왜?라는" 물음과 제사',
  '존 번연은 <천로역정>에서 x <y 라고 (p. 45) 씁니다.',
  '[찬송가]',
  '새찬송가 28장',
  '찬송 뒤에도 설교는 이어집니다.',
];

test.skipIf(lacks('pandoc', 'pdftotext'))(
  'each typed line stands in the editor, in Word, PDF, print and the text file, once and in its order',
  async () => {
    const app = await openApp();
    onTestFinished(app.close);
    const { page } = app;
    await goTo(page, '직접 작성');
    await manuscriptOf(page).click();
    for (const [at, line] of LINES.entries()) {
      if (at) await page.keyboard.press('Enter');
      await page.keyboard.insertText(line);
    }
    await whenSaved(page);
    for (let start = 0; start < 2; start++) {
      await app.restart();
      await openFromList(app.page, '');
      await expect.poll(() => manuscriptOf(app.page).locator('> *').allInnerTexts()).toEqual(LINES);
      await app.page.keyboard.press('Control+End');
      await app.page.keyboard.insertText(' ');
      await app.page.keyboard.press('Backspace');
      await whenSaved(app.page);
    }

    await press(app.page, '내보내기');
    const [printed] = await Promise.all([
      app.context.waitForEvent('page'),
      app.page.getByRole('menuitem', { name: '인쇄' }).click(),
    ]);
    await printed.getByText('이어집니다').waitFor();
    const documents = {
      print: await printed.locator('body').innerText(),
      text: readFileSync(await exportedFile(app, 'TXT', '.txt'), 'utf8'),
      word: execFileSync('pandoc', [await exportedFile(app, 'Word', '.docx'), '-t', 'plain', '--wrap=none'], {
        encoding: 'utf8',
      }),
      pdf: execFileSync('pdftotext', [await exportedFile(app, 'PDF', '.pdf'), '-'], { encoding: 'utf8' }),
    };
    for (const [name, text] of Object.entries(documents)) {
      const places = LINES.filter((line) => line !== '[찬송가]').map((line) => {
        const parts = letters(text).split(letters(line));
        return [line, parts.length - 1, parts[0]?.length ?? 0] as const;
      });
      expect([name, places.filter(([, count]) => count !== 1)]).toEqual([name, []]);
      expect([name, places.map(([, , start]) => start)]).toEqual([
        name,
        places.map(([, , start]) => start).toSorted((a, b) => a - b),
      ]);
    }
    expect(app.errors).toEqual([]);
  },
  300_000,
);
