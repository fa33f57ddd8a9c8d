/*
 * Provides the French notices that explain who pays for the Google API, how the key is stored, and
 * what works with or without one. Short texts are plain strings, while legal sections and feature
 * lists are arrays, so the catalog fixes both the wording and the order of entries for whoever
 * walks through them. The same message appears at several lengths, as a banner, a full panel, a
 * compact version and a hint, which means a change of policy has to be carried through all of
 * them. The satisfies clause checks the nested shape against the namespace at build time without
 * widening the constant's type.
 */
import type { Namespace } from '../catalog';

export const api_responsibility = {
  banner_title:
    "Vous vous inscrivez et utilisez votre propre clé API Google\u00a0: vous payez tous les frais d'utilisation.",
  banner_body:
    "Tous les frais, quotas et factures de l'API Google Gemini relèvent uniquement du propriétaire de la clé API (vous, l'utilisateur). Les développeurs et distributeurs de Halvenmoor ne perçoivent pas les frais d'API et ne les paient pas à votre place.",
  panel_title: "Avis concernant l'utilisation de la clé API",
  panel_lead:
    "Avant d'enregistrer, de stocker ou d'utiliser une clé API dans ce programme, vous devez lire et comprendre ce qui suit.",
  legal_sections_title: 'Avis juridique',
  legal_sections: [
    {
      title: '1. Coûts et facturation',
      body: "Les chiffres d'utilisation et les estimations de coûts affichés par ce programme sont donnés à titre indicatif. La facturation et le règlement réels suivent votre contrat avec le fournisseur de l'API de la clé enregistrée (par exemple, Google) et les tarifs de ce fournisseur. Les développeurs, distributeurs et exploitants de ce programme (ensemble, les «\u00a0Développeurs\u00a0») et le programme lui-même ne doivent ni facturation, ni encaissement, ni règlement, ni garantie, ni remboursement pour l'utilisation de l'API\u00a0; ces questions ne concernent que vous et le fournisseur.",
    },
    {
      title: "2. Responsabilité de l'utilisateur",
      body: "Vous êtes seul responsable de l'obtention, de l'enregistrement, de la gestion, de la conservation, de l'utilisation et de la protection de la clé, de la prévention de toute divulgation ou fuite, et de la définition des limites d'utilisation et de facturation. Tout dommage, perte, frais, litige de facturation, mesure administrative ou sanction légale résultant d'un mauvais usage, d'un usage non autorisé, d'une mauvaise gestion, de la méconnaissance des règles de facturation ou d'un abus par des tiers est à votre charge et sous votre responsabilité. Les Développeurs déclinent toute responsabilité dans la mesure permise par la loi.",
    },
    {
      title: '3. Stockage et transmission de la clé',
      body: "La clé enregistrée est stockée et traitée uniquement sur votre appareil (stockage local, stockage sécurisé du système d'exploitation, etc.). Elle n'est ni envoyée à un serveur exploité ou géré par les Développeurs ou à un serveur relais externe, ni stockée sur un tel serveur, ni fournie par lui. Lorsque le programme vérifie la clé ou traduit, votre appareil peut communiquer directement avec le fournisseur d'IA (par exemple, l'API Generative Language de Google), et la clé peut être utilisée auprès de ce fournisseur selon vos actions.",
    },
    {
      title: '4. Reconnaissance et consentement',
      body: "En saisissant, enregistrant, stockant ou utilisant une clé API, vous confirmez avoir lu et compris l'ensemble de cet avis et en accepter les conditions.",
    },
  ],
  panel_billing:
    "Pour toutes les fonctions d'IA (recherche, analyse, commentaire, narration Gemini, etc.), les frais de Google, y compris les dépassements de l'offre gratuite, les formules payantes et les limites de quota, sont entièrement (100\u00a0%) à votre charge en tant que propriétaire de la clé. Les développeurs et distributeurs de Halvenmoor ne sont pas partie à la facturation de l'API Google et ne perçoivent aucuns frais de programme pour l'utilisation de l'API.",
  compact_title: "Tous les frais d'utilisation sont à votre charge",
  compact_body:
    'Vous obtenez et enregistrez vous-même la clé API. Tous les frais de Gemini relèvent de votre accord avec Google et sont sans rapport avec les développeurs ou distributeurs de Halvenmoor.',
  compact_no_key:
    'Sans clé, vous pouvez chercher dans plus de 272 traductions de la Bible, lire des passages, utiliser le Strong et la voix du système, créer des documents vocaux et ouvrir les éléments enregistrés de la bibliothèque.',
  no_key_features_title: 'Disponible sans clé API',
  no_key_features: [
    'Recherche et lecture de la Bible — Korean Revised Version (KRV), KJV, hébreu et grec inclus\u00a0; installez plus de 272 traductions et langues depuis le magasin de modules, puis cherchez des versets et comparez-les côte à côte',
    'Décomposition des mots de la langue originale · consultation du Strong sur les textes annotés',
    'Lecture des passages et de la bibliothèque par la voix du système — par traduction, par verset ou du texte sélectionné en glissant (et non la narration Gemini AI)',
    'Documents vocaux — enregistrement au microphone et transcription avec Web Speech',
    'Encyclopédie et dictionnaire de la langue originale — données locales de STEPBible',
    'Bibliothèque — ouvrir, imprimer, exporter vers Word et sauvegarder les résultats enregistrés',
  ],
  points: [
    'Obtenez la clé directement dans Google AI Studio avec votre propre compte Google.',
    "La clé API est chiffrée et stockée sur ce PC. Elle n'est ni envoyée aux serveurs des développeurs ni stockée sur ceux-ci.",
    "Consultez l'utilisation, les quotas et la facturation dans les consoles Google Cloud et AI Studio.",
    "Les limites de l'essai gratuit, les niveaux payants et les frais imprévus relèvent de votre responsabilité.",
    "Les dons volontaires et la distribution gratuite de ce programme sont indépendants des coûts de l'API Google.",
  ],
  no_key_hint:
    'Sans clé API, vous pouvez chercher dans plus de 272 traductions de la Bible, lire et comparer des passages, consulter le Strong, utiliser la voix du système et les documents vocaux, et ouvrir, imprimer ou exporter les éléments enregistrés de la bibliothèque. Enregistrez une clé dans Paramètres pour de nouvelles recherches IA et la narration Gemini.',
  no_key_help_title: 'Disponible sans clé',
  no_key_help_features: [
    'Lecture du texte sélectionné en glissant — passages, analyses, bibliothèque, document vocal',
    'Recherche et lecture de la Bible — KRV, KJV et textes originaux inclus\u00a0; plus de 272 traductions et langues pour chercher des versets et lire côte à côte',
    'Import utilisateur dans la Bibliothèque biblique — convertit les fichiers SQL, USFM, TXT, JSON et similaires dans la base de données locale, sans IA',
    'Décomposition des mots originaux et consultation du Strong sur les passages annotés',
    'Lecture par la voix du système — par traduction, par verset ou par sélection, avec une meilleure lecture des références coréennes composées (et non la narration IA)',
    'Documents vocaux — enregistrement au microphone, reconnaissance avec Web Speech, modification et historique',
    "Recherche locale dans l'encyclopédie biblique et le dictionnaire de la langue originale",
    'Bibliothèque — ouvrir, rechercher, filtrer et restaurer',
    'Export vers Word et impression des résultats enregistrés',
    'Sauvegarde et import de la base de données (JSON)\u00a0; nettoyage des doublons, des données héritées et des imports défectueux',
  ],
  no_key_requires_title: 'Nécessite une clé API',
  no_key_requires_features: [
    'Nouvelles recherches IA (étude, analyse approfondie, encyclopédie, dictionnaire original, explorateur de vision du monde)',
    'Narration Gemini AI des passages et des mots de la langue originale',
    "Chargement de la liste des moteurs depuis l'API",
  ],
  dismiss_guidance: 'Rejeter les avis',
  dismiss_guidance_and_start: 'Ignorer les notifications et démarrer',
  dismiss_guidance_hint: "Les avis relatifs aux clés API n'apparaîtront plus.",
} satisfies Namespace<'api_responsibility'>;
