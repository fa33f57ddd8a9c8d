/*
 * Supplies the German texts that lead a user from missing read-aloud voices to installed ones.
 * They follow the course of the task: report how many languages have a voice, name the user's own
 * language first, open the system settings, then refresh the list and confirm. Windows and macOS
 * have parallel sets of keys, and Linux has general instructions instead. The strings are
 * constant; the caller chooses the set for the platform and fills the slots.
 */
import type { Namespace } from '../catalog';

/**
 * count and total fill the same bracket in both summaries: 4 of 4 suits all_detected and reads
 * "(4/4)", while 3 of 4 suits partial_detected and reads "(3/4)". {{language}} follows "für"
 * without an article, so it takes a bare German language name, as in "Stimme für Koreanisch
 * herunterladen". The windows_ and mac_ keys mirror each other, but their wording differs where
 * the settings do. Several sentences quote the button „Stimmen aktualisieren“, so renaming
 * refresh_voices means editing those too.
 */
export const tts_voice_install = {
  wizard_title: 'Installationsassistent für TTS-Stimmen',
  wizard_subtitle:
    'Koreanische, englische, hebräische und griechische Vorlesestimmen müssen in Windows/macOS oder Chrome installiert sein. Installieren Sie zuerst Ihre Sprache.',
  open_wizard: 'Assistenten zur Stimminstallation öffnen',
  panel_title: 'Installation · Erkennung von TTS-Stimmen',
  panel_intro:
    'Für fehlende Sprachen verwenden Sie die Links „Installationsassistent ausführen“ oder „Betriebssystemeinstellungen“ und tippen Sie dann auf „Stimmen aktualisieren“.',
  all_detected: 'Stimmen für alle Sprachen erkannt ({{count}}/{{total}})',
  partial_detected: 'Einige Stimmen noch nicht erkannt ({{count}}/{{total}})',
  all_detected_short: 'Für alle Vorlesesprachen wurden TTS-Stimmen erkannt.',
  some_missing: 'Die Stimmen einiger Sprachen wurden noch nicht erkannt. Installieren Sie sie unten.',
  refresh_voices: 'Stimmen aktualisieren',
  primary_missing_title: 'Die Stimme für Ihre Sprache ist noch nicht installiert',
  primary_missing_body:
    'Installieren Sie in den Einstellungen Ihres Betriebssystems eine Stimme für {{language}}, um Passagen und andere Texte in Ihrer Sprache zu hören.',
  your_language: 'Ihre Sprache (zuerst installieren)',
  os_note:
    'Halvenmoor kann keine OS TTS-Stimmen bündeln (Microsoft/Apple-Lizenzen). Laden Sie sie kostenlos über die Betriebssystemeinstellungen herunter.',
  linux_title: 'Linux und andere Plattformen',
  linux_body:
    'Chrome und Edge verwenden die Web Speech API. Installieren Sie die Sprach-Engines des Systems und die Sprachpakete des Browsers und aktualisieren Sie dann die Stimmen.',
  linux_chrome: 'Chrome: Einstellungen → Bedienungshilfen → Text-in-Sprache oder chrome://settings/languages',
  linux_refresh:
    'Tippen Sie hier nach der Installation der Stimmen einige Male auf „Stimmen aktualisieren“, um die Liste zu erneuern.',
  open_tts_settings: 'Einstellungen für Passagen-TTS öffnen',
  done: 'Fertig',
  windows_detected: 'Anzeigesprache von Windows: {{language}} (automatisch erkannt)',
  windows_install_hint:
    'Windows ist auf diese Sprache eingestellt. Laden Sie mit der Schaltfläche unten TTS-Stimmen für {{language}} herunter.',
  windows_install_cta: 'Stimme für {{language}} herunterladen',
  windows_opening_settings: 'Windows-Einstellungen werden geöffnet…',
  windows_voice_ready: 'TTS-Stimme für {{language}} erkannt.',
  windows_no_passage_lang:
    'Ihre Windows-Anzeigesprache ist weder Koreanisch noch Englisch, Hebräisch oder Griechisch. Installieren Sie unten die Stimme für die Sprache, in der Sie die Bibel lesen.',
  mac_detected: 'Anzeigesprache von macOS: {{language}} (erkannt)',
  mac_install_hint:
    'macOS ist auf diese Sprache eingestellt. Installieren Sie mit der Schaltfläche unten TTS-Stimmen für {{language}} (Gesprochene Inhalte).',
  mac_install_cta: 'Einstellungen zur Stimminstallation für {{language}} öffnen',
  mac_opening_settings: 'macOS-Einstellungen werden geöffnet…',
  mac_voice_ready: 'TTS-Stimmen für {{language}} erkannt.',
  mac_no_passage_lang:
    'Ihre macOS-Anzeigesprache kann von den Vorlesesprachen der Bibel abweichen. Installieren Sie unten die Stimmen, die Sie brauchen.',
} satisfies Namespace<'tts_voice_install'>;
