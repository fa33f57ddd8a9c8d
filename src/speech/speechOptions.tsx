import { useSyncExternalStore } from 'react';
import { speechSettingsTexts } from '../i18n';
import { notify, onAppEvent, pickTexts, textChoices, useTexts } from '../platform';
import { OptionRow, Switch } from '../platform/ui';
import { saveSpeechSpeed, speechSpeed } from './passageTtsSettings';

export const onSpeechSettings = (listener: () => void) => onAppEvent('passage-tts-settings-changed', listener);

/** Tells when the browser refused to keep a choice. */
export function tellIfLost(isKept: boolean): void {
  if (!isKept) notify({ type: 'error', message: pickTexts(speechSettingsTexts).notKept });
}

export function SpeedOption() {
  const t = useTexts(speechSettingsTexts);
  return (
    <OptionRow name={t.speed}>
      <Switch
        label={t.speed}
        value={useSyncExternalStore(onSpeechSettings, speechSpeed)}
        options={textChoices(t.speeds)}
        onChange={(speed) => tellIfLost(saveSpeechSpeed(speed))}
      />
    </OptionRow>
  );
}
