export { acceptBibleRegistrationRights, hasAcceptedBibleRegistrationRights } from './bibleRegistrationRights';
export { formatVersionPassageForInsert } from './versionPassageText';
