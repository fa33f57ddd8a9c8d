// A sermon as the AI is given it.
import { collapseSpaces, fieldsOf, listOf, parseJsonLoose, textOf } from '../../../platform';
import { splitSlideSentences } from '../../layouts/splitText';
import { oneOf, present, textIf, unlessEmpty } from '../../model/fields';

export const MAX_STRUCTURE_HINTS = 12;
export const MAX_HINT_CHARS = 200;
export const MANUSCRIPT_LIMITS = { paragraphs: 400, paragraphChars: 4000, totalChars: 60_000 };

export const cleanPlanText = (value: unknown): string =>
  (textIf(value) ?? '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is removed
    .replace(/[\0-\x08\v\f\x0E-\x1F\x7F]/g, '')
    .replace(/[ \t]+/g, ' ')
    .trim();

export const countChars = (paragraphs: readonly string[]): number =>
  paragraphs.reduce((sum, { length }) => sum + length, 0);

function packed(pieces: string[], separator: string): string[] {
  const paragraphs: string[] = [];
  for (const piece of pieces) {
    const last = paragraphs.at(-1);
    if (last && last.length + 1 + piece.length <= MANUSCRIPT_LIMITS.paragraphChars)
      paragraphs[paragraphs.length - 1] = last + separator + piece;
    else paragraphs.push(piece);
  }
  return paragraphs;
}

export function splitManuscriptParagraphs(texts: readonly (string | null | undefined)[]): {
  paragraphs: string[];
  totalChars: number;
} {
  const { paragraphChars } = MANUSCRIPT_LIMITS;
  const piece = new RegExp(`.{1,${paragraphChars}}`, 'gs');
  const lines = texts
    .flatMap((text) => (text ?? '').split(/[\r\n]+/).map(cleanPlanText))
    .filter(Boolean)
    .flatMap((line) =>
      line.length <= paragraphChars
        ? line
        : packed(
            splitSlideSentences(line).flatMap((sentence) => sentence.match(piece) ?? []),
            ' ',
          ),
    );
  const paragraphs = lines.length > MANUSCRIPT_LIMITS.paragraphs ? packed(lines, '\n') : lines;
  return { paragraphs, totalChars: countChars(paragraphs) };
}

const oneLine = (value: unknown) => collapseSpaces(textOf(value));
const hint = (value: unknown) => oneLine(value).slice(0, MAX_HINT_CHARS);
const joined = (parts: string[], separator: string) => parts.filter(Boolean).join(separator);

/** The preacher edits the one in `events`; the other stays as it was first drafted. */
export function sermonBigIdea(sermon: unknown): string {
  const { big_idea, events } = fieldsOf(sermon);
  return oneLine(fieldsOf(fieldsOf(parseJsonLoose(events)).ostrel).big_idea ?? big_idea);
}

export function outlineFromPoints(points: unknown): string[] {
  const lines = listOf(points)
    .slice(0, MAX_STRUCTURE_HINTS)
    .map(fieldsOf)
    .map(({ point, title, main_point, sub_points }) => {
      const subs = listOf(sub_points)
        .map(fieldsOf)
        .map((sub) =>
          joined([oneLine(sub.title), listOf(sub.minor_points).map(oneLine).find(Boolean)?.slice(0, 40) ?? ''], ': '),
        );
      return hint(joined([oneLine(point) || oneLine(title) || oneLine(main_point), joined(subs, '; ')], ' — '));
    });
  return lines.filter(Boolean);
}

export interface SermonInput {
  sermonId: string;
  locale: 'ko' | 'en';
  title: string;
  paragraphs: readonly string[];
  verseRefs: readonly string[];
  outline: readonly string[];
  sermonType?: string;
  bigIdea?: string;
  structureHint?: readonly string[];
}

export const normalizePlanHints = ({
  sermonType,
  bigIdea,
  structureHint = [],
}: Pick<SermonInput, 'sermonType' | 'bigIdea' | 'structureHint'>) =>
  present({
    sermonType: oneOf(sermonType, ['one-point', 'multi-point']),
    bigIdeaHint: hint(bigIdea) || undefined,
    structureHint: unlessEmpty(structureHint.map(hint).filter(Boolean).slice(0, MAX_STRUCTURE_HINTS)),
  });

const firstFilled = (texts: readonly string[], count: number) =>
  texts
    .filter(Boolean)
    .slice(0, count)
    .map((text) => text.slice(0, 200));

/** Cached answers are found by the hash of this, so the order of its fields is fixed. */
export const sermonRequest = ({ locale, title, paragraphs, verseRefs, outline }: SermonInput) => ({
  locale,
  sermonTitle: title.slice(0, 200),
  paragraphs: paragraphs.filter((paragraph) => paragraph.trim()),
  verseRefs: firstFilled(verseRefs, 20),
  outline: firstFilled(outline, 12),
});
