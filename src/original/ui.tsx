export { KvTaggedOriginalBridge } from './KvTaggedOriginalBridge';
export { OriginalScriptText } from './OriginalScriptText';
export { StrongsEntryText } from './popover/StrongsEntryText';
export { StrongsEntryView } from './popover/StrongsEntryView';
export { renderStrongsTaggedText } from './popover/StrongsTags';
export { StrongsWordPopover, type StrongsWordPopoverHandle } from './popover/StrongsWordPopover';
export { FormattedStudyBody, ReferenceLibraryFormattedBody } from './StudyText';
export { TaggedOriginalPassageText } from './tagged/TaggedOriginalPassageText';
export { TaggedWords, useTaggedPassage } from './tagged/TaggedWords';
export {
  OfflineOriginalLanguageProvider,
  StrongsDictionaryWindow,
  useStrongsDictionary,
} from './windows/OfflineOriginalLanguageProvider';
export { SermonOriginalLangFloatingModal } from './windows/SermonOriginalLangFloatingModal';
