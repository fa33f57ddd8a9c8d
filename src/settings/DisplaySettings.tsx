import './DisplaySettings.css';
import { useId, useState } from 'react';
import { displaySettingsTexts } from '../i18n';
import {
  type BaptismView,
  getBaptismView,
  getTextSize,
  notify,
  pickLocaleText,
  saveAppSettings,
  setBaptismView,
  setTextSize,
  setUiTheme,
  showDarkTheme,
  useDocumentDarkTheme,
  useI18n,
  useTexts,
  useUiTheme,
} from '../platform';

interface ChoicesProps<Value> {
  title: string;
  hint?: string;
  value: Value;
  options: readonly (readonly [Value, string])[];
  onChoose(value: Value): void;
}

function Choices<Value extends string | number>({ title, hint, value, options, onChoose }: ChoicesProps<Value>) {
  const name = useId();
  return (
    <div className="kv-settings-block" role="radiogroup" aria-labelledby={`${name}-title`}>
      <h2 className="kv-settings-block__title" id={`${name}-title`}>
        {title}
      </h2>
      {hint && <p className="hvi-hint">{hint}</p>}
      <div className="hv-display-settings__choices">
        {options.map(([option, label]) => (
          <label key={option} className="hvi-check">
            <input type="radio" name={name} checked={option === value} onChange={() => onChoose(option)} />
            {label}
          </label>
        ))}
      </div>
    </div>
  );
}

/** How the app looks and speaks. Every choice applies at once. */
export default function DisplaySettings() {
  const t = useTexts(displaySettingsTexts);
  const { locale, setLocale } = useI18n();
  const theme = useUiTheme();
  const dark = useDocumentDarkTheme();
  const [textSize, showTextSize] = useState(getTextSize);
  const [baptism, showBaptism] = useState(getBaptismView);

  const chooseBaptism = (view: BaptismView) => {
    try {
      // The settings record wins over the older key when the word is read.
      saveAppSettings({ baptismTerm: view === 'credo' ? '침례' : '세례' });
      setBaptismView(view);
      showBaptism(view);
    } catch {
      notify({ type: 'error', message: pickLocaleText('저장하지 못했습니다.', 'This could not be saved.') });
    }
  };

  return (
    <div className="hv-display-settings" data-baptism-preserve="true">
      <header>
        <h1 className="hv-kicker">{t.title}</h1>
        <p className="hv-muted">{t.guide}</p>
      </header>
      <Choices
        {...t.language}
        value={locale}
        options={[
          ['ko', '한국어'],
          ['en', 'English'],
        ]}
        onChoose={setLocale}
      />
      <Choices
        title={t.textSize.title}
        value={textSize}
        options={[
          [90, t.textSize.small],
          [100, t.textSize.normal],
          [110, t.textSize.large],
          [125, t.textSize.largest],
        ]}
        onChoose={(size) => {
          setTextSize(size);
          showTextSize(size);
        }}
      />
      <Choices
        title={t.brightness.title}
        value={dark ? 'dark' : 'light'}
        options={[
          ['light', t.brightness.light],
          ['dark', t.brightness.dark],
        ]}
        onChoose={(chosen) => {
          showDarkTheme(chosen === 'dark');
          saveAppSettings({ theme: chosen });
        }}
      />
      <Choices
        title={t.layout.title}
        hint={t.layout.hint}
        value={theme === 'quiet' ? 'quiet' : 'tiles'}
        options={[
          ['quiet', t.layout.quiet],
          ['tiles', t.layout.tiles],
        ]}
        onChoose={(layout) => setUiTheme(layout === 'quiet' ? 'quiet' : 'olvex')}
      />
      {theme !== 'quiet' && (
        <Choices
          title={t.style.title}
          hint={t.style.hint}
          value={theme}
          options={[
            ['olvex', t.style.olvex],
            ['mockup', t.style.mockup],
          ]}
          onChoose={setUiTheme}
        />
      )}
      <Choices
        title={t.baptism.title}
        hint={t.baptism.hint}
        value={baptism}
        options={[
          ['paedo', t.baptism.paedo],
          ['credo', t.baptism.credo],
        ]}
        onChoose={chooseBaptism}
      />
    </div>
  );
}
