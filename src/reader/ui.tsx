export { BiblePassageReader, type ReaderContentMode, type ReaderLayout } from './BiblePassageReader';
export { BiblePassageSelector } from './passage/BiblePassageSelector';
export { VoiceInputButton } from './speech/VoiceInputButton';
