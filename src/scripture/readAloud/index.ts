export {
  findReadAloudElement,
  READ_ALOUD_BODY_ATTR,
  READ_ALOUD_CONTENT_ATTR,
  READ_ALOUD_KIND_ATTR,
  READ_ALOUD_LANG_ATTR,
  READ_ALOUD_PLAYBACK_KEY_ATTR,
  READ_ALOUD_SKIP_DRAG_SPEAK_ATTR,
  readAloudDomText,
  readAloudSelectionText,
} from './readAloudMarkup';
export { prepareReadAloudText, resolveReadAloudText } from './readAloudText';
export { resolveTextLanguageHintFromScript, suggestSpeechLanguage } from './textLanguage';
