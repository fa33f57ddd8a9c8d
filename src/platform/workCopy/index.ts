export { hasWorkCopy } from './changeLog';
export { broughtBack, hasLostData } from './copyNotices';
export type { WorkToJoin } from './joinApart';
export { joinedValue, joinRecords, recordsToAdd, type SidesToJoin } from './joinedRecords';
export { joinWorkApart } from './joinWorkApart';
export { completeWorkCopy, holdWorkCopy, mendFromWorkCopy, settingsAreStored, startWorkCopy } from './workCopy';
