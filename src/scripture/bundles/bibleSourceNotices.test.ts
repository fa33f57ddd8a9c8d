import { afterEach, expect, test, vi } from 'vitest';
import { BIBLE_SOURCE_NOTICES, bibleCreditLines, isKjvRestrictedRegion } from './bibleSourceNotices';

afterEach(() => vi.restoreAllMocks());

function livesIn(languages: string[], timeZone: string) {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(languages[0] ?? '');
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(languages);
  const options = Intl.DateTimeFormat().resolvedOptions();
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({ ...options, timeZone });
}

test.each([
  [['en-US', 'ko-KR'], 'Asia/Seoul', false],
  [['ko-KR', 'en-GB'], 'Asia/Seoul', true],
  [['cy-gb'], 'Asia/Seoul', true],
  [['en-GBR'], 'Asia/Seoul', false],
  [['en-US'], 'Europe/London', true],
  [['en-US'], 'Europe/Dublin', false],
  [[], '', false],
])('offers the KJV to %j in %s unless that is in the UK', (languages, timeZone, restricted) => {
  livesIn(languages, timeZone);
  expect(isKjvRestrictedRegion()).toBe(restricted);
  expect(bibleCreditLines()).toHaveLength(restricted ? 3 : 4);
});

test('credits the Korean text in the language of the moment', () => {
  const [krv] = BIBLE_SOURCE_NOTICES;
  expect(krv?.title).toBe('성경전서 개역한글판 (1961)');
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(krv?.title).toBe('Korean Revised Version (1961)');
  expect(bibleCreditLines()[0]).toContain('Bible Society of Korea');
});
