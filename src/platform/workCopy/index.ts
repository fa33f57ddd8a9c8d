export { hasWorkCopy } from './changeLog';
export { completeWorkCopy, holdWorkCopy, mendFromWorkCopy, startWorkCopy } from './workCopy';
