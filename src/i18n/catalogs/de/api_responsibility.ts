/*
 * Holds the German wording that tells users they supply their own Google API key, bear its costs,
 * and can use many features without one. Beside single texts it has lists of strings and a list of
 * title and body pairs. The compiler checks keys and item shapes, but not how many items a list
 * has; catalogs.test.ts compares that with English. For legal_sections it records a length of "4"
 * and then paths such as api_responsibility.legal_sections.0.title.
 */
import type { Namespace } from '../catalog';

/**
 * The legal sections carry their numbers inside the titles, so inserting or moving one means
 * renumbering by hand. Section 1 must stay first, since it introduces the short term „Entwickler“
 * that sections 2 and 3 rely on. The figure of 272 translations appears in compact_no_key,
 * no_key_features, no_key_hint and no_key_help_features, and has to be changed in all four. The
 * statement that the key is not sent to the developers' servers stands both in section 3 and in
 * points, so these must agree as well.
 */
export const api_responsibility = {
  banner_title: 'Sie registrieren und verwenden Ihren eigenen Google-API-Schlüssel – alle Nutzungsgebühren zahlen Sie',
  banner_body:
    'Alle Gebühren, Kontingente und Abrechnungen der Google Gemini API betreffen allein den Inhaber des API-Schlüssels (Sie, den Nutzer). Die Entwickler und Vertreiber von Halvenmoor ziehen weder API-Gebühren ein noch zahlen sie diese für Sie.',
  panel_title: 'Hinweis zur Verwendung von API-Schlüsseln',
  panel_lead:
    'Bevor Sie in diesem Programm einen API-Schlüssel registrieren, speichern oder verwenden, müssen Sie Folgendes lesen und verstehen.',
  legal_sections_title: 'Rechtlicher Hinweis',
  legal_sections: [
    {
      title: '1. Kosten und Abrechnung',
      body: 'Die von diesem Programm angezeigten Nutzungszahlen und Kostenschätzungen dienen nur der Orientierung. Die tatsächliche Abrechnung, Rechnungsstellung und Zahlung richten sich nach Ihrem Vertrag mit dem API-Anbieter des registrierten Schlüssels (zum Beispiel Google) und nach dessen Preisen. Die Entwickler, Vertreiber und Betreiber dieses Programms (zusammen die „Entwickler“) und das Programm selbst schulden für die API-Nutzung weder Abrechnung noch Einzug, Ausgleich, Gewährleistung oder Erstattung; diese Angelegenheiten bestehen allein zwischen Ihnen und dem Anbieter.',
    },
    {
      title: '2. Verantwortung des Nutzers',
      body: 'Sie allein sind dafür verantwortlich, den Schlüssel auszustellen, zu registrieren, zu verwalten, zu speichern, zu verwenden und zu schützen, seine Offenlegung oder Weitergabe zu verhindern und Nutzungs- und Abrechnungsgrenzen festzulegen. Schäden, Verluste, Gebühren, Abrechnungsstreitigkeiten, behördliche Maßnahmen oder rechtliche Sanktionen, die aus Fehlgebrauch, unbefugter Nutzung, mangelhafter Verwaltung, Unkenntnis der Abrechnungsregeln oder Missbrauch durch andere entstehen, gehen auf Ihre Verantwortung und Ihre Kosten. Die Entwickler schließen ihre Haftung aus, soweit das Gesetz es zulässt.',
    },
    {
      title: '3. Speicherung und Übertragung des Schlüssels',
      body: 'Der registrierte Schlüssel wird nur auf Ihrem Gerät gespeichert und verarbeitet (lokaler Speicher, sicherer Speicher des Betriebssystems und Ähnliches). Er wird an keinen Server gesendet, auf keinem gespeichert und keinem bereitgestellt, den die Entwickler betreiben oder verwalten, auch nicht an einen externen Vermittlungsserver. Wenn das Programm den Schlüssel überprüft oder übersetzt, kann Ihr Gerät direkt mit dem KI-Anbieter kommunizieren (zum Beispiel mit der Generative Language API von Google), und der Schlüssel kann Ihren Aktionen entsprechend bei diesem Anbieter verwendet werden.',
    },
    {
      title: '4. Kenntnisnahme und Zustimmung',
      body: 'Indem Sie einen API-Schlüssel eingeben, registrieren, speichern oder verwenden, bestätigen Sie, dass Sie diesen gesamten Hinweis gelesen und verstanden haben und seine Bedingungen annehmen.',
    },
  ],
  panel_billing:
    'Bei jeder KI-Funktion (Suche, Analyse, Kommentar, Gemini-Vorlesen usw.) tragen Sie als Inhaber des Schlüssels die Gebühren von Google in voller Höhe (100 %), einschließlich der Kosten über das kostenlose Kontingent hinaus, kostenpflichtiger Tarife und Kontingentgrenzen. Die Entwickler und Vertreiber von Halvenmoor sind an der API-Abrechnung von Google nicht beteiligt und erheben für die API-Nutzung keine Programmgebühr.',
  compact_title: 'Alle Nutzungsgebühren tragen Sie',
  compact_body:
    'Sie beschaffen und registrieren den API-Schlüssel selbst. Alle Gemini-Gebühren richten sich nach Ihrer Vereinbarung mit Google und haben nichts mit den Entwicklern oder Vertreibern von Halvenmoor zu tun.',
  compact_no_key:
    'Ohne Schlüssel können Sie über 272 Bibelübersetzungen durchsuchen, Passagen lesen, Strongs Lexikon und die System-Sprachausgabe nutzen, Sprachdokumente erstellen und gespeicherte Elemente der Bibliothek öffnen.',
  no_key_features_title: 'Ohne API-Schlüssel verfügbar',
  no_key_features: [
    'Bibelsuche und -lektüre – die koreanische Revision (KRV), KJV, Hebräisch und Griechisch sind enthalten; installieren Sie über 272 weitere Übersetzungen und Sprachen aus dem Modulstore, durchsuchen Sie die Verse und vergleichen Sie sie nebeneinander',
    'Zerlegung der Wörter der Originalsprachen · Strong-Suche in ausgezeichneten Texten',
    'Vorlesen von Passagen und Bibliothek mit der System-Sprachausgabe – nach Übersetzung, Vers oder mit der Maus markiertem Text (kein Gemini-KI-Vorlesen)',
    'Sprachdokumente – Mikrofonaufzeichnung und Web Speech-Transkription',
    'Enzyklopädie und Wörterbuch der Originalsprachen – lokale STEPBible-Daten',
    'Bibliothek – gespeicherte Ergebnisse öffnen, drucken, nach Word exportieren und sichern',
  ],
  points: [
    'Beziehen Sie den Schlüssel direkt von Google AI Studio mit Ihrem eigenen Google-Konto.',
    'Der API-Schlüssel wird verschlüsselt auf diesem PC gespeichert. Er wird weder an die Server der Entwickler gesendet noch dort gespeichert.',
    'Prüfen Sie Nutzung, Kontingente und Abrechnung in den Konsolen von Google Cloud und AI Studio.',
    'Grenzen kostenloser Testphasen, kostenpflichtige Stufen und unerwartete Gebühren liegen in Ihrer Verantwortung.',
    'Freiwillige Spenden und die kostenlose Verbreitung dieses Programms sind von den API-Kosten von Google unabhängig.',
  ],
  no_key_hint:
    'Ohne API-Schlüssel können Sie mehr als 272 Bibelübersetzungen durchsuchen, Passagen lesen und vergleichen, in Strongs Lexikon blättern, die System-Sprachausgabe und Sprachdokumente nutzen sowie gespeicherte Elemente der Bibliothek öffnen, drucken oder exportieren. Registrieren Sie für neue KI-Suchen und das Gemini-Vorlesen einen Schlüssel in den Einstellungen.',
  no_key_help_title: 'Ohne Schlüssel verfügbar',
  no_key_help_features: [
    'Vorlesen markierter Texte – Passagen, Analysen, Bibliothek, Sprachdokument',
    'Bibelsuche und -lektüre – KRV, KJV und Originaltexte enthalten; über 272 Übersetzungen und Sprachen für die Verssuche und das Lesen nebeneinander',
    'Eigener Import in die Schriftbibliothek – wandelt SQL, USFM, TXT, JSON und ähnliche Dateien ohne KI in die lokale Datenbank um',
    'Zerlegung der Originalwörter und Suche in Strongs Lexikon bei ausgezeichneten Passagen',
    'Vorlesen mit der System-Sprachausgabe – nach Übersetzung, Vers oder markiertem Text, mit besserer Behandlung koreanischer Mehrfachverweise (kein KI-Vorlesen)',
    'Sprachdokumente – Mikrofonaufzeichnung, Web Speech STT, Bearbeitung und Verlauf',
    'Suche in der lokalen Bibelenzyklopädie und im Wörterbuch der Originalsprachen',
    'Bibliothek – öffnen, suchen, filtern und wiederherstellen',
    'Word-Export und Druck gespeicherter Ergebnisse',
    'Datenbank sichern und importieren (JSON); Dubletten, Altdaten und fehlerhafte Importe bereinigen',
  ],
  no_key_requires_title: 'Erfordert einen API-Schlüssel',
  no_key_requires_features: [
    'Neue KI-Suchen (Studium, tiefgründige Analyse, Enzyklopädie, Originalwörterbuch, Weltanschauungsforscher)',
    'Gemini-KI-Vorlesen von Passagen und Wörtern der Originalsprachen',
    'Laden der Engine-Liste über die API',
  ],
  dismiss_guidance: 'Hinweise ausblenden',
  dismiss_guidance_and_start: 'Hinweise ausblenden und starten',
  dismiss_guidance_hint: 'Hinweise zum API-Schlüssel erscheinen nicht mehr.',
} satisfies Namespace<'api_responsibility'>;
