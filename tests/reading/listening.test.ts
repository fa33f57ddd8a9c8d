/*
 * Checks reading aloud and dictation against fake voices, a fake recogniser and fake microphones,
 * which record what the app does in a recorder inside the page. The tests end a spoken piece or
 * deliver recognised words themselves, so progress does not depend on real speech. One app serves
 * them all, and the page is reloaded before each test. Since the app reacts a little later, its
 * state is mostly polled.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';
import { installFakes, type Recorder } from '../speechFakes';

let app: OpenedApp;
beforeAll(async () => {
  // The fakes are handed over as the part that runs before the app, so it finds them in place of
  // the real speech functions.
  app = await openApp({ before: installFakes });
});
afterAll(() => app?.close());
// A fresh page also has yet to learn its voices.
beforeEach(() => app.page.reload());

const button = (name: string) => app.page.getByRole('button', { name, exact: true }).first();
const field = () => app.page.getByRole('textbox', { name: '본문 입력' });
const heading = (name: string) => app.page.getByRole('heading', { level: 1, name, exact: true });
/**
 * The function is turned into its source text and called in the page. It can therefore use only
 * the recorder and what the page has, not variables of the test.
 */
const ask = <T>(question: (recorder: Recorder) => T) => app.page.evaluate(`(${question})(recorder)`) as Promise<T>;
const said = () => ask(({ said }) => said);
const markedVerse = () => app.page.locator('.is-reading').first().getAttribute('data-verse');

/**
 * Waiting for the heading makes sure that the new passage is shown before anything is read from
 * it.
 */
async function open(passage: string, reference: string) {
  await field().fill(passage);
  await field().press('Enter');
  await heading(reference).waitFor();
}

/**
 * Exactly one piece may have been spoken at this point; a second would fail here.
 */
async function hearFirst(): Promise<string> {
  await expect.poll(said).toHaveLength(1);
  return (await said())[0] ?? '';
}

/** Lets the voice come to the end of its piece, and of the next ones, until it begins with one that has these words. */
async function hearUntil(words: string): Promise<void> {
  await expect.poll(said).not.toEqual([]);
  // Each ended piece must bring exactly one more before the next look. If the reading stops early,
  // the poll fails, so the loop cannot run forever.
  for (let pieces = await said(); !pieces.at(-1)?.includes(words); pieces = await said()) {
    await ask(({ endPiece }) => endPiece());
    await expect.poll(said).toHaveLength(pieces.length + 1);
  }
}

test('marks the verse that is read, and goes on after a pause where it stopped', async () => {
  await open('요 3:16-17', '요한복음 3:16-17');
  await button('개역한글 음성 읽기').click();
  const first = await hearFirst();
  // Each recorded piece starts with the language of its voice.
  expect(first).toMatch(/^ko-KR 하나님이 세상을/);
  expect(await markedVerse()).toBe('16');

  await button('일시정지').click();
  await expect.poll(() => ask(({ isSpeaking }) => isSpeaking)).toBe(false);
  // The key of a keyboard or headphone does the same as the button.
  await app.page.keyboard.press('MediaPlayPause');
  // The interrupted verse is spoken again from its beginning, so the same piece stands there
  // twice.
  await expect.poll(said).toEqual([first, first]);
  await button('일시정지').waitFor();

  await hearUntil('하나님이 그 아들을');
  await expect.poll(markedVerse).toBe('17');
});

test('the verse that is read also stands out on a phone', async () => {
  // Reloading does not undo a changed window size, so it is kept here and put back at the end.
  const size = app.page.viewportSize();
  await app.page.setViewportSize({ width: 390, height: 844 });
  await open('요 3:16-17', '요한복음 3:16-17');
  await button('본문 도구').click();
  await app.page.getByRole('menuitem', { name: '개역한글 음성 읽기' }).click();
  await hearFirst();
  // The computed colour is compared and not a class name, because the difference has to be
  // visible.
  const colourOf = (verse: number) =>
    app.page
      .locator(`[data-verse="${verse}"]:visible`)
      .evaluate((element) => getComputedStyle(element).backgroundColor);
  // The page marks it a moment after the voice has begun.
  await expect.poll(async () => (await colourOf(16)) !== (await colourOf(17))).toBe(true);
  if (size) await app.page.setViewportSize(size);
});

test('another translation takes over at the same verse', async () => {
  await open('요 3:16-17', '요한복음 3:16-17');
  await button('개역한글 음성 읽기').click();
  await hearUntil('하나님이 그 아들을');
  await expect.poll(markedVerse).toBe('17');
  // Nothing is stopped first: pressing the button of the other translation has to take over by
  // itself.
  await button('KJV (King James Version) 음성 읽기').click();
  await expect.poll(async () => (await said()).at(-1)).toMatch(/^en-US For God sent not his Son/);
  await expect.poll(markedVerse).toBe('17');
});

test('reads on after the end of a chapter, and the page turns with it', async () => {
  await open('시 117', '시편 117:1-2');
  await button('개역한글 음성 읽기').click();
  // These words belong to the next psalm, so the voice has passed the end of the chapter that was
  // opened.
  await hearUntil('여호와께 감사하라');
  await heading('시편 118:1-29').waitFor();
  await expect.poll(markedVerse).toBe('1');
});

test('a passage over two chapters stays whole while it is read', async () => {
  await open('사 52:15-53:1', '이사야 52:15-53:1');
  await button('개역한글 음성 읽기').click();
  await hearUntil('우리의 전한 것을');
  // With two chapters on the page a verse is identified by chapter and number, here '53:1' instead
  // of '1'.
  await expect.poll(markedVerse).toBe('53:1');
  await heading('이사야 52:15-53:1').waitFor();
  await button('KJV (King James Version) 음성 읽기').click();
  await expect.poll(async () => (await said()).at(-1)).toMatch(/^en-US Who hath believed/);
});

// The stop comes at once or after a delay, so it meets the start at different stages.
test.each([0, 600, 1000])('a stop %i ms after the start is a stop', async (ms) => {
  await open('요 3:16', '요한복음 3:16');
  await button('개역한글 음성 읽기').click();
  await app.page.waitForTimeout(ms);
  await button('읽기 정지').click();
  // After all that is on its way to the frame which speaks.
  await ask(() => new Promise((arrive) => setTimeout(arrive)));
  const before = await said();
  // The pause gives a start that was still pending time to show itself as a further piece.
  await app.page.waitForTimeout(1200);
  expect(await said()).toEqual(before);
  expect(await ask(({ isSpeaking }) => isSpeaking)).toBe(false);
});

test('speaks at the next try when its hidden page could not be loaded', async () => {
  await app.page.route('**/tts-worker.html', (route) => route.abort());
  await open('요 3:16', '요한복음 3:16');
  await button('개역한글 음성 읽기').click();
  await app.page.getByText(/TTS worker를 불러오지 못했습니다/).waitFor();
  // Only the first load is made to fail. The next press has to load the page again instead of
  // keeping the failure.
  await app.page.unroute('**/tts-worker.html');
  await button('개역한글 음성 읽기').click();
  expect(await hearFirst()).toMatch(/^ko-KR 하나님이 세상을/);
});

/** Lets the recogniser understand pieces, all of them certain. */
const understand = (...pieces: string[]) =>
  app.page.evaluate((texts) => {
    // Each result is a list of alternatives that also carries a flag, the form in which browsers
    // deliver recognised speech.
    const results = texts.map((transcript) => Object.assign([{ transcript }], { isFinal: true }));
    window.recorder.recogniser?.onresult({ results });
  }, pieces);
/**
 * Counts the microphones still recording, so zero means that they were released.
 */
const openMicrophones = () =>
  ask(({ microphones }) => microphones.filter(({ readyState }) => readyState === 'live').length);

test('writes down what is said in two languages, each word once, until it is told to stop', async () => {
  await button('음성으로 본문 입력').click();
  await expect.poll(() => ask(({ recogniser }) => recogniser !== null)).toBe(true);
  expect(await openMicrophones()).toBe(1);
  await understand('태초에 하나님이');
  // Results pile up: the first piece comes again with the second and must not be written twice.
  await understand('태초에 하나님이', 'In the beginning');
  // The recogniser stops by itself; the next one begins with what the first has said already.
  await ask((all) => {
    // The recogniser is taken out of the recorder before it ends, so the poll below can only see a
    // new one.
    const { recogniser } = all;
    all.recogniser = null;
    recogniser?.onend();
  });
  await expect.poll(() => ask(({ recogniser }) => recogniser !== null)).toBe(true);
  // The first three words are already in the field, apart from the capital letter. Only 'God
  // created' may be added.
  await understand('in the beginning God created');
  await expect.poll(() => field().inputValue()).toBe('태초에 하나님이 In the beginning God created');

  await button('음성으로 본문 입력').click();
  await expect.poll(openMicrophones).toBe(0);
  // A result that arrives after the stop still counts, and again only its new words are added.
  await understand('in the beginning God created', 'the heaven');
  await expect.poll(() => field().inputValue()).toBe('태초에 하나님이 In the beginning God created the heaven');
});

test('opens the passage that is said', async () => {
  await button('음성으로 본문 입력').click();
  await expect.poll(() => ask(({ recogniser }) => recogniser !== null)).toBe(true);
  await understand('요한복음 3장 16절');
  await heading('요한복음 3:16').waitFor();
  // Recognising a passage ends the dictation without another press.
  await expect.poll(openMicrophones).toBe(0);
});
