import { notify, pickLocaleText } from '../platform';

const refused = new Set<string>();

/** Call it when a store could not be written; the user is told once, until everything is stored again. */
export function noteRefusedWrite(store: string, error: unknown): void {
  console.warn(`[storage] ${store} could not be written`, error);
  if (refused.size === 0)
    notify({
      type: 'warning',
      title: pickLocaleText('지금은 저장할 수 없습니다', 'Changes can’t be saved right now'),
      message: pickLocaleText(
        '저장 공간이 가득 찼는지 확인해 주세요. 계속 작업하셔도 되며, 다시 저장할 수 있게 되면 모두 저장됩니다. 그때까지 이 창을 닫지 마세요.',
        'The disk may be full. You can go on working; everything is saved as soon as that is possible. Keep this window open until then.',
      ),
    });
  refused.add(store);
}

/** Call it when everything in a store is written. */
export function noteStored(store: string): void {
  if (!refused.delete(store) || refused.size > 0) return;
  notify({ type: 'success', message: pickLocaleText('모두 저장되었습니다.', 'Everything is saved now.') });
}
