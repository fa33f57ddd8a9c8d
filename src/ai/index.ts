export { repairTruncatedJson } from './repairTruncatedJson';
