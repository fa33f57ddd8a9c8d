export { hasWorkCopy } from './changeLog';
export { broughtBack } from './copyNotices';
export { completeWorkCopy, holdWorkCopy, mendFromWorkCopy, settingsAreStored, startWorkCopy } from './workCopy';
