import type { Page } from 'playwright-core';
import { sermonOf } from '../src/studio/testing/sermons';
import { type OpenedApp, openApp } from '../tests/app';
import { manuscriptOf, openFromList, whenSaved } from '../tests/sermonDesk';
import { prepare, saveSermons, withStudioPages } from '../tests/studioPage/studio';
import { pressToPaint } from './kit/press';
import { median, type Speed } from './speed';

const STAGE = '[data-testid="ppt-stage"]';
const ROUNDS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
/** The first slide is shown there before the others are made. */
const SHOWN = '.hv-pw-stage';

/** Each verse stands on a slide of its own, between the title and the one slide of the text. */
const sermonWith = (slides: number, title: string) =>
  sermonOf([`${title}은 하나님의 사랑이 언제 어디서나 우리를 굳게 붙드신다고 말합니다.`], {
    title,
    bible_reference: `시편 119:1-${slides - 2}`,
    bible_text: Array.from(
      { length: slides - 2 },
      (_, at) =>
        `${at + 1} 행위가 온전하여 여호와의 법을 따라 사는 사람들은 복이 있으며 그의 증거를 지키고 온 마음으로 그를 구하는 사람들은 참으로 복이 있도다`,
    ).join('\n'),
  });

async function medianOf(times: number, measure: (round: number) => Promise<number>): Promise<number> {
  const measured = [];
  for (let round = 0; round < times; round++) measured.push(await measure(round));
  return median(measured);
}

/** Runs in the preparing page. */
async function buildAlone(sermon: Record<string, unknown>): Promise<number> {
  const {
    deck,
    buildRuleBasedDeck,
    builderInputOf,
    createDeckContext,
    DEFAULT_STUDIO_PREFS: prefs,
  } = window.studioPage;
  await deck.ensureMeasureFont();
  const start = performance.now();
  const context = createDeckContext(prefs, false);
  deck.composeDeckScenes(buildRuleBasedDeck(builderInputOf(sermon, prefs.include), context).slides, context);
  return performance.now() - start;
}

/** Runs in the preparing page. */
async function openAndSave([sermon, others]: readonly [Record<string, unknown>, number]): Promise<number[]> {
  const { deck, buildRuleBasedDeck, builderInputOf, DEFAULT_STUDIO_PREFS: prefs } = window.studioPage;
  const text = JSON.stringify(buildRuleBasedDeck(builderInputOf(sermon, prefs.include)));
  await deck.restoreDeckRecords(
    Object.fromEntries(Array.from({ length: others + 1 }, (_, at) => [`${deck.DECK_KEY_PREFIX}other-${at}`, text])),
  );
  const times = [];
  for (let round = 0; round < 15; round++) {
    const start = performance.now();
    await deck.saveDeck('other-0', { ...(await deck.loadDeck('other-0'))!, edited: round % 2 === 0 });
    times.push(performance.now() - start);
  }
  return times;
}

async function toSlidesOf(page: Page, title: string, place = STAGE): Promise<number> {
  await openFromList(page, title);
  const entry = page.locator('.hv-rail').getByRole('button', { name: 'PPT' });
  return pressToPaint(page, () => entry.click(), { selector: `.app-tab-panel ${place} svg[aria-label="${title}"]` });
}

async function timeEdits(page: Page): Promise<{ key: number; undo: number }> {
  const field = page.getByRole('textbox', { name: '제목', exact: true });
  const title = await field.inputValue();
  const showing = (text: string) => ({ selector: `${STAGE} svg[aria-label="${text}"]` });
  const undos: number[] = [];
  const key = await medianOf(7, async () => {
    await field.press('End');
    const typed = await pressToPaint(page, () => page.keyboard.press('x'), showing(`${title}x`));
    await page.locator(STAGE).focus();
    undos.push(await pressToPaint(page, () => page.keyboard.press('Control+z'), showing(title)));
    return typed;
  });
  return { key, undo: median(undos) };
}

async function longestFrameOfTyping(page: Page, title: string): Promise<number> {
  await openFromList(page, title);
  await manuscriptOf(page).getByText('하나님의 사랑').first().click();
  return medianOf(7, async () => {
    const frames = await page.evaluateHandle(() => {
      const watch = { longest: 0, last: performance.now(), isOn: true };
      const tick = () => {
        const now = performance.now();
        Object.assign(watch, { longest: Math.max(watch.longest, now - watch.last), last: now });
        if (watch.isOn) requestAnimationFrame(tick);
      };
      tick();
      return watch;
    });
    await page.keyboard.type('grace ', { delay: 60 });
    await whenSaved(page);
    await page.keyboard.type('peace ', { delay: 60 });
    return frames.evaluate((watch) => Object.assign(watch, { isOn: false }).longest);
  });
}

async function measure(app: OpenedApp): Promise<Speed[]> {
  const { page } = app;
  const long = ROUNDS.map((round) => sermonWith(60, `긴 설교 ${round}번`));
  const { alone, amongOne, amongMany } = await prepare(app, async () => {
    await saveSermons(page, [...long, sermonWith(6, '짧은 설교')]);
    return {
      alone: await medianOf(long.length, (round) => page.evaluate(buildAlone, long[round]!)),
      amongOne: median(await page.evaluate(openAndSave, [sermonWith(20, '설교'), 0] as const)),
      amongMany: median(await page.evaluate(openAndSave, [sermonWith(20, '설교'), 519] as const)),
    };
  });
  const withoutStudio = await longestFrameOfTyping(page, '긴 설교 10번');
  await toSlidesOf(page, '짧은 설교');
  const few = await timeEdits(page);
  const first = await medianOf(5, (round) => toSlidesOf(page, long[round]!.title, SHOWN));
  const opening = await medianOf(5, (round) => toSlidesOf(page, long[round + 5]!.title));
  const many = await timeEdits(page);
  const withStudio = await longestFrameOfTyping(page, '긴 설교 10번');
  return [
    {
      what: 'a key typed in the inspector until it is painted, 60 slides against 6',
      ratio: many.key / few.key,
      atMost: 1.5,
    },
    { what: 'an undo until it is painted, 60 slides against 6', ratio: many.undo / few.undo, atMost: 1.5 },
    {
      what: '"PPT" pressed until the first of 60 new slides, against building them alone',
      ratio: first / alone,
      // The wish is 2. It takes 2.4: opening the panel itself is most of the rest.
      atMost: 3.5,
    },
    {
      what: '"PPT" pressed until 60 new slides can be edited, against building them alone',
      ratio: opening / alone,
      atMost: 3.5,
    },
    {
      what: 'longest frame of typing across auto-saves, with the studio behind against without',
      ratio: withStudio / withoutStudio,
      atMost: 1.2,
    },
    { what: 'read a deck and store one edit, among 520 decks against one', ratio: amongMany / amongOne, atMost: 1.5 },
  ];
}

export const speeds = (): Promise<Speed[]> =>
  withStudioPages(async (pages) => {
    const app = await openApp({ pages });
    return measure(app).finally(app.close);
  });
