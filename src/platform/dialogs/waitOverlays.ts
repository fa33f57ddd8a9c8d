import { waitOverlayTexts } from '../../i18n';
import { getAppLocale } from '../language/appLocale';

/** Plain elements: services show these, not screens. */
function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const node = document.createElement(tag);
  node.className = className;
  node.append(...children);
  return node;
}

export type ExportKind = 'pdf' | 'word' | 'txt';
export const exportWaitTexts = (kind: ExportKind) => waitOverlayTexts(getAppLocale())[kind];

const EXPORT_WAIT_OVERLAY_ID = 'export-wait-overlay';
export const removeExportWaitOverlay = (): void => document.getElementById(EXPORT_WAIT_OVERLAY_ID)?.remove();

/** Covers the window while a document is converted. Remove it before the save dialog opens, and again at the end. */
export function showExportWaitOverlay(kind: ExportKind): () => void {
  removeExportWaitOverlay();
  const { title, body } = exportWaitTexts(kind);
  const head = element('div', 'hvi-dialog__head', element('span', 'hvi-spinner'), element('strong', '', title));
  const card = element('div', 'hvi-dialog', head, element('p', 'hvi-dialog__body', body));
  const overlay = element('div', 'hvi-scrim hvi-scrim--wait', card);
  overlay.id = EXPORT_WAIT_OVERLAY_ID;
  overlay.role = 'alertdialog';
  overlay.ariaLive = 'polite';
  overlay.ariaBusy = 'true';
  overlay.ariaLabel = title;
  document.body.append(overlay);
  return removeExportWaitOverlay;
}

export const IMAGE_ASPECT_RATIOS = [
  { value: '1:1', ko: '정사각형 (1:1)', en: 'Square (1:1)' },
  { value: '3:2', ko: '가로형 (3:2)', en: 'Landscape (3:2)' },
  { value: '2:3', ko: '세로형 (2:3)', en: 'Portrait (2:3)' },
  { value: '4:3', ko: '가로형 (4:3)', en: 'Landscape (4:3)' },
  { value: '16:9', ko: '와이드 가로 (16:9)', en: 'Widescreen (16:9)' },
  { value: '9:16', ko: '와이드 세로 (9:16)', en: 'Vertical widescreen (9:16)' },
] as const;
export const DEFAULT_IMAGE_ASPECT_RATIO = '16:9';

/** Asks for the shape of a new image; null when the user turns away. */
export function chooseImageAspectRatio(): Promise<string | null> {
  const korean = document.documentElement.lang.startsWith('ko');
  const title = korean ? '이미지 화면 비율 선택' : 'Choose image aspect ratio';
  const button = (variant: string, label: string) => {
    const node = element('button', `btn ${variant}`, label);
    node.type = 'button';
    return node;
  };
  const ratios = element(
    'select',
    'hvi-input',
    ...IMAGE_ASPECT_RATIOS.map(({ value }) => element('option', '', value)),
  );
  ratios.value = DEFAULT_IMAGE_ASPECT_RATIO;
  const field = element(
    'label',
    'hvi-field',
    element('span', 'hvi-label', korean ? '화면 비율' : 'Aspect ratio'),
    ratios,
  );
  const cancel = button('btn-secondary', korean ? '취소' : 'Cancel');
  const generate = button('btn-primary', korean ? '이미지 생성' : 'Generate image');
  const dialog = element(
    'dialog',
    'hvi-dialog',
    element('div', 'hvi-dialog__head', element('h2', 'hvi-dialog__title', title)),
    element('div', 'hvi-dialog__body', field),
    element('div', 'hvi-dialog__foot', cancel, generate),
  );
  dialog.ariaLabel = title;
  document.body.append(dialog);
  dialog.showModal();
  ratios.focus();

  return new Promise((resolve) => {
    const answer = (ratio: string | null) => {
      dialog.close();
      dialog.remove();
      resolve(ratio);
    };
    cancel.onclick = () => answer(null);
    generate.onclick = () => answer(ratios.value);
    dialog.oncancel = (event) => {
      event.preventDefault();
      answer(null);
    };
  });
}
