import { bibleSpacingTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import type { VersionEditSettings } from '../../../scripture';
import { type BibleVersionEditSettings, defaultVersionSettings } from '../bibleEditRecord';

const PURPOSES = ['reader', 'sermon', 'ppt', 'tts'] as const;

interface VersionSettingsProps {
  versionCode: string;
  stored: BibleVersionEditSettings | null;
  onChange(changed: Partial<VersionEditSettings>): void;
}

/** Whether and where the edits of a Bible are shown. */
export function VersionSettings({ versionCode, stored, onChange }: VersionSettingsProps) {
  const texts = useTexts(bibleSpacingTexts).settings;
  const settings = stored ?? defaultVersionSettings(versionCode);
  const { useIn } = settings;
  const check = (label: string, checked: boolean, changed: Partial<VersionEditSettings>) => (
    <label key={label} className="hvi-check">
      <input type="checkbox" checked={checked} onChange={() => onChange(changed)} />
      {label}
    </label>
  );
  return (
    <div className="hv-spacing__group">
      {check(texts.enabled, settings.enabled, { enabled: !settings.enabled })}
      <fieldset className="hv-spacing__row">
        <legend className="hvi-label">{texts.useIn}</legend>
        {PURPOSES.map((purpose) => check(texts[purpose], useIn[purpose], { useIn: { [purpose]: !useIn[purpose] } }))}
      </fieldset>
      {check(texts.markInOutput, settings.markInOutput, { markInOutput: !settings.markInOutput })}
      {check(texts.markUserModified, settings.markUserModified !== false, {
        markUserModified: settings.markUserModified === false,
      })}
    </div>
  );
}
