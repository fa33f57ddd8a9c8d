import { Check, Moon, Sun } from 'lucide-react';
import { useState } from 'react';
import { useStore } from 'zustand';
import { settingsTexts } from '../../i18n';
import { getTextSize, setTextSize, setUiTheme, useI18n, useTexts, useUiTheme } from '../../platform';
import { OptionRow, SectionHead, Switch, Toggle } from '../../platform/ui';
import { chooseDarkTheme, readGreetingMix, writeGreetingMix } from '../../shell';
import type { SettingsSaver } from './settingsSaver';

const Swatch = ({ color }: { color: string }) => <span className="hv-swatch" style={{ '--c': `var(--hv-${color})` }} />;

/** How the app looks and speaks. Every choice applies at once. */
export function DisplaySettings({ saver }: { saver: SettingsSaver }) {
  const t = useTexts(settingsTexts).display;
  const { setLocale } = useI18n();
  const { appLocale, baptismTerm, theme } = useStore(saver.store, ({ values }) => values);
  const uiTheme = useUiTheme();
  const [textSize, showTextSize] = useState(getTextSize);
  const [greetsWithVerse, showGreeting] = useState(readGreetingMix);
  const isDark = theme === 'dark';
  const termIcon = (term: string) => term === baptismTerm && <Check size={13} aria-hidden />;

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
          onChange={(locale) => {
            saver.change({ appLocale: locale });
            void setLocale(locale);
          }}
        />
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
          onChange={(isQuiet) => setUiTheme(isQuiet ? 'quiet' : uiTheme === 'mockup' ? 'mockup' : 'olvex')}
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
    </>
  );
}
