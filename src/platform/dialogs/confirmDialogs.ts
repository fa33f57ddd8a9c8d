import { pickLocaleText } from '../language/appLocale';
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

/** Asks before something that the user typed is given up with its dialog. */
export const mayDiscardInput = async (isChanged: boolean): Promise<boolean> =>
  !isChanged ||
  showConfirmDialog({
    message: pickLocaleText(
      '저장하지 않은 내용이 있습니다. 저장하지 않고 닫을까요?',
      'What you changed is not saved. Close without saving?',
    ),
    confirmLabel: pickLocaleText('저장하지 않고 닫기', 'Close without saving'),
    tone: 'danger',
  });
