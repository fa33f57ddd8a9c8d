// Sealed copies of the dictionary's pictures on the user's own NAS or Drive.
export { configureDictionaryImageCloud } from './destinations';
