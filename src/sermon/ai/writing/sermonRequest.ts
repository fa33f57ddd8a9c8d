import { type AnswerFields, type AskOptions, fieldsOf, objectsOf, textFields } from '../../../ai';
import { clampSermonMinutes } from './lengths';

export type SourceVerse = Record<'ref' | 'text', string>;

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
  };
}

/** One run of writing a sermon: what every step of it needs to know. */
export type Writing = ReturnType<typeof readSermonRequest> & { groundingPlan?: AnswerFields; options: AskOptions };
