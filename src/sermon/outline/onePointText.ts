// A one-point sermon develops one idea in six sections, A to F, between an introduction and a conclusion.
import { type Fields, normalizeLookupKey, pickLocaleText, trimmedTextOf } from '../../platform';
import { frameHeadings, ownLineOf, WORD_END } from '../text/headings';
import { dedupeParagraphs, joinParagraphs, normalizeLineBreaks } from '../text/paragraphs';
import { underHeading } from '../text/taggedManuscript';
import { ILLUSTRATION_MARKER, withoutIllustrationMarker } from '../text/tags';

export const ONE_POINT_SECTION_KEYS = [
  'hook',
  'bigIdea',
  'explanation',
  'evidence',
  'illustration',
  'application',
] as const;
export type OnePointKey = (typeof ONE_POINT_SECTION_KEYS)[number] | 'intro' | 'conclusion';
export type OnePointSections = Partial<Record<OnePointKey, string>>;

export const ONE_POINT_SECTION_LABELS = {
  ko: [
    'A. Hook (관심 유발)',
    'B. Central Message (중심 메시지)',
    'C. Explanation (본문 설명)',
    'D. Evidence (증명)',
    'E. Illustration (예화)',
    'F. Application (적용)',
  ],
  en: [
    'A. Hook (Opening)',
    'B. Big Idea (Central Message)',
    'C. Explanation (Text Explanation)',
    'D. Evidence (Textual Evidence)',
    'E. Illustration',
    'F. Application',
  ],
} as const;

export const onePointLabels = (): readonly string[] =>
  pickLocaleText(ONE_POINT_SECTION_LABELS.ko, ONE_POINT_SECTION_LABELS.en);

const NEAR_DUPLICATE_MIN_CHARS = 80;
const MOST_HEADINGS = 128;

/** A heading at the start of a line, with its remark in parentheses. What follows on that line is text. */
export const headingPattern = (words: string): RegExp =>
  new RegExp(String.raw`^[ \t]*(?:${words})${WORD_END}(?:[ \t]*\([^()\n]*\))?[ \t]*[:：]?`, 'gimu');

/** With text on its line it is a heading only where none that has a line of its own follows. */
const frameWord = (word: string) => String.raw`${word}(?! *[ :：] *[^\s(:：][\s\S]*${ownLineOf(word)})`;

/** In English it begins many a sentence. */
const ALONE = String.raw`(?= *(?:\([^()\n]*\))? *[:：]? *$)`;

const HEADINGS: Readonly<Record<OnePointKey, RegExp>> = {
  intro: headingPattern(`${frameWord('서론')}|Introduction${ALONE}`),
  hook: headingPattern(String.raw`A\. *Hook`),
  bigIdea: headingPattern(String.raw`B\. *(?:Big *Idea|Central *Message)`),
  explanation: headingPattern(String.raw`C\. *Explanation`),
  evidence: headingPattern(String.raw`D\. *Evidence`),
  illustration: headingPattern(String.raw`E\. *Illustration`),
  application: headingPattern(String.raw`F\. *Application`),
  conclusion: headingPattern(`${frameWord('결론')}|Conclusion${ALONE}`),
};

export const ONE_POINT_HEADINGS: readonly RegExp[] = ONE_POINT_SECTION_KEYS.map((key) => HEADINGS[key]);

export interface HeadedText<Key> {
  key: Key;
  body: string;
}

/** Cuts a text at its headings: at all of them, or at the first of each kind. `lead` is what stands before any. */
export function cutAtHeadings<Key extends string>(
  text: string,
  headings: Readonly<Record<Key, RegExp>>,
  which: 'all' | 'first',
) {
  const found = (Object.keys(headings) as Key[])
    .flatMap((key) =>
      [...text.matchAll(headings[key])]
        .slice(0, which === 'first' ? 1 : undefined)
        .map(({ 0: heading, index }) => ({ key, start: index, end: index + heading.length })),
    )
    .sort((a, b) => a.start - b.start)
    .slice(0, MOST_HEADINGS);
  const parts = found.map(
    ({ key, end }, at): HeadedText<Key> => ({ key, body: text.slice(end, found[at + 1]?.start).trim() }),
  );
  return { lead: found.length ? text.slice(0, found[0]?.start).trim() : '', parts };
}

/** Which section a line opens, counted from 0, and what else it says. */
export function sectionHeadingIn(line: string, headings: readonly RegExp[]): { section: number; text: string } | null {
  const found = headings.map((heading) => line.match(heading)?.[0] ?? '');
  const section = found.findIndex(Boolean);
  return section < 0 ? null : { section, text: line.slice(found[section]?.length).trim() };
}

export function isNearDuplicateText(a: string, b: string): boolean {
  const [shorter = '', longer = ''] = [a, b]
    .map((text) => normalizeLookupKey(withoutIllustrationMarker(text)))
    .sort((x, y) => x.length - y.length);
  if (shorter === longer) return shorter !== '';
  return (
    shorter.length >= NEAR_DUPLICATE_MIN_CHARS && shorter.length / longer.length >= 0.85 && longer.includes(shorter)
  );
}

export function dedupeIllustrationText(text: string): string {
  if (!text.includes(ILLUSTRATION_MARKER)) return dedupeParagraphs(text);
  const kept: string[] = [];
  for (const piece of text.split(ILLUSTRATION_MARKER)) {
    if (!kept.some((earlier) => isNearDuplicateText(earlier, piece))) kept.push(piece.trim());
  }
  return joinParagraphs(kept);
}

export const hasOnePointOutline = (text: string): boolean =>
  [HEADINGS.hook, HEADINGS.bigIdea, HEADINGS.explanation].every((heading) => text.search(heading) >= 0);

const isHeading = (line: string): boolean =>
  Object.values(HEADINGS).some((heading) => !line.replace(heading, '').trim());

/** The text of one part. What stands below a heading within it would be taken for another part's when it is read again. */
export const withoutHeadingLines = (text: string): string =>
  hasOnePointOutline(text) ? text : text.replace(/^.*\S.*(?:\n+|$)/gm, (line) => (isHeading(line) ? '' : line)).trim();

/** The texts under the headings. What stands before the first heading belongs to the introduction. */
function onePointParts(text: string, which: 'all' | 'first'): HeadedText<OnePointKey>[] {
  const { lead, parts } = cutAtHeadings(normalizeLineBreaks(text), HEADINGS, which);
  const intro = parts.find(({ key }) => key === 'intro');
  if (intro) intro.body = joinParagraphs([lead, intro.body]);
  else parts.unshift({ key: 'intro', body: lead });
  return parts
    .map(({ key, body }) => ({ key, body: normalizeLineBreaks(body.replace(/^[ \t]*(?:본론|Body)[ \t]*$/gim, '')) }))
    .filter(({ body }) => body);
}

export const scanOnePointHeadings = (text: string): HeadedText<OnePointKey>[] => onePointParts(text, 'all');

/** A heading that comes again stays inside the section before it. */
export const splitOnePointSections = (text: string): OnePointSections =>
  Object.fromEntries(onePointParts(text, 'first').map(({ key, body }) => [key, body]));

export const countFullSections = (sections: OnePointSections, minimum = 60): number =>
  Object.values(sections).filter((text) => text.length >= minimum).length;

/** @public */
export const hasRichOnePointOutline = (text: string, minimum = 60): boolean =>
  hasOnePointOutline(text) && countFullSections(splitOnePointSections(text), minimum) >= 2;

export function buildOnePointManuscript(
  sections: OnePointSections,
  overrides: Pick<OnePointSections, 'intro' | 'conclusion'> = {},
): string {
  const [headings, labels] = [frameHeadings(), onePointLabels()];
  const texts = { ...sections, illustration: dedupeIllustrationText(sections.illustration ?? '') };
  return joinParagraphs([
    underHeading(headings.intro, overrides.intro || sections.intro),
    underHeading(
      headings.body,
      joinParagraphs(ONE_POINT_SECTION_KEYS.map((key, at) => underHeading(labels[at] ?? '', texts[key]))),
    ),
    underHeading(headings.conclusion, overrides.conclusion || sections.conclusion),
  ]);
}

export function onePointTemplate(): string {
  const { intro, body, conclusion } = frameHeadings();
  return joinParagraphs([intro, body, ...onePointLabels(), conclusion]);
}

export function fillIntroConclusionFromManuscript<Sermon extends Fields>(sermon: Sermon, manuscript: string): Sermon {
  const { intro, conclusion } = splitOnePointSections(manuscript);
  return {
    ...sermon,
    ...(intro && !trimmedTextOf(sermon.introduction) && { introduction: intro }),
    ...(conclusion && !trimmedTextOf(sermon.conclusion) && { conclusion }),
  };
}
