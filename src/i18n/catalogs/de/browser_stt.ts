/*
 * Supplies the German texts for speech input through the browser's Web Speech API, from support
 * and browser advice to microphone errors and the input level test. The export is a flat object of
 * strings with no logic, so callers decide which text fits a state and read it by key. The
 * satisfies check compares the object with the shape for the name 'browser_stt' at compile time,
 * while the constant keeps its own inferred type. Because the import is type-only, it is erased
 * from the JavaScript and the module loads nothing at run time.
 */
import type { Namespace } from '../catalog';

/**
 * Names in double braces, such as {{lang}} or {{browser}}, are slots for the caller's values and
 * must not be translated. The percent sign belongs to mic_sensitivity_value, so a value of 60
 * gives "Empfindlichkeit 60 %". Keys ending in _mac repeat an error with the macOS settings path;
 * when the advice changes, edit both variants. The test hints mention a green level and a red
 * threshold, which ties them to the colours of the meter. tip_save_library quotes button labels
 * and the tab name from tabs.voice_doc, so renaming those means editing this text too.
 */
export const browser_stt = {
  section_title: 'Spracheingabe (Web Speech)',
  summary_ready: 'Web Speech · {{lang}} · Mikrofoneingabe bereit',
  summary_unsupported: 'Die Web Speech-Spracheingabe wird in diesem Browser nicht unterstützt.',
  description:
    'Wandelt Sprache vom Mikrofon mit der Web Speech API des Browsers in Text um. Google Chrome wird empfohlen.',
  language_label: 'Erkennungssprache',
  language_hint: 'Gilt für die Mikrofoneingabe in Suchfeldern und im Sprachdokument.',
  optimal_browser:
    'Dieser Browser eignet sich am besten für die Spracheingabe. Erlauben Sie den Mikrofonzugriff, um zu beginnen.',
  suboptimal_browser:
    'Die Spracheingabe funktioniert in Google Chrome am zuverlässigsten. (Edge wird ebenfalls unterstützt.)',
  unsupported_browser: 'Die Web Speech-Erkennung ist nicht verfügbar. Bitte verwenden Sie Google Chrome.',
  speech_network:
    'Der Spracherkennungsdienst war nicht erreichbar. Prüfen Sie Ihre Internetverbindung und versuchen Sie es erneut. (Web Speech verwendet einen Online-Sprachserver.)',
  speech_electron_shell:
    'Die Spracheingabe wird in dieser Programmdatei (einer älteren Desktop-Version) nicht unterstützt. Installieren Sie die neueste halvenmoor-web-standalone.exe (Chrome Launcher) neu.',
  speech_start_failed:
    'Die Mikrofonerkennung konnte nicht gestartet werden. Bitte versuchen Sie es gleich noch einmal.',
  browser_chrome: 'Google Chrome – optimiert für Web Speech-Eingabe und TTS.',
  browser_edge: 'Microsoft Edge – optimiert für Web Speech-Eingabe und TTS.',
  browser_safari: 'Safari – Sprachfunktionen sind eventuell eingeschränkt. Chrome wird empfohlen.',
  browser_firefox: 'Firefox – die Web Speech-Erkennung ist eventuell nicht verfügbar.',
  browser_other: 'Aktueller Browser – Google Chrome wird empfohlen.',
  tip_mic_permission: 'Für die Spracheingabe muss die Verwendung des Mikrofons erlaubt sein.',
  tip_mac_mic:
    'macOS: Erlauben Sie Google Chrome oder Microsoft Edge unter Systemeinstellungen → Datenschutz & Sicherheit → Mikrofon.',
  mac_mic_privacy: 'Mikrofoneinstellungen von macOS ({{browser}})',
  mac_sound_input: 'macOS Ton · Eingabe',
  mac_spoken_content: 'Gesprochene Inhalte (TTS-Stimmen)',
  mac_settings_failed:
    'Die macOS-Einstellungen konnten nicht geöffnet werden. Öffnen Sie die Systemeinstellungen von Hand.',
  tip_chrome_edge: 'Natural-/Neural-Stimmen klingen in Google Chrome am besten.',
  tip_save_library:
    'Verwenden Sie [Speichern] oder [Verlauf] auf der Registerkarte „Sprachdokument“, um Dokumente zu verwalten.',
  lang_ko: 'Koreanisch',
  lang_en: 'Englisch',
  microphone_denied:
    'Der Mikrofonzugriff wurde verweigert. Erlauben Sie Chrome oder Edge in den Systemeinstellungen und versuchen Sie es erneut.',
  microphone_denied_mac:
    'Der Mikrofonzugriff wurde verweigert. Erlauben Sie Chrome oder Edge unter Systemeinstellungen → Datenschutz & Sicherheit → Mikrofon und versuchen Sie es erneut.',
  microphone_not_found:
    'Es wurde kein Mikrofon gefunden. Prüfen Sie Ihr Eingabegerät in den Toneinstellungen des Systems.',
  microphone_not_found_mac:
    'Es wurde kein Mikrofon gefunden. Prüfen Sie Ihr Eingabegerät unter Systemeinstellungen → Ton → Eingabe.',
  microphone_busy:
    'Das Mikrofon ist nicht verfügbar. Möglicherweise verwendet es eine andere App, oder das Gerät ist nicht angeschlossen.',
  microphone_unavailable:
    'Die Mikrofon-API ist in dieser Umgebung nicht verfügbar. Verwenden Sie Chrome oder Edge, um Halvenmoor auszuführen.',
  mic_test_label: 'Test der Mikrofoneingabe',
  mic_test_hint:
    'Sprechen Sie und achten Sie darauf, dass der grüne Pegel die rote Schwelle überschreitet. Mit dem Empfindlichkeitsregler wird auch leisere Sprache erfasst.',
  mic_test_start: 'Mikrofon testen',
  mic_test_stop: 'Test beenden',
  mic_level_label: 'Eingangspegel',
  mic_level_ok: 'Ausreichend für die Erkennung',
  mic_level_low: 'Zu leise – erhöhen Sie die Empfindlichkeit oder sprechen Sie näher am Mikrofon',
  mic_sensitivity_label: 'Mikrofonempfindlichkeit',
  mic_sensitivity_hint:
    'Höhere Werte erfassen auch leisere Sprache. Prüfen Sie mit dem Mikrofontest, ob der grüne Pegel die rote Schwelle überschreitet.',
  mic_sensitivity_low: 'Niedrig',
  mic_sensitivity_high: 'Hoch',
  mic_sensitivity_value: 'Empfindlichkeit {{value}} %',
  mic_too_quiet: 'Die Eingabe ist zu leise. Erhöhen Sie die Empfindlichkeit oder sprechen Sie näher am Mikrofon.',
} satisfies Namespace<'browser_stt'>;
