/*
 * Drives home, the calendar and the idea bank in a running app. Each test opens its own app into
 * the shared `app`, and the helpers below read that variable at the moment they are called, so
 * they also work after a restart or when a second app takes its place. afterEach closes whichever
 * app is in it by then. Only the first test starts a local server for place and address lookups,
 * which it stops midway to see the form without one.
 */
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { startLookupStandIn } from '../lookupStandIn';
import { typeKorean } from '../sermonDesk';

let app: OpenedApp;
let standIn: Awaited<ReturnType<typeof startLookupStandIn>> | undefined;
afterEach(async () => {
  // The variable is not reset, and the first test stops the server itself, so `stop` has to bear
  // repeated calls.
  standIn?.stop();
  await app.close();
});

/**
 * Playwright applies `exact` to strings only; a regular expression has to carry its own anchors.
 */
const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true }).first();
/**
 * A label can belong to a button or a dialog as well, so only real inputs are let through.
 */
const field = (name: string) => app.page.getByLabel(name, { exact: true }).and(app.page.locator('input, textarea'));
const text = (words: string) => app.page.getByText(words).filter({ visible: true }).first();
const dialog = () => app.page.getByRole('dialog');

test('home greets with a verse; an event gets a place, a sermon a date, and home the weather', async () => {
  standIn = await startLookupStandIn();
  app = await openApp({ atHome: true, lookups: standIn.sources });
  await text('첫 설교를 시작해 보세요').waitFor();
  // The pattern wants Hangul, then a dash, a book and chapter:verse, as in '— 요한복음 3:16'. The s
  // flag lets it run over the line break before the source.
  expect(await app.page.locator('.hv-greeting__verse:has(cite)').innerText()).toMatch(
    /[가-힣].*\s— [가-힣 ]+ \d+:\d+/s,
  );

  await button('날씨 지역 설정').click();
  await field('교회 이름 또는 동네 검색').fill('은혜교회');
  await app.page.keyboard.press('Enter');
  await button(/^은혜교회/).click();
  await button('서울특별시 강동구 날씨 7° 구름많음').waitFor();

  await button('일정 관리').click();
  const days = app.page.locator('.hv-day');
  const today = days.and(app.page.locator('[aria-current]'));
  // A locator is looked up anew at each use, so this one finds whichever day has focus and is
  // selected at that time.
  const nextMonth = app.page.locator('.hv-day:focus[aria-pressed="true"]');
  await today.focus();
  for (const key of ['PageDown', 'ArrowRight']) await app.page.keyboard.press(key);
  // The selected day has to belong to the month now shown, not to the greyed edge of its
  // neighbour.
  expect(await nextMonth.and(app.page.locator(':not(.is-outside)')).count()).toBe(1);
  await text('이번 달 설교').waitFor();
  expect(await today.and(nextMonth).count()).toBe(0);
  // Tab may stop at just one day of the grid; the arrow keys do the rest.
  expect(await days.and(app.page.locator(':not([tabindex="-1"])')).count()).toBe(1);
  await button('오늘').click();
  // The event runs from day 8 to day 10 of the grid, counted from 0. That makes three days, the
  // length its button still names at the end.
  const last = await days.nth(10).getAttribute('data-day');
  await days.nth(8).press('Shift+Enter');
  await dialog()
    .getByRole('button', { name: /^교회 일정/ })
    .press('Enter');
  await field('제목').fill('수련회');
  await field('종료일').fill(last ?? '');
  await field('장소').pressSequentially('은혜');
  await app.page.getByRole('option', { name: /은혜교회/ }).waitFor();
  await app.page.keyboard.press('ArrowDown');
  await app.page.keyboard.press('Enter');
  // Taking the proposal with the keyboard has to fill the postcode too, though only the place was
  // typed.
  await expect.poll(() => field('우편번호').inputValue()).toBe('05266');
  // From here on lookups fail. The form has to say so and still accept an address written by hand.
  standIn.stop();
  await field('지번 주소').fill('명일동 330');
  await text('주소 검색을 할 수 없습니다. 직접 입력해 주세요.').waitFor();
  await field('제목').press('Enter');
  // Taken in its middle, it moves by one day.
  await button(/^교회 일정: 수련회/).dragTo(days.nth(10), { targetPosition: { x: 9, y: 9 } });
  // dragTo takes the bar at its centre, which is day 9 of 8 to 10, and drops it on day 10. The
  // start thus moves from 8 to 9. If the bar jumped so that it began under the pointer, its name
  // would begin with day 10.
  await button(new RegExp(`^교회 일정: 수련회, ${await days.nth(9).getAttribute('data-day')} ~`)).waitFor();
  await button('오늘').click();
  await button('설교 일정 추가').click();
  await field('새 설교 제목').fill('빛으로');
  await app.page.keyboard.press('Enter');
  await text('설교 일정을 저장했습니다.').waitFor();
  // The target is the first day that isn't today. Dropping the sermon there adds a copy and leaves
  // the original, which is why home counts two sermons after the restart.
  await app.page
    .locator('.hv-agenda [draggable="true"]')
    .dragTo(days.and(app.page.locator(':not([aria-current])')).first());
  await text('설교를 복사했습니다.').waitFor();

  await app.restart();
  await button(/^전체 설교 2편/).waitFor();
  await button('일정 보기').click();
  // Leaving the calendar at another month must not keep the event from being found on the way
  // back.
  await button('다음').click();
  await button('홈').click();
  await button('일정 보기').click();
  await button(/^교회 일정: 수련회, .*\(3일\)$/).click();
  expect(await field('도로명 주소').inputValue()).toBe('서울특별시 강동구 구천면로 452');
  expect(await field('지번 주소').inputValue()).toBe('명일동 330');
  expect(app.errors).toEqual([]);
});

test('the first press after a Korean title takes the kind of event further down', async () => {
  app = await openApp({ atHome: true, height: 680 });
  await button('일정 관리').click();
  await button('일반 일정 추가').click();
  // The last syllable is still being composed when the button is pressed. That one press has to
  // finish the title and choose the kind, so both are checked below.
  await typeKorean(app.page, '권사님 댁', { leavesOpen: true });
  const kind = dialog().getByRole('button', { name: '심방', exact: true });
  await kind.scrollIntoViewIfNeeded();
  // Nobody presses within the frame in which the page moves, and only the next one tells of it.
  await app.page.evaluate(() => new Promise(requestAnimationFrame));
  await kind.click();
  expect(await kind.getAttribute('aria-pressed')).toBe('true');
  expect(await field('제목').inputValue()).toBe('권사님 댁');
});

test('in a narrow month an event shows its whole title, and no piece of its time', async () => {
  app = await openApp({ atHome: true, width: 1280 });
  await button('일정 관리').click();
  await button('교회 일정 추가').click();
  await field('제목').fill('송구영신예배');
  await button('시간 지정').click();
  await field('제목').press('Enter');
  // Judges each part of the bar by what can be seen of it, since its text in the DOM is complete
  // even where the box cuts it off.
  const seen = await button(/^교회 일정: 송구영신예배, 10:00/).evaluate((bar) =>
    [...bar.querySelectorAll('span:not(.hv-kind, .hv-kind *), time')].map((part) => {
      const words = document.createRange();
      words.selectNodeContents(part);
      // There is one rectangle for each line of text, and the first is enough: if it lies below
      // the box, so do the rest.
      const [line] = words.getClientRects();
      const { right, bottom } = part.getBoundingClientRect();
      // A part that wrapped to below the lower edge of its box is hidden entirely.
      if (!line || line.top >= bottom) return 'nothing';
      // The tenth of a pixel allows for rounding: in a box that ends at 100, text up to 100.05 is
      // whole, while text up to 100.3 is cut.
      return line.right < right + 0.1 ? 'all' : 'a piece';
    }),
  );
  // The title comes first and the time second. The time has to vanish completely, not leave a few
  // digits.
  expect(seen).toEqual(['all', 'nothing']);
});

test.skipIf(lacks('unzip', 'sqlite3'))(
  'a note keeps photo, voice and video without a press on Save, and comes back from a backup',
  async () => {
    // Chromium then supplies an artificial camera and microphone and grants access without asking,
    // so the test needs neither a device nor a press on a prompt.
    const browserArgs = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
    app = await openApp({ atHome: true, browserArgs });
    const openBank = () =>
      app.page
        .locator('.hv-feature-map')
        .getByRole('button', { name: /아이디어/ })
        .click();
    async function fromMenu(name: string) {
      await button('자료함 더 보기').click();
      await app.page.getByRole('menuitem', { name }).click();
    }
    // Seeing the controls is not enough. `played` has a range only after playback has begun, and
    // `naturalWidth` is above 0 only once the picture is decoded, so the stored bytes themselves
    // are put to use.
    async function seeAllThree() {
      await button(/^새벽의 생각/).click();
      await button('재생').click();
      await app.page.waitForFunction(() => document.querySelector('audio')?.played.length);
      await button('동영상 재생').click();
      await app.page.waitForFunction(() => document.querySelector('video')?.played.length);
      await app.page.waitForFunction(
        () => document.querySelector<HTMLImageElement>('figure img[src^="blob:"]')?.naturalWidth,
      );
    }
    await openBank();
    await field('제목').fill('새벽의 생각');
    await button('카메라').click();
    await button('영상 촬영').click();
    // The label must have passed 0:00 and 0:01 before the press, so the recording holds about two
    // seconds.
    await button(/^녹화 중지 0:(?!00|01)/).click();
    await button('동영상 재생').waitFor();
    await button('사진 찍기').click();
    await button('오디오').click();
    await button('오디오')
      .filter({ hasText: /0:(?!00|01)/ })
      .waitFor();
    // While it still records.
    await button('새 메모').click();
    // The empty title shows that the new note is open, and only then does the missing play button
    // below say that the recording stayed with the old one.
    await expect.poll(() => field('제목').inputValue()).toBe('');
    expect(await button('재생').count()).toBe(0);

    await app.restart();
    await openBank();
    await seeAllThree();
    await fromMenu('전체 백업');
    await text('저장했습니다:').waitFor();
    const backup = join(app.downloads, 'sermon-idea-bank-backup.zip');
    // unzip prints OK for each member it finds intact, so five matches mean five good members.
    expect(String(execFileSync('unzip', ['-t', backup])).match(/ OK/g)).toHaveLength(5);
    execFileSync('unzip', [backup, 'idea-bank.sqlite', '-d', app.downloads]);
    // `->>` gives the title as plain text without JSON quotes. The expected output is thus the
    // verdict of the integrity check and one title, each on its own line.
    const query = "PRAGMA integrity_check; SELECT json ->> 'title' FROM items";
    expect(String(execFileSync('sqlite3', [join(app.downloads, 'idea-bank.sqlite'), query]))).toBe('ok\n새벽의 생각\n');

    // The next app replaces the variable that afterEach closes, so the first one has to be kept
    // and closed here, also when a step in between fails.
    const first = app;
    try {
      app = await openApp({ atHome: true });
      await openBank();
      // Waiting for the chooser begins before the click, or the event could pass unheard.
      const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), fromMenu('전체 불러오기')]);
      await chooser.setFiles(backup);
      await text('메모 1개를 불러왔습니다.').waitFor();
      await seeAllThree();
      expect([...first.errors, ...app.errors]).toEqual([]);
    } finally {
      await first.close();
    }
  },
);
