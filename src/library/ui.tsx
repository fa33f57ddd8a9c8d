export { CandidateImageStrip } from './detail/CandidateImageStrip';
export { RecordPicture } from './detail/RecordPicture';
export { LibraryImage } from './LibraryImage';
export { ResourceLibrary } from './list/ResourceLibrary';
