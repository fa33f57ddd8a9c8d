import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { adoptLocaleOfPage, pickLocaleText } from './appLocale';
import { I18nProvider, type LocaleSettings } from './I18nProvider';
import { readUiLanguageMode, writeUiLanguageMode } from './uiLanguageMode';
import { type I18nContextValue, useI18n } from './useI18n';

let i18n: I18nContextValue;
function Screen() {
  return (
    <>
      <Label />
      <p>{pickLocaleText('설교', 'Sermon')}</p>
    </>
  );
}
function Label() {
  i18n = useI18n();
  return <p>{i18n.t.common.close}</p>;
}

const settingsWith = (appLocale: unknown) => ({
  getSettings: vi.fn<LocaleSettings['getSettings']>(async () => ({ appLocale })),
  saveSettings: vi.fn(async () => {}),
});
const show = async (settings?: LocaleSettings) => {
  await act(async () => {
    render(
      <I18nProvider settings={settings}>
        <p>Halvenmoor</p>
        <section>
          <Screen />
        </section>
      </I18nProvider>,
    );
  });
};

test('a switch of language reaches every text at once, also those picked without the hook', async () => {
  await show();
  expect(screen.getByText('닫기')).toBeTruthy();
  await act(() => i18n.setLocale('en'));
  expect(screen.getByText('Close')).toBeTruthy();
  expect(screen.getByText('Sermon')).toBeTruthy();
  expect(document.documentElement.lang).toBe('en');
});

test.each([
  { stored: 'en', settings: undefined, shown: 'en', saved: 'en' },
  { stored: 'ko', settings: 'en-US', shown: 'en', saved: null },
  { stored: 'ko', settings: 'ko', shown: 'ko', saved: null },
  { stored: null, settings: undefined, shown: 'ko', saved: null },
])('stored $stored and settings $settings show $shown', async ({ stored, settings, shown, saved }) => {
  if (stored) localStorage.setItem('halvenmoor_app_locale', stored);
  const store = settingsWith(settings);
  await show(store);
  expect(i18n.locale).toBe(shown);
  expect(store.saveSettings.mock.calls).toEqual(saved ? [[{ appLocale: saved }]] : []);
});

test('a page that has lost its settings speaks the language that it was told', async () => {
  adoptLocaleOfPage('en');
  await show(settingsWith(undefined));
  expect(screen.getByText('Sermon')).toBeTruthy();
  adoptLocaleOfPage('ko');
});

test('a slow answer of the settings does not undo a newer choice', async () => {
  let answer = (_: { appLocale: unknown }) => {};
  await show({ ...settingsWith('ko'), getSettings: () => new Promise((resolve) => (answer = resolve)) });
  await act(() => i18n.setLocale('en', false));
  await act(async () => answer({ appLocale: 'ko' }));
  expect(i18n.locale).toBe('en');
});

test('unreachable settings keep the stored language', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  await show({ ...settingsWith('ko'), getSettings: () => Promise.reject(new Error('offline')) });
  expect(i18n.locale).toBe('en');
});

test.each([
  { locale: 'en', mode: 'ja', page: 'ja', kept: 'ja' },
  { locale: 'ko', mode: 'ja', page: 'ko', kept: 'ko' },
  { locale: 'en', mode: null, page: 'en', kept: 'en' },
])('in $locale a stored further language $mode leaves $kept, and the frame speaks the app’s own', async (each) => {
  vi.stubGlobal('navigator', { language: 'ar', languages: ['ar', 'ja'], userAgent: '' });
  localStorage.setItem('halvenmoor_app_locale', each.locale);
  if (each.mode) localStorage.setItem('olvex_ui_language_mode', each.mode);
  await show();
  vi.unstubAllGlobals();
  expect([document.documentElement.lang, document.body.lang, document.body.dir]).toEqual([
    each.page,
    each.locale,
    'ltr',
  ]);
  expect(localStorage.getItem('olvex_ui_language_mode')).toBe(each.kept);
});

test('a further language that is picked while the app still starts stays', async () => {
  const waiting: (() => void)[] = [];
  vi.stubGlobal('requestIdleCallback', (task: () => void) => waiting.push(task));
  localStorage.setItem('halvenmoor_app_locale', 'en');
  await show();
  writeUiLanguageMode('fr');
  for (const task of waiting) task();
  await vi.dynamicImportSettled();
  vi.unstubAllGlobals();
  expect(readUiLanguageMode()).toBe('fr');
});
