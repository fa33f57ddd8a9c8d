// Sealed copies of the dictionary's pictures on the user's own NAS or Drive.
export { readTypedKey } from '../keys/keyForm';
export { configureDictionaryImageCloud, type DestinationKind, useDictionaryImageDestinations } from './destinations';
export {
  downloadDictionaryCloudImage,
  listDictionaryCloudArchives,
  saveDictionaryImagesToCloud,
} from './dictionaryImageArchive';
