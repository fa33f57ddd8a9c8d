import { Check, Moon, Sun } from 'lucide-react';
import { useState } from 'react';
import { useStore } from 'zustand';
import { settingsTexts } from '../../i18n';
import {
  chooseQuietLayout,
  getTextSize,
  isFurtherLanguage,
  notify,
  preloadFurtherCatalogs,
  setTextSize,
  setUiLanguageMode,
  setUiTheme,
  UI_LANGUAGES,
  type UiLang,
  useCatalogTranslation,
  useI18n,
  useTexts,
  useUiTheme,
} from '../../platform';
import { OptionRow, SectionHead, Switch, Toggle } from '../../platform/ui';
import { chooseDarkTheme, readGreetingMix, writeGreetingMix } from '../../shell';
import { Companions } from '../../shell/ui';
import type { SettingsSaver } from './settingsSaver';

const FURTHER_LANGUAGES = UI_LANGUAGES.filter(({ code }) => isFurtherLanguage(code));

const Swatch = ({ color }: { color: string }) => <span className="hv-swatch" style={{ '--c': `var(--hv-${color})` }} />;

/** How the app looks and speaks. Every choice applies at once. */
export function DisplaySettings({ saver }: { saver: SettingsSaver }) {
  const t = useTexts(settingsTexts).display;
  const { setLocale } = useI18n();
  const { language } = useCatalogTranslation();
  const { appLocale, baptismTerm, theme } = useStore(saver.store, ({ values }) => values);
  const uiTheme = useUiTheme();
  const [textSize, showTextSize] = useState(getTextSize);
  const [greetsWithVerse, showGreeting] = useState(readGreetingMix);
  const isDark = theme === 'dark';
  const termIcon = (term: string) => term === baptismTerm && <Check size={13} aria-hidden />;

  async function chooseLanguage(code: UiLang) {
    const locale = code === 'ko' ? 'ko' : 'en';
    try {
      if (isFurtherLanguage(code)) await setUiLanguageMode(code);
    } catch {
      return notify({ type: 'error', message: t.languageFailed });
    }
    saver.change({ appLocale: locale });
    void setLocale(locale);
    if (!isFurtherLanguage(code)) await setUiLanguageMode(code);
  }

  return (
    <>
      <SectionHead id="hvi-set-display" title={t.title} guide={t.guide} />
      <OptionRow name={t.language} hint={t.languageHint}>
        <Switch
          label={t.language}
          value={appLocale}
          options={[
            { value: 'ko', label: t.languageKo },
            { value: 'en', label: t.languageEn },
          ]}
          onChange={chooseLanguage}
        />
      </OptionRow>
      <OptionRow name={t.furtherLanguage} hint={t.furtherLanguageHint}>
        <select
          className="hvi-input"
          aria-label={t.furtherLanguage}
          value={isFurtherLanguage(language) ? language : 'en'}
          onFocus={preloadFurtherCatalogs}
          onChange={(event) => chooseLanguage(event.target.value as UiLang)}
        >
          <option value="en">{t.noFurtherLanguage}</option>
          {FURTHER_LANGUAGES.map(({ code, nativeLabel }) => (
            <option key={code} value={code} lang={code}>
              {nativeLabel}
            </option>
          ))}
        </select>
      </OptionRow>
      <OptionRow name={t.baptism} hint={t.baptismHint}>
        <Switch
          label={t.baptism}
          value={baptismTerm}
          options={[
            { value: '세례', label: t.seere, icon: termIcon('세례') },
            { value: '침례', label: t.chimrye, icon: termIcon('침례') },
          ]}
          onChange={(term) => saver.change({ baptismTerm: term })}
        />
      </OptionRow>
      <OptionRow name={t.layout} hint={t.layoutHint}>
        <Switch
          label={t.layout}
          value={uiTheme === 'quiet'}
          options={[
            { value: true, label: t.quiet },
            { value: false, label: t.tiles },
          ]}
          onChange={chooseQuietLayout}
        />
      </OptionRow>
      {uiTheme !== 'quiet' && (
        <OptionRow name={t.style} hint={t.styleHint}>
          <Switch
            label={t.style}
            value={uiTheme}
            options={[
              { value: 'olvex', label: t.olvex, icon: <Swatch color="indigo" /> },
              { value: 'mockup', label: t.mockup, icon: <Swatch color="ok" /> },
            ]}
            onChange={setUiTheme}
          />
        </OptionRow>
      )}
      <OptionRow name={t.textSize}>
        <Switch
          label={t.textSize}
          value={textSize}
          options={[
            { value: 90, label: t.textSizes.small },
            { value: 100, label: t.textSizes.normal },
            { value: 110, label: t.textSizes.large },
            { value: 125, label: t.textSizes.largest },
          ]}
          onChange={(size) => {
            setTextSize(size);
            showTextSize(size);
          }}
        />
      </OptionRow>
      <OptionRow name={t.greeting} state={greetsWithVerse ? t.greetingMixed : t.greetingSimple}>
        <Toggle
          label={t.greeting}
          on={greetsWithVerse}
          onChange={(on) => {
            writeGreetingMix(on);
            showGreeting(on);
          }}
        />
      </OptionRow>
      <OptionRow
        name={t.theme}
        state={
          <>
            {isDark ? <Moon size={14} aria-hidden /> : <Sun size={14} aria-hidden />}
            {isDark ? t.dark : t.light}
          </>
        }
      >
        <Toggle label={t.dark} title={t.themeTooltip} on={isDark} onChange={chooseDarkTheme} />
      </OptionRow>
      <Companions place="settings" />
    </>
  );
}
