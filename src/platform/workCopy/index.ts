export { hasWorkCopy } from './changeLog';
export { broughtBack, hasLostData } from './copyNotices';
export { joinedValue, recordsToAdd } from './joinedRecords';
export { joinWorkApart, type WorkToJoin } from './workApart';
export { completeWorkCopy, holdWorkCopy, mendFromWorkCopy, settingsAreStored, startWorkCopy } from './workCopy';
