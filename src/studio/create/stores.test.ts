import { expect, test } from 'vitest';
import { makeDeckFontChoice, nonPortableFaces, normalizeFontFamilies, withFallbackFaces } from '../../deck';
import { DEFAULT_STUDIO_PREFS, normalizeStudioPrefs } from '../studioPrefs';
import { loadBrandState, saveBrandState } from './brandStore';

const picture = (letters: string) => `data:image/png;base64,${letters}`;

test('the brand is stored whole or not at all', () => {
  const texts = new Map<string, string>();
  const store = {
    getItem: (key: string) => texts.get(key) ?? null,
    removeItem: (key: string) => void texts.delete(key),
    setItem(key: string, text: string) {
      if (text.includes('가득')) throw new DOMException('full', 'QuotaExceededError');
      texts.set(key, text);
    },
  };
  const first = { ...loadBrandState(store), logoDark: picture('AA') };
  saveBrandState(first, store);
  const second = { kit: { ...first.kit, churchName: '가득' }, logoDark: null, backgroundImage: picture('BB') };
  expect(() => saveBrandState(second, store)).toThrow(expect.objectContaining({ code: 'quota' }));
  for (const logoDark of [picture('A'.repeat(360_000)), 'data:image/svg+xml;base64,AA'])
    expect(() => saveBrandState({ ...first, logoDark }, store)).toThrow(
      expect.objectContaining({ code: 'invalid_image' }),
    );
  expect(loadBrandState(store)).toEqual(first);
});

test('a bad preference falls back alone', () =>
  expect(
    normalizeStudioPrefs({
      templateId: 'gone',
      theme: 'dark',
      engine: 'Legacy',
      include: { body: false },
      motionDefault: { speed: 5 },
      aiConsent: { version: '1' },
      more: 1,
    }),
  ).toStrictEqual({
    ...DEFAULT_STUDIO_PREFS,
    theme: 'dark',
    include: { ...DEFAULT_STUDIO_PREFS.include, body: false },
    motionDefault: { ...DEFAULT_STUDIO_PREFS.motionDefault, speed: 2 },
  }));

test('font names are safe and Korean first; a face that may be missing has one of its kind in reserve', () => {
  expect(normalizeFontFamilies(['Batang', ' arial ', '바탕', 'Arial', 'x"; y', 7])).toEqual([
    '바탕',
    'arial',
    'Batang',
  ]);
  const fonts = { heading: makeDeckFontChoice('Noto Serif KR', 1), body: makeDeckFontChoice('Gulim', 1) };
  expect([
    nonPortableFaces(fonts),
    Object.values(withFallbackFaces(fonts, () => true)).map(({ face }) => face),
  ]).toEqual([['Noto Serif KR'], ['Batang', 'Gulim']]);
});
