import type { AnswerFields } from '../../../ai';
import { containsNormalizedText, fieldsOf, listOf, pickLocaleText, textOf } from '../../../platform';
import { normalizeSermonReference } from '../../../scripture/references';
import type { SourceVerse } from './sermonRequest';

const isWritten = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';

const PLAN_TEXTS = ['mainClaim', 'literaryContext', 'authorIntent', 'divineIntentInterpretation', 'purpose'];

/** What is wrong with the design of a sermon, judged by the verses that the preacher chose. */
export function checkGroundingPlan(
  plan: AnswerFields,
  sourceVerses: readonly SourceVerse[],
  pointCount: number,
): string[] {
  const issues: string[] = [];
  if (!PLAN_TEXTS.every((key) => isWritten(plan[key])))
    issues.push(
      pickLocaleText(
        '본문의 중심 주장, 문맥, 저자 의도, 하나님의 뜻에 대한 해석 또는 설교 목적이 빠졌습니다.',
        'The passage’s main claim, context, author’s intent, interpretation of God’s intent, or sermon purpose is missing.',
      ),
    );
  const points = listOf(plan.points).map(fieldsOf);
  const standsInPassage = ({ reference, quote }: AnswerFields) =>
    sourceVerses.some(
      // "Psalm 23:1" is "Psalms 23:1".
      ({ ref, text }) =>
        normalizeSermonReference(ref) === normalizeSermonReference(textOf(reference)) &&
        containsNormalizedText(text, quote),
    );
  if (points.length !== pointCount || !points.every(standsInPassage))
    issues.push(
      pickLocaleText(
        '설교 설계의 근거 장절과 인용이 선택한 본문에 일치하는지 확인해 주세요.',
        'Please check that the supporting verses and quotations in the sermon plan match the selected passage.',
      ),
    );
  return issues;
}

interface Review {
  passed: boolean;
  issues: readonly string[];
  quotes: readonly string[];
}

/** What the model found in its own manuscript, and whether the quotations it lists really stand in the Bible text. */
export function reviewGroundingAnswer({ passed, issues: named, quotes }: Review, bibleText: string): string[] {
  const issues = [...named];
  if (!issues.length && !passed)
    issues.push(pickLocaleText('본문 근거 검증을 통과하지 못했습니다.', 'The passage evidence check did not pass.'));
  if (!quotes.every((quote) => containsNormalizedText(bibleText, quote)))
    issues.push(
      pickLocaleText(
        '원고의 성경 직접 인용을 확보한 역본과 대조하지 못했습니다.',
        'Direct Bible quotations in the manuscript could not be checked against the Bible version used.',
      ),
    );
  return issues;
}
