// The settings store has no transactions and no log. It carries the time of its last change, and is compared whole.
import { afterEachCall } from './changeLog';
import { isCopiedSetting } from './uncopiedSettings';

const CHANGED_AT = 'halvenmoor.work-copy.settings-changed-at';

export interface Settings {
  /** 0 in a store that is new or was emptied by the browser. */
  changedAt: number;
  values: [key: string, value: string][];
}

const changedAt = () => Number(localStorage.getItem(CHANGED_AT));

export const readSettings = (): Settings => ({
  changedAt: changedAt(),
  values: Object.keys(localStorage)
    .filter(isCopiedSetting)
    .map((key) => [key, localStorage.getItem(key) ?? '']),
});

let lastChange = 0;

/** Always later than the time before, also when the clock was set back. */
function noteChange(notBefore = 0): void {
  lastChange = Math.max(Date.now(), lastChange + 1, changedAt() + 1, notBefore + 1);
  localStorage.setItem(CHANGED_AT, String(lastChange));
}

export function replaceSettings(values: Settings['values'], copiedAt: number): void {
  localStorage.removeItem(CHANGED_AT);
  for (const key of Object.keys(localStorage).filter(isCopiedSetting)) localStorage.removeItem(key);
  for (const [key, value] of values) localStorage.setItem(key, value);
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
