import { pickLocaleText } from '../language/appLocale';

/** Copies text; rejects when the browser refuses, so that no screen says "copied" for nothing. */
export async function copyTextToClipboard(text: string): Promise<void> {
  const content = text.trim();
  if (!content) return;
  if (navigator.clipboard?.writeText) return navigator.clipboard.writeText(content);
  // Pages without a secure address have no clipboard of their own.
  const area = document.createElement('textarea');
  area.value = content;
  area.style.cssText = 'position:fixed;left:-9999px';
  document.body.append(area);
  area.select();
  const copied = document.execCommand('copy');
  area.remove();
  if (!copied) throw new Error(pickLocaleText('복사하지 못했습니다.', 'The text was not copied.'));
}
