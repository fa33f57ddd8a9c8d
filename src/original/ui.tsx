export { FormattedStudyBody, ReferenceLibraryFormattedBody } from './StudyText';
