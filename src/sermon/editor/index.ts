export { localizeSectionTags, SECTION_TAG_PAIRS, toKoreanSectionTags, translateManuscriptTags } from './sectionTags';
