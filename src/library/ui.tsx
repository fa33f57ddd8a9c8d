// Rooms: `records` (what is saved, and what can be done to it), `list`, `detail` (one record, read or corrected),
// `illustrations` (the finder, and the picks for a sermon), `images` (the studio).

export { CandidateImageStrip } from './detail/CandidateImageStrip';
export { RecordPicture } from './detail/RecordPicture';
export { LibraryImage } from './LibraryImage';
export { ResourceLibrary } from './list/ResourceLibrary';
