export * from './aiWork'; // What every folder knows of AI work: model names and tokens.
export {
  type Cancelable,
  hasWorkers,
  inBackground,
  isAbortError,
  mapWithPauses,
  runOnce,
  taskQueue,
  untilAborted,
  visitWithPauses,
  wait,
  withTimeout,
  withWindowLock,
  yieldToPage,
} from './async';
export { CodedError, hasErrorCode, ownErrorWords } from './codedError';
export * from './dialogs'; // Ask, tell and wait.
export { errorMessage } from './errorText';
export { type AppEvents, announce, type NotifyDetail, notify, offerAppEvent, onAppEvent } from './events';
export {
  clampScoreField,
  containsNormalizedText,
  type Fields,
  fieldsOf,
  listOf,
  objectListField,
  patchObjectField,
  safeJsonStringify,
  stringField,
  stringListField,
  textOf,
  toStringList,
  trimmedTextOf,
} from './fields';
export * from './files'; // Save, pick, share, print and copy.
export * from './help'; // Tooltips and the help on buttons.
export { HTML_TAG, removeHtmlTags } from './htmlTags';
export { keptWhileSame, madeOnceFor } from './kept';
export * from './language'; // Texts, dates and terms in the user's language.
export {
  type LastingNotice,
  putNoticeAway,
  showLastingNotice,
  useLastingNotices,
  withdrawNotice,
} from './lastingNotices';
export { moments, runMoment } from './moments';
export * from './panels'; // Floating panels and gestures: drag, resize, remember.
export * from './phone'; // A phone's shell and its native plugins.
export * from './runtime'; // Where the app runs: hosts, device, layout, switches and links.
export * from './screenKit'; // What screens are made of: tiles, steps, badges, trails.
export * from './settings'; // What is kept on this device: stored values, records, secrets, the lock and the look.
export { type Slot, slot, slotList } from './slot';
export { startWorker } from './startWorker';
export {
  containsHangul,
  escapeRegExp,
  isJson,
  isPlainObject,
  normalizeLookupKey,
  parseJsonLoose,
  searchForm,
  toNfc,
  withoutCantillation,
} from './values';
export * from './widgets'; // Buttons, fields, menus and tabs.
export * from './workCopy'; // The copy of the user's work that the desktop host keeps.
export { workerCalls } from './workerCalls';
export { inWorker, type JobOptions, serveInWorker } from './workerJob';
