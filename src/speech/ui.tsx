export { VoiceInputButton } from './dictation/VoiceInputButton';
export { ReadAloudButton } from './ReadAloudControls';
