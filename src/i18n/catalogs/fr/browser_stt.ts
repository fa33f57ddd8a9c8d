/*
 * Holds the French wording for voice input through the browser's Web Speech API, from language
 * choice and browser advice to microphone failures and an input level test. Everything sits in one
 * flat object, where key prefixes group the texts by topic. No logic picks between them here: the
 * caller chooses a key for the state it has detected and fills in the double-brace names. The
 * satisfies check ties the keys to the namespace type at compile time.
 */
import type { Namespace } from '../catalog';

export const browser_stt = {
  section_title: 'Saisie vocale (Web Speech)',
  summary_ready: 'Web Speech · {{lang}} · entrée micro prête',
  summary_unsupported: "La saisie vocale Web Speech n'est pas prise en charge dans ce navigateur.",
  description:
    "Convertit la parole du microphone en texte avec l'API Web Speech du navigateur. Google Chrome est recommandé.",
  language_label: 'Langue de reconnaissance',
  language_hint: "S'applique à la saisie du micro dans les champs de recherche et au document vocal.",
  optimal_browser: 'Environnement de navigateur optimal. Autorisez l’accès au microphone pour démarrer.',
  suboptimal_browser: 'Fonctionne de manière plus fiable dans Google Chrome. (Edge est également pris en charge.)',
  unsupported_browser: "La reconnaissance vocale Web n'est pas disponible. Veuillez utiliser Google Chrome.",
  speech_network:
    'Impossible de joindre le service de reconnaissance vocale. Vérifiez votre connexion Internet et réessayez. (Web Speech utilise un serveur vocal en ligne.)',
  speech_electron_shell:
    "La saisie vocale n'est pas prise en charge dans cet exécutable (une ancienne version de bureau). Réinstallez la dernière version de halvenmoor-web-standalone.exe (lanceur Chrome).",
  speech_start_failed: 'Impossible de démarrer la reconnaissance du microphone. Veuillez réessayer dans un instant.',
  browser_chrome: 'Google Chrome — optimisé pour la saisie Web Speech et TTS.',
  browser_edge: 'Microsoft Edge – optimisé pour la saisie Web Speech et TTS.',
  browser_safari: 'Safari\u00a0: les fonctionnalités vocales peuvent être limitées. Chrome recommandé.',
  browser_firefox: 'Firefox — La reconnaissance vocale Web peut ne pas être disponible.',
  browser_other: 'Navigateur actuel : Google Chrome recommandé.',
  tip_mic_permission: "L'autorisation du microphone est requise pour la saisie vocale.",
  tip_chrome_edge: 'Le TTS naturel/neural sonne mieux dans Google Chrome.',
  tip_save_library: "Utilisez [Enregistrer] ou [Historique] sur l'onglet Document vocal pour gérer les documents.",
  lang_ko: 'coréen',
  lang_en: 'Anglais',
  microphone_denied:
    "L'accès au microphone a été refusé. Autorisez Chrome ou Edge sous Paramètres Windows → Confidentialité → Microphone, puis réessayez.",
  microphone_not_found:
    "Aucun microphone n'a été trouvé. Vérifiez votre périphérique d'entrée sous Paramètres Windows → Système → Son.",
  microphone_busy:
    "Le micro n'est pas disponible. Une autre application l'utilise peut-être ou l'appareil est peut-être déconnecté.",
  microphone_unavailable:
    "L'API du microphone n'est pas disponible dans cet environnement. Utilisez Chrome ou Edge pour exécuter Halvenmoor.",
  mic_test_label: "Test d'entrée du microphone",
  mic_test_hint:
    'Parlez et confirmez que le niveau vert dépasse la ligne de seuil rouge. Utilisez le curseur de sensibilité pour capter une voix plus faible.',
  mic_test_start: 'Tester le micro',
  mic_test_stop: "Arrêter l'essai",
  mic_level_label: "Niveau d'entrée",
  mic_level_ok: 'OK pour la reconnaissance',
  mic_level_low: 'Trop silencieux\u00a0: augmentez la sensibilité ou parlez plus près du micro',
  mic_sensitivity_label: 'Sensibilité du microphone',
  mic_sensitivity_hint:
    'Des valeurs plus élevées captent une voix plus faible. Utilisez le test du micro et confirmez que le niveau vert dépasse la ligne de seuil rouge.',
  mic_sensitivity_low: 'Faible',
  mic_sensitivity_high: 'Haut',
  mic_sensitivity_value: 'Sensibilité {{value}}%',
  mic_too_quiet: "L'entrée est trop silencieuse. Augmentez la sensibilité ou parlez plus près du micro.",
} satisfies Namespace<'browser_stt'>;
