export { acceptBibleRegistrationRights, hasAcceptedBibleRegistrationRights } from './bibleRegistrationRights';
