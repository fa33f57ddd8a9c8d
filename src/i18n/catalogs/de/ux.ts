/*
 * Supplies a large, flat set of German texts for many screens, among them search, costs, help,
 * imports, passwords and voice settings. Most keys are English phrases in lower case with
 * underscores, and long ones stop after 48 characters, even inside a word. Where two phrases share
 * that beginning, the second key gets the ending _2, as with
 * core_features_remain_the_same_regardless_of_supp. A key is therefore a fixed identifier: the
 * German wording can change without it, but a changed key breaks its lookups.
 */
import type { Namespace } from '../catalog';

/**
 * Some values are parts of a sentence, and their outer spaces are deliberate: ' KRW/USD' after
 * 1350 gives "1350 KRW/USD", and trimming would join the two. Other parts stop in mid-sentence,
 * such as 'tippen Sie dann auf ', where a button label follows, and text_2 supplies a closing full
 * stop. The verse lines likewise run on from "der euch" to "nach dem Grund der Hoffnung fragt".
 * Rewording one part means reading the joined sentence. Keys starting with a digit, such as
 * '1_peter_3_15', need quotes here and bracket access in code.
 */
export const ux = {
  this_item_uses_a_legacy_format_delete_it_in_libr:
    'Dieses Element verwendet ein altes Format. Löschen Sie es in der Bibliothek oder verwenden Sie [Altdaten bereinigen].',
  passage_analysis_exploration: 'Passage · Analyse · Erkundung',
  local_db_ai_optional: 'Lokale DB · KI nach Wunsch',
  mic_audio_video_text: 'Mikrofon · Audio · Video → Text',
  bible_dictionary_commentary: 'Bibel · Wörterbuch · Kommentar',
  generate_an_ai_answer_from_the_current_question: 'Erzeugt eine KI-Antwort auf die aktuelle Frage.',
  start_stop_voice_input_when_stopped_recognized_t:
    'Spracheingabe starten/stoppen. Nach dem Stoppen wird der erkannte Text in das Suchfeld übernommen.',
  enter_search_term: 'Suchbegriff eingeben',
  review_local_hits: 'Lokale Treffer prüfen',
  ai_insight_optional: 'KI-Einblick (optional)',
  local_db_first: 'Lokale DB zuerst',
  instant_search_across_installed_resources: 'Sofortsuche in allen installierten Ressourcen',
  lock_the_current_screen_it_can_be_reopened_only_:
    'Sperren Sie den aktuellen Bildschirm. Er lässt sich nur mit Ihrem Passwort wieder öffnen.',
  reference_library: 'Referenzbibliothek',
  go_to_the_reference_library_on_the_research_scre: 'Zur Referenzbibliothek im Bereich „Forschung“ wechseln.',
  open_local_db_library_to_search_restore_and_mana:
    'Öffnen Sie die Bibliothek der lokalen DB, um gespeicherte Ergebnisse zu suchen, wiederherzustellen und zu verwalten.',
  open_or_close_settings_to_manage_api_key_engines:
    'Öffnen oder schließen Sie die Einstellungen, um API-Schlüssel, Engines und Anzeige zu verwalten.',
  open_help_manual_to_view_detailed_instructions_f:
    'Öffnen Sie das Hilfehandbuch mit ausführlichen Anleitungen zu jeder Funktion.',
  clean_up_running_tasks_and_exit_the_program: 'Laufende Aufgaben beenden und das Programm schließen.',
  return_to_the_initial_home_screen_study_tab_and_:
    'Zur Startansicht (Tab „Bibelstudium“) zurückkehren und den Ergebnisbereich rechts zurücksetzen.',
  analyze_overview_author_background_and_theologic:
    'Überblick, Autor, Hintergrund und theologische Merkmale des Buches analysieren.',
  chapter_verse: 'Kapitel/Vers',
  select_book_chapter_verse_visually_and_auto_fill:
    'Wählen Sie Buch, Kapitel und Vers visuell aus; das Passagenfeld wird automatisch ausgefüllt.',
  dismiss_the_error_message: 'Die Fehlermeldung schließen.',
  return_to_the_usage_dashboard: 'Zum Nutzungs-Dashboard zurückkehren.',
  search_edit_delete_and_restore_research_hub_and_:
    'Den Verlauf von Forschungszentrum und Referenzbibliothek durchsuchen, bearbeiten, löschen und wiederherstellen.',
  open_history_for_only_this_tab_to_search_and_res:
    'Öffnen Sie den Verlauf nur dieses Tabs, um gespeicherte Ergebnisse zu suchen und wiederherzustellen.',
  history: 'Verlauf',
  search_and_restore_saved_entries_for_the_study_t:
    'Gespeicherte Einträge des Tabs „Bibelstudium“ suchen und wiederherstellen.',
  smaller: 'Kleiner',
  decrease_result_text_size: 'Text der Ergebnisse verkleinern.',
  larger: 'Größer',
  increase_result_text_size: 'Text der Ergebnisse vergrößern.',
  regenerate_the_ai_answer_for_the_current_questio: 'Die KI-Antwort auf die aktuelle Frage neu erzeugen.',
  save_the_current_result_to_the_local_db: 'Das aktuelle Ergebnis in der lokalen DB speichern.',
  export_the_current_result_as_a_word_document: 'Das aktuelle Ergebnis als Word-Dokument exportieren.',
  real_time_cost_values_are_estimates_and_may_diff:
    'Die laufend angezeigten Kosten sind Schätzungen und können von der endgültigen Abrechnung abweichen. Bitte prüfen Sie die endgültigen Gebühren für den API-Schlüssel in Ihrer Google-Konsole (Abrechnung/Nutzung).',
  reset_accumulated_ai_usage_costs_this_action_can:
    'Aufgelaufene KI-Nutzungskosten zurücksetzen? Diese Aktion kann nicht rückgängig gemacht werden.',
  open_close_the_detailed_ai_cost_panel_to_review_:
    'Öffnen/schließen Sie das ausführliche KI-Kostenpanel, um Token, Kurse und Summen anzusehen.',
  accumulated_ai_cost: 'Aufgelaufene KI-Kosten',
  close_cost_panel: 'Kostenpanel schließen',
  logic_analysis: 'Logik und Analyse',
  image_generation: 'Bilderzeugung',
  input_tokens: 'Eingabe-Token',
  output_tokens: 'Ausgabe-Token',
  images: 'Bilder',
  text: '',
  subtotal_usd: 'Zwischensumme (USD)',
  fx_rate_market: 'Wechselkurs (Markt)',
  krw: ' KRW',
  bank_spread_fee: 'Spread-Gebühr der Bank',
  tax: 'Steuer',
  vat: 'MwSt.',
  internal_processing_fee: 'Interne Bearbeitungsgebühr',
  final_total: 'Endsumme',
  applied_rate: 'Angewandter Kurs',
  krw_usd: ' KRW/USD',
  reset_accumulated_ai_cost_records: 'Die Aufzeichnungen der aufgelaufenen KI-Kosten zurücksetzen.',
  reset_saved_accumulated_ai_cost_records_to_zero_:
    'Die gespeicherten Aufzeichnungen der aufgelaufenen KI-Kosten auf null zurücksetzen. Dies kann nicht rückgängig gemacht werden.',
  resetting: 'Wird zurückgesetzt...',
  reset_accumulated_ai_cost: 'Aufgelaufene KI-Kosten zurücksetzen',
  fx_rate_refresh_failed_showing_last_cached_value:
    'Der Wechselkurs konnte nicht aktualisiert werden: Die zuletzt gespeicherten Werte werden angezeigt',
  korvane_guide: 'Leitfaden für Halvenmoor',
  bible_study_library_ai_engines_full_operation_ma:
    'Bibelstudium · Bibliothek · KI-Engines – vollständiges Bedienungshandbuch',
  close: 'Schließen',
  key_features: 'Hauptfunktionen',
  operation_manual: 'Bedienungshandbuch',
  api_key_engines: 'API-Schlüssel · Engines',
  voluntary_support: 'Freiwillige Unterstützung',
  latest_upgrade_highlights: 'Highlights des neuesten Upgrades',
  quick_start: '💡 Schnellstart',
  '1_read_latest_upgrade_highlights_2_install_or_im':
    '1) Lesen Sie die Highlights des neuesten Upgrades → 2) Installieren oder **importieren** Sie Bibeln in der Schriftbibliothek → 3) Prüfen Sie die lokale DB in der Forschung → 4) Probieren Sie das Vorlesen markierter Texte (TTS) aus',
  '5_see_the_manual_user_import_section_local_searc':
    '5) Siehe Handbuch → Abschnitt „Eigener Import“. Lokale Suche, Import, Passagenlesung, Vorlesen der Auswahl und Bibliothek funktionieren ohne Schlüssel.',
  how_to_use_this_manual: 'Hinweise zur Verwendung dieses Handbuchs',
  click_any_section_to_expand_new_users_program_hi:
    'Klicken Sie auf einen Abschnitt, um ihn auszuklappen. Neue Nutzer: Programm-Highlights → Aufbau → Ihr gewünschter Tab für einen schnellen Einstieg.',
  collapse: 'Zuklappen',
  expand: 'Aufklappen',
  api_key_policy: 'Richtlinie zum API-Schlüssel',
  new_ai_searches: 'Neue KI-Suchen',
  require_a_google_gemini_api_key_the_key_is_encry:
    'erfordern einen Google Gemini API-Schlüssel. Der Schlüssel wird verschlüsselt auf diesem PC gespeichert und nicht an externe Server gesendet.',
  library_browse_restore_word_print: ' Bibliothek: Durchsuchen/Wiederherstellen/Word/Drucken',
  work_without_an_api_key: 'funktionieren ohne API-Schlüssel.',
  how_to_register_key: 'So registrieren Sie einen Schlüssel',
  click_header: 'Klicken Sie in der Kopfzeile auf',
  settings: 'Einstellungen',
  opens_settings_in_the_right_main_area: '(öffnet die Einstellungen im Hauptbereich rechts)',
  enter_google_gemini_api_key: 'Google Gemini-API-Schlüssel eingeben',
  use_load_engines_to_view_supported_models: 'Mit „Engines laden“ die unterstützten Modelle ansehen',
  select_text_image_engines: 'Text-/Bild-Engines auswählen',
  click_save_to_browser: 'Klicken Sie auf „Im Browser speichern“',
  engine_selection_guide: 'Leitfaden zur Engine-Auswahl',
  text_engine: 'Text-Engine',
  used_for_all_ai_text_generation_study_encycloped:
    'Wird für die gesamte KI-Texterzeugung verwendet (Studium, Enzyklopädie, Originalwörterbuch, Weltanschauungsforscher usw.)',
  default: 'Standard',
  image_engine: 'Bild-Engine',
  used_for_image_features_default: 'Wird für Bildfunktionen verwendet (Standard:',
  use_on_each_engine_card_to_review_capabilities_a:
    'Mit ▼ auf jeder Engine-Karte können Sie Fähigkeiten und Verhalten ansehen',
  saved: 'Gespeichert',
  create_key_in_ai_studio: 'Schlüssel in AI Studio erstellen',
  voluntary_support_guide: 'Leitfaden zur freiwilligen Unterstützung',
  korvane_is_a_ministry_oriented_bible_study_tool_:
    'Halvenmoor ist ein Bibelstudienwerkzeug für den geistlichen Dienst; die Unterstützung ist völlig freiwillig und hat keinen Einfluss auf den Zugang zu Funktionen.',
  core_features_remain_the_same_regardless_of_supp:
    'Die Kernfunktionen bleiben unabhängig von der Unterstützung gleich, und die App erhält weiterhin kostenlose Upgrades.',
  why_ask_for_support: 'Warum bitten wir um Unterstützung?',
  this_tool_goes_beyond_simple_lookup_and_needs_co:
    'Dieses Werkzeug geht über einfaches Nachschlagen hinaus und braucht ständige Entwicklung und Pflege.',
  support_funds_are_used_for_youtube_channel_opera:
    'Die Mittel werden für den Betrieb des YouTube-Kanals, die Stabilität der App, neue Funktionen und die Qualität der Inhalte verwendet.',
  examples_of_support_usage: 'Beispiele für die Verwendung der Mittel',
  bible_content_production_editing_operation_for_t:
    'Produktion, Schnitt und Betrieb von Bibelinhalten für den YouTube-Kanal',
  app_feature_upgrades_bug_fixes_and_ui_ux_improve: 'App-Funktionen ausbauen, Fehler beheben, UI/UX verbessern',
  data_quality_review_and_bible_study_material_enh:
    'Prüfung der Datenqualität und Ausbau des Materials zum Bibelstudium',
  long_term_maintenance_compatibility_performance_: 'Langfristige Pflege (Kompatibilität, Leistung, Sicherheit)',
  support_principles: 'Grundsätze der Unterstützung',
  support_is_optional_and_does_not_create_feature_:
    'Die Unterstützung ist freiwillig und führt zu keinen Unterschieden bei den Funktionen.',
  this_is_not_an_investment_return_guarantee_or_pa:
    'Sie ist weder eine Geldanlage noch eine Renditegarantie noch ein kostenpflichtiges Abonnement.',
  free_upgrades_continue_regardless_of_support: 'Kostenlose Upgrades gehen unabhängig von der Unterstützung weiter.',
  support_account: 'Konto für die Unterstützung',
  bank: 'Bank:',
  orrinvale: '',
  account: 'Konto:',
  account_holder: 'Kontoinhaber:',
  vessick_xx: '',
  contact: 'Kontakt',
  email: 'E-Mail:',
  open_chat_homepage: 'Offener Chat/Homepage:',
  see_the_quillmere_posts: 'Siehe die Beiträge des Kanals',
  korvane_korvane_biblical_evangelical_research_to: 'Halvenmoor · Halvenmoor · Biblisches evangelisches Forschungstool',
  screen_locked: 'Bildschirm gesperrt',
  enter_password: 'Passwort eingeben',
  password_does_not_match: 'Das Passwort stimmt nicht überein.',
  unlock: 'Entsperren',
  import_failed: 'Import fehlgeschlagen',
  select_a_file: 'Wählen Sie eine Datei aus.',
  enter_code_and_title: 'Geben Sie Code und Titel ein.',
  choose_a_txt_folder_first: 'Wählen Sie zuerst einen TXT-Ordner aus.',
  inspects_extension_content_and_encoding_to_pick_:
    'Prüft Dateiendung, Inhalt und Kodierung, um den besten Parser zu wählen. Versucht, JSON zu reparieren und UTF-16 / CP1252 zu dekodieren.',
  code: 'Code',
  my_bible: 'meine-bibel',
  title: 'Titel',
  module_title: 'Titel des Moduls',
  category: 'Kategorie',
  format: 'Format',
  auto_detect_recommended: 'Automatisch erkennen (empfohlen)',
  language: 'Sprache',
  license: 'Lizenz',
  steps_enter_code_title_choose_a_file_or_txt_fold:
    'Schritte: ① Geben Sie Code und Titel ein → ② Wählen Sie eine Datei oder einen TXT-Ordner → ③ Konvertieren und in der Datenbank registrieren',
  method_1_one_file: 'Methode 1 · Eine Datei',
  convert_one_file_json_usfm_sql_sqlite_etc_into_t:
    'Wandeln Sie eine Datei (JSON, USFM, SQL, SQLite usw.) in die Moduldatenbank dieser App um. Dateiendung, Kodierung, JSON-Fehler und koreanische TXT-Layouts werden automatisch erkannt und repariert.',
  convert_save_to_db: 'Umwandeln und in der DB speichern',
  method_2_txt_folder_per_book_files: 'Methode 2 · TXT-Ordner (eine Datei pro Buch)',
  when_many_txt_files_live_in_one_folder_e_g_easy_:
    'Wenn viele TXT-Dateien in einem Ordner liegen (z. B. eine Bibel in leichter Sprache), führen Sie sie zu einer Bibeldatenbank zusammen.',
  choose_txt_folder: 'TXT-Ordner auswählen',
  build_bible_db_from_folder: 'Bibel-DB aus Ordner erstellen',
  registration: 'Registrierung',
  converted_db: 'umgewandelte DB',
  search_index: 'Suchindex',
  related_data: 'zugehörige Daten',
  update_failed: 'Die Aktualisierung ist fehlgeschlagen.',
  delete_failed: 'Das Löschen ist fehlgeschlagen.',
  converted_imports: 'Umgewandelte Importe',
  refresh: 'Aktualisieren',
  modules_converted_and_saved_via_import_open_an_i:
    'Module, die über „Importieren“ umgewandelt und gespeichert wurden. Öffnen Sie ein Element, um es zu prüfen, den Speicherpfad anzusehen, es umzubenennen oder zu löschen.',
  clean_up_broken_imports: 'Fehlerhafte Importe bereinigen',
  no_imported_modules_yet: 'Noch keine importierten Module.',
  no_db: 'Keine DB',
  failed: 'Fehlgeschlagen',
  edit_title: 'Titel bearbeiten',
  delete_permanently: 'Dauerhaft löschen',
  save: 'Speichern',
  cancel: 'Abbrechen',
  content_sample: 'Inhaltsprobe',
  converted_and_saved: 'Umgewandelt und gespeichert',
  import_succeeded: 'Import erfolgreich',
  source_file: 'Quelldatei',
  saved_db_path: 'Gespeicherter DB-Pfad',
  registered_title: 'Registrierter Titel',
  menu_category: 'Menükategorie',
  auto_repair: 'Automatische Reparatur',
  book_chapter_verse_validation: 'Prüfung von Büchern, Kapiteln und Versen',
  books_matched: 'Zugeordnete Bücher',
  total_verses: 'Verse insgesamt',
  completeness: 'Vollständigkeit',
  status: 'Status',
  missing_books: 'Fehlende Bücher',
  unrecognized_books: 'Nicht erkannte Bücher',
  hide_per_book_details: 'Details zu den Büchern ausblenden',
  show_per_book_details: 'Details zu den Büchern anzeigen',
  chapters: 'Kapitel',
  verses: 'Verse',
  missing_chapters: 'Fehlende Kapitel',
  verse_mismatch: 'Abweichende Verszahl',
  install_open_cc_by_module: 'Open-/CC-BY-Modul installieren',
  attribution_recorded_on_install: 'Die Namensnennung wird bei der Installation festgehalten',
  agree_install: 'Zustimmen und installieren',
  install_failed: 'Installation fehlgeschlagen',
  remove_this_module: 'Dieses Modul entfernen?',
  uninstall_failed: 'Deinstallation fehlgeschlagen',
  permanently_delete_this_imported_module_its_data:
    'Dieses importierte Modul dauerhaft löschen? Seine Datenbank und sein Suchindex werden entfernt.',
  delete_failed_2: 'Löschen fehlgeschlagen',
  user_import_converted_on_this_device: 'Eigener Import · auf diesem Gerät umgewandelt',
  user_import_missing_db_or_conversion_failed: 'Eigener Import · DB fehlt oder Umwandlung fehlgeschlagen',
  attribution_required: 'Namensnennung erforderlich',
  registered: 'Registriert',
  installed: 'Installiert',
  update: 'Aktualisieren',
  delete: 'Löschen',
  remove: 'Entfernen',
  install: 'Installieren',
  coming_soon: 'Demnächst',
  scripture_library: 'Schriftbibliothek',
  import: 'Importieren',
  full_text_search_enabled: 'Volltextsuche aktiviert',
  bundled_translations_are_public_domain_biblica_o:
    'Die mitgelieferten Übersetzungen sind gemeinfrei. Bibeln von Biblica Open / CC BY laden Sie bei der Installation selbst herunter; die Namensnennung wird automatisch festgehalten.',
  search_name: 'Namen suchen…',
  all_languages: 'Alle Sprachen',
  all_licenses: 'Alle Lizenzen',
  all_formats: 'Alle Formate',
  no_modules_match_your_filters: 'Keine Module entsprechen Ihren Filtern.',
  search_biblical_people_places_and_events_local_r:
    'Suchen Sie biblische Personen, Orte und Ereignisse. Lokale Ressourcen zuerst; fragen Sie die KI bei Bedarf.',
  search_original_words_and_strong_numbers_review_:
    'Suchen Sie Originalwörter und Strong-Nummern. Sehen Sie zuerst die lokalen Treffer an, dann auf Wunsch die KI.',
  ask_faith_questions_scripture_and_topical_resour:
    'Stellen Sie Glaubensfragen. Bibel und Themenverzeichnisse zuerst; KI auf Knopfdruck.',
  get_ai_encyclopedia_insight: 'KI-Einblick aus der Enzyklopädie abrufen',
  get_ai_original_language_analysis: 'KI-Analyse der Originalsprache abrufen',
  get_ai_biblical_response: 'Biblische KI-Antwort abrufen',
  search_local_resources: 'Lokale Ressourcen durchsuchen',
  search_installed_local_resources: 'Installierte lokale Ressourcen durchsuchen.',
  voice_input_for_search_term: 'Spracheingabe für den Suchbegriff.',
  local_resources_work_offline_register_an_api_key:
    'Lokale Ressourcen funktionieren offline. Registrieren Sie für die KI einen API-Schlüssel in den Einstellungen.',
  searching_installed_resources: 'Installierte Ressourcen werden durchsucht…',
  no_results_in_this_category: 'Keine Ergebnisse in dieser Kategorie.',
  read: 'Vorlesen',
  auto_sapi_web_speech: 'Auto (SAPI + Web Speech)',
  auto_prefer_natural_neural: 'Auto (Natural/Neural bevorzugt)',
  saved_not_detected_now: 'Gespeichert (derzeit nicht erkannt)',
  passage_tts_system: 'Passagen-TTS (System)',
  force_stop_system_tts_playback: 'Beendet die System-TTS-Wiedergabe sofort.',
  force_stop_tts: 'TTS sofort beenden',
  refresh_voices: 'Stimmen aktualisieren',
  tips_for_natural_tts: 'Tipps für natürliches TTS',
  uses_natural_neural_and_google_voices_exposed_by:
    'Verwendet die Natural-/Neural- und Google-Stimmen, die Ihr Browser bereitstellt (Google Chrome empfohlen). Wählen Sie mit ★ gekennzeichnete Stimmen.',
  if_voices_are_missing_open_settings_voice_instal:
    'Wenn Stimmen fehlen, öffnen Sie Einstellungen → Assistent zur Stimminstallation und folgen Sie den Download-Schritten des Betriebssystems. Installieren Sie unter Windows/macOS Natural-Stimmen und tippen Sie dann auf ',
  text_2: '.',
  auto: 'Auto',
  natural_neural_and_google_cloud_voices_use_web_s:
    'Natural-/Neural- und Google-Stimmen (Cloud) verwenden Web Speech; Desktop-Stimmen wie Heami/David verwenden Windows SAPI (EXE-Hilfsprozess).',
  uses_only_voices_selected_below_marks_natural_ne:
    'Verwendet nur die unten ausgewählten Stimmen. ★ kennzeichnet Natural-/Neural-Stimmen.',
  in_the_exe_playback_uses_a_background_worker_win:
    ' In der EXE läuft die Wiedergabe in einem Hilfsfenster im Hintergrund und geht nach dem Schließen der Passagenansicht weiter.',
  uses_system_voices_e_g_heami_only_most_stable_op:
    'Verwendet nur Systemstimmen (z. B. Heami). Die stabilste Möglichkeit.',
  on_windows_11_add_korean_english_and_hebrew_natu:
    'Fügen Sie unter Windows 11 koreanische, englische und hebräische Natural-Stimmen hinzu und tippen Sie dann auf ',
  tts_engine: 'TTS-Engine',
  browser_optimized: 'Für den Browser optimiert',
  auto_desktop_sapi_natural_web_speech: 'Auto (Desktop→SAPI · Natural→Web Speech)',
  web_speech_pick_voice: 'Web Speech (Stimme auswählen)',
  windows_sapi_auxiliary: 'Windows SAPI (zusätzlich)',
  electron_only: ' — Nur Desktop-App',
  windows_only: ' — Nur Windows',
  pause_between_verses_ms: 'Pause zwischen Versen (ms)',
  sunhi_natural_is_not_in_the_list: 'SunHi (Natural) steht nicht in der Liste',
  sunhi_appears_installed_on_windows_but_is_not_li:
    'SunHi scheint in Windows installiert zu sein, wird aber noch nicht aufgelistet. ',
  fully_quit: 'Beenden Sie vollständig',
  korvane_restart_then_tap: ' Halvenmoor, starten Sie neu und tippen Sie dann auf ',
  and_wait_15_20_seconds: ' und warten Sie 15–20 Sekunden.',
  this_pc_does_not_have: 'Auf diesem PC fehlt ',
  sunhi_natural_installed: 'ein installiertes SunHi Natural',
  download_sunhi_from_the_links_below_restart_the_:
    '. Laden Sie SunHi über die Links unten herunter, starten Sie die App neu und tippen Sie auf ',
  korean_rate: 'Geschwindigkeit für Koreanisch',
  '0_50_2_00_5_steps': '0,50×–2,00× · 5 % Schritte',
  browser_os: 'Browser/OS',
  opened_os_settings_after_installing_voices_tap_r:
    'Die Einstellungen des Betriebssystems wurden geöffnet. Tippen Sie nach der Installation der Stimmen auf „Stimmen aktualisieren“.',
  could_not_open_the_settings_link_open_os_setting:
    'Der Link zu den Einstellungen konnte nicht geöffnet werden. Öffnen Sie die Einstellungen des Betriebssystems von Hand.',
  voices_detected: 'Stimmen erkannt',
  not_installed_setup_needed: 'Nicht installiert · Einrichtung nötig',
  opening_settings: 'Einstellungen werden geöffnet…',
  run_install_assistant: 'Installationsassistent ausführen',
  install_tts_voices_in_windows_or_macos_settings_:
    'Installieren Sie TTS-Stimmen in den Einstellungen von Windows oder macOS und aktualisieren Sie dann hier die Liste.',
  how_to_choose_narrator_voices: 'So wählen Sie Sprecherstimmen aus',
  each_link_jumps_to_the_matching_control_in_setti:
    'Jeder Link führt zum passenden Bedienelement in den Einstellungen. Wählen Sie eine Stimme, kehren Sie zur Passage zurück und drücken Sie auf „▶ Vorlesen“, um sie zu verwenden.',
  from_the_passage_read_aloud_bar_use_choose_narra:
    'In der Leiste „Vorlesen“ der Passage finden Sie unter „Sprecherstimme auswählen“ dieselben Verknüpfungen.',
  the_api_key_was_verified_but_saving_to_this_pc_f:
    'Der API-Schlüssel wurde überprüft, konnte aber nicht auf diesem PC gespeichert werden. Starten Sie die App neu; wenn das Problem bestehen bleibt, speichern Sie den Schlüssel erneut.',
  please_enter_a_password: 'Bitte geben Sie ein Passwort ein.',
  password_confirmation_does_not_match: 'Die Passwortbestätigung stimmt nicht überein.',
  password_has_been_set_api_key_management_is_now_:
    'Das Passwort wurde festgelegt. Die Verwaltung der API-Schlüssel ist jetzt gesperrt.',
  please_enter_your_current_password: 'Bitte geben Sie Ihr aktuelles Passwort ein.',
  password_has_been_removed: 'Das Passwort wurde entfernt.',
  api_key_management_lock_has_been_unlocked: 'Die Verwaltung der API-Schlüssel wurde entsperrt.',
  collapse_the_engine_selection_section: 'Den Abschnitt zur Engine-Auswahl einklappen.',
  expand_the_engine_selection_section_to_change_mo:
    'Den Abschnitt zur Engine-Auswahl ausklappen, um Modelle zu ändern.',
  lock_api_key_area: 'Bereich der API-Schlüssel sperren',
  voluntary_support_not_required_for_features: 'Freiwillige Unterstützung – für die Funktionen nicht erforderlich',
  korvane_core_features_are_available_to_everyone_:
    'Die Kernfunktionen von Halvenmoor stehen allen offen; die Unterstützung ist freiwillig und für die Nutzung nicht erforderlich.',
  core_features_remain_the_same_regardless_of_supp_2:
    'Die Kernfunktionen bleiben unabhängig von der Unterstützung gleich.',
  this_program_will_continue_to_be_upgraded_for_fr: 'Dieses Programm erhält weiterhin kostenlose Upgrades.',
  support_funds_are_used_for_youtube_channel_opera_2:
    'Die Mittel werden für den Betrieb des YouTube-Kanals, die Entwicklung der App, den laufenden Betrieb, die Infrastruktur und die Qualität der Inhalte verwendet.',
  this_is_voluntary_support_guidance_not_investmen:
    'Dies ist ein Hinweis zur freiwilligen Unterstützung, keine Werbung für eine Geldanlage.',
  your_most_trusted_companion_for_bible_study: 'Ihr vertrauenswürdigster Begleiter beim Bibelstudium',
  but_sanctify_the_lord_god_in_your_hearts: 'Heiligt aber Gott, den Herrn, in euren Herzen:',
  and_be_ready_always_to_give_an_answer_to_every_m: 'und seid jederzeit bereit, jedem zu antworten, der euch',
  a_reason_of_the_hope_that_is_in_you_with_meeknes:
    'nach dem Grund der Hoffnung fragt, die in euch ist, mit Sanftmut und Ehrfurcht.',
  '1_peter_3_15': '- 1. Petrus 3:15 -',
  about_this_program: 'Über dieses Programm',
  korvane_is_your_bible_study_companion_research_s:
    'Halvenmoor begleitet Sie beim Bibelstudium. Die Forschung zeigt zuerst Treffer aus der lokalen DB; Studium, Referenzbibliothek, Module und Sprachdokument unterstützen Sie beim gründlichen Erkunden und beim Mitschreiben.',
  api_key_required: 'API-Schlüssel erforderlich',
  how_to_create_configure_api_key: 'API-Schlüssel erstellen und einrichten',
  get_started: 'Legen Sie los',
  operation_was_cancelled: 'Der Vorgang wurde abgebrochen.',
  open_os_speech_settings_manually_on_windows_maco:
    'Öffnen Sie die Spracheinstellungen des Betriebssystems von Hand. Verwenden Sie unter Windows/macOS die Link-Schaltflächen unten. In Chrome/Edge erscheinen installierte Systemstimmen in der Web Speech-Liste.',
  added_the_language_pack_on_windows: 'Das Sprachpaket wurde in Windows hinzugefügt.',
  the_language_is_already_installed: 'Die Sprache ist bereits installiert.',
  opened_os_settings: 'Die Einstellungen des Betriebssystems wurden geöffnet.',
  on_windows_11_download_natural_voices_for_this_l:
    'Laden Sie unter Windows 11 Natural-Stimmen für diese Sprache unter Sprachausgabe → Natürliche Stimmen herunter.',
  on_windows_11_download_english_natural_voices_un:
    'Laden Sie unter Windows 11 englische Natural-Stimmen unter „Natürliche Stimmen“ herunter.',
  settings_did_not_open_automatically_use_the_link:
    'Die Einstellungen haben sich nicht automatisch geöffnet. Öffnen Sie die Spracheinstellungen mit der Link-Schaltfläche unten.',
  after_installing_voices_in_settings_tap_refresh_:
    'Tippen Sie nach der Installation der Stimmen in den Einstellungen auf „Stimmen aktualisieren“.',
  language_is_present_but_settings_could_not_be_op:
    'Die Sprache ist vorhanden, aber die Einstellungen konnten nicht geöffnet werden. Verwenden Sie unten den Link zu den Spracheinstellungen.',
  could_not_open_settings_use_the_link_button_belo:
    'Die Einstellungen konnten nicht geöffnet werden. Verwenden Sie die Link-Schaltfläche unten.',
} satisfies Namespace<'ux'>;
