export type ConfirmOptions = {
  message?: unknown;
  /** Before something is deleted: its name, unless the message has it. */
  title?: string;
  cancelLabel?: string;
} & (
  | { tone?: 'default'; confirmLabel?: string }
  /** The way out has the first focus, Enter alone confirms nothing, and the button says what will be lost. */
  | { tone: 'danger'; confirmLabel: string }
);

export interface ConfirmRequest {
  id: number;
  kind: 'confirm' | 'alert';
  options: ConfirmOptions & { message: string };
  resolve(confirmed: boolean): void;
}

interface ConfirmDialogHost {
  /** Gets the question to show, or null when nothing is left to ask. */
  onChange(request: ConfirmRequest | null): void;
}

/** First asked, first shown; only the first one can be answered. */
const queue: ConfirmRequest[] = [];
let host: ConfirmDialogHost | null = null;
let lastId = 0;

const showFront = () => host?.onChange(queue[0] ?? null);

/** False when no window part shows dialogs yet; the caller then asks in another way. */
export function queueConfirmDialog(request: Omit<ConfirmRequest, 'id'>): boolean {
  if (!host) return false;
  lastId += 1;
  queue.push({ ...request, id: lastId });
  if (queue.length === 1) showFront();
  return true;
}

/** The last one registered shows the dialogs. When it goes away, everything still asked counts as cancelled. */
export function registerConfirmDialogHost(next: ConfirmDialogHost): () => void {
  host = next;
  if (queue.length) showFront();
  return () => {
    if (host !== next) return;
    host = null;
    for (const request of queue.splice(0)) request.resolve(false);
  };
}

export function resolveConfirmDialog(id: number, confirmed: boolean): void {
  const [front] = queue;
  if (front?.id !== id) return;
  queue.shift();
  front.resolve(confirmed);
  showFront();
}

/** Whoever handles Escape or the phone's back button for itself leaves them to a waiting question first. @public */
export const hasPendingConfirmDialog = (): boolean => queue.length > 0;

/** Answers the shown question as cancelled; false when there is none. */
export function dismissTopConfirmDialog(): boolean {
  const [front] = queue;
  if (front) resolveConfirmDialog(front.id, false);
  return Boolean(front);
}
