export { hasWorkCopy } from './changeLog';
export { completeWorkCopy, mendFromWorkCopy, startWorkCopy } from './workCopy';
