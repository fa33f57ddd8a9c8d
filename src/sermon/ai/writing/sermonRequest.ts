import { type AnswerFields, type AskOptions, objectsOf, textFields, textsOf } from '../../../ai';
import { fieldsOf } from '../../../platform';
import { clampSermonMinutes } from './lengths';
import type { ApprovedPoint } from './outline';

export type SourceVerse = Record<'ref' | 'text', string>;

/** Each by the name under which the preacher chose it. */
function pointsOf({ sermon_moves, point_headings }: AnswerFields): ApprovedPoint[] {
  const moves = objectsOf(sermon_moves).map((move) => textFields(move, ['heading', 'claim', 'textRange']));
  if (!moves.length) return textsOf(point_headings).map((heading) => ({ heading, verses: '' }));
  return moves.map(({ heading, claim, textRange }) => ({ heading: heading || claim, verses: textRange }));
}

/** What the preacher asks for. "multi-point" and "pellisand" have three points; any other type has one. */
export function readSermonRequest(given: string | Readonly<AnswerFields>) {
  const request = typeof given === 'string' ? { topic: given } : given;
  const texts = textFields(request, [
    'topic',
    'bibleReference',
    'bibleText',
    'literaryContext',
    'userBrief',
    'sermonType',
    'category',
  ]);
  const onePoint = !['multi-point', 'pellisand'].includes(texts.sermonType.toLowerCase());
  const approved = onePoint ? request.approvedBigIdea : request.approvedPellisand;
  return {
    ...texts,
    onePoint,
    minutes: clampSermonMinutes(request.targetMinutes),
    grounded: Boolean(request.groundedGeneration),
    sourceVerses: objectsOf(request.sourceVerses).map((verse) => textFields(verse, ['ref', 'text'])),
    illustrationMaterials: objectsOf(request.illustrationMaterials),
    /** The big idea or the theology that the preacher approved, whichever fits the outline. */
    approved: approved ? fieldsOf(approved) : null,
    approvedPoints: onePoint ? [] : pointsOf(fieldsOf(approved)),
  };
}

/** One run of writing a sermon: what every step of it needs to know. */
export type Writing = ReturnType<typeof readSermonRequest> & { groundingPlan?: AnswerFields; options: AskOptions };
