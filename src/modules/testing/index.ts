export { moduleFile, sampleDatabase } from './moduleFiles';
