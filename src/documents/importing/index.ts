export { takeDroppedDocument } from './documentDraft';
export { takeDroppedPdfs } from './method1State';
