export { takeDroppedDocument } from './documentDraft';
export { handleFileSelected, takeDroppedPdfs } from './method1State';
