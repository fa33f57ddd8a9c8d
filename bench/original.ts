import { stat } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { readBeside } from '../tests/originalScreens';
import { withPreparingPage } from './kit/pages';
import { PASSAGE_FIELD, pressToPaint, timePassage, whenPainted } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 9;
const WORD = '[data-strong-word]';

async function timePsalm(page: Page, selector: string): Promise<number> {
  await timePassage(page, '시편 117');
  const field = page.getByRole('textbox', PASSAGE_FIELD);
  await field.fill('시편 119');
  return pressToPaint(page, () => field.press('Enter'), { selector: `[lang="he"] [data-verse="176"] ${selector}` });
}

/** From letting go of a selection of so many words until the first one's meaning is painted. */
async function timePopover(page: Page, count: number): Promise<number> {
  const start = await page.locator(WORD).evaluateAll((words, count) => {
    const [first, last] = [words[0], words.slice(0, count).at(-1)];
    if (!first || !last) throw new Error('No words are shown');
    first.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    getSelection()?.setBaseAndExtent(first, 0, last, 1);
    const now = performance.now();
    last.dispatchEvent(new MouseEvent('mouseup', { bubbles: true, clientX: 9 }));
    return now;
  }, count);
  const painted = await page.evaluate(whenPainted, [{ selector: '.strongs-card__gloss' }]);
  await page.keyboard.press('Escape');
  await page.evaluate(() => getSelection()?.removeAllRanges());
  return painted - start;
}

/** Leaves the app for a page that has only its storage. */
async function bookDatabase({ page, origin }: OpenedApp): Promise<{ bytes: number; hasLexicon: boolean }> {
  await page.goto(`${origin}/prepare/index.html`);
  await page.waitForFunction(() => window.storage);
  const found = await page.evaluate(async () => ({
    bytes: (await window.storage.sqliteExportDbBytes())?.length ?? 0,
    hasLexicon: await window.storage.sqliteIsStrongsIndexed(),
  }));
  await page.goto(origin);
  return found;
}

/** The lexicon is stored while the page is idle, which nothing on the screen tells. */
async function readUntilLexiconIsStored(app: OpenedApp): Promise<number> {
  for (let seconds = 10; ; seconds *= 2) {
    await readBeside(app.page, '창세기 1', /WLC/);
    await readBeside(app.page, '요한복음 1', /SBLGNT/);
    await app.page.waitForTimeout(seconds * 1000);
    const { bytes, hasLexicon } = await bookDatabase(app);
    if (hasLexicon) return bytes;
  }
}

async function measure(pages: AppPages): Promise<Speed[]> {
  const [tagged, plain] = [await openApp({ pages }), await openApp({ pages })];
  try {
    await timePassage(tagged.page, '요한복음 1');
    const empty = (await bookDatabase(tagged)).bytes;
    const filled = await readUntilLexiconIsStored(tagged);
    const lexicon = (await stat('public/bible/strongs/lexicon.json')).size;

    await plain.context.route(/bethlehem-hebrew-tagged|lexicon\.json/, (route) => route.abort());
    for (const { page } of [tagged, plain]) await readBeside(page, '시편 119', /WLC/);
    const psalm = await timesLonger(
      ROUNDS,
      () => timePsalm(tagged.page, WORD),
      () => timePsalm(plain.page, 'span'),
    );
    const popover = await timesLonger(
      ROUNDS,
      () => timePopover(tagged.page, Infinity),
      () => timePopover(tagged.page, 10),
    );

    for (let chapter = 1; chapter <= 50; chapter++) await timePassage(tagged.page, `창세기 ${chapter}`);
    const afterReading = (await bookDatabase(tagged)).bytes;
    return [
      { what: 'Psalm 119 in Hebrew word by word, against its plain text', ratio: psalm, atMost: 3 },
      { what: 'the popover for all words of Psalm 119, against ten', ratio: popover, atMost: 5 },
      {
        what: 'growth of book.db by Genesis 1 and John 1, against lexicon.json',
        ratio: (filled - empty) / lexicon,
        atMost: 1.3,
      },
      { what: 'book.db after fifty more chapters in Hebrew, against before', ratio: afterReading / filled, atMost: 1 },
    ];
  } finally {
    await Promise.all([tagged.close(), plain.close()]);
  }
}

export const speeds = (): Promise<Speed[]> => withPreparingPage('tests/storagePage', measure);
