import { Volume2 } from 'lucide-react';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { speechSettingsTexts } from '../i18n';
import { fillTextPlaceholders, notify, textChoices, UI_LANGUAGES, useTexts } from '../platform';
import { Button, OptionFold, OptionRow, Switch, Toggle } from '../platform/ui';
import type { SpeechLanguageSlot } from '../scripture';
import {
  DICTATION_AUTO_LOCALE,
  normalizeLanguageTag,
  readVoiceInputSettings,
  resolveRecognitionLanguage,
  saveRecognitionLanguage,
  saveVoiceInputSettings,
} from './dictation/dictationSettings';
import { speakPassageTtsSnippet } from './PassageTtsService';
import {
  savePassageTtsSettings,
  saveSpeechRests,
  speechRests,
  speechSpeed,
  voiceKeyForLanguage,
} from './passageTtsSettings';
import { howToAddVoice } from './speechErrors';
import { onSpeechSettings, SpeedOption, tellIfLost } from './speechOptions';
import { listVoiceCandidates, resolveReadingVoice, type SpeechVoiceEntry } from './voices';

/** The beginning of the Bible, or of the Gospel of John. */
const SAMPLES: Record<SpeechLanguageSlot, string> = {
  ko: '태초에 하나님이 천지를 창조하시니라',
  en: 'In the beginning God created the heaven and the earth.',
  he: 'בְּרֵאשִׁית בָּרָא אֱלֹהִים אֵת הַשָּׁמַיִם וְאֵת הָאָרֶץ',
  gr: 'Ἐν ἀρχῇ ἦν ὁ λόγος',
};

async function hear(lang: SpeechLanguageSlot): Promise<void> {
  const said = await speakPassageTtsSnippet(SAMPLES[lang], lang);
  if (!said.ok && said.message) notify({ type: 'error', message: said.message });
}

function VoiceOption({ lang }: { lang: SpeechLanguageSlot }) {
  const t = useTexts(speechSettingsTexts);
  /** Null until the browser knows its voices, which takes a moment. */
  const [voices, setVoices] = useState<readonly SpeechVoiceEntry[] | null>(null);
  const [isSilent, setSilent] = useState(false);
  const key = useSyncExternalStore(onSpeechSettings, () => voiceKeyForLanguage(lang));
  useEffect(() => {
    let isGone = false;
    Promise.all([listVoiceCandidates(lang), resolveReadingVoice(lang)]).then(([found, best]) => {
      if (isGone) return;
      setVoices(found);
      setSilent(!best);
    });
    return () => {
      isGone = true;
    };
  }, [lang]);

  const name = t.voices[lang];
  if (isSilent) return <OptionRow name={name} hint={howToAddVoice()} state={t.noVoice} />;
  const best = voices?.[0]?.name;
  return (
    <OptionRow name={name}>
      <Button
        variant="ghost"
        icon
        aria-label={fillTextPlaceholders(t.listen, { voice: name })}
        title={fillTextPlaceholders(t.listen, { voice: name })}
        onClick={() => hear(lang)}
      >
        <Volume2 size={16} aria-hidden />
      </Button>
      <select
        className="hvi-input"
        aria-label={name}
        value={voices?.some((voice) => voice.key === key) ? key : ''}
        onChange={({ target }) => tellIfLost(savePassageTtsSettings({ [`${lang}VoiceKey`]: target.value }))}
      >
        <option value="">{best ? `${t.automatic} (${best})` : t.automatic}</option>
        {voices?.map((voice) => (
          <option key={voice.key} value={voice.key}>
            {voice.name}
          </option>
        ))}
      </select>
    </OptionRow>
  );
}

/** The languages that the app speaks; the recogniser of the browser knows them all. */
const DICTATION_LANGUAGES = UI_LANGUAGES.map(({ code, nativeLabel }) => ({
  tag: normalizeLanguageTag(code),
  name: nativeLabel,
}));
/** From here on nothing soft is taken for noise. */
const SOFT = 90;
const USUAL = 65;

function DictationOptions() {
  const t = useTexts(speechSettingsTexts);
  const [tag, showTag] = useState(resolveRecognitionLanguage);
  const [hearsSoft, showSoft] = useState(() => readVoiceInputSettings().micSensitivity >= 80);
  const isListed = tag === DICTATION_AUTO_LOCALE || DICTATION_LANGUAGES.some((language) => language.tag === tag);
  return (
    <>
      <OptionRow name={t.dictation} hint={t.dictationHint}>
        <select
          className="hvi-input"
          aria-label={t.dictation}
          value={tag}
          onChange={({ target }) => {
            tellIfLost(saveRecognitionLanguage(target.value));
            showTag(resolveRecognitionLanguage());
          }}
        >
          <option value={DICTATION_AUTO_LOCALE}>{t.automatic}</option>
          {!isListed && <option value={tag}>{tag}</option>}
          {DICTATION_LANGUAGES.map((language) => (
            <option key={language.tag} value={language.tag}>
              {language.name}
            </option>
          ))}
        </select>
      </OptionRow>
      <OptionRow name={t.softVoice} hint={t.softVoiceHint}>
        <Toggle
          label={t.softVoice}
          on={hearsSoft}
          onChange={(on) => {
            tellIfLost(saveVoiceInputSettings({ micSensitivity: on ? SOFT : USUAL }));
            showSoft(on);
          }}
        />
      </OptionRow>
    </>
  );
}

/** A fold of the settings: how texts are read aloud, and how the microphone listens. Every choice applies at once. */
export default function SpeechSettings() {
  const t = useTexts(speechSettingsTexts);
  const speed = useSyncExternalStore(onSpeechSettings, speechSpeed);
  const rests = useSyncExternalStore(onSpeechSettings, speechRests);
  return (
    <OptionFold name={t.title} state={`${t.speed}: ${t.speeds[speed]}`}>
      <SpeedOption />
      <OptionRow name={t.rests} hint={t.restsHint}>
        <Switch
          label={t.rests}
          value={rests}
          options={textChoices(t.restLengths)}
          onChange={(length) => tellIfLost(saveSpeechRests(length))}
        />
      </OptionRow>
      {(['ko', 'en', 'he', 'gr'] as const).map((lang) => (
        <VoiceOption key={lang} lang={lang} />
      ))}
      <DictationOptions />
    </OptionFold>
  );
}
