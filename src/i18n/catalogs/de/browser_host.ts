/*
 * Holds the German wording for choosing whether Chrome or Edge opens the main window, together
 * with the results and errors of that choice.
 */
import type { Namespace } from '../catalog';

/**
 * Two actions are kept apart: save_next_launch with save_success takes effect at the next start,
 * while switch_now with the switch_ texts applies at once and reopens the window. summary shows
 * the preferred and the running browser separately because they can differ until that next start.
 * auto_hint states a fixed order, Chrome if installed and otherwise Edge, so it must follow any
 * change to that order. error_browser_missing means the browser was not found,
 * error_browser_launch_failed that its window could not be opened.
 */
export const browser_host = {
  section_title: 'Hauptbrowser (Chrome / Edge)',
  summary_loading: 'Browsereinstellungen werden geladen…',
  summary: 'Bevorzugt: {{preferred}} · Läuft: {{active}}',
  description:
    'Wählen Sie aus, welcher Browser das Hauptfenster von Halvenmoor öffnet. Ihre Wahl gilt beim nächsten App-Start.',
  profile_note:
    'Chrome und Edge verwenden getrennte Profile, damit sie schneller starten. Beim ersten Wechsel zu Edge werden wichtige gespeicherte Einstellungen aus Ihrem Chrome-Profil kopiert.',
  preference_label: 'Bevorzugter Browser',
  auto: 'Auto',
  auto_hint: 'Chrome falls installiert, ansonsten Edge',
  chrome: 'Google Chrome',
  chrome_hint: 'Oft besser für Google-Cloud-Stimmen',
  edge: 'Microsoft Edge',
  edge_hint: 'Unter Windows oft vorinstalliert',
  unknown: 'Unbekannt',
  current_active: 'Läuft gerade',
  refresh: 'Aktualisieren',
  save_next_launch: 'Für den nächsten Start speichern',
  switch_now: 'Jetzt anwenden',
  save_success: 'Ihre Browserwahl gilt beim nächsten Start.',
  switch_success: 'Der Browser wurde gewechselt.',
  switch_already: 'Läuft bereits im ausgewählten Browser.',
  switch_pending: 'Das Hauptfenster wird erneut geöffnet. Bitte warten Sie einen Moment.',
  error_unsupported: 'Die Browserauswahl wird in dieser Umgebung nicht unterstützt.',
  error_network: 'Der Host-Prozess war nicht erreichbar.',
  error_browser_missing: 'Der ausgewählte Browser wurde nicht gefunden. Installieren Sie Chrome oder Edge.',
  error_browser_launch_failed: 'Das Browserfenster konnte nicht geöffnet werden.',
  error_unknown: 'Die Browsereinstellungen konnten nicht gespeichert werden.',
} satisfies Namespace<'browser_host'>;
