import { type ConfirmOptions, type ConfirmRequest, queueConfirmDialog } from './dialogQueue';

function withMessage(asked: ConfirmOptions | string): ConfirmRequest['options'] {
  const options = typeof asked === 'string' ? { message: asked } : asked;
  return { ...options, message: String(options.message ?? '') };
}

const joinTitleAndMessage = ({ title, message }: ConfirmRequest['options']) =>
  title ? `${title}\n\n${message}` : message;

/** Asks the user. False also when they turn away, or when nothing can ask them. */
export function showConfirmDialog(asked: ConfirmOptions | string): Promise<boolean> {
  const options = withMessage(asked);
  return new Promise((resolve) => {
    if (queueConfirmDialog({ kind: 'confirm', options, resolve })) return;
    resolve(globalThis.confirm?.(joinTitleAndMessage(options)) ?? false);
  });
}

/** Tells the user something that they must have seen; done when they close it. */
export function showAlertDialog(told: ConfirmOptions | string): Promise<void> {
  const options = withMessage(told);
  return new Promise((resolve) => {
    if (queueConfirmDialog({ kind: 'alert', options, resolve: () => resolve() })) return;
    globalThis.alert?.(joinTitleAndMessage(options));
    resolve();
  });
}
