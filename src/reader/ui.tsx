export { BiblePassageReader, type ReaderContentMode, type ReaderLayout } from './BiblePassageReader';
export { BibleTextToolsSection } from './BibleTextToolsSection';
export { VerseEditDialog } from './edits/VerseEditDialog';
export { BiblePassageSelector } from './passage/BiblePassageSelector';
export { loadReadingFaces } from './readingFaces';
export { VoiceInputButton } from './speech/VoiceInputButton';
