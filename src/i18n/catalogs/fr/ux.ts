/*
 * Holds the French wording of one group of screen texts as a flat table from key to string, with
 * no logic of its own. Screens reach an entry by a path made of the group name and the key, so
 * `history` is looked up as `ux.history`. The import brings in a type alone and vanishes when
 * compiled, so the table needs nothing from the catalog module at run time. The `satisfies` at the
 * end ties the set of keys to the shared namespace type, which leaves the translator free to
 * change values but not names.
 */
import type { Namespace } from '../catalog';

export const ux = {
  this_item_uses_a_legacy_format_delete_it_in_libr:
    'Cet élément utilise un format hérité. Supprimez-le dans la bibliothèque ou utilisez [Nettoyage des éléments hérités].',
  passage_analysis_exploration: 'Passage · Analyse · Exploration',
  local_db_ai_optional: 'Base de données locale · IA facultative',
  mic_audio_video_text: 'Micro · Audio · Vidéo → Texte',
  bible_dictionary_commentary: 'Bible · Dictionnaire · Commentaire',
  generate_an_ai_answer_from_the_current_question: "Génère une réponse de l'IA à partir de la question actuelle.",
  start_stop_voice_input_when_stopped_recognized_t:
    "Démarre ou arrête la saisie vocale. À l'arrêt, le texte reconnu passe dans le champ de recherche.",
  enter_search_term: 'Saisissez un terme de recherche',
  review_local_hits: 'Examiner les résultats locaux',
  ai_insight_optional: "Aperçu de l'IA (facultatif)",
  local_db_first: "Base de données locale d'abord",
  instant_search_across_installed_resources: 'Recherche instantanée dans les ressources installées',
  lock_the_current_screen_it_can_be_reopened_only_:
    "Verrouille l'écran actuel. Seul votre mot de passe permet de le rouvrir.",
  reference_library: 'Bibliothèque de référence',
  go_to_the_reference_library_on_the_research_scre: 'Accédez à la bibliothèque de référence sur l’écran Recherche.',
  open_local_db_library_to_search_restore_and_mana:
    'Ouvre la bibliothèque de la base de données locale pour rechercher, restaurer et gérer les résultats enregistrés.',
  open_or_close_settings_to_manage_api_key_engines:
    "Ouvre ou ferme les Paramètres pour gérer la clé API, les moteurs et l'affichage.",
  open_help_manual_to_view_detailed_instructions_f:
    "Ouvre le manuel d'aide avec des instructions détaillées pour chaque fonction.",
  clean_up_running_tasks_and_exit_the_program: 'Termine les tâches en cours et quitte le programme.',
  return_to_the_initial_home_screen_study_tab_and_:
    'Revenez à l’écran d’accueil initial (onglet Étude) et réinitialisez la zone de résultats de droite.',
  analyze_overview_author_background_and_theologic:
    "Analyse l'aperçu, l'auteur, le contexte et les traits théologiques du livre.",
  chapter_verse: 'Chapitre/Verset',
  select_book_chapter_verse_visually_and_auto_fill:
    "Choisissez le livre, le chapitre et le verset d'un coup d'œil et remplissez automatiquement le champ du passage.",
  dismiss_the_error_message: "Ferme le message d'erreur.",
  return_to_the_usage_dashboard: "Revient au tableau de bord d'utilisation.",
  search_edit_delete_and_restore_research_hub_and_:
    "Recherchez, modifiez, supprimez et restaurez l'historique du centre de recherche et de la bibliothèque de référence.",
  open_history_for_only_this_tab_to_search_and_res:
    "Ouvre l'historique de cet onglet seulement pour rechercher et restaurer des résultats enregistrés.",
  history: 'Historique',
  search_and_restore_saved_entries_for_the_study_t:
    "Recherchez et restaurez les entrées enregistrées de l'onglet Étude.",
  smaller: 'Plus petit',
  decrease_result_text_size: 'Réduit la taille du texte des résultats.',
  larger: 'Plus grand',
  increase_result_text_size: 'Augmente la taille du texte des résultats.',
  regenerate_the_ai_answer_for_the_current_questio: "Régénérez la réponse de l'IA pour la question actuelle.",
  save_the_current_result_to_the_local_db: 'Enregistre le résultat actuel dans la base de données locale.',
  export_the_current_result_as_a_word_document: 'Exporte le résultat actuel en document Word.',
  real_time_cost_values_are_estimates_and_may_diff:
    'Les coûts en temps réel sont des estimations et peuvent différer de la facture finale. Vérifiez les frais définitifs de la clé API dans votre console Google (facturation/utilisation).',
  reset_accumulated_ai_usage_costs_this_action_can:
    "Réinitialiser les coûts cumulés d'utilisation de l'IA\u00a0? Cette action ne peut pas être annulée.",
  open_close_the_detailed_ai_cost_panel_to_review_:
    "Ouvre ou ferme le panneau détaillé des coûts de l'IA pour voir les jetons, les tarifs et les totaux.",
  accumulated_ai_cost: "Coût cumulé de l'IA",
  close_cost_panel: 'Fermer le panneau des coûts',
  logic_analysis: 'Logique et analyse',
  image_generation: "Génération d'images",
  input_tokens: "Jetons d'entrée",
  output_tokens: 'Jetons de sortie',
  images: 'Images',
  text: '',
  subtotal_usd: 'Sous-total (USD)',
  fx_rate_market: 'Taux de change (marché)',
  krw: 'KRW',
  bank_spread_fee: 'Marge de change de la banque',
  tax: 'Taxe',
  vat: 'T.V.A.',
  internal_processing_fee: 'Frais de traitement internes',
  final_total: 'Total final',
  applied_rate: 'Taux appliqué',
  krw_usd: 'KRW/USD',
  reset_accumulated_ai_cost_records: "Réinitialise les relevés cumulés des coûts de l'IA.",
  reset_saved_accumulated_ai_cost_records_to_zero_:
    "Remet à zéro les relevés enregistrés des coûts cumulés de l'IA. Cela ne peut pas être annulé.",
  resetting: 'Réinitialisation...',
  reset_accumulated_ai_cost: "Réinitialiser le coût cumulé de l'IA",
  fx_rate_refresh_failed_showing_last_cached_value:
    "L'actualisation du taux de change a échoué\u00a0: les dernières valeurs enregistrées sont affichées",
  korvane_guide: 'Guide de Halvenmoor',
  bible_study_library_ai_engines_full_operation_ma:
    "Étude biblique · Bibliothèque · Moteurs IA — Manuel d'utilisation complet",
  close: 'Fermer',
  key_features: 'Principales fonctionnalités',
  operation_manual: "Manuel d'utilisation",
  api_key_engines: 'Clé API · Moteurs',
  voluntary_support: 'Soutien volontaire',
  latest_upgrade_highlights: 'Faits saillants de la dernière mise à niveau',
  quick_start: '💡 Démarrage rapide',
  '1_read_latest_upgrade_highlights_2_install_or_im':
    '1) Lisez les points forts de la dernière mise à jour → 2) Installez ou **importez** des Bibles dans la Bibliothèque biblique → 3) Vérifiez la BD locale dans Recherche → 4) Essayez la narration par sélection',
  '5_see_the_manual_user_import_section_local_searc':
    "5) Consultez la section Import utilisateur du Manuel. La recherche locale, l'import, la lecture de passages, le TTS par sélection et la bibliothèque fonctionnent sans clé.",
  how_to_use_this_manual: 'Comment utiliser ce manuel',
  click_any_section_to_expand_new_users_program_hi:
    "Cliquez sur une section pour l'ouvrir. Nouveaux utilisateurs\u00a0: Points forts du programme → Disposition → l'onglet qui vous intéresse, pour démarrer vite.",
  collapse: 'Réduire',
  expand: 'Développer',
  api_key_policy: 'Politique relative aux clés API',
  new_ai_searches: 'Nouvelles recherches IA',
  require_a_google_gemini_api_key_the_key_is_encry:
    "nécessitent une clé API Google Gemini. La clé est cryptée et stockée sur ce PC et n'est pas envoyée à des serveurs externes.",
  library_browse_restore_word_print: 'Parcourir/restaurer/Word/imprimer la bibliothèque',
  work_without_an_api_key: 'fonctionnent sans clé API.',
  how_to_register_key: 'Comment enregistrer la clé',
  click_header: "Cliquez sur l'en-tête",
  settings: 'Paramètres',
  opens_settings_in_the_right_main_area: '(ouvre les paramètres dans la zone principale de droite)',
  enter_google_gemini_api_key: 'Saisissez la clé API Google Gemini',
  use_load_engines_to_view_supported_models: 'Utilisez "Charger les moteurs" pour afficher les modèles pris en charge',
  select_text_image_engines: "Sélectionnez les moteurs de texte et d'image",
  click_save_to_browser: 'Cliquez sur "Enregistrer dans le navigateur"',
  engine_selection_guide: 'Guide de sélection du moteur',
  text_engine: 'Moteur de texte',
  used_for_all_ai_text_generation_study_encycloped:
    'Utilisé pour toute génération de texte IA (étude, encyclopédie, dictionnaire original, curieux, etc.)',
  default: 'Par défaut',
  image_engine: "Moteur d'images",
  used_for_image_features_default: "Utilisé pour les fonctionnalités d'image (par défaut\u00a0:",
  use_on_each_engine_card_to_review_capabilities_a:
    'Utilisez ▼ sur chaque carte moteur pour examiner les capacités et le comportement',
  saved: 'Enregistré',
  create_key_in_ai_studio: 'Créer une clé dans AI Studio',
  voluntary_support_guide: 'Guide de soutien volontaire',
  korvane_is_a_ministry_oriented_bible_study_tool_:
    "Halvenmoor est un outil d'étude biblique au service du ministère\u00a0; le soutien est entièrement volontaire et sans rapport avec l'accès aux fonctions.",
  core_features_remain_the_same_regardless_of_supp:
    "Les fonctionnalités de base restent les mêmes quel que soit le soutien et l'application continuera de recevoir des mises à niveau gratuites.",
  why_ask_for_support: 'Pourquoi demander un soutien\u00a0?',
  this_tool_goes_beyond_simple_lookup_and_needs_co:
    'Cet outil va au-delà de la simple consultation et demande un développement et un soin constants.',
  support_funds_are_used_for_youtube_channel_opera:
    "Les fonds de soutien servent à la chaîne YouTube, à la stabilité de l'application, à l'amélioration des fonctions et à la qualité du contenu.",
  examples_of_support_usage: "Exemples d'utilisation du soutien",
  bible_content_production_editing_operation_for_t:
    'Production/édition/exploitation de contenu biblique pour la chaîne YouTube',
  app_feature_upgrades_bug_fixes_and_ui_ux_improve:
    "Mises à niveau des fonctionnalités de l'application, corrections de bugs et améliorations de l'interface utilisateur/UX",
  data_quality_review_and_bible_study_material_enh:
    "Contrôle de la qualité des données et amélioration du matériel d'étude biblique",
  long_term_maintenance_compatibility_performance_: 'Maintenance à long terme (compatibilité, performances, sécurité)',
  support_principles: 'Principes du soutien',
  support_is_optional_and_does_not_create_feature_:
    'Le soutien est facultatif et ne crée aucune différence de fonctions.',
  this_is_not_an_investment_return_guarantee_or_pa:
    "Il ne s'agit ni d'un investissement, ni d'une garantie de rendement, ni d'un abonnement payant.",
  free_upgrades_continue_regardless_of_support: 'Les mises à jour gratuites continuent, avec ou sans soutien.',
  support_account: 'Compte de soutien',
  bank: 'Banque:',
  orrinvale: '',
  account: 'Compte:',
  account_holder: 'Titulaire du compte\u00a0:',
  vessick_xx: '',
  contact: 'Contact',
  email: 'E-mail:',
  open_chat_homepage: "Ouvrir le chat/la page d'accueil\u00a0:",
  see_the_quillmere_posts: 'Voir les publications de la chaîne',
  korvane_korvane_biblical_evangelical_research_to: 'Halvenmoor · Halvenmoor · Outil de recherche évangélique biblique',
  screen_locked: 'Écran verrouillé',
  enter_password: 'Saisissez le mot de passe',
  password_does_not_match: 'Le mot de passe ne correspond pas.',
  unlock: 'Déverrouiller',
  import_failed: "L'importation a échoué",
  select_a_file: 'Sélectionnez un fichier.',
  enter_code_and_title: 'Saisissez le code et le titre.',
  choose_a_txt_folder_first: "Choisissez d'abord un dossier TXT.",
  inspects_extension_content_and_encoding_to_pick_:
    "Inspecte l'extension, le contenu et l'encodage pour sélectionner le meilleur analyseur. Tentatives de réparation JSON et de décodage UTF-16/CP1252.",
  code: 'Code',
  my_bible: 'ma-bible',
  title: 'Titre',
  module_title: 'Titre du module',
  category: 'Catégorie',
  format: 'Format',
  auto_detect_recommended: 'Détection automatique (recommandée)',
  language: 'Langue',
  license: 'Licence',
  steps_enter_code_title_choose_a_file_or_txt_fold:
    'Étapes\u00a0: ① Entrez le code et le titre → ② Choisissez un fichier ou un dossier TXT → ③ Convertissez et enregistrez dans la base de données',
  method_1_one_file: 'Méthode 1 · Un fichier',
  convert_one_file_json_usfm_sql_sqlite_etc_into_t:
    "Convertit un fichier (JSON, USFM, SQL, SQLite, etc.) dans la base de données de modules de cette application. L'extension, l'encodage, les erreurs JSON et les mises en page TXT coréennes sont détectés et corrigés automatiquement.",
  convert_save_to_db: 'Convertir et enregistrer dans la BD',
  method_2_txt_folder_per_book_files: 'Méthode 2 · Dossier TXT (fichiers par livre)',
  when_many_txt_files_live_in_one_folder_e_g_easy_:
    "Lorsqu'un dossier contient de nombreux fichiers TXT (par exemple Easy Bible), les réunit en une seule base de données biblique.",
  choose_txt_folder: 'Choisir le dossier TXT',
  build_bible_db_from_folder: 'Créer la BD biblique à partir du dossier',
  registration: 'inscription',
  converted_db: 'base de données convertie',
  search_index: 'index de recherche',
  related_data: 'données associées',
  update_failed: 'Échec de la mise à jour.',
  delete_failed: 'Échec de la suppression.',
  converted_imports: 'Imports convertis',
  refresh: 'Rafraîchir',
  modules_converted_and_saved_via_import_open_an_i:
    'Modules convertis et enregistrés avec Importer. Ouvrez un élément pour voir la validation et le chemin de stockage, le renommer ou le supprimer.',
  clean_up_broken_imports: 'Nettoyer les imports défectueux',
  no_imported_modules_yet: "Aucun module importé pour l'instant.",
  no_db: 'Pas de BD',
  failed: 'Échec',
  edit_title: 'Modifier le titre',
  delete_permanently: 'Supprimer définitivement',
  save: 'Enregistrer',
  cancel: 'Annuler',
  content_sample: 'Extrait du contenu',
  converted_and_saved: 'Converti et enregistré',
  import_succeeded: 'Importation réussie',
  source_file: 'Fichier source',
  saved_db_path: 'Chemin de la BD enregistrée',
  registered_title: 'Titre enregistré',
  menu_category: 'Catégorie du menu',
  auto_repair: 'Réparation automatique',
  book_chapter_verse_validation: 'Validation des livres, chapitres et versets',
  books_matched: 'Livres reconnus',
  total_verses: 'Total des versets',
  completeness: 'Exhaustivité',
  status: 'État',
  missing_books: 'Livres manquants',
  unrecognized_books: 'Livres non reconnus',
  hide_per_book_details: 'Masquer les détails par livre',
  show_per_book_details: 'Afficher les détails par livre',
  chapters: 'Chapitres',
  verses: 'Versets',
  missing_chapters: 'Chapitres manquants',
  verse_mismatch: 'Versets non concordants',
  install_open_cc_by_module: 'Installer le module Open / CC BY',
  attribution_recorded_on_install: "L'attribution est enregistrée à l'installation",
  agree_install: 'Accepter et installer',
  install_failed: "L'installation a échoué",
  remove_this_module: 'Retirer ce module\u00a0?',
  uninstall_failed: 'La désinstallation a échoué',
  permanently_delete_this_imported_module_its_data:
    'Supprimer définitivement ce module importé\u00a0? Sa base de données et son index de recherche seront supprimés.',
  delete_failed_2: 'Échec de la suppression',
  user_import_converted_on_this_device: 'Import utilisateur · converti sur cet appareil',
  user_import_missing_db_or_conversion_failed: 'Import utilisateur · BD manquante ou échec de la conversion',
  attribution_required: 'Attribution requise',
  registered: 'Enregistré',
  installed: 'Installé',
  update: 'Mise à jour',
  delete: 'Supprimer',
  remove: 'Retirer',
  install: 'Installer',
  coming_soon: 'Bientôt disponible',
  scripture_library: 'Bibliothèque biblique',
  import: 'Importer',
  full_text_search_enabled: 'recherche en texte intégral activée',
  bundled_translations_are_public_domain_biblica_o:
    "Les traductions fournies sont dans le domaine public. Les Bibles Biblica Open / CC BY sont téléchargées par vous à l'installation\u00a0; l'attribution est enregistrée automatiquement.",
  search_name: 'Rechercher le nom…',
  all_languages: 'Toutes les langues',
  all_licenses: 'Toutes les licences',
  all_formats: 'Tous les formats',
  no_modules_match_your_filters: 'Aucun module ne correspond à vos filtres.',
  search_biblical_people_places_and_events_local_r:
    'Recherchez des personnes, des lieux et des événements bibliques. Les ressources locales d’abord ; demander l’IA en cas de besoin.',
  search_original_words_and_strong_numbers_review_:
    "Recherchez des mots originaux et des numéros de Strong. Examinez d'abord les résultats locaux, puis l'IA facultative.",
  ask_faith_questions_scripture_and_topical_resour:
    'Posez des questions sur la foi. Les Écritures et les ressources thématiques d’abord\u00a0; IA en appuyant sur un bouton.',
  get_ai_encyclopedia_insight: "Obtenez un aperçu de l'encyclopédie de l'IA",
  get_ai_original_language_analysis: "Obtenez une analyse de la langue originale par l'IA",
  get_ai_biblical_response: "Obtenez une réponse biblique de l'IA",
  search_local_resources: 'Rechercher dans les ressources locales',
  search_installed_local_resources: 'Recherchez dans les ressources locales installées.',
  voice_input_for_search_term: 'Saisie vocale pour le terme de recherche.',
  local_resources_work_offline_register_an_api_key:
    'Les ressources locales fonctionnent hors ligne. Enregistrez une clé API dans Paramètres pour IA.',
  searching_installed_resources: 'Recherche dans les ressources installées…',
  no_results_in_this_category: 'Aucun résultat dans cette catégorie.',
  read: 'Lire',
  auto_sapi_web_speech: 'Automatique (SAPI + Web Speech)',
  auto_prefer_natural_neural: 'Automatique (préférer Natural/Neural)',
  saved_not_detected_now: 'Enregistrée (non détectée actuellement)',
  passage_tts_system: 'TTS des passages (système)',
  force_stop_system_tts_playback: "Force l'arrêt de la lecture TTS du système.",
  force_stop_tts: "Forcer l'arrêt du TTS",
  refresh_voices: 'Actualiser les voix',
  tips_for_natural_tts: 'Conseils pour un TTS naturel',
  uses_natural_neural_and_google_voices_exposed_by:
    'Utilise les voix naturelles/neurales et Google exposées par votre navigateur (Google Chrome recommandé). Choisissez les voix marquées ★.',
  if_voices_are_missing_open_settings_voice_instal:
    "Si des voix manquent, ouvrez Paramètres → Assistant d'installation de voix et suivez les étapes de téléchargement du système d'exploitation. Sous Windows/macOS, installez les voix naturelles, puis appuyez sur",
  text_2: '.',
  auto: 'Auto',
  natural_neural_and_google_cloud_voices_use_web_s:
    'Les voix naturelles/neurales et Google (cloud) utilisent Web Speech\u00a0; les voix de bureau comme Heami/David utilisent Windows SAPI (EXE Worker).',
  uses_only_voices_selected_below_marks_natural_ne:
    'Utilise uniquement les voix sélectionnées ci-dessous. ★ marque les voix naturelles/neurales.',
  in_the_exe_playback_uses_a_background_worker_win:
    "Dans l'EXE, la lecture utilise une fenêtre de travail en arrière-plan et continue après la fermeture de la vue du passage.",
  uses_system_voices_e_g_heami_only_most_stable_op:
    "Utilise uniquement les voix du système (par exemple Heami). C'est l'option la plus stable.",
  on_windows_11_add_korean_english_and_hebrew_natu:
    'Sous Windows 11, ajoutez des voix naturelles coréennes, anglaises et hébraïques, puis appuyez sur',
  tts_engine: 'Moteur TTS',
  browser_optimized: 'Optimisé pour le navigateur',
  auto_desktop_sapi_natural_web_speech: 'Auto (Bureau → SAPI · Naturel → Web Speech)',
  web_speech_pick_voice: 'Web Speech (choisir la voix)',
  windows_sapi_auxiliary: 'Windows SAPI (auxiliaire)',
  electron_only: '— Application de bureau uniquement',
  windows_only: '— Windows uniquement',
  pause_between_verses_ms: 'Pause entre les versets (ms)',
  sunhi_natural_is_not_in_the_list: "SunHi (Natural) n'est pas dans la liste",
  sunhi_appears_installed_on_windows_but_is_not_li:
    "SunHi semble installé sur Windows mais n'est pas encore répertorié.",
  fully_quit: 'Quittez complètement',
  korvane_restart_then_tap: 'Halvenmoor, redémarrez, puis appuyez sur',
  and_wait_15_20_seconds: 'et attendez 15 à 20 secondes.',
  this_pc_does_not_have: "Ce PC n'a pas",
  sunhi_natural_installed: 'SunHi Natural installé',
  download_sunhi_from_the_links_below_restart_the_:
    ". Téléchargez SunHi à partir des liens ci-dessous, redémarrez l'application et appuyez sur",
  korean_rate: 'Vitesse en coréen',
  '0_50_2_00_5_steps': '0,50×–2,00× · Pas de 5\u00a0%',
  browser_os: 'Navigateur/OS',
  opened_os_settings_after_installing_voices_tap_r:
    "Les paramètres du système d'exploitation sont ouverts. Après avoir installé les voix, appuyez sur Actualiser les voix.",
  could_not_open_the_settings_link_open_os_setting:
    "Impossible d'ouvrir le lien des paramètres. Ouvrez vous-même les paramètres du système d'exploitation.",
  voices_detected: 'Voix détectées',
  not_installed_setup_needed: 'Non installée · configuration nécessaire',
  opening_settings: 'Ouverture des paramètres…',
  run_install_assistant: "Exécuter l'assistant d'installation",
  install_tts_voices_in_windows_or_macos_settings_:
    'Installez des voix TTS dans les paramètres de Windows ou de macOS, puis actualisez la liste ici.',
  how_to_choose_narrator_voices: 'Comment choisir les voix du narrateur',
  each_link_jumps_to_the_matching_control_in_setti:
    "Chaque lien renvoie au contrôle correspondant dans Paramètres. Choisissez une voix, revenez au passage et appuyez sur ▶ Lire pour l'utiliser.",
  from_the_passage_read_aloud_bar_use_choose_narra:
    'Dans la barre du passage 「Lire à voix haute」, utilisez 「Choisir la voix du narrateur」 pour les mêmes raccourcis.',
  the_api_key_was_verified_but_saving_to_this_pc_f:
    "La clé API a été vérifiée mais l'enregistrement sur ce PC a échoué. Redémarrez l'application\u00a0; si le problème persiste, enregistrez à nouveau la clé.",
  please_enter_a_password: 'Veuillez saisir un mot de passe.',
  password_confirmation_does_not_match: 'La confirmation du mot de passe ne correspond pas.',
  password_has_been_set_api_key_management_is_now_:
    'Le mot de passe a été défini. La gestion de la clé API est désormais verrouillée.',
  please_enter_your_current_password: 'Veuillez saisir votre mot de passe actuel.',
  password_has_been_removed: 'Le mot de passe a été supprimé.',
  api_key_management_lock_has_been_unlocked: 'La gestion de la clé API est déverrouillée.',
  collapse_the_engine_selection_section: 'Réduit la section de sélection des moteurs.',
  expand_the_engine_selection_section_to_change_mo:
    'Développe la section de sélection des moteurs pour changer de modèle.',
  lock_api_key_area: 'Verrouiller la zone de la clé API',
  voluntary_support_not_required_for_features: 'Soutien volontaire – non requis pour les fonctionnalités',
  korvane_core_features_are_available_to_everyone_:
    "Les fonctionnalités principales de Halvenmoor sont accessibles à tous, et le soutien est volontaire et n'est pas requis pour l'utilisation du service.",
  core_features_remain_the_same_regardless_of_supp_2:
    'Les fonctionnalités de base restent les mêmes quel que soit le soutien.',
  this_program_will_continue_to_be_upgraded_for_fr: "Ce programme continuera d'être amélioré gratuitement.",
  support_funds_are_used_for_youtube_channel_opera_2:
    "Les fonds de soutien servent à la chaîne YouTube, au développement de l'application, au fonctionnement, à l'infrastructure et à la qualité du contenu.",
  this_is_voluntary_support_guidance_not_investmen:
    "Il s'agit d'informations sur le soutien volontaire, et non d'un appel à l'investissement.",
  your_most_trusted_companion_for_bible_study: "Votre compagnon le plus fiable pour l'étude de la Bible",
  but_sanctify_the_lord_god_in_your_hearts: 'Mais sanctifiez le Seigneur Dieu dans vos cœurs :',
  and_be_ready_always_to_give_an_answer_to_every_m:
    'et soyez toujours prêt à donner une réponse à tout homme qui vous le demande',
  a_reason_of_the_hope_that_is_in_you_with_meeknes:
    "une raison de l'espérance qui est en vous avec douceur et crainte.",
  '1_peter_3_15': '- 1 Pierre 3:15 -',
  about_this_program: 'À propos de ce programme',
  korvane_is_your_bible_study_companion_research_s:
    "Halvenmoor est votre compagnon d'étude biblique. La recherche montre d'abord les résultats locaux\u00a0; Étude, Bibliothèque de référence, Modules et Document vocal vous aident à approfondir et à prendre des notes.",
  api_key_required: 'Clé API requise',
  how_to_create_configure_api_key: 'Comment créer et configurer une clé API',
  get_started: 'Commencer',
  operation_was_cancelled: "L'opération a été annulée.",
  open_os_speech_settings_manually_on_windows_maco:
    "Ouvrez vous-même les paramètres vocaux du système d'exploitation. Sous Windows/macOS, utilisez les liens ci-dessous. Dans Chrome/Edge, les voix installées du système apparaissent dans la liste Web Speech.",
  added_the_language_pack_on_windows: 'Le module linguistique a été ajouté dans Windows.',
  the_language_is_already_installed: 'La langue est déjà installée.',
  opened_os_settings: "Les paramètres du système d'exploitation sont ouverts.",
  on_windows_11_download_natural_voices_for_this_l:
    'Sous Windows 11, téléchargez Voix naturelles pour cette langue sous Narrateur → Voix naturelles.',
  on_windows_11_download_english_natural_voices_un:
    'Sous Windows 11, téléchargez les voix naturelles anglaises sous Voix naturelles.',
  settings_did_not_open_automatically_use_the_link:
    'Les paramètres ne se sont pas ouverts automatiquement. Utilisez le lien ci-dessous pour ouvrir les paramètres vocaux.',
  after_installing_voices_in_settings_tap_refresh_:
    'Après avoir installé les voix dans les paramètres, appuyez sur Actualiser les voix.',
  language_is_present_but_settings_could_not_be_op:
    "La langue est présente, mais les paramètres n'ont pas pu être ouverts. Utilisez le lien des paramètres vocaux ci-dessous.",
  could_not_open_settings_use_the_link_button_belo: "Impossible d'ouvrir les paramètres. Utilisez le lien ci-dessous.",
} satisfies Namespace<'ux'>;
