import { useSyncExternalStore } from 'react';
import { speechSettingsTexts } from '../i18n';
import { notify, onAppEvent, pickTexts, useTexts } from '../platform';
import { OptionRow, Switch } from '../platform/ui';
import { saveSpeechSpeed, speechSpeed } from './passageTtsSettings';

export const onSpeechSettings = (listener: () => void) => onAppEvent('passage-tts-settings-changed', listener);

/** Tells when the browser refused to keep a choice. */
export function tellIfLost(isKept: boolean): void {
  if (!isKept) notify({ type: 'error', message: pickTexts(speechSettingsTexts).notKept });
}

/** The choices of a text table, in its order. */
export const choicesOf = <Value extends string>(labels: Readonly<Record<Value, string>>) =>
  (Object.keys(labels) as Value[]).map((value) => ({ value, label: labels[value] }));

export function SpeedOption() {
  const t = useTexts(speechSettingsTexts);
  return (
    <OptionRow name={t.speed}>
      <Switch
        label={t.speed}
        value={useSyncExternalStore(onSpeechSettings, speechSpeed)}
        options={choicesOf(t.speeds)}
        onChange={(speed) => tellIfLost(saveSpeechSpeed(speed))}
      />
    </OptionRow>
  );
}
