export { SECTION_TAG_PAIRS } from '../text/tags';
export { localizeSectionTags, toKoreanSectionTags, translateManuscriptTags } from './sectionTags';
