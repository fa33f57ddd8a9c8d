import i18next from 'i18next';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const page = document.documentElement;
/** Each test is a new page: what the module remembers starts afresh. */
const openPage = async () => {
  vi.resetModules();
  return import('./catalogI18n');
};

beforeEach(() => vi.stubGlobal('navigator', { language: 'xx', languages: ['en-US'], userAgent: '' }));
afterEach(() => vi.unstubAllGlobals());

test('texts follow the language, and English fills the gaps', async () => {
  const { ensureI18nReady, setUiLanguageMode } = await openPage();
  await ensureI18nReady();
  expect([1, 2].map((count) => i18next.t('research.history_result_count', { count }))).toEqual(['1 hit', '2 hits']);
  expect([1, 2].map((count) => i18next.t('library.items_selected', { count }))).toEqual([
    '1 item selected',
    '2 items selected',
  ]);
  await setUiLanguageMode('ko');
  expect(i18next.t('research.history_source_hub', { mode: '<b>사전</b>' })).toBe('자료 검색 · <b>사전</b>');
  await setUiLanguageMode('ar');
  expect([page.lang, page.dir]).toEqual(['ar', 'rtl']);
  expect(i18next.t('strongs_ui.pin')).toBe('Pin at this position (keep on top)');
  await setUiLanguageMode('en');
  expect(page.dir).toBe('ltr');
});

test('the last choice wins when two come quickly, also in a store that refuses it', async () => {
  const { setUiLanguageMode } = await openPage();
  const { readUiLanguageMode } = await import('./uiLanguageMode');
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  await Promise.all([setUiLanguageMode('de'), setUiLanguageMode('fr')]);
  vi.restoreAllMocks();
  expect([readUiLanguageMode(), i18next.language]).toEqual(['fr', 'fr']);
});

test('the system’s language follows shortly after the browser’s', async () => {
  window.__KV_IPC_HOST__ = {
    isIpcHost: true,
    passageTts: { getOsUiLanguages: async () => ({ tags: ['zz', 'ja-JP'] }) },
  };
  const { ensureI18nReady } = await openPage();
  await ensureI18nReady();
  expect(i18next.language).toBe('en');
  await vi.waitFor(() => expect(i18next.language).toBe('ja'));
  delete window.__KV_IPC_HOST__;
});

test.each([
  [{ olvex_ui_language: 'fr' }, 'fr'],
  [{ olvex_ui_language: 'xx' }, 'system'],
  [{ olvex_ui_language_mode: ' de ' }, 'de'],
])('the stored choice %o reads as %s', async (stored, mode) => {
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  await openPage();
  expect((await import('./uiLanguageMode')).readUiLanguageMode()).toBe(mode);
  expect(localStorage.getItem('olvex_ui_language')).toBeNull();
});

test('a language that cannot be loaded leaves the one before, and English serves at a start without it', async () => {
  vi.doMock('../../i18n/catalogs/fr', () => {
    throw new Error('offline');
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { setUiLanguageMode } = await openPage();
  const { readUiLanguageMode } = await import('./uiLanguageMode');
  await setUiLanguageMode('de');
  await expect(setUiLanguageMode('fr')).rejects.toThrow();
  expect([readUiLanguageMode(), i18next.language]).toEqual(['de', 'de']);

  localStorage.setItem('olvex_ui_language_mode', 'fr');
  const restarted = await openPage();
  await restarted.ensureI18nReady();
  expect(i18next.language).toBe('en');
  vi.doUnmock('../../i18n/catalogs/fr');
});
