export { BiblePassageReader, type ReaderLayout } from './BiblePassageReader';
export { VerseEditDialog } from './edits/views/VerseEditDialog';
export { BiblePassageSelector } from './passage/BiblePassageSelector';
export type { ReaderContentMode } from './ResearchTools';
export { NoEnglishBibleNote } from './versions/FreeBiblesNote';
