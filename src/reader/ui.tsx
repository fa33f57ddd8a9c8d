export { BiblePassageReader, type ReaderContentMode, type ReaderLayout } from './BiblePassageReader';
export { VerseEditDialog } from './edits/views/VerseEditDialog';
export { BiblePassageSelector } from './passage/BiblePassageSelector';
export { NoEnglishBibleNote } from './versions/FreeBiblesNote';
