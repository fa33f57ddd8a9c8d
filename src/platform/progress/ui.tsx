export { ProcessingProgress, type ProgressStep } from './ProcessingProgress';
export { ProgressBar } from './ProgressBar';
export { ProgressTrack } from './ProgressTrack';
