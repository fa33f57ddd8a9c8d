/*
 * Supplies the German error texts, split into short headings and longer explanations that share
 * error codes as keys. For a code such as timeout, titles.timeout is the heading and the top-level
 * timeout is the body, so the two are read separately and belong together. A third group, context,
 * describes a failure by the task that was running, for example print or save, instead of by its
 * cause. The object is constant data; choosing the code and falling back to a general text is up
 * to the caller.
 */
import type { Namespace } from '../catalog';

/**
 * Longer bodies follow one pattern: the cause, a blank line, a bracketed heading and numbered
 * steps, separated by \n. Output that collapses whitespace would run the steps into one line. Note
 * that titles.context is a string while the top-level context is an object, and that its headings
 * are flattened: titles.context_ai belongs to context.ai. Some bodies, such as print_failed and
 * backup_failed, have no heading under their own code. The texts of context.print, context.pdf and
 * context.save equal print_failed, pdf_export_failed and save_failed, so a wording change has to
 * be made twice.
 */
export const errors = {
  title: 'Es ist ein Fehler aufgetreten',
  titles: {
    cancelled: 'Anfrage abgebrochen',
    api_key_missing: 'Google Gemini-API-Schlüssel erforderlich',
    api_key_invalid: 'Prüfen Sie Ihren API-Schlüssel',
    api_key_storage: 'API-Schlüssel konnte nicht gespeichert werden',
    server_busy: 'Google AI-Server sind ausgelastet',
    rate_limit: 'Anfragelimit überschritten',
    safety_filter: 'Vom KI-Sicherheitsfilter blockiert',
    model_not_found: 'Ausgewählte KI-Engine nicht gefunden',
    bad_request: 'Prüfen Sie Ihre Anfrage',
    network: 'Prüfen Sie Ihre Internetverbindung',
    timeout: 'Zeitüberschreitung bei der Antwort',
    ai_empty_response: 'KI hat eine leere Antwort zurückgegeben',
    ai_parse_failed: 'KI-Antwort konnte nicht ausgewertet werden',
    ai_content_failed: 'KI konnte keinen Inhalt erzeugen',
    billing_required: 'Google Cloud-Abrechnung erforderlich',
    permission_denied: 'API-Berechtigung verweigert',
    import_empty: 'Sicherungsdatei enthält keine Elemente',
    import_invalid_json: 'Ungültiges Format der Sicherungsdatei',
    import_failed: 'Wiederherstellung der Sicherung fehlgeschlagen',
    pdf_export_failed: 'PDF-Export fehlgeschlagen',
    pdf_target_missing: 'Nichts zu drucken',
    print_frame_unavailable: 'Druckfenster konnte nicht geöffnet werden',
    db_storage_failed: 'Problem mit dem Datenspeicher',
    bible_data_missing: 'Bibeldaten fehlen',
    load_item_failed: 'Element konnte nicht geladen werden',
    save_failed: 'Speichern fehlgeschlagen',
    context: 'Aufgabe konnte nicht abgeschlossen werden',
    context_ai: 'KI-Antwort konnte nicht abgerufen werden',
    context_load: 'Element konnte nicht geladen werden',
    generic: 'Es ist ein Fehler aufgetreten',
  },
  cancelled: 'Die Anfrage wurde abgebrochen.',
  generic:
    'Die genaue Ursache konnte nicht automatisch ermittelt werden.\n\n[Was zu tun ist]\n1. Prüfen Sie Ihre Internetverbindung sowie API-Schlüssel und KI-Engine in den Einstellungen.\n2. Starten Sie das Programm neu und versuchen Sie es erneut.\n3. Verwenden Sie ein früheres Ergebnis aus der Bibliothek oder kürzen Sie die Frage.',
  server_busy:
    'Die Google AI-Server sind gerade stark ausgelastet. Bitte warten Sie 10–20 Sekunden und versuchen Sie es erneut.',
  rate_limit:
    'In kurzer Zeit wurden zu viele Anfragen gesendet. Bitte warten Sie etwa eine Minute und versuchen Sie es dann langsamer erneut.',
  api_key_invalid:
    'Ihr registrierter Google Gemini-API-Schlüssel ist ungültig oder hat keine Berechtigung.\n\n[Was zu tun ist]\n1. Geben Sie den Schlüssel unter Einstellungen → API-Schlüssel ohne zusätzliche Leerzeichen neu ein.\n2. Vergewissern Sie sich in Google AI Studio, dass der Schlüssel aktiv und die Generative Language API eingeschaltet ist.\n3. Erstellen Sie einen neuen Schlüssel, ersetzen Sie den alten und überprüfen Sie ihn mit „Engines laden“.',
  api_key_missing:
    'Es ist kein Google Gemini-API-Schlüssel registriert.\n\n[Was zu tun ist]\n1. Öffnen Sie Einstellungen → API-Schlüssel.\n2. Geben Sie einen Schlüssel aus Google AI Studio ein und speichern Sie ihn.\n3. Klicken Sie auf „Engines laden“ und prüfen Sie die Modellliste.\n\nKI-Funktionen benötigen einen API-Schlüssel. Frühere Ergebnisse lassen sich weiterhin aus der Bibliothek laden.',
  api_key_storage:
    'Der API-Schlüssel konnte auf diesem PC nicht sicher gespeichert werden.\n\n[Was zu tun ist]\n1. Beenden Sie das Programm vollständig und starten Sie es neu.\n2. Geben Sie den Schlüssel unter Einstellungen → API-Schlüssel erneut ein und speichern Sie ihn.\n3. Prüfen Sie, ob eine Sicherheitssoftware den Halvenmoor Web-Ordner blockiert.',
  bad_request:
    'Die Anfrage konnte wegen der Passage, der Frage oder der Einstellungen der KI-Engine nicht verarbeitet werden.\n\n[Was zu tun ist]\n1. Achten Sie darauf, dass die Passage oder Frage weder leer noch zu lang ist.\n2. Setzen Sie die KI-Engine auf den Standard zurück oder wählen Sie ein anderes Modell.\n3. Kürzen Sie die Frage und versuchen Sie es erneut.',
  safety_filter:
    'Die Antwort wurde durch die Sicherheitsrichtlinien der Google AI blockiert.\n\n[Was zu tun ist]\n1. Formulieren Sie die Frage in einem wissenschaftlichen oder theologischen Ton um.\n2. Entfernen Sie heikle Formulierungen.\n3. Versuchen Sie es mit einer anderen KI-Engine.',
  network:
    'Die Verbindung zu den Google AI-Servern ist fehlgeschlagen.\n\n[Was zu tun ist]\n1. Prüfen Sie Ihre Internetverbindung.\n2. Vergewissern Sie sich, dass keine Firewall die Server des KI-Anbieters blockiert.\n3. Schalten Sie VPN oder Proxy aus und versuchen Sie es erneut.',
  model_not_found:
    'Google konnte die ausgewählte KI-Engine (das Modell) nicht finden.\n\n[Was zu tun ist]\n1. Klicken Sie unter Einstellungen → API-Schlüssel auf „Engines laden“.\n2. Wählen Sie ein Modell aus der Liste.\n3. Wenn ein veralteter Modellname gespeichert ist (z. B. gemini-2.x), setzen Sie ihn auf den Standard zurück.',
  timeout:
    'Der AI-Server hat nicht innerhalb der Frist geantwortet.\n\n[Was zu tun ist]\n1. Prüfen Sie Ihre Internetverbindung.\n2. Kürzen Sie die Passage oder Frage.\n3. Warten Sie 1–2 Minuten, falls der Server ausgelastet ist.',
  ai_empty_response:
    'Die KI hat eine leere Antwort zurückgegeben.\n\n[Was zu tun ist]\n1. Versuchen Sie die gleiche Frage gleich noch einmal.\n2. Wählen Sie in den Einstellungen eine andere KI-Engine aus.\n3. Formulieren Sie Ihre Frage konkreter.',
  ai_parse_failed:
    'Die App konnte das Format der KI-Antwort nicht auswerten.\n\n[Was zu tun ist]\n1. Führen Sie die Funktion noch einmal aus.\n2. Wechseln Sie zur Standard-KI-Engine.\n3. Teilen Sie die Frage in kleinere Fragen auf.',
  ai_content_failed:
    'Die KI konnte die gewünschte Analyse nicht erstellen.\n\n[Was zu tun ist]\n1. Machen Sie die Passage oder Frage deutlich.\n2. Ergänzen Sie einen Satz zum Hintergrund.\n3. Versuchen Sie es mit einer anderen KI-Engine.',
  billing_required:
    'Für diese KI-Funktion ist die Google Cloud-Abrechnung erforderlich.\n\n[Was zu tun ist]\n1. Verknüpfen Sie in Google AI Studio oder der Cloud Console ein Rechnungskonto mit Ihrem Projekt.\n2. Prüfen Sie, ob das kostenlose Kontingent aufgebraucht ist.\n3. Erstellen Sie einen neuen API-Schlüssel und registrieren Sie ihn in den Einstellungen.',
  permission_denied:
    'Dieser API-Schlüssel kann die gewünschte KI-Funktion nicht verwenden.\n\n[Was zu tun ist]\n1. Vergewissern Sie sich, dass die Generative Language API in Google Cloud eingeschaltet ist.\n2. Prüfen Sie die HTTP-Referrer- oder IP-Beschränkungen des Schlüssels.\n3. Erstellen Sie einen neuen Schlüssel und registrieren Sie ihn.',
  import_empty:
    'Die ausgewählte Datei enthält keine Elemente zum Wiederherstellen. Bitte wählen Sie eine andere Sicherungsdatei.',
  import_invalid_json:
    'Das Format der Sicherungsdatei ist ungültig. Vergewissern Sie sich, dass es eine JSON-Sicherungsdatei ist, und versuchen Sie es mit einer anderen Datei.',
  import_failed:
    'Die Sicherungsdatei konnte nicht wiederhergestellt werden. Prüfen Sie, ob die Datei beschädigt ist, und versuchen Sie es erneut.',
  export_word_failed:
    'Das Word-Dokument konnte nicht erstellt werden. Versuchen Sie es später erneut oder verringern Sie den Umfang.',
  print_failed:
    'Beim Vorbereiten des Drucks ist ein Problem aufgetreten. Laden Sie die Ansicht neu und versuchen Sie es erneut.',
  pdf_export_failed:
    'Beim Speichern der PDF-Datei ist ein Problem aufgetreten. Prüfen Sie den freien Speicherplatz und versuchen Sie es erneut.',
  pdf_target_missing:
    'Der zu druckende Inhalt wurde nicht gefunden. Warten Sie, bis die Ergebnisse vollständig angezeigt werden, und versuchen Sie es erneut.',
  print_frame_unavailable:
    'Das Druckfenster konnte nicht geöffnet werden. Schalten Sie den Pop-up-Blocker aus oder starten Sie die App neu.',
  load_item_failed:
    'Das Element der Bibliothek konnte nicht geladen werden. Es ist möglicherweise beschädigt – versuchen Sie ein anderes Element oder löschen Sie es aus der Bibliothek.',
  save_failed:
    'Das Speichern ist fehlgeschlagen. Prüfen Sie den freien Speicherplatz und die Berechtigungen und versuchen Sie es erneut.',
  dedup_failed: 'Die Dubletten konnten nicht vollständig bereinigt werden. Bitte versuchen Sie es später erneut.',
  legacy_purge_failed:
    'Die Elemente in altem Format konnten nicht vollständig bereinigt werden. Bitte versuchen Sie es später erneut.',
  backup_failed:
    'Die Sicherungsdatei konnte nicht erstellt werden. Prüfen Sie den Speicherort und versuchen Sie es erneut.',
  db_load_failed:
    'Die Bibliothek konnte nicht geladen werden. Starten Sie die App neu oder wechseln Sie zum Standardspeicher.',
  db_storage_failed:
    'Beim Speichern der Bibeltextdaten ist ein Problem aufgetreten. Starten Sie die App neu und versuchen Sie „Passage lesen“ noch einmal.',
  bible_data_missing: 'In dieser Installation fehlen Bibeldateien. Bitte installieren Sie die neueste Version neu.',
  boundary:
    'Ein unerwartetes Problem hat die Anzeige gestoppt. Klicken Sie unten auf „Programm neu starten“, um fortzufahren.',
  context: {
    ai: 'Die KI-Antwort konnte nicht abgerufen werden.\n\n[Was zu tun ist]\n1. Vergewissern Sie sich unter Einstellungen → API-Schlüssel, dass der Schlüssel registriert und gültig ist.\n2. Klicken Sie auf „Engines laden“ und prüfen Sie die Modellliste.\n3. Prüfen Sie Ihre Internetverbindung und versuchen Sie es mit einer kürzeren Frage.',
    library: 'Die Bibliotheksaufgabe konnte nicht abgeschlossen werden. Bitte versuchen Sie es später erneut.',
    import: 'Die Sicherungsdatei konnte nicht geladen werden. Prüfen Sie das Dateiformat und versuchen Sie es erneut.',
    export: 'Der Export konnte nicht abgeschlossen werden. Bitte versuchen Sie es später erneut.',
    print:
      'Beim Vorbereiten des Drucks ist ein Problem aufgetreten. Laden Sie die Ansicht neu und versuchen Sie es erneut.',
    pdf: 'Beim Speichern der PDF-Datei ist ein Problem aufgetreten. Prüfen Sie den freien Speicherplatz und versuchen Sie es erneut.',
    settings:
      'Beim Prüfen der Einstellungen ist ein Problem aufgetreten. Überprüfen Sie Ihren API-Schlüssel und versuchen Sie es erneut.',
    load: 'Das Element konnte nicht geladen werden. Wählen Sie ein anderes Element oder löschen Sie es aus der Bibliothek.',
    save: 'Das Speichern ist fehlgeschlagen. Prüfen Sie den freien Speicherplatz und die Berechtigungen und versuchen Sie es erneut.',
  },
} satisfies Namespace<'errors'>;
