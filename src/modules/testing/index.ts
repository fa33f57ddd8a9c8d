export { moduleFile } from './moduleFiles';
