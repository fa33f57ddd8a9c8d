export { classNames } from './classNames';
export { cleanHtml, escapeHtml, type SafeHtml } from './safeHtml';
export { useEscape } from './useEscape';
export { useLatest } from './useLatest';
export { moveWithArrows } from './listKeys';
