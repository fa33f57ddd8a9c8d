export { OriginalScriptText } from './OriginalScriptText';
export { StrongsEntryText } from './popover/StrongsEntryText';
export { FormattedStudyBody, ReferenceLibraryFormattedBody } from './StudyText';
export { TaggedWords, useTaggedPassage } from './tagged/TaggedWords';
export {
  OfflineOriginalLanguageProvider,
  useStrongsDictionary,
} from './windows/OfflineOriginalLanguageProvider';
export { SermonOriginalLangFloatingModal } from './windows/SermonOriginalLangFloatingModal';
