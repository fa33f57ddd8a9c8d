export { classNames } from './classNames';
export { moveWithArrows } from './listKeys';
export { cleanBody, cleanHtml, escapeHtml, type SafeHtml } from './safeHtml';
export { useEscape } from './useEscape';
export { useLatest } from './useLatest';
