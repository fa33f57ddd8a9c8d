export { LibraryImage } from './LibraryImage';
