// Events lie in a record database. Older releases kept them as JSON in the settings store, which a browser writes some
// seconds late; backups still carry them under its key.
import { hasErrorCode } from '../../platform';
import { recordList } from '../../storage';

const SETTING = 'halvenmoor.mobile.scheduleEvents';

const list = recordList<unknown>({
  database: 'halvenmoor_schedule_events',
  key: 'events',
  failures: {
    open: ['일정 저장소를 열 수 없습니다.', 'Could not open the calendar storage.'],
    read: ['일정을 읽을 수 없습니다.', 'Could not read the calendar.'],
    save: ['일정을 저장할 수 없습니다.', 'Could not save the calendar.'],
  },
});

/** The rows of a setting's text; null when it isn't a list. */
function rowsOf(text: string): unknown[] | null {
  try {
    const rows: unknown = JSON.parse(text);
    return Array.isArray(rows) ? rows : null;
  } catch {
    return null;
  }
}

const idOf = (row: unknown) => Object(row).id ?? JSON.stringify(row);

/** False when what an older release left can't be read: it stays as it is, and nothing may be written beside it. */
async function moveOldEvents(): Promise<boolean> {
  const text = localStorage.getItem(SETTING);
  if (text === null) return true;
  const rows = rowsOf(text);
  if (!rows) return false;
  // A browser that was killed may show the old value once more.
  await list.change((stored) => {
    const known = new Set(stored.map(idOf));
    stored.push(...rows.filter((row) => !known.has(idOf(row))));
  });
  localStorage.removeItem(SETTING);
  return true;
}

/** Null when the stored events are damaged. */
export async function readEventRows(): Promise<readonly unknown[] | null> {
  if (!(await moveOldEvents())) return null;
  return list.look().catch((error) => {
    if (hasErrorCode(error, 'RECORDS_DAMAGED')) return null;
    throw error;
  });
}

/** Stored for good when it resolves. `edit` changes the rows in place; null when they are damaged. */
export async function changeEventRows<Answer>(edit: (rows: unknown[]) => Answer): Promise<Answer | null> {
  if (!(await readEventRows())) return null;
  return list.change(edit);
}

export const isEventSetting = (key: string): boolean => key === SETTING;

/** The events as the setting that backups hold. */
export async function eventSetting(): Promise<Record<string, string>> {
  const rows = await readEventRows();
  if (rows) return rows.length ? { [SETTING]: JSON.stringify(rows) } : {};
  const text = localStorage.getItem(SETTING);
  return text === null ? {} : { [SETTING]: text };
}

/** Puts those of a backup in their place. Without the setting they stay; `emptyWithout` is for the way back. */
export async function replaceEventSetting(
  { [SETTING]: text }: Readonly<Record<string, string>>,
  { emptyWithout = false } = {},
): Promise<void> {
  if (text === undefined && !emptyWithout) return;
  const rows = text === undefined ? [] : rowsOf(text);
  await list.replaceWhole(rows ?? []);
  if (rows) localStorage.removeItem(SETTING);
  else localStorage.setItem(SETTING, text ?? '');
}
