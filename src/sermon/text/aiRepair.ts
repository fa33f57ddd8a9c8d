// An AI's answer may hold JSON where prose belongs, or start over in the middle. This gets the prose back.
import { proseOf } from '../../ai';
import { type Fields, isPlainObject, parseJsonLoose, pickLocaleText, textOf, trimmedTextOf } from '../../platform';
import { frameHeadings, ownLineOf } from './headings';
import { parseNestedJsonObject } from './jsonFields';
import { holdsText } from './letters';
import { breakNumberedParagraphs, joinParagraphs, longestText, normalizeLineBreaks, paragraphsOf } from './paragraphs';
import { decodeBasicEntities, unescapeJsonEscapes, withoutTags } from './plainText';
import { underHeading } from './taggedManuscript';
import { fullSermonIn, hasIllustrationMarker, ILLUSTRATION_MARKER, MARKERS, withoutIllustrationMarker } from './tags';

const withoutFence = (text: string) => text.trim().replace(/^```\w*\s*|\s*```$/g, '');

export function looksLikeSermonJson(value: string): boolean {
  const text = withoutFence(value);
  if (text.startsWith('{'))
    return /"(?:title|body|introduction|topic|bible_text|content|historical_context|verses|sermon)"\s*:/.test(text);
  return /^"(?:sermon|title)"\s*:/.test(text) && /"(?:topic|bible_text|body|content|sermon)"\s*:/.test(text);
}

/** The first object whose braces balance; null when there is none. */
export function extractFirstJsonObject(text: string): string | null {
  const start = text.indexOf('{');
  let depth = 0;
  let inString = false;
  for (let at = start; start >= 0 && at < text.length; at++) {
    const character = text[at];
    if (character === '"') inString = !inString;
    else if (inString) at += character === '\\' ? 1 : 0;
    else if (character === '{') depth++;
    else if (character === '}' && --depth === 0) return text.slice(start, at + 1);
  }
  return null;
}

/** The sermon that a text holds as JSON, and whatever was written after it. */
export function readSermonJson(value: string): { sermon: Fields; after: string } | null {
  const text = withoutFence(value);
  const json = text.startsWith('{') && looksLikeSermonJson(text) ? extractFirstJsonObject(text) : null;
  // Control characters aren't allowed in JSON's strings, but answers have them.
  const sermon = parseJsonLoose(
    json?.replace(/"(?:[^"\\]+|\\.)*"/gs, (each) =>
      each.replace(/\p{Cc}/gu, (sign) => JSON.stringify(sign).slice(1, -1)),
    ),
  );
  if (!json || !isPlainObject(sermon)) return null;
  const after = text
    .slice(json.length)
    .replace(/^\s*```/, '')
    .trim();
  // Some have all of it under one name.
  const held = parseNestedJsonObject(sermon.sermon);
  return { sermon: held ? { ...sermon, sermon: '', ...held } : sermon, after };
}

const field = (value: unknown) => unescapeJsonEscapes(value).trim();

function mainTextOf(sermon: Fields, inputLength: number): string {
  if (field(sermon.sermon).length > 80) return field(sermon.sermon);
  const content = field(sermon.content);
  if (content && !looksLikeSermonJson(content)) {
    const fullSermon = fullSermonIn(content) ?? '';
    if (fullSermon.length > 80) return fullSermon;
    if (/^A\.\s*Hook/im.test(content) || inputLength < 1200) return content;
  }
  if (field(sermon.introduction).length > 80 && inputLength < 800) return field(sermon.introduction);
  const manuscript = manuscriptFromSermonJson(sermon);
  return manuscript.length > 80 ? manuscript : '';
}

/** The prose of a sermon that came as JSON; any other text comes back trimmed. */
export function sermonTextFromJson(text: string): string {
  const read = readSermonJson(text);
  const prose = read && mainTextOf(read.sermon, text.trim().length);
  return prose ? breakNumberedParagraphs(joinParagraphs([prose, read.after])) : text.trim();
}

/** A list, also of one that was given as it is. */
const entriesOf = (value: unknown): unknown[] => [parseJsonLoose(value) || []].flat();

/** Models have names of their own for a text, and may divide it. What is no longer than the `parts` only labels them. */
function textAmong(others: Fields, parts: unknown): string {
  const text = proseOf(Object.values(others).filter((value) => typeof value !== 'number'));
  return text.length > proseOf(parts).length ? text : '';
}

function subPointIn(given: unknown) {
  const sub = isPlainObject(given) ? given : { section_content: given };
  const { title, section_content, minor_points, ...others } = sub;
  const minorPoints = entriesOf(minor_points).map(proseOf);
  return {
    ...sub,
    title: textOf(title),
    minor_points: minorPoints,
    section_content: proseOf(section_content) || textAmong(others, minorPoints),
  };
}

function mainPointIn(given: unknown) {
  const main = isPlainObject(given) ? given : { main_content: given };
  const { point, title, scripture_ref, illustration, main_content, sub_points, ...rest } = main;
  const { illustration_image, illustration_images_history, illustration_engine, ...others } = rest;
  const subPoints = entriesOf(sub_points).map(subPointIn);
  return {
    ...main,
    point: textOf(point) || textOf(title),
    illustration: proseOf(illustration),
    main_content: proseOf(main_content) || textAmong(others, subPoints),
    sub_points: subPoints,
  };
}

/** An answer with its sermon in the fields that ours have. */
export const withSermonFields = (answer: Fields) => ({
  ...answer,
  introduction: proseOf(answer.introduction),
  body: entriesOf(answer.body || answer.main_points || answer.points || answer.sections).map(mainPointIn),
  conclusion: proseOf(answer.conclusion),
  content: longestText(proseOf(answer.content), proseOf(answer.sermon)),
});

function subPointBlock({ title, section_content, minor_points }: ReturnType<typeof subPointIn>): string {
  const text = cleanSermonSection(section_content) || joinParagraphs(minor_points.map(cleanSermonSection));
  return text && joinParagraphs([field(title), text]);
}

/** A shorter text could stand there by chance. */
const tells = (text: string, part: string): boolean => part.length >= 24 && holdsText(text, part);

export function manuscriptFromSermonJson(answer: Fields): string {
  const sermon = withSermonFields(answer);
  const fullSermon = fullSermonIn(field(sermon.content));
  if (fullSermon && !looksLikeSermonJson(fullSermon)) return breakNumberedParagraphs(fullSermon);

  const isOnePoint =
    sermon.body.length === 1 &&
    sermon.body.some(({ sub_points }) => sub_points.some(({ title }) => /Hook|Big ?Idea/i.test(title)));
  const body: string[] = [];
  for (const point of sermon.body) {
    if (!isOnePoint) body.push(field(point.point));
    const content = field(point.main_content);
    const sections = joinParagraphs(point.sub_points.map(subPointBlock));
    const isWhole = content.length > Math.max(200, sections.length) && !looksLikeSermonJson(content);
    const text = isWhole ? content : sections || cleanSermonSection(point.main_content);
    body.push(text);
    const illustration = withoutIllustrationMarker(field(point.illustration));
    if (!hasIllustrationMarker(text) && !tells(joinParagraphs(body), illustration))
      body.push(underHeading(pickLocaleText(ILLUSTRATION_MARKER, '[Illustration]'), illustration));
  }
  const outline = joinParagraphs(body);
  const content = cleanSermonSection(sermon.content);
  const isOutline = outline.length >= content.length || looksLikeSermonJson(content);
  const main = isOutline ? outline : content;
  // A text may be the whole sermon, with headings of its own.
  const isMissing = (part: string, heading: string) =>
    !tells(main, part) && (isOutline || !new RegExp(ownLineOf(heading), 'im').test(main));

  const headings = frameHeadings(isOnePoint);
  const [introduction, conclusion] = [field(sermon.introduction), field(sermon.conclusion)];
  const opening = isMissing(introduction, '(?:서론|Introduction)') && underHeading(headings.intro, introduction);
  const text = joinParagraphs([opening, opening || isOutline ? underHeading(headings.body, main) : main]);
  const ending = hasConclusionHeading(text) ? conclusion : underHeading(headings.conclusion, conclusion);
  const closing = isMissing(conclusion, '(?:결론|Conclusion)') && ending;
  return keepLongestConclusion(breakNumberedParagraphs(joinParagraphs([text, closing])));
}

export const hasConclusionHeading = (text: string): boolean =>
  /^[ \t]*(?:결론(?:[ \t]*\(Conclusion.*)?|Conclusion)[ \t]*$/im.test(text);

/** For an AI's answer alone: what follows a dropped heading is dropped with it. */
export function keepLongestConclusion(text: string): string {
  const heading = /^(?=[ \t]*결론(?:[ \t]*\(Conclusion(?: ?· ?Christoform(?:ity)?)?\))?[ \t]*$)/m;
  const [lead = '', ...blocks] = `\n${text}`.split(heading);
  if (blocks.length < 2) return text;
  const lengthOf = (block: string) => block.replace(/^.*/, '').trim().length;
  return normalizeLineBreaks(lead + blocks.reduce((best, block) => (lengthOf(block) > lengthOf(best) ? block : best)));
}

/** The text with each paragraph of JSON replaced by its prose. */
export function recoverJsonParagraphs(value: string): string {
  const text = value.trim();
  if (looksLikeSermonJson(text)) return sermonTextFromJson(text);
  const paragraphs = paragraphsOf(text);
  return paragraphs.some(looksLikeSermonJson) ? joinParagraphs(paragraphs.map(sermonTextFromJson)) : text;
}

/** JSON is read before its escapes are undone, since it is no JSON afterwards. */
const recoverProse = (value: unknown) =>
  recoverJsonParagraphs(unescapeJsonEscapes(recoverJsonParagraphs(trimmedTextOf(value))));

export const cleanSermonSection = (value: unknown): string => breakNumberedParagraphs(recoverProse(value));

/** A sermon's text as it is shown. Nothing that repeats is dropped: a preacher may well say a thing twice. */
export function normalizeSermonMainText(value: unknown): string {
  const read = readSermonJson(textOf(value));
  const manuscript = read ? manuscriptFromSermonJson(read.sermon) : '';
  return manuscript.length > 400 ? joinParagraphs([manuscript, read?.after]) : cleanSermonSection(value);
}

/** The prose before a sermon's JSON, when there is enough of it. */
export function cutBeforeEmbeddedJson(text: string): string {
  const before = text.slice(0, Math.max(0, text.search(/\{\s*"(?:sermon|title|body|content)"\s*:/))).trim();
  return before.length >= 80 ? before : text.trim();
}

/** A field of an AI's answer without markup, markers, JSON and asterisks. */
export const toPlainSermonText = (value: unknown): string =>
  normalizeLineBreaks(
    // Answers come with texts that were escaped twice.
    decodeBasicEntities(decodeBasicEntities(withoutTags(recoverProse(value))))
      .replace(MARKERS, ' ')
      .replaceAll('*', '')
      .replace(/[ \t]+/g, ' '),
  );
