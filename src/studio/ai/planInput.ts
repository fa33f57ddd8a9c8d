/*
 * Turns a sermon into the input for planning its slides. The sermon is first split into its parts;
 * the main text, with its directions worked in, and the parts it lacks become one list of
 * paragraphs, while the outline is passed on both as titles and as a structure hint.
 */
import { outlineFromPoints, type PlanInput, sermonBigIdea, splitManuscriptParagraphs } from '../../deck';
import { sermonMinutes } from '../../sermon';
import { withDirectionsIn } from '../fromSermon/directions';
import { type BuilderInput, sermonParts } from '../fromSermon/sermonParts';
import { cleanSlideText } from '../fromSermon/slideText';

export type StudioPlanInput = PlanInput & { targetMinutes?: number; prayer?: string };

export function buildPlanInput(input: BuilderInput): StudioPlanInput {
  const { detail, include, locale } = input;
  const parts = sermonParts(input);
  const { reference, shape, main, introduction, conclusion, prayer, song, verseLines, outline } = parts;
  // A part that already stands word for word in the main text would otherwise appear twice among
  // the paragraphs.
  const more = [introduction, conclusion, prayer, song].filter((text) => text && !main.includes(text));
  // The titles stop at 12, but the structure hint is built from the whole outline.
  return {
    sermonId: String(detail.id),
    locale,
    title: parts.ownTitle,
    reference,
    include,
    paragraphs: splitManuscriptParagraphs([withDirectionsIn(main, input.directions), ...more]).paragraphs,
    verseRefs: reference ? [reference] : [],
    bibleLines: verseLines,
    targetMinutes: sermonMinutes(detail),
    prayer,
    sermonType: shape,
    bigIdea: sermonBigIdea(detail),
    outline: outline.slice(0, 12).map(({ text }) => text),
    structureHint: outlineFromPoints(
      outline.map(({ text, notes }) => ({ point: text, sub_points: [{ minor_points: [cleanSlideText(notes)] }] })),
    ),
  };
}
