/*
 * Supplies the German text for a welcome screen as one flat object of plain strings, with no
 * functions and no placeholders to fill in. The keys run from feature highlights through a
 * donation note and a Bible quotation to the program description and the start button. Most
 * highlights pair a title key with a lead or desc key, so the two halves are best edited together.
 * The import is type-only and vanishes when compiled, so at run time this module loads nothing and
 * only hands out its constant.
 */
import type { Namespace } from '../catalog';

/**
 * The satisfies clause checks this literal against the namespace type at compile time while
 * keeping the type inferred from the literal, so a missing required key or a key the type doesn't
 * know stops type checking instead of surfacing on screen. Wording isn't checked: scripture_line1
 * to scripture_line3 are one sentence cut into three strings, so they read correctly only in that
 * order, and a changed translation has to be cut again across all three. Some texts quote
 * interface labels, such as „Forschung“, „Sprachdokument“ and „KI abrufen …“; if those labels are
 * reworded, the quotes here must follow, since nothing links them.
 */
export const welcome = {
  research_highlight_title: 'Forschungszentrum – Lokal zuerst + KI nach Wunsch',
  research_highlight_lead:
    'Suchen in Enzyklopädie, Originalsprachen sowie Fragen und Antworten teilen sich einen Tab. Sehen Sie zuerst in den installierten Bibeln, Wörterbüchern, Themen und Kommentaren nach; fragen Sie die KI nur bei Bedarf.',
  research_local_title: 'Sofortige lokale DB-Suche',
  research_local_desc: 'Die Lupensuche zeigt Treffer aus installierten Ressourcen sofort an, ohne API-Schlüssel.',
  research_library_title: 'Referenzbibliothek',
  research_library_desc:
    'Ein schwebendes Panel und eine einheitliche Suche im Vollbild mit Filtern, Vorlesen und Übergabe an den Tab „Forschung“.',
  research_modules_title: 'Modulstore',
  research_modules_desc:
    'Wählen und installieren Sie viele Bibelübersetzungen (Koreanisch, Englisch, Originalsprachen und mehr); sie stehen zugleich für das Lesen von Passagen, die Forschung und die Referenzbibliothek bereit.',
  research_ai_title: 'KI, wenn Sie sie brauchen',
  research_ai_desc:
    'Verwenden Sie nach den lokalen Ergebnissen die violette Schaltfläche „KI abrufen …“ für Antworten aus Enzyklopädie, Originalsprache oder Bibel.',
  voice_highlight_title: 'Sprachdokument',
  voice_highlight_lead:
    'Sprechen Sie ins Mikrofon und schreiben Sie Dokumente live in einem Editor wie in einer Textverarbeitung.',
  voice_mic_title: 'Schreiben durch Sprechen',
  voice_mic_desc:
    'Auf der Registerkarte „Sprachdokument“ erscheint Ihre Sprache live als Text in einem Editor wie in einer Textverarbeitung – gut für Predigtnotizen, Andachtstagebücher und erste Fragen, ganz ohne Tippen.',
  voice_file_title: 'Audio · Video → Text',
  voice_file_desc:
    'Legen Sie MP3-, WAV-, M4A-, MP4- und ähnliche Dateien ab oder wählen Sie sie aus, um den ganzen Inhalt in Text zu übertragen. Ideal für Vorträge, Predigten und Interviewaufnahmen.',
  voice_search_title: 'Spracheingabe in Suchfeldern',
  voice_search_desc:
    'Verwenden Sie das Mikrofon in den Suchfeldern von Studium und Forschung (Enzyklopädie, Originalsprache, Fragen und Antworten), um Ihre Frage oder Ihr Stichwort zu sprechen.',
  scroll_hint:
    'Scrollen Sie nach unten zu API-Schlüssel, Informationen zur Unterstützung und dem vollständigen Willkommensleitfaden.',
  donation_title: 'Freiwillige Unterstützung',
  donation_body:
    'Freiwillige Unterstützung für die Verbesserung der App hat nichts mit dem Zugang zu ihren Funktionen zu tun.',
  donation_free_upgrade: 'Diese App erhält weiterhin kostenlose Upgrades.',
  dont_show_again: 'Nicht mehr anzeigen',
  tagline: 'Ihr verlässlichster Begleiter für das Bibelstudium',
  scripture_line1: 'Heiligt aber Gott, den Herrn, in euren Herzen. Seid allezeit bereit',
  scripture_line2: 'zur Verantwortung vor jedermann, der Grund fordert der Hoffnung,',
  scripture_line3: 'die in euch ist, und das mit Sanftmut und Furcht.',
  scripture_ref: '- 1. Petrus 3,15 -',
  about_title: 'Über dieses Programm',
  about_body:
    'Halvenmoor ist Ihr Begleiter für die Bibelstudie. Das Forschungszentrum zeigt zuerst lokale DB-Treffer; Studium, Referenzbibliothek, Module und Sprachdokument helfen beim gründlichen Erforschen und beim Notieren.',
  api_key_required_title: 'API-Schlüssel erforderlich',
  api_key_help_button: 'So erstellen und konfigurieren Sie einen API-Schlüssel',
  get_started: 'Loslegen',
} satisfies Namespace<'welcome'>;
