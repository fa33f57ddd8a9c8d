export { candidatesOf, parseContentJson, readRecord, withContent } from './storedRecords';
