import { afterEach, expect, test } from 'vitest';
import { chooseImageAspectRatio, removeExportWaitOverlay, showExportWaitOverlay } from './waitOverlays';

afterEach(() => {
  document.body.innerHTML = '';
});

test('one wait overlay at a time, and any remover takes it away', () => {
  const remove = showExportWaitOverlay('pdf');
  showExportWaitOverlay('txt');
  const overlays = document.querySelectorAll('[role="alertdialog"]');
  expect([...overlays].map((overlay) => overlay.querySelector('strong')?.textContent)).toEqual([
    '텍스트 파일을 만들고 있습니다',
  ]);
  remove();
  removeExportWaitOverlay();
  expect(document.body.childElementCount).toBe(0);
});

test('the shape of an image is asked in the page’s language, and Escape gives none', async () => {
  document.documentElement.lang = 'ko-KR';
  const chosen = chooseImageAspectRatio();
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  expect(dialog.textContent).toContain('이미지 화면 비율 선택');
  const select = dialog.querySelector('select') as HTMLSelectElement;
  expect(select.value).toBe('16:9');
  select.value = '9:16';
  dialog.querySelector<HTMLElement>('.btn-primary')?.click();
  expect(await chosen).toBe('9:16');

  const dismissed = chooseImageAspectRatio();
  document.querySelector('dialog')?.dispatchEvent(new Event('cancel'));
  expect(await dismissed).toBeNull();
  expect(document.querySelector('dialog')).toBeNull();
});
