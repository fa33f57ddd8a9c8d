import { outlineFromPoints, type PlanInput, sermonBigIdea, splitManuscriptParagraphs } from '../../deck';
import { isPlainObject, parseJsonLoose } from '../../platform';
import { type BuilderInput, sermonParts } from '../build/sermonParts';
import { cleanSlideText } from '../build/slideText';

export type StudioPlanInput = PlanInput & { targetMinutes?: number };

export function buildPlanInput(input: BuilderInput): StudioPlanInput {
  const { detail, include, locale } = input;
  const parts = sermonParts(input);
  const { reference, shape, main, introduction, conclusion, prayer, verseLines, outline } = parts;
  const more = [introduction, conclusion, prayer].filter((text) => text && !main.includes(text));
  const events = parseJsonLoose(detail.events);
  const minutes = Number(isPlainObject(events) ? events.sermon_target_minutes : undefined);
  return {
    sermonId: String(detail.id),
    locale,
    title: parts.ownTitle,
    reference,
    include,
    paragraphs: splitManuscriptParagraphs([main, ...more]).paragraphs,
    verseRefs: reference ? [reference] : [],
    bibleLines: verseLines,
    targetMinutes: minutes >= 1 && minutes <= 60 ? Math.round(minutes) : undefined,
    sermonType: shape,
    bigIdea: sermonBigIdea(detail),
    outline: outline.slice(0, 12).map(({ text }) => text),
    structureHint: outlineFromPoints(
      outline.map(({ text, notes }) => ({ point: text, sub_points: [{ minor_points: [cleanSlideText(notes)] }] })),
    ),
  };
}
