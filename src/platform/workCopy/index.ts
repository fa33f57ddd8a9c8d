export { hasWorkCopy } from './changeLog';
export { broughtBack } from './copyNotices';
export { completeWorkCopy, holdWorkCopy, mendFromWorkCopy, startWorkCopy } from './workCopy';
