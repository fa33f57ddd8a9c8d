export { classNames } from './classNames';
export { cleanHtml, escapeHtml, type SafeHtml } from './safeHtml';
export { useLatest } from './useLatest';
