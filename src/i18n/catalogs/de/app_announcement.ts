/*
 * Holds the German wording for announcements and updates, both as a toast and in a panel. A
 * language may lack this namespace as a whole, but once present it is checked for all the English
 * keys.
 */
import type { Namespace } from '../catalog';

/**
 * more_count uses "Bekanntmachung(en)" so that one text fits any number: a count of 1 gives "1
 * weitere Bekanntmachung(en)". {{count}}, {{time}} and {{version}} must keep their names, as the
 * test compares them with English.
 */
export const app_announcement = {
  toast_label: 'Bekanntmachung',
  toast_hint: 'Zum Lesen klicken',
  close: 'Schließen',
  confirm: 'OK',
  download: 'Download-Link öffnen',
  empty_body: 'Kein Inhalt vorhanden.',
  more_count: '{{count}} weitere Bekanntmachung(en)',
  kind_notice: 'Bekanntmachung',
  kind_maintenance: 'Wartung',
  kind_update: 'Update',
  panel_title: 'Benachrichtigungen und Updates',
  panel_empty: 'Keine neuen Bekanntmachungen oder Updates.',
  panel_refresh: 'Aktualisieren',
  panel_last_checked: 'Zuletzt geprüft: {{time}}',
  panel_update_section: 'Update',
  panel_announcements_section: 'Bekanntmachungen',
  panel_mark_read: 'Als gelesen markieren',
  panel_open_settings: 'Einstellungen öffnen',
  panel_current_version: 'Aktuelle v{{version}}',
  panel_available_version: 'Neu v{{version}}',
  panel_unread: 'Neu',
  panel_prev: 'Vorherige',
  panel_next: 'Nächste',
  body_link_hint:
    'Klicken Sie in der Bekanntmachung auf einen https://-Link, um die zugehörige Download-Seite zu öffnen.',
} satisfies Namespace<'app_announcement'>;
