import { create } from 'zustand';
import { type NotifyDetail, onAppEvent } from '../../platform';

export interface ToastItem extends NotifyDetail {
  id: number;
  title: string;
  message: string;
}

const MOST_SHOWN = 3;

export const useToasts = create<{ toasts: readonly ToastItem[] }>()(() => ({ toasts: [] }));

let lastId = 0;

export const removeToast = (id: number): void =>
  useToasts.setState(({ toasts }) => ({ toasts: toasts.filter((toast) => toast.id !== id) }));

const asText = (value: unknown) => String(value ?? '');

/** What wasn't done is told as long as it can be: other news makes room first. */
function withRoom(toasts: readonly ToastItem[]): readonly ToastItem[] {
  if (toasts.length <= MOST_SHOWN) return toasts;
  return toasts.toSpliced(
    Math.max(
      0,
      toasts.findIndex(({ type }) => type !== 'error'),
    ),
    1,
  );
}

/** Shows a toast for a while, which begins when it is drawn. What already stands there isn't shown twice, but stays as long as a new one. */
export function showToast(detail: NotifyDetail): void {
  // Events also come from older pages, with anything inside.
  const title = asText(detail?.title);
  const message = asText(detail?.message);
  lastId += 1;
  const id = lastId;
  const toast = { ...detail, id, title, message };
  detail?.signal?.addEventListener('abort', () => removeToast(id));
  const { toasts } = useToasts.getState();
  const same = toasts.findIndex((shown) => shown.title === title && shown.message === message);
  useToasts.setState({ toasts: same < 0 ? withRoom([...toasts, toast]) : toasts.with(same, toast) });
}

export function listenForToasts(): () => void {
  const stops = (['halvenmoor-notify', 'brindlewood-notify', 'tavisk-notify'] as const).map((name) =>
    onAppEvent(name, showToast),
  );
  return () => {
    for (const stop of stops) stop();
  };
}
