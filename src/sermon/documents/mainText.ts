// The sermon as its fields tell it: introduction, main points and conclusion.
import { type Fields, isPlainObject, trimmedTextOf } from '../../platform';
import { minorPointsOf, subPointsOf } from '../outline/mainPoints';
import { isBigIdeaPoint, onePointBodyText } from '../outline/onePointBody';
import { bodyUsesPericopeOutline, pericopeBodyText } from '../outline/pericope';
import { hasConclusionHeading } from '../text/aiRepair';
import { frameHeadings } from '../text/headings';
import { formatHymnRecommendations } from '../text/hymns';
import { readJsonField } from '../text/jsonFields';
import { holdsText } from '../text/letters';
import { joinParagraphs } from '../text/paragraphs';
import { htmlToPlainText } from '../text/plainText';
import { underHeading, underIllustrationMarker } from '../text/taggedManuscript';

/** The main points of a `body` (a list, one point, or JSON text), without their pictures. */
export function parseSermonBody(value: unknown): Fields[] {
  return [readJsonField(value)].flat().map((point) => {
    const { illustration_image, illustration_images_history, illustration_engine, ...words } = isPlainObject(point)
      ? point
      : {};
    return words;
  });
}

/** What was typed into a field, letter for letter. Older ones hold markup. */
export const fieldText = (value: unknown): string => htmlToPlainText(value);

const withoutMark = (text: unknown) => trimmedTextOf(text).replace(/^(?:[IVXⅠ-Ⅻ]+|[A-Z]|\d+)\.\s+(?![A-Z]\.)/, '');
const marked = (mark: string, text: unknown) => withoutMark(text) && `${mark}. ${withoutMark(text)}`;

function plainPointText(point: Fields): string {
  const outline = [
    marked('I', point.point),
    ...subPointsOf(point).flatMap((sub, at) => [
      marked(String.fromCharCode(65 + at), sub.title),
      minorPointsOf(sub)
        .map((minor, number) => marked(`\t${number + 1}`, minor))
        .join('\n'),
      fieldText(sub.section_content),
    ]),
  ];
  const text = fieldText(point.main_content) || joinParagraphs(outline);
  const illustration = fieldText(point.illustration);
  return joinParagraphs([text, !holdsText(text, illustration) && underIllustrationMarker(illustration)]);
}

/** Two points or more always follow the pericope outline. Headings alone say something only when a preacher wrote them. */
function bodyOutlineText(body: readonly Fields[], isAiAnswer = false): string {
  const [point] = body;
  if (!point) return '';
  if (bodyUsesPericopeOutline(body)) return htmlToPlainText(pericopeBodyText(body));
  const sections = isBigIdeaPoint(point) && onePointBodyText(point);
  if (sections === '' && isAiAnswer) return '';
  return htmlToPlainText(sections || plainPointText(point));
}

/** An introduction or conclusion that stands in the body too is told once. */
export function assembleSermonFromFields(record: Fields, { isAiAnswer = false } = {}): string {
  const points = parseSermonBody(record.body);
  const [introduction, body, conclusion] = [
    fieldText(record.introduction),
    bodyOutlineText(points, isAiAnswer),
    fieldText(record.conclusion),
  ];
  const isInBody = (text: string) => text.length >= 24 && holdsText(body, text);
  const headings = frameHeadings(!bodyUsesPericopeOutline(points));
  const ending = hasConclusionHeading(body) ? conclusion : underHeading(headings.conclusion, conclusion);
  return joinParagraphs([
    !isInBody(introduction) && underHeading(headings.intro, introduction),
    underHeading(headings.body, body),
    !isInBody(conclusion) && ending,
  ]);
}

/** The fields as one text for reading, without tags. */
export function buildPlainManuscriptFromFields(record: Fields): string {
  const prose = [record.opening_prayer, record.introduction].map(fieldText);
  prose.push(
    bodyOutlineText(parseSermonBody(record.body)),
    fieldText(record.conclusion),
    fieldText(record.closing_prayer),
  );
  const hymns = formatHymnRecommendations(record.recommended_hymn);
  return joinParagraphs([...prose, hymns]);
}
