/*
 * Guides the user in French through getting system voices for narration: what was detected, what
 * is still needed, and where to install it on each platform. The texts follow that order of use,
 * with detection results first and platform-specific help after them. Detecting voices and opening
 * system settings happen elsewhere; this object just provides the wording, with counts and
 * language names left as placeholders.
 */
import type { Namespace } from '../catalog';

/**
 * With count 2 and total 4, partial_detected ends in "(2/4)"; all_detected is meant for the case
 * where both numbers agree. The language value appears after "les voix", after "la voix" and after
 * a colon, so one value has to read acceptably in all three positions. Korean, English, Hebrew and
 * Greek are spelled out in both wizard_subtitle and windows_no_passage_lang, so supporting another
 * language means editing both. The button name "Actualiser les voix" is quoted in panel_intro and
 * linux_refresh and must match refresh_voices.
 */
export const tts_voice_install = {
  wizard_title: "Assistant d'installation de voix TTS",
  wizard_subtitle:
    "Les voix de narration en coréen, anglais, hébreu et grec doivent être installées sous Windows/macOS ou Chrome. Installez d'abord votre langue.",
  open_wizard: "Ouvrir l'assistant d'installation de voix",
  panel_title: 'Installation de voix TTS · détection',
  panel_intro:
    'Pour les langues manquantes, utilisez les liens Exécuter l’assistant d’installation ou les paramètres du système d’exploitation, puis appuyez sur Actualiser les voix.',
  all_detected: 'Toutes les voix de langue détectées ({{count}}/{{total}})',
  partial_detected: 'Certaines voix non encore détectées ({{count}}/{{total}})',
  all_detected_short: 'Voix TTS détectées pour toutes les langues enregistrées.',
  some_missing: 'Certaines voix de langue ne sont pas encore détectées. Installez-les ci-dessous.',
  refresh_voices: 'Actualiser les voix',
  primary_missing_title: "La voix de votre langue n'est pas encore installée",
  primary_missing_body:
    "Installez les voix {{language}} dans les paramètres de votre système d'exploitation pour entendre la narration des passages et du contenu dans votre langue.",
  your_language: "Votre langue (installer d'abord)",
  os_note:
    "Halvenmoor ne peut pas inclure les voix TTS du système d'exploitation (licences Microsoft/Apple). Téléchargez-les gratuitement à partir des paramètres du système d'exploitation.",
  linux_title: 'Linux et autres plateformes',
  linux_body:
    "Chrome ou Edge utilisent l'API Web Speech. Installez les moteurs vocaux du système et les modules linguistiques du navigateur, puis actualisez les voix.",
  linux_chrome: 'Chrome\u00a0: Paramètres → Accessibilité → Synthèse vocale, ou chrome://settings/languages',
  linux_refresh:
    'Après avoir installé les voix, appuyez plusieurs fois sur Actualiser les voix ici pour mettre à jour la liste.',
  open_tts_settings: 'Ouvrir les paramètres TTS des passages',
  done: 'Fait',
  windows_detected: "Langue d'affichage de Windows\u00a0: {{language}} (détecté automatiquement)",
  windows_install_hint:
    'Windows est défini sur cette langue. Utilisez le bouton ci-dessous pour télécharger les voix {{language}} TTS.',
  windows_install_cta: 'Téléchargez la voix {{language}}',
  windows_opening_settings: 'Ouverture des paramètres Windows…',
  windows_voice_ready: 'Voix TTS détectée\u00a0: {{language}}.',
  windows_no_passage_lang:
    "La langue d'affichage de Windows n'est ni le coréen, ni l'anglais, ni l'hébreu, ni le grec. Installez la voix pour la langue biblique que vous lisez ci-dessous.",
} satisfies Namespace<'tts_voice_install'>;
