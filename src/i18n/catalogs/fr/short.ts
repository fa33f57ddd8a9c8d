/*
 * Collects the small French text groups of the interface, each exported as its own constant so
 * that a catalog can take them up by name. Most are flat objects of strings, a few nest a further
 * level, and two are bare strings. The objects are checked against their namespace type at compile
 * time, and nothing is computed when the module loads. Several groups describe the same feature
 * from different sides, so a change of wording in one may call for the same change in another.
 * Double-brace names are left for the displaying code to fill.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The ASCII double quotes are part of the displayed text, which is why the literal is
 * single-quoted and the apostrophe in "l'espérance" is escaped. The \n falls in the middle of the
 * sentence, after "réponse", so the quotation shows as two lines only where line breaks are
 * preserved. As a bare string it has no satisfies check of its own.
 */
export const bible_verse_quote =
  '"Mais dans vos cœurs, vénérez Christ comme Seigneur. Soyez toujours prêt à donner une réponse\nà tous ceux qui vous demandent de donner la raison de l\'espérance que vous avez... [1 Pierre 3:15]"';

/**
 * A key shared with another group does not imply shared wording: curious reads "Explorateur de
 * vision du monde" here but "Questions et réponses" in background_jobs.kind. The encyclopedia
 * label, by contrast, is the same in both places, and so is the dictionary label, though its key
 * there is dictionary rather than original_dict. Renaming either of those two tabs means editing
 * both groups to keep them alike.
 */
export const tabs = {
  study: 'Étude biblique',
  research: 'Recherche',
  encyclopedia: 'Encyclopédie',
  original_dict: 'Dictionnaire original',
  curious: 'Explorateur de vision du monde',
  voice_doc: 'Document vocal',
  modules: 'Bibliothèque biblique',
} satisfies Namespace<'tabs'>;

/**
 * The text describes enlarging alone, so it fits a panel that is currently small; the opposite
 * action needs its own wording.
 */
export const panel_chrome = {
  click_to_expand: 'Cliquez pour agrandir le panneau',
} satisfies Namespace<'panel_chrome'>;

/**
 * Short one-sentence notices without remedies. The keys print_failed and pdf_export_failed also
 * exist in errors, where the text adds what to do next, so the namespace decides whether the user
 * gets the brief or the helpful version. The two input_ texts answer an empty field and differ by
 * what is expected: a passage or a query.
 */
export const messages = {
  stored: 'Enregistré dans la bibliothèque.',
  save_error: "Une erreur s'est produite lors de l'enregistrement.",
  data_corrupted: 'Les données sont corrompues.',
  load_error: 'Le chargement a échoué',
  input_passage: 'Veuillez saisir un passage.',
  input_query: 'Veuillez saisir une requête.',
  unsupported_browser: 'Navigateur non pris en charge.',
  done: 'Fait',
  print_failed: "Une erreur s'est produite lors de la préparation de l'impression.",
  pdf_export_failed: "Une erreur s'est produite lors de l'enregistrement du PDF.",
} satisfies Namespace<'messages'>;

/**
 * Most of these describe what a click on a header control does, so they carry the meaning when the
 * control shows just an icon. Two differ: db_default is a name for the default storage, and
 * drag_guide explains a gesture on the window's top bar.
 */
export const header = {
  db_default: 'Stockage par défaut',
  home_tooltip: "Accueil · Tableau de bord d'utilisation",
  lock_tooltip: "Verrouiller l'écran",
  library_tooltip: 'Ouvrir la bibliothèque',
  settings_tooltip: 'Ouvrir les paramètres',
  help_tooltip: "Ouvrir l'aide",
  exit_tooltip: 'Quitter le programme',
  quillmere_youtube_tooltip: 'Ouvrez la chaîne YouTube',
  drag_guide: 'Faites glisser la barre supérieure de la fenêtre pour la déplacer',
} satisfies Namespace<'header'>;

/**
 * The dict_suffix text is a bare word with no space around it, so code that joins it to a term
 * must add the separator itself. The ai_pronunciation_key text is a full sentence about needing a
 * Gemini key, not a field label like meaning_literal or etymology. The placeholder shows
 * transliterated words, which tells users that Latin letters are an accepted way to type a term.
 */
export const original_dict = {
  label: 'Saisie de mots',
  placeholder: 'par exemple, Hesed, Agape...',
  meaning_literal: 'Signification littérale',
  etymology: 'Étymologie',
  usage: 'Usage',
  nuance: 'Nuance',
  imagery: 'Imagerie',
  biblical_examples: 'Exemples bibliques',
  phonetic_title: 'Phonétique',
  transliteration_title: 'Translitération',
  dict_suffix: 'Dictionnaire',
  search_term_label: 'Terme de recherche',
  ai_pronunciation_key: "La prononciation de l'IA nécessite une clé API Gemini.",
  stop_btn: 'Arrêt',
} satisfies Namespace<'original_dict'>;

/**
 * Consent is worded for two moments: select_confirm for switching to AI narration and play_confirm
 * for starting a reading. Both warn that tokens are consumed and may be charged to the user's
 * Google account, so shortening either must not drop that notice. Each is a single string of three
 * paragraphs separated by \n\n, ending in the question the user answers; the dialog has to
 * preserve line breaks for the question to stand apart.
 */
export const ai_narration = {
  select_confirm:
    "La narration IA (Gemini) consomme des jetons de l'API Google Gemini chaque fois que des passages ou des mots de la langue originale sont lus.\n\nLa consommation dépend de la longueur du texte et du nombre de lectures\u00a0; les frais sont imputés au compte Google de votre clé API. Halvenmoor ne paie pas de frais d'API à votre place.\n\nPasser en mode narration IA\u00a0?",
  play_confirm:
    'Démarrer la narration de Gemini AI\u00a0?\n\nDes jetons sont consommés selon la longueur du passage et des frais peuvent être imputés à votre compte Google.\n\nContinuer?',
  active_hint: 'La narration par IA est active. La voix du système reste disponible séparément.',
} satisfies Namespace<'ai_narration'>;

/**
 * The entries under items share one shape, a title, a licence and an array of lines, so the same
 * rendering code can serve both. Because lines is an array, a reader has to go through its
 * elements instead of treating it as one string. The section hint limits the stated licences to
 * the system voice engines and excludes the application itself; an entry of another kind would
 * make that sentence untrue.
 */
export const tts_attribution = {
  section_title: 'Passage TTS · Crédits vocaux et licences',
  section_hint:
    'Les licences indiquées ci-dessous suivent les conditions publiées par les fournisseurs des moteurs vocaux du système. Elles ne concernent que ces moteurs, et non Halvenmoor.',
  noncommercial_notice:
    'Halvenmoor est distribué gratuitement pour un usage non commercial. Les dons volontaires sont facultatifs et ne sont liés à aucune fonction.',
  source_link: 'Source officielle',
  items: {
    sapi: {
      title: 'Windows SAPI (système TTS)',
      license: 'Windows/Microsoft',
      lines: [
        "Utilise l'API Speech intégrée à Windows (pas d'installation séparée)",
        'Des voix naturelles/neurales peuvent être ajoutées via les paramètres Windows',
        'Les licences et conditions vocales suivent Microsoft et le fournisseur de voix',
      ],
    },
    webspeech: {
      title: 'API Web Speech (navigateur/OS TTS)',
      license: 'Plateforme/fournisseur',
      lines: [
        "Chrome, Edge, etc. se connectent au TTS du système d'exploitation ou du navigateur",
        'Les voix cloud (par exemple Google) peuvent nécessiter une connexion Internet',
        "La qualité, les licences et les conditions dépendent de votre système d'exploitation et du fournisseur de votre navigateur.",
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * Separate labels cover reading everything and reading just the selection, while one stop label
 * serves both. The tts_hint text states that this narration uses the same engine as passage
 * reading, so it must be revised if the two are ever configured apart.
 */
export const content_tts = {
  play: 'Lire à haute voix',
  play_selection: 'Lire la sélection',
  stop: 'Arrêter de lire',
  engine_group: 'Moteur de narration',
  tts_hint: 'Même moteur TTS que la lecture de passage',
  ai_key_required:
    'La narration par IA est indisponible. Vérifiez la connexion et l’accès au compte, ou utilisez la voix du système.',
} satisfies Namespace<'content_tts'>;

/**
 * The letter v is already in window_title, so version has to be passed without it: 1.2.0 gives
 * "Halvenmoor v1.2.0", while v1.2.0 would show the letter twice.
 */
export const browser_shell = {
  titlebar_label: 'Application Web Halvenmoor',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: 'Web',
} satisfies Namespace<'browser_shell'>;

/**
 * Uses the same three keys as the frame of tts_attribution, but covers Bible texts,
 * original-language data and lexicons, and holds no licence entries itself. The hint attributes
 * the licence statements to the data providers and keeps them apart from the application's own
 * terms, a distinction any rewording should preserve.
 */
export const third_party_attribution = {
  section_title: 'Sources de données et licences tierces',
  section_hint:
    'Les licences indiquées ci-dessous sont celles que déclarent les fournisseurs des textes bibliques, des données des langues originales et des lexiques. Elles ne concernent que ces données, et non Halvenmoor.',
  source_link: 'Source officielle',
} satisfies Namespace<'third_party_attribution'>;

/**
 * One header serves singular and plural through "(s)": a count of 1 gives "1 travail(s) en
 * arrière-plan" and 3 gives "3 travail(s) en arrière-plan", so no plural rule is needed. Job names
 * live in two places, with kind holding the study and search jobs while image and narration jobs
 * sit directly on the object; a lookup by job type has to handle both. The stop texts and
 * footer_hint say the server request is cut at once, so they hold only while cancelling really
 * aborts it.
 */
export const background_jobs = {
  header: '{{count}} travail(s) en arrière-plan',
  expand: 'Développer',
  collapse: 'Réduire',
  cancel_all_tooltip: 'Arrêtez immédiatement toutes les requêtes du serveur',
  cancel_all: 'Arrêtez tout',
  stop_tooltip: 'Arrêtez ce travail (annule immédiatement la demande du serveur)',
  stop_aria: 'Arrêter le travail',
  footer_hint:
    "Les tâches continuent lorsque vous changez de menu. L'arrêt coupe immédiatement la communication avec le serveur.",
  scene_image: "Génération d'images de scène",
  ai_tts: "Narration de l'IA",
  ai_tts_background: "Narration de l'IA en arrière-plan",
  kind: {
    encyclopedia: 'Encyclopédie',
    dictionary: 'Dictionnaire original',
    curious: 'Questions et réponses',
    exploration: "Exploration de l'IA",
    deep_analysis: 'Analyse approfondie',
    book_analysis: 'Analyse de livre',
    passage_view: 'Vue des passages',
  },
} satisfies Namespace<'background_jobs'>;

/**
 * Neither text has a placeholder, so the search message reads the same whichever search is running
 * and cannot tell several apart.
 */
export const toasts = {
  view_result: 'Afficher le résultat',
  searching_aria: 'Recherche en arrière-plan en cours',
} satisfies Namespace<'toasts'>;

/**
 * Two kinds of text share this group: interface labels and the prompt_ texts, which are worded as
 * instructions for generating an image. Editing a prompt_ text therefore changes what is
 * requested, not just what is displayed. The dictionary and encyclopedia sets run in parallel with
 * intro, description and style, but the first adds word and translit where the second adds
 * category. With term as agneau, prompt_enc_intro ends in "l'entrée de l'encyclopédie "agneau".";
 * the quotes come from the text, so the value should not bring its own.
 */
export const imagery = {
  generate: 'Générer une image',
  cancel: 'Annuler la génération',
  zoom: 'Grand aperçu',
  save_external: 'Enregistrer en externe',
  background_progress:
    "La génération d'images se poursuit en arrière-plan. Vous pouvez changer de menu pendant son exécution.",
  preview_title: "{{term}} · aperçu de l'image",
  maximize: 'Maximiser',
  restore: 'Restaurer la taille',
  dblclick_hint: 'Double-cliquez pour agrandir/restaurer',
  cancelled: "La génération d'images a été annulée.",
  error: "Une erreur s'est produite lors de la génération de l'image.",
  prompt_dict_intro:
    "Générez une image de scène à partir de la description d'imagerie pour l'entrée du dictionnaire dans la langue d'origine \"{{term}}\".",
  prompt_dict_word: 'Mot clé original\u00a0: {{word}} ({{translit}})',
  prompt_dict_desc: 'Description\u00a0: {{description}}',
  prompt_dict_style: 'Style\u00a0: scène réaliste et calme de l’ère biblique, sans texte, filigrane ou logo excessif',
  prompt_enc_intro:
    'Générez une image de scène à partir de la description symbolique/de signification pour l\'entrée de l\'encyclopédie "{{term}}".',
  prompt_enc_category: 'Catégorie\u00a0: {{category}}',
  prompt_enc_desc: 'Description\u00a0: {{description}}',
  prompt_enc_style:
    'Style\u00a0: atmosphère réaliste et calme de l’époque biblique, sans texte, filigrane ou logo excessif',
} satisfies Namespace<'imagery'>;

/**
 * Two reasons for a translation being unavailable are kept apart because the cure differs:
 * not_installed can be solved by installing it, whereas not_applicable says the translation does
 * not contain the current book, which installing cannot change. In remove_selected the
 * translation's title is part of the label, so several remove buttons side by side remain
 * distinguishable.
 */
export const passage_translation = {
  title: 'Traduction biblique',
  subtitle: 'Sélectionnez les traductions à comparer (mise en page sur deux colonnes)',
  not_installed: 'Non installé',
  not_applicable: 'Pas dans ce livre',
  group_original: 'Langues originales',
  group_korean: 'Bibles coréennes',
  group_english: 'Bibles anglaises',
  group_other: 'Autre',
  collapse: 'Réduire la liste de traduction',
  expand: 'Développer la liste de traduction',
  title_short: 'Traductions',
  selected_label: 'Choisi',
  remove_selected: 'Supprimer {{title}}',
} satisfies Namespace<'passage_translation'>;

/**
 * Neutral wording that names no task, which lets the same pair accompany any waiting state that
 * can be cancelled.
 */
export const progress = {
  processing: 'Traitement...',
  cancel: 'Annuler',
} satisfies Namespace<'progress'>;

/**
 * The word shown in full_reset_prompt and the value of full_reset_word must stay identical, accent
 * and capitals included, because the prompt tells the user to type exactly that word; change one
 * alone and the instruction no longer matches. The two resets also make different promises: the
 * safe one says the API key and saved DB file are kept, the full one says all data is permanently
 * deleted. Either text has to follow any change in what its reset removes. The restart label is
 * also cited by errors.boundary, without "(recommandé)".
 */
export const error_boundary = {
  safe_reset: 'Réinitialisation sécurisée',
  full_reset: 'Réinitialisation complète',
  title: 'Mode protection actif',
  description: "Une erreur inattendue a arrêté l'affichage. L'exécution est suspendue pour protéger vos données.",
  restart: 'Redémarrer le programme (recommandé)',
  safe_reset_confirm:
    'Mode sans échec\u00a0: réinitialiser les paramètres enregistrés et les données temporaires, puis actualiser\u00a0?\n(La clé API et le fichier DB enregistré sont conservés.)',
  full_reset_prompt:
    'Attention\u00a0: cela supprime définitivement toutes les données.\nTapez RÉINITIALISER pour continuer.',
  full_reset_word: 'RÉINITIALISER',
  dom_conflict_hint:
    "La traduction de page du navigateur, combinée à la lecture à haute voix, au défilement ou au déplacement de la fenêtre, peut perturber l'affichage. Redémarrez le programme et, pendant la lecture audio, ne traduisez que le commentaire (pas le texte du passage).",
} satisfies Namespace<'error_boundary'>;

/**
 * With book as Romains, save_title becomes "Analyse du livre : Romains". The save and saved texts
 * are two states of one action, an invitation and a confirmation, so they should not be merged.
 * The date label means when the book was written, not when the analysis was made, and retry runs
 * the analysis again instead of reloading a stored one.
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: 'Aperçu du livre',
  author: 'Auteur',
  date: "Date d'écriture",
  background: 'Arrière-plan',
  characteristics: 'Caractéristiques clés',
  people: 'Personnes',
  places: 'Lieux',
  events: 'Événements',
  save_title: 'Analyse du livre : {{book}}',
  font_smaller: 'Diminuer la taille de la police',
  font_larger: 'Augmenter la taille de la police',
  retry: 'Réanalyser (actualiser)',
  save: 'Sauvegarder',
  saved: 'Enregistré',
  close: 'Fermer',
  theology: 'Thèmes théologiques',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * Loading and emptiness have separate texts so that a user does not read "no usage" while the
 * statistics are still being fetched. Emptiness is worded at two levels: empty speaks of no
 * recorded usage at all, and empty_curious of no saved questions and answers, which can be true
 * while other activity exists.
 */
export const dashboard = {
  title: "Tableau de bord d'utilisation",
  desc: 'Consultez en un coup d’œil l’utilisation cumulée et l’activité récente des études et recherches.',
  total_actions: "Nombre total d'exécutions",
  total_saved: 'Enregistrés dans la base de données',
  recent_activity: 'Activité récente',
  open_guide: 'Afficher le guide des fonctionnalités',
  interest_score: "Niveau d'intérêt",
  recent_curious: 'Questions et réponses récentes',
  empty_curious: "Aucune question de questions-réponses enregistrée pour l'instant.",
  loading: "Chargement des statistiques d'utilisation…",
  empty:
    'Aucune utilisation enregistrée pour le moment. Lancez une recherche dans n’importe quel onglet pour commencer le suivi.',
} satisfies Namespace<'dashboard'>;

/**
 * The quick start is one numbered sequence split over two strings, steps 1 to 4 in
 * quick_start_body1 and step 5 in quick_start_body2, so adding a step to the first means
 * renumbering the second. The double asterisks around "importez" are bold markup in the Markdown
 * style and appear literally unless the display code interprets them. Section names quoted in
 * these texts, such as "Points forts", need to follow the headings they point to.
 */
export const help = {
  guide_title: 'Guide de Halvenmoor',
  guide_subtitle: "Étude biblique · Bibliothèque · Moteurs IA — Manuel d'utilisation complet",
  tab_features: 'Principales fonctionnalités',
  tab_manual: "Manuel d'utilisation",
  tab_apikey: 'Clé API',
  tab_donation: 'Soutien',
  tab_apikey_engines: 'Clé API · Moteurs',
  upgrade_highlights_title: 'Points forts de la dernière mise à jour',
  quick_start_title: '💡 Démarrage rapide',
  quick_start_body1:
    '1) Lisez les points forts → 2) Installez ou **importez** des Bibles → 3) Vérifiez la BD locale → 4) Essayez la narration par sélection',
  quick_start_body2:
    '5) Consultez le Manuel → Notifications et Import utilisateur. Recherche locale, import, lecture, TTS et bibliothèque sans clé.',
  manual_how_title: 'Comment utiliser ce manuel',
  manual_how_body:
    "Cliquez sur une section pour l'ouvrir. Nouveaux utilisateurs : Points forts → Disposition → Notifications → votre onglet cible.",
  expand: 'Développer',
  collapse: 'Réduire',
  close: 'Fermer',
} satisfies Namespace<'help'>;

/**
 * An empty object passes the satisfies check, which shows that the type for this namespace does
 * not insist on any key here. Looking up a guide text on it gives undefined, so a reader must be
 * ready for that.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

/**
 * The ellipsis here is the single character "…", while progress.processing ends in three full
 * stops; a search for one form does not find the other.
 */
export const bootstrap = {
  loading: 'Chargement…',
} satisfies Namespace<'bootstrap'>;
