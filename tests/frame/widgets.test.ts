import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { AxeResults } from 'axe-core';
import { build } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { builtPages } from '../../host/server/appFiles';
import { type OpenedApp, openApp } from '../app';

let folder: string;
let app: OpenedApp;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-widgets-'));
  await build({
    logLevel: 'error',
    build: { outDir: folder, copyPublicDir: false, rolldownOptions: { input: 'dev/widgets/index.html' } },
  });
  app = await openApp({ pages: builtPages([join(folder, 'dev/widgets'), folder]) });
  // Colors that are still on their way to another theme have no contrast to measure.
  await app.page.emulateMedia({ reducedMotion: 'reduce' });
  await app.page.getByRole('main').waitFor();
});
afterAll(async () => {
  await app?.close();
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
});

const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });

async function seriousFindings(): Promise<string[]> {
  const { violations }: AxeResults = await app.page.evaluate('axe.run()');
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map((node) => `${id}: ${node.html}`));
}

test('every widget can be used by everyone, in any theme, language and direction', async () => {
  await app.page.evaluate(await readFile(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8'));
  const found: Record<string, string[]> = {};
  for (const theme of ['olvex', 'quiet', 'mockup']) {
    await button(/^(테마|Theme)/).click();
    await app.page.getByRole('option', { name: theme }).click();
    for (const [change, name] of [
      ['direction', /^(오른쪽에서 왼쪽으로|Right to left)$/],
      ['brightness', /^(어둡게|Dark)$/],
      ['language', /^(English로|한국어로)$/],
    ] as const) {
      await button(name).click();
      found[`${theme}, after another ${change}`] = await seriousFindings();
    }
  }
  expect(Object.entries(found).filter(([, findings]) => findings.length)).toEqual([]);
  // Three switches of language end in English; the other journeys are Korean.
  await button('한국어로').click();
});

/** Everything that a user can see or hear, as it stands one frame after the click. */
const shownAfterClick = (name: string): Promise<string> =>
  button(name).evaluate(async (control: HTMLElement) => {
    control.click();
    await new Promise(requestAnimationFrame);
    const spoken = ['aria-label', 'title', 'placeholder', 'data-tooltip'].flatMap((attribute) =>
      [...document.querySelectorAll(`[${attribute}]`)].map((element) => element.getAttribute(attribute)),
    );
    // biome-ignore lint/performance/useDomNodeTextContent: only the shown text counts
    return [document.body.innerText, ...spoken].join('\n');
  });

test('a switch of language reaches every text at once', async () => {
  expect((await shownAfterClick('English로')).match(/.*[가-힣].*/g)).toEqual(['한국어로']);
  expect(await shownAfterClick('한국어로')).toContain('말씀이 육신이 되어');
});

test('the Tab key reaches every control', async () => {
  const controls = 'button, input, textarea, select, a[href], [role="button"]';
  const count = await app.page.evaluate((selector) => {
    document.addEventListener('focusin', ({ target }) => (target as Element).setAttribute('data-reached', ''));
    return document.querySelectorAll(selector).length;
  }, controls);
  for (let press = 0; press < count; press++) await app.page.keyboard.press('Tab');
  // Of tabs and radio buttons only the chosen one; the arrow keys lead to the others.
  const unreached = `:is(${controls}):not([data-reached], :disabled, [role="tab"][aria-selected="false"], [type="radio"]:not(:checked)):visible`;
  expect(await app.page.locator(unreached).evaluateAll((missed) => missed.map(({ outerHTML }) => outerHTML))).toEqual(
    [],
  );
});

test('a dialog survives a selection that is dragged out of it', async () => {
  await button('대화 상자').click();
  const dialog = app.page.getByRole('dialog', { name: '이름 바꾸기' });
  const field = await dialog.getByRole('textbox').boundingBox();
  if (!field) throw new Error('The dialog has no field');
  await app.page.mouse.move(field.x + 100, field.y + 10);
  await app.page.mouse.down();
  await app.page.mouse.move(20, 20, { steps: 5 });
  await app.page.mouse.up();
  expect(await dialog.isVisible()).toBe(true);
  await app.page.mouse.click(20, 20);
  expect(await dialog.isVisible()).toBe(false);
});

test('holding a control with a finger explains it, and the help stays when the finger leaves', async () => {
  const tile = app.page.getByRole('button', { name: '직접 작성' });
  await tile.scrollIntoViewIfNeeded();
  const place = await tile.boundingBox();
  if (!place) throw new Error('There is no tile');
  const finger = await app.context.newCDPSession(app.page);
  const touchPoints = [{ x: place.x + 20, y: place.y + 20 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  const help = app.page.getByRole('dialog', { name: '직접 작성' });
  await help.waitFor();
  await app.page.waitForTimeout(700);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await app.page.waitForTimeout(100);
  expect(await help.isVisible()).toBe(true);
  await app.page.keyboard.press('Escape');
});

/** The file that the page's buttons save. */
function sampleFile(megabytes: number): Buffer {
  const words = new Uint32Array((megabytes * 1024 * 1024) / 4).map((_, index) => Math.imul(index + 1, 2654435761));
  return Buffer.from(words.buffer);
}

test('a large file has the same bytes on the disk, and a refused one is never reported as saved', async () => {
  const outcome = app.page.getByRole('main').getByRole('status').last();
  await button('40MB 저장').click();
  await outcome.getByText('저장했습니다').waitFor();
  const saved = await readFile(join(app.downloads, 'halvenmoor-sample.bin'));
  expect(saved.equals(sampleFile(40))).toBe(true);

  // A file where the folder should be: the host can't write there.
  await rm(app.downloads, { recursive: true });
  await writeFile(app.downloads, '');
  await button('1MB 저장').click();
  await outcome.getByText('저장하지 못했습니다').waitFor();
});
