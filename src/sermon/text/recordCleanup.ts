import { type Fields, isPlainObject, parseJsonLoose } from '../../platform';
import { cleanSermonSection, normalizeSermonMainText } from './aiRepair';
import { hasMarkup, stripBracketCitations, stripPageCitations, stripPageCitationsDeep } from './plainText';
import { normalizeResearchFields } from './researchFields';
import { paragraphizeTaggedManuscript, splitLongLines } from './taggedManuscript';
import { stripSectionTags } from './tags';

type Change = (value: unknown) => unknown;

/** A copy with those of the named fields changed that it has. What is no record stays. */
const fields =
  (changes: Readonly<Record<string, Change>>) =>
  <T>(record: T): T => {
    if (!isPlainObject(record)) return record;
    const changed = Object.entries(changes).flatMap(([name, change]) =>
      name in record ? [[name, change(record[name])]] : [],
    );
    return { ...record, ...Object.fromEntries(changed) };
  };
const text =
  (change: (text: string) => string): Change =>
  (value) =>
    typeof value === 'string' ? change(value) : value;
const each =
  (change: Change): Change =>
  (value) =>
    Array.isArray(value) ? value.map(change) : value;

const label = text(stripPageCitations);
const prose = text((value) => splitLongLines(stripSectionTags(stripPageCitations(value))));
const section = text((value) => splitLongLines(stripSectionTags(cleanSermonSection(stripPageCitations(value)))));
const research: Change = (value) => stripPageCitationsDeep(parseJsonLoose(value));

const cleanPoints = each(
  fields({
    main_content: section,
    illustration: section,
    sub_points: each(fields({ section_content: section, minor_points: each(section) })),
  }),
);

const cleanFields = fields({
  content: text((value) => {
    const content = stripBracketCitations(value);
    return hasMarkup(content) ? content : paragraphizeTaggedManuscript(normalizeSermonMainText(content));
  }),
  title: label,
  topic: label,
  bible_text: label,
  introduction: prose,
  conclusion: prose,
  opening_prayer: prose,
  closing_prayer: prose,
  body: (value) => {
    const body = parseJsonLoose(value);
    return Array.isArray(body) ? cleanPoints(body) : stripPageCitationsDeep(body);
  },
  historical_context: research,
  word_studies: research,
  core_verses: research,
});

/** For an AI's answer, once, when it arrives. What is stored never passes here. */
export const cleanSermonRecord = <Sermon extends Fields>(record: Sermon) =>
  normalizeResearchFields(cleanFields(record));
