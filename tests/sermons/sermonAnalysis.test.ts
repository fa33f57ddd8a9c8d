/*
 * Has a manuscript analysed by a scripted model, reads the report back from PDF, Word and text
 * files, then applies one proposed step and rebuilds the sermon. The scripted answers contain
 * particular words, and these are what the exports and the page are searched for. The step is
 * tried first with an answer that is cut off, then with a whole one. The records at the end have
 * to lead back to the analysis with the text as it was given.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { openAppWithModel } from '../ai/appWithModel';
import { strong, worded } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { goTo, manuscriptOf, pickJohn3, press } from '../sermonDesk';

/**
 * The first sentence serves as the mark of the unrevised text: the scripted revision replaces it
 * with '고친 도입입니다.'.
 */
const MANUSCRIPT = '한 해의 마지막 주일입니다.\n\n두 제자는 예루살렘을 등지고 길을 걷고 있었습니다.';

test.skipIf(lacks('pandoc', 'pdftotext', 'qpdf'))(
  'a manuscript is analysed, revised by one step and rebuilt, and stays; its report leaves as documents',
  async () => {
    const model = new ScriptedModel([
      {
        when: '설교학 코치',
        answer: (prompt) =>
          worded(prompt, {
            historical_cultural_background: ['엠마오는 예루살렘에서 이십오 리 떨어진 마을입니다.'],
            detected_outline: ['첫째 대지와 둘째 대지'],
            action: ['결론에 초청을 넣기'],
          }),
      },
      {
        when: '설교 원고 편집자',
        answer: (prompt) =>
          worded(prompt, { revised_manuscript: ['고친 도입입니다.\n\n두 제자는 그 길을 돌아갔습니다.'] }),
      },
      ...strong,
    ]);
    const app = await openAppWithModel(model);
    onTestFinished(app.close);
    const { page } = app;
    await goTo(page, '설교 작업실');
    await page
      .locator('.hv-start')
      .getByRole('button', { name: /^기존 설교 분석/ })
      .click();
    await page.getByRole('textbox', { name: '설교 원고' }).fill(MANUSCRIPT);
    await pickJohn3(page);
    await press(page, '설교 분석·평가');
    await page.locator('.hv-report').waitFor();

    async function exported(item: string, ending: string): Promise<string> {
      await press(page, '내보내기');
      await page.getByRole('menuitem', { name: item }).click();
      // An empty file counts as not there, since a download may exist before its content does. The
      // folder itself is tested because it may be missing before the first one.
      const find = () =>
        existsSync(app.downloads) &&
        readdirSync(app.downloads).find(
          (name) => name.endsWith(ending) && statSync(join(app.downloads, name)).size > 0,
        );
      await expect.poll(find).toBeTruthy();
      // The poll has just found the file, so the second search yields a name; String only
      // satisfies the type.
      return join(app.downloads, String(find()));
    }
    const pdf = await exported('리포트 PDF 저장', '_원고_분석.pdf');
    // qpdf exits with an error when the file is damaged, and execFileSync turns that into an
    // exception. No output has to be read.
    execFileSync('qpdf', ['--check', pdf]);
    const texts = [
      execFileSync('pdftotext', [pdf, '-'], { encoding: 'utf8' }),
      execFileSync('pandoc', [await exported('리포트 Word 저장', '_원고_분석.docx'), '-t', 'plain'], {
        encoding: 'utf8',
      }),
      readFileSync(await exported('리포트 TXT 저장', '_원고_분석.txt'), 'utf8'),
    ];
    // Three of the words come from the scripted background, outline and action, the fourth from
    // the manuscript. Splitting at white space asks for whole words, so one that the layout broke
    // over two lines fails.
    for (const text of texts)
      for (const word of ['이십오', '둘째', '초청을', '예루살렘을']) expect(text.split(/\s+/)).toContain(word);

    const given = page.locator('.hv-given');
    const step = page.getByRole('button', { name: '이 단계 적용' }).first();
    // With its answer cut after 40, the step must end in a message and leave the given text as it
    // was.
    model.faults = { cutAfter: 40 };
    await step.click();
    await page.getByRole('dialog').getByText('원고를 바꾸지 않았습니다').waitFor();
    await page.keyboard.press('Escape');
    expect(await given.innerText()).toContain('한 해의 마지막 주일입니다.');
    model.faults = {};
    await step.click();
    await given.getByText('고친 도입입니다.').waitFor();
    await press(page, '원포인트로 재구성');
    await manuscriptOf(page).waitFor();
    await page.getByRole('tab', { name: '원어 연구' }).click();
    await page.locator('.hv-notes article').first().waitFor();

    await press(page, '최근 기록');
    const rows = page.locator('.hv-entry__open');
    // The rows appear after one analysis, one applied step and one rebuilding.
    await expect.poll(() => rows.count()).toBe(3);
    // Playwright refuses to click when several rows match, so this also shows that only one row
    // has such a title, ending in a time.
    await rows.filter({ has: page.getByText(/^설교 분석 .*:\d\d$/) }).click();
    await given.getByText('한 해의 마지막 주일입니다.').waitFor();
    expect(app.errors).toEqual([]);
  },
);
