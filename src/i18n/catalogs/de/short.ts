/*
 * Collects the small groups of German interface texts, with one export per namespace and two plain
 * strings beside them. Each object is checked against the shape for its own name, so the export
 * name and the string given to Namespace have to change together. Keys are unique only inside
 * their object: title, expand or cancel occur in several groups and may carry different wording.
 * Nothing here runs or holds changing state, but a number of texts quote labels from other groups,
 * so a renamed label has to be followed through the catalog.
 */
import type { Namespace } from '../catalog';

// The namespaces of fewer than twenty texts.

export const app_title = 'Halvenmoor';

/**
 * The \n splits the quotation into two lines and needs output that preserves line breaks. This is
 * a bare string, so no satisfies check guards it. The ux catalog carries the same verse again in
 * several pieces with slightly different wording; editing one leaves the other as it was.
 */
export const bible_verse_quote =
  '„Heiligt aber Gott, den Herrn, in euren Herzen. Seid allezeit bereit, jedem Rede und Antwort zu stehen,\nder euch nach dem Grund der Hoffnung fragt, die in euch ist, mit Demut und Ehrfurcht... [1. Petrus 3:15]“';

/**
 * Other texts cite these labels word for word: the speech input tip names „Sprachdokument“, the
 * help steps name the „Schriftbibliothek“ and ux names the tab „Bibelstudium“. Changing a label
 * here does not update those sentences. Match by key rather than by label, since key and wording
 * can be far apart, as with modules and 'Schriftbibliothek'.
 */
export const tabs = {
  study: 'Bibelstudium',
  research: 'Forschung',
  encyclopedia: 'Enzyklopädie',
  original_dict: 'Originalwörterbuch',
  curious: 'Weltanschauungsforscher',
  voice_doc: 'Sprachdokument',
  modules: 'Schriftbibliothek',
} satisfies Namespace<'tabs'>;

/**
 * The text names a click as the way to enlarge the panel, so it has to change if the panel is
 * opened in some other way.
 */
export const panel_chrome = {
  click_to_expand: 'Klicken Sie, um das Panel zu erweitern',
} satisfies Namespace<'panel_chrome'>;

/**
 * These are brief one-line notices without recovery steps. The keys print_failed and
 * pdf_export_failed also exist in errors, where the texts add advice such as checking free disk
 * space, and unsupported_browser also exists in browser_stt with wording specific to speech
 * recognition. The namespace therefore decides which version the user sees, and swapping one for
 * the other changes how much help is given.
 */
export const messages = {
  stored: 'In der Bibliothek gespeichert.',
  save_error: 'Beim Speichern ist ein Fehler aufgetreten.',
  data_corrupted: 'Die Daten sind beschädigt.',
  load_error: 'Laden fehlgeschlagen',
  input_passage: 'Bitte geben Sie eine Passage ein.',
  input_query: 'Bitte geben Sie eine Anfrage ein.',
  unsupported_browser: 'Der Browser wird nicht unterstützt.',
  done: 'Fertig',
  print_failed: 'Beim Vorbereiten des Drucks ist ein Fehler aufgetreten.',
  pdf_export_failed: 'Beim Speichern der PDF-Datei ist ein Fehler aufgetreten.',
} satisfies Namespace<'messages'>;

/**
 * db_default is a name rather than a tooltip: errors.db_load_failed tells the user to switch to
 * the „Standardspeicher“, so both must use the same word to be recognisable. In the same way
 * home_tooltip contains 'Nutzungs-Dashboard', the title stored in dashboard.title. drag_guide
 * describes moving the window by its upper bar and holds true only while that bar can be dragged.
 */
export const header = {
  db_default: 'Standardspeicher',
  home_tooltip: 'Startseite · Nutzungs-Dashboard',
  lock_tooltip: 'Bildschirm sperren',
  library_tooltip: 'Öffnen Sie die Bibliothek',
  settings_tooltip: 'Öffnen Sie die Einstellungen',
  help_tooltip: 'Öffnen Sie die Hilfe',
  notifications_tooltip: 'Benachrichtigungen und Updates',
  exit_tooltip: 'Programm beenden',
  quillmere_youtube_tooltip: 'Öffnen Sie unseren YouTube-Kanal.',
  drag_guide: 'Ziehen Sie an der oberen Leiste des Fensters, um es zu verschieben',
} satisfies Namespace<'header'>;

/**
 * The keys mix field labels, section headings and one notice. ai_pronunciation_key is that notice:
 * it holds a sentence saying that a Gemini API key is needed for AI pronunciation, not a key
 * itself. The placeholder gives transliterated words as sample input, which shows the user that
 * Latin letters may be typed. 'Lautschrift' and 'Transliteration' head two different things, the
 * sound of a word and its spelling in another script, so they should not be merged into one term.
 */
export const original_dict = {
  label: 'Worteingabe',
  placeholder: 'z.B. Chessed, Agape...',
  meaning_literal: 'Wörtliche Bedeutung',
  etymology: 'Etymologie',
  usage: 'Gebrauch',
  nuance: 'Nuance',
  imagery: 'Bildsprache',
  biblical_examples: 'Biblische Beispiele',
  phonetic_title: 'Lautschrift',
  transliteration_title: 'Transliteration',
  dict_suffix: 'Wörterbuch',
  search_term_label: 'Suchbegriff',
  ai_pronunciation_key: 'Für die AI-Aussprache ist ein Gemini-API-Schlüssel erforderlich.',
  stop_btn: 'Stopp',
} satisfies Namespace<'original_dict'>;

/**
 * Two separate consents are worded here: select_confirm is for switching to the AI reading mode,
 * play_confirm for starting a playback. Both end in a question, so they need a dialog that can be
 * declined; a plain notice would leave the question open. Both also say that tokens are used and
 * that charges can reach the user's Google account, which is the information the consent rests on
 * and must survive any shortening. The \n\n pairs separate paragraphs. active_hint is a statement
 * and needs no answer.
 */
export const ai_narration = {
  select_confirm:
    'Wenn Sie das KI-Vorlesen (Gemini) wählen, werden bei jedem Vorlesen von Passagen oder Wörtern der Originalsprachen Google Gemini API-Token verbraucht.\n\nDer Verbrauch hängt von der Textlänge und der Häufigkeit der Wiedergabe ab. Die Gebühren gehen an das Google-Konto Ihres registrierten API-Schlüssels. Halvenmoor zahlt keine API-Gebühren für Sie.\n\nIn den KI-Vorlesemodus wechseln?',
  play_confirm:
    'Gemini-KI-Vorlesen starten?\n\nToken werden je nach Länge der Passage verbraucht, und Gebühren können Ihrem Google-Konto belastet werden.\n\nWeitermachen?',
  active_hint: 'KI-Vorlesen ist aktiv. Die System-Sprachausgabe kann separat genutzt werden.',
} satisfies Namespace<'ai_narration'>;

/**
 * Unlike the flat groups, this one nests: items maps a speech source to its title, license and
 * lines. lines is an array, so code that walks the catalog cannot assume that every leaf is a
 * string. Its order is the reading order, since each entry is a sentence of its own; for sapi that
 * means first that nothing extra must be installed, then how to add voices, then whose terms
 * apply. A further source needs an entry of the same form, and the satisfies check compares it
 * with the declared shape.
 */
export const tts_attribution = {
  section_title: 'Passagen-TTS · Credits und Lizenzen der Stimmen',
  section_hint: 'Die Lizenzangaben unten folgen den Bedingungen, die die Anbieter der Sprach-Engines veröffentlichen.',
  noncommercial_notice: '',
  source_link: 'Offizielle Quelle',
  items: {
    sapi: {
      title: 'Windows SAPI (System-TTS)',
      license: 'Windows / Microsoft',
      lines: [
        'Die in Windows eingebaute Sprachschnittstelle muss nicht gesondert installiert werden.',
        'Fügen Sie in den Windows-Einstellungen Natural- und Neural-Stimmen hinzu.',
        'Die Lizenzen der Stimmen folgen den Bedingungen von Microsoft und des Stimmanbieters.',
      ],
    },
    webspeech: {
      title: 'Web Speech API (Browser/OS TTS)',
      license: 'Plattform/Anbieter',
      lines: [
        'Chrome, Edge und andere Browser verwenden die Stimmen des Betriebssystems oder des Browsers.',
        'Cloud-Stimmen benötigen eventuell eine Internetverbindung.',
        'Qualität, Lizenzen und Bedingungen hängen vom Betriebssystem und vom Browseranbieter ab.',
      ],
    },
  },
} satisfies Namespace<'tts_attribution'>;

/**
 * play and play_selection distinguish reading the whole content from reading just the marked part,
 * so the two labels must stay distinct. tts_hint promises the same speech engine as in passage
 * reading and would mislead if the two were given separate settings. The text under
 * ai_key_required speaks of connection and account access and offers the system voice as the way
 * out; choose it by that wording, not by the key alone.
 */
export const content_tts = {
  play: 'Vorlesen',
  play_selection: 'Auswahl lesen',
  stop: 'Vorlesen beenden',
  engine_group: 'Vorlese-Engine',
  tts_hint: 'Gleiche TTS-Engine wie bei der Passagenlesung',
  ai_key_required:
    'KI-Vorlesen ist nicht verfügbar. Prüfen Sie Verbindung und Kontozugriff oder nutzen Sie die System-Sprachausgabe.',
} satisfies Namespace<'content_tts'>;

/**
 * The letter v is already part of window_title, so the version has to be passed without it: 1.4
 * ends the title in "v1.4", whereas v1.4 would give "vv1.4". The product name is written out here
 * and again in app_title; neither refers to the other, so a rename has to touch both.
 */
export const browser_shell = {
  titlebar_label: 'Halvenmoor-Web-App',
  window_title: 'Halvenmoor v{{version}}',
  web_badge: 'Web',
} satisfies Namespace<'browser_shell'>;

/**
 * Holds just the frame of the licence section: heading, introduction and link label. In contrast
 * to tts_attribution there is no items object, so the individual sources and their licence terms
 * have to come from elsewhere. The introduction says that the details below match what the
 * providers state, so those details should not be paraphrased freely. source_link repeats the
 * wording used in tts_attribution and should be changed in both places.
 */
export const third_party_attribution = {
  section_title: 'Datenquellen und Lizenzen von Drittanbietern',
  section_hint:
    'Die Lizenzangaben unten entsprechen den Angaben der Anbieter der Bibeltexte, der Daten zu den Originalsprachen und der Lexika.',
  source_link: 'Offizielle Quelle',
} satisfies Namespace<'third_party_attribution'>;

/**
 * header uses a single form for singular and plural: a count of 1 gives "1 Hintergrundjob(s)" and
 * 3 gives "3 Hintergrundjob(s)", so no choice between two keys is needed. kind turns a job type
 * into its label, and its keys are identifiers that stay untranslated. The label for curious,
 * 'Fragen und Antworten', is worded differently from the tab label in tabs.curious. The stop texts
 * and footer_hint describe behaviour: jobs survive a menu change, and stopping cuts the server
 * request at once. If that behaviour changes, these sentences must follow.
 */
export const background_jobs = {
  header: '{{count}} Hintergrundjob(s)',
  expand: 'Ausklappen',
  collapse: 'Einklappen',
  cancel_all_tooltip: 'Alle Serveranfragen sofort stoppen',
  cancel_all: 'Alle stoppen',
  stop_tooltip: 'Diesen Job stoppen (bricht die Serveranfrage sofort ab)',
  stop_aria: 'Diesen Job stoppen',
  footer_hint:
    'Jobs laufen weiter, wenn Sie das Menü wechseln. Beim Stoppen wird die Verbindung zum Server sofort getrennt.',
  scene_image: 'Erzeugung des Szenenbilds',
  ai_tts: 'KI-Vorlesen',
  ai_tts_background: 'KI-Vorlesen im Hintergrund',
  kind: {
    encyclopedia: 'Enzyklopädie',
    dictionary: 'Originalwörterbuch',
    curious: 'Fragen und Antworten',
    exploration: 'KI-Erkundung',
    deep_analysis: 'Tiefgründige Analyse',
    book_analysis: 'Buchanalyse',
    passage_view: 'Passagenansicht',
  },
} satisfies Namespace<'background_jobs'>;

/**
 * searching_aria describes a running state and is worded to make sense when read out without the
 * visual context, which is why it names the background search in full.
 */
export const toasts = {
  view_result: 'Ergebnis ansehen',
  searching_aria: 'Hintergrundsuche läuft',
} satisfies Namespace<'toasts'>;

/**
 * Keys starting with prompt_ hold instructions to an image model, not interface labels, so
 * rewording them can change the pictures. There are two sets of parts, each with an intro, a
 * description and a style line: the dict set adds the original word, the enc set the category. The
 * brackets in prompt_dict_word are fixed text: word ἀγάπη with translit agape gives "Wichtiges
 * Originalwort: ἀγάπη (agape)", and an empty translit would leave "()". Both style lines ask for
 * no excessive text, watermarks or logos, a limit to keep when editing.
 */
export const imagery = {
  generate: 'Szenenbild erzeugen',
  cancel: 'Abbrechen',
  zoom: 'Vergrößern',
  save_external: 'Bild speichern',
  background_progress: 'Die Bilderzeugung läuft im Hintergrund weiter. Sie können währenddessen das Menü wechseln.',
  preview_title: '{{term}} · Bildvorschau',
  maximize: 'Maximieren',
  restore: 'Größe wiederherstellen',
  dblclick_hint: 'Doppelklicken zum Maximieren/Wiederherstellen',
  cancelled: 'Die Bilderzeugung wurde abgebrochen.',
  error: 'Bei der Bilderzeugung ist ein Fehler aufgetreten.',
  prompt_dict_intro:
    'Erzeuge ein Szenenbild aus der bildhaften Beschreibung zum Eintrag „{{term}}“ im Wörterbuch der Originalsprachen.',
  prompt_dict_word: 'Wichtiges Originalwort: {{word}} ({{translit}})',
  prompt_dict_desc: 'Beschreibung: {{description}}',
  prompt_dict_style:
    'Stil: realistische, ruhige Szene aus der biblischen Zeit, kein übermäßiger Text, Wasserzeichen oder Logos',
  prompt_enc_intro:
    'Erzeuge ein Szenenbild aus der Beschreibung von Symbolik und Bedeutung zum Enzyklopädieeintrag „{{term}}“.',
  prompt_enc_category: 'Kategorie: {{category}}',
  prompt_enc_desc: 'Beschreibung: {{description}}',
  prompt_enc_style:
    'Stil: realistische, ruhige Stimmung der biblischen Zeit, kein übermäßiger Text, Wasserzeichen oder Logos',
} satisfies Namespace<'imagery'>;

/**
 * not_installed and not_applicable give different reasons why a translation cannot be shown: the
 * first can be cured by installing it, the second means that it does not cover the current book.
 * Mixing them up would send the user to install something that cannot help. The group_ texts head
 * the lists by language, with group_other for whatever fits none of the three named groups.
 * title_short is the wording for places where the full title is too long.
 */
export const passage_translation = {
  title: 'Bibelübersetzung',
  subtitle: 'Übersetzungen zum Vergleichen auswählen (zweispaltiges Layout)',
  not_installed: 'Nicht installiert',
  not_applicable: 'Nicht in diesem Buch',
  group_original: 'Originalsprachen',
  group_korean: 'Koreanische Bibeln',
  group_english: 'Englische Bibeln',
  group_other: 'Andere',
  collapse: 'Liste einklappen',
  expand: 'Liste ausklappen',
  title_short: 'Übersetzungen',
  selected_label: 'Ausgewählte Übersetzungen',
  remove_selected: 'Entfernen {{title}}',
} satisfies Namespace<'passage_translation'>;

/**
 * processing names no specific task, so it can stand beside work of different kinds; the three
 * dots are part of the text and need not be added by the caller.
 */
export const progress = {
  processing: 'Verarbeitung...',
  cancel: 'Abbrechen',
} satisfies Namespace<'progress'>;

/**
 * full_reset_prompt tells the user to type RESET, and full_reset_word stores that same word
 * separately. Change both together, or the prompt will ask for a word that differs from the stored
 * one. The two resets are not equal: the safe one clears settings and temporary data but says that
 * the API key and the saved DB file remain, while the full one announces permanent loss of all
 * data. Keep that difference plain in any rewording. errors.boundary quotes the restart label as
 * „Programm neu starten“, so that phrase has to stay in restart.
 */
export const error_boundary = {
  safe_reset: 'Sicheres Zurücksetzen',
  full_reset: 'Vollständiges Zurücksetzen',
  title: 'Schutzmodus aktiv',
  description:
    'Ein unerwarteter Fehler hat die Anzeige gestoppt. Die Ausführung wurde angehalten, um Ihre Daten zu schützen.',
  restart: 'Programm neu starten (empfohlen)',
  safe_reset_confirm:
    'Abgesicherter Modus: Gespeicherte Einstellungen und temporäre Daten zurücksetzen und dann neu laden?\n(API-Schlüssel und gespeicherte DB-Datei bleiben erhalten.)',
  full_reset_prompt: 'Achtung: Dadurch werden alle Daten dauerhaft gelöscht.\nGeben Sie RESET ein, um fortzufahren.',
  full_reset_word: 'RESET',
  dom_conflict_hint:
    'Die Seitenübersetzung des Browsers kann zusammen mit dem Vorlesen, dem Scrollen oder dem Verschieben des Fensters die Anzeige stören. Starten Sie das Programm neu und übersetzen Sie, während Audio läuft, nur den Kommentar, nicht den Passagentext.',
} satisfies Namespace<'error_boundary'>;

/**
 * date means the time a biblical book was written, hence 'Abfassungszeit' and not a word for a
 * calendar date. save and saved are the labels before and after storing, so they must remain
 * distinguishable. With book set to Ruth, save_title becomes "Buchanalyse: Ruth"; the slot takes a
 * bare book name because the prefix is already in the text. retry says in brackets that it
 * refreshes the analysis, which tells the user that a new run is started rather than the stored
 * result being reopened.
 */
export const book_analysis_ui = {
  word: 'Word',
  overview: 'Überblick',
  author: 'Autor',
  date: 'Abfassungszeit',
  background: 'Hintergrund',
  characteristics: 'Wichtige Merkmale',
  people: 'Personen',
  places: 'Orte',
  events: 'Ereignisse',
  save_title: 'Buchanalyse: {{book}}',
  font_smaller: 'Schrift verkleinern',
  font_larger: 'Schrift vergrößern',
  retry: 'Erneut analysieren (aktualisieren)',
  save: 'Speichern',
  saved: 'Gespeichert',
  close: 'Schließen',
  theology: 'Theologische Themen',
} satisfies Namespace<'book_analysis_ui'>;

/**
 * Three texts cover the moments without figures, and they are not interchangeable: loading applies
 * while the statistics are still being fetched, empty when no use has been recorded at all, and
 * empty_curious when just the list of questions has no entries. Showing empty during loading would
 * tell an active user that nothing was recorded. recent_curious quotes „Fragen und Antworten“, the
 * label from background_jobs.kind.curious, so the two should be changed together.
 */
export const dashboard = {
  title: 'Nutzungs-Dashboard',
  desc: 'Sehen Sie, wie Sie Studium und Forschung genutzt und was Sie zuletzt getan haben.',
  total_actions: 'Ausführungen insgesamt',
  total_saved: 'In der DB gespeichert',
  recent_activity: 'Letzte Aktivitäten',
  open_guide: 'Funktionsübersicht ansehen',
  interest_score: 'Nutzungsgrad',
  recent_curious: 'Letzte Fragen aus „Fragen und Antworten“',
  empty_curious: 'Noch keine Fragen aufgezeichnet.',
  loading: 'Nutzungsstatistik wird geladen…',
  empty:
    'Noch keine Nutzung aufgezeichnet. Starten Sie in einem beliebigen Tab eine Suche, um mit der Aufzeichnung zu beginnen.',
} satisfies Namespace<'dashboard'>;

/**
 * The quick start is one numbered list cut into two strings: quick_start_body1 holds steps 1 to 4
 * and quick_start_body2 continues with 5, so they have to appear in this order. The double
 * asterisks around a word in the first part are markup inside the text and show up as asterisks
 * unless the output converts them. The steps and the manual hint name sections such as „Eigener
 * Import“, which must match the headings the user sees. ux has similar help texts under its own
 * keys, and edits here do not reach them.
 */
export const help = {
  guide_title: 'Leitfaden für Halvenmoor',
  guide_subtitle: 'Bibelstudium · Bibliothek · KI-Engines – vollständiges Bedienungshandbuch',
  tab_features: 'Hauptfunktionen',
  tab_manual: 'Bedienungshandbuch',
  tab_apikey: 'API-Schlüssel',
  tab_donation: 'Unterstützung',
  tab_apikey_engines: 'API-Schlüssel · Engines',
  upgrade_highlights_title: 'Highlights des neuesten Upgrades',
  quick_start_title: '💡 Schnellstart',
  quick_start_body1:
    '1) Neueste Highlights lesen → 2) Bibeln in der Schriftbibliothek installieren oder **importieren** → 3) Lokale DB in Recherche prüfen → 4) Drag-Auswahl-TTS testen',
  quick_start_body2:
    '5) Siehe Handbuch → Abschnitte „Benachrichtigungen“ und „Eigener Import“. Lokale Suche, Import, Passagenlesung, Vorlesen der Auswahl und Bibliothek funktionieren ohne Schlüssel.',
  manual_how_title: 'So verwenden Sie dieses Handbuch',
  manual_how_body:
    'Klicken Sie auf einen Abschnitt, um ihn auszuklappen. Neue Nutzer: Programm-Highlights → Aufbau → Benachrichtigungen → Ihr gewünschter Tab für einen schnellen Einstieg.',
  expand: 'Ausklappen',
  collapse: 'Einklappen',
  close: 'Schließen',
} satisfies Namespace<'help'>;

/**
 * An empty object passes the check only while the shape for 'help_guide' has no required keys.
 * Reading a key from this object gives undefined, so a caller needs some other source for the
 * text.
 */
export const help_guide = {} satisfies Namespace<'help_guide'>;

/**
 * The text is complete with its ellipsis and has no slot, so it can be shown before any data is
 * available to fill in.
 */
export const bootstrap = {
  loading: 'Wird geladen…',
} satisfies Namespace<'bootstrap'>;
