export { BiblePassageReader, type ReaderContentMode, type ReaderLayout } from './BiblePassageReader';
export { VerseEditDialog } from './edits/views/VerseEditDialog';
export { BiblePassageSelector } from './passage/BiblePassageSelector';
export { loadReadingFaces } from './readingFaces';
export { VoiceInputButton } from './speech/dictation/VoiceInputButton';
export { BibleTextToolsSection } from './versions/BibleTextToolsSection';
