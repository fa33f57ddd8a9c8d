// The settings store has no transactions and no log. It carries the time of its last change, and is compared whole.

import { isCopiedSetting } from '../settings/settingKinds';
import { storedValue } from '../settings/storedValue';
import { afterEachCall } from './changeLog';
import { joinedSetting } from './joinedRecords';

const CHANGED_AT = 'halvenmoor.work-copy.settings-changed-at';
/** The time that the copy got with the settings. */
const SENT_AT = 'halvenmoor.work-copy.settings-sent-at';

/**
 * Names this browser to the copy. One that has lost its stores counts as another. So does one whose store is too full
 * for a name, since the app must start there, too.
 */
const storedName = storedValue({ key: 'halvenmoor.work-copy.browser', read: String, fallback: '' });

function browserName(): string {
  const name = storedName.get() || crypto.randomUUID();
  storedName.set(name);
  return name;
}

export interface Settings {
  browser: string;
  /** 0 in a store that is new or was emptied by the browser. */
  changedAt: number;
  values: [key: string, value: string][];
}

/** What is no number is a damaged store, like an empty one. */
const changedAt = () => Math.max(0, Number(localStorage.getItem(CHANGED_AT))) || 0;

export const readSettings = (): Settings => ({
  browser: browserName(),
  changedAt: changedAt(),
  values: Object.keys(localStorage)
    .filter(isCopiedSetting)
    .map((key) => [key, localStorage.getItem(key) ?? '']),
});

export const noteSettingsSent = (changedAt: number): void => localStorage.setItem(SENT_AT, String(changedAt));

/** Whether the copy's settings come from another browser than these. */
export function areSettingsApart(copiedAt: number): boolean {
  const sentAt = localStorage.getItem(SENT_AT);
  return sentAt !== null && Number(sentAt) !== copiedAt && changedAt() !== copiedAt;
}

let lastChange = 0;

/** Always later than the time before, also when the clock was set back. */
function noteChange(notBefore = 0): void {
  lastChange = Math.max(Date.now(), lastChange + 1, changedAt() + 1, notBefore + 1);
  localStorage.setItem(CHANGED_AT, String(lastChange));
}

/**
 * What was changed only here since `before` stays, and lists and tables keep what was added to them here. Null when nothing
 * was: a killed browser may not have written its last changes, which the copy has. Where `isWhole` is false the copy has lost
 * some, and what it lacks stays too.
 */
export function replaceSettings(
  values: Settings['values'],
  copiedAt: number,
  before: Settings['values'] | null,
  isWhole = true,
): void {
  const valueBefore = new Map(before);
  // What a new browser begins with is no choice of the user's. One that has sent settings had nothing under a new key.
  const nothing = before?.length ? '' : undefined;
  const own = readSettings().values;
  localStorage.removeItem(CHANGED_AT);
  if (isWhole) for (const [key] of own) localStorage.removeItem(key);
  for (const [key, value] of values) localStorage.setItem(key, value);
  for (const [key, value] of before ? own : []) {
    const joined = joinedSetting(value, localStorage.getItem(key), valueBefore.get(key) ?? nothing);
    if (joined !== undefined) localStorage.setItem(key, joined);
  }
  noteSettingsSent(copiedAt);
  noteChange(copiedAt);
}

/** Hears of every change, whoever makes it. A store that the browser has emptied keeps the time 0. */
export function watchSettings(onChange: () => void): void {
  noteChange();
  const changed = (isClearedByApp: boolean) => {
    if (isClearedByApp || changedAt()) noteChange();
    onChange();
  };
  for (const method of ['setItem', 'removeItem', 'clear'] as const)
    afterEachCall(Storage.prototype, method, (store, [key]) => {
      if (store === localStorage && isCopiedSetting(String(key))) changed(method === 'clear');
    });
  addEventListener('storage', ({ key }) => {
    if (isCopiedSetting(String(key))) changed(false);
  });
}
