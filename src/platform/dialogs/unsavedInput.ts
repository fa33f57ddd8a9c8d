import { useEffect } from 'react';
import { pickLocaleText } from '../language/appLocale';
import { showConfirmDialog } from './confirmDialogs';

const askBeforeLeaving = (event: Event) => event.preventDefault();
const holders = new Set<object>();

/** While any holder has input that isn't saved, the browser asks before the page goes, as after F5. */
export function holdPage(holder: object, isUnsaved: boolean): void {
  if (isUnsaved) holders.add(holder);
  else holders.delete(holder);
  if (holders.size) window.addEventListener('beforeunload', askBeforeLeaving);
  else window.removeEventListener('beforeunload', askBeforeLeaving);
}

/**
 * For a dialog that holds what the user typed until it is saved. The returned function asks before the dialog closes
 * with it; the page is held as well.
 */
export function useUnsavedInput(isUnsaved: boolean): () => Promise<boolean> {
  useEffect(() => {
    const holder = {};
    holdPage(holder, isUnsaved);
    return () => holdPage(holder, false);
  }, [isUnsaved]);
  return async () =>
    !isUnsaved ||
    showConfirmDialog({
      message: pickLocaleText(
        '저장하지 않은 내용이 있습니다. 저장하지 않고 닫을까요?',
        'What you changed is not saved. Close without saving?',
      ),
      confirmLabel: pickLocaleText('저장하지 않고 닫기', 'Close without saving'),
      tone: 'danger',
    });
}
