export { OnePassEntry } from './OnePassEntry';
