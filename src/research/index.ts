export { formatVersionPassageForInsert } from './versionPassageText';
