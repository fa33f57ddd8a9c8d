import { afterEach, expect, test, vi } from 'vitest';
import { prepareReadAloudText, resolveReadAloudText } from './readAloudText';
import { guessTextLanguage, resolveTextLanguageHint, resolveTextLanguageHintFromScript } from './textLanguage';

const KOREAN = '태초에 하나님이 천지를 창조하시니라 땅이 혼돈하고 공허하며';
const ENGLISH = 'In the beginning God created the heaven and the earth.';

function show(text: string) {
  document.body.innerHTML = '<div data-read-aloud-playback-key="hit"><p data-read-aloud-content></p></div>';
  const content = document.querySelector('p');
  if (content) content.textContent = text;
}

afterEach(() => {
  vi.useRealTimers();
  document.body.innerHTML = '';
});

test.each([
  ['1. In the beginning', 'en', 'low'],
  ['בְּרֵאשִׁ֖ית בָּרָ֣א', 'he', 'high'],
  ['Ἐν ἀρχῇ ἦν ὁ λόγος', 'grc', 'high'],
  ['初めに神は天と地を創造された', 'ja', 'medium'],
  ['말씀(λόγος)은 태초부터 계셨다', 'ko', 'high'],
  ['Hesed (חֶסֶד) is steadfast love', 'en', 'low'],
])('guesses the language of "%s"', (text, code, confidence) =>
  expect(guessTextLanguage(text)).toEqual({ code, confidence }),
);

test('weighs the declared language against the letters', () => {
  expect(guessTextLanguage('12 : 3')).toBeNull();
  expect(resolveTextLanguageHint(KOREAN, 'ko')).toMatchObject({ languageCode: 'ko', detectedFrom: 'both' });
  expect(resolveTextLanguageHint(KOREAN, 'kor')).toMatchObject({ languageCode: 'ko', detectedFrom: 'text' });
  expect(resolveTextLanguageHint(ENGLISH, 'de')).toMatchObject({ languageCode: 'de', confidence: 'medium' });
  expect(resolveTextLanguageHintFromScript(ENGLISH, 'de')).toMatchObject({ languageCode: 'en', confidence: 'low' });
  expect(resolveTextLanguageHint('', null, 'en')).toMatchObject({ languageLabel: 'English', suggestedTtsLang: 'en' });
});

test('a page translation is spoken in its own language, though the source declares another', () => {
  const request = { text: KOREAN, playbackKey: 'hit', metadataLanguageCode: 'ko' };
  expect(resolveReadAloudText(request)).toEqual({ text: KOREAN, lang: 'ko' });
  show(ENGLISH);
  expect(resolveReadAloudText(request)).toEqual({ text: ENGLISH, lang: 'en' });
  expect(resolveReadAloudText({ text: ' ', fallbackLang: 'gr' })).toEqual({ text: '', lang: 'gr' });
});

test('waits until the text on screen is steady, also in a hidden window, but not for ever', async () => {
  vi.useFakeTimers();
  // A hidden window gets no frames.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  const ready = vi.fn();
  show(KOREAN);
  void prepareReadAloudText('hit', KOREAN).then(ready);
  await vi.advanceTimersByTimeAsync(400);
  expect(ready).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(300);
  expect(ready).toHaveBeenCalledOnce();

  const change = setInterval(() => show(`${KOREAN} ${Date.now()}`), 50);
  void prepareReadAloudText('hit', KOREAN, { maxWaitMs: 1000 }).then(ready);
  await vi.advanceTimersByTimeAsync(1400);
  expect(ready).toHaveBeenCalledTimes(2);
  clearInterval(change);
  vi.unstubAllGlobals();
});
