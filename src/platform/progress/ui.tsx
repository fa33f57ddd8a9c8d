export { ProcessingProgress } from './ProcessingProgress';
export { ProgressBar } from './ProgressBar';
export { ProgressTrack } from './ProgressTrack';
