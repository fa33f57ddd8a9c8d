import { type AnswerFields, fieldsOf, generateAiJsonWithEnd, proseOf } from '../../../ai';
import { isPlainObject, listOf, pickLocaleText } from '../../../platform';

// What the two preaching methods do alike.

export type MethodRequest = Readonly<AnswerFields>;

export const audienceOf = ({ audience }: MethodRequest): string =>
  proseOf(audience) || pickLocaleText('장년', 'adults');

/** The candidate at an index, else the one that was selected before. */
export const candidateOf = (candidates: unknown, index: unknown, selected?: unknown): AnswerFields | undefined =>
  [listOf(candidates)[Number(index ?? 0)], selected].find(isPlainObject);

export type Check = readonly [fails: boolean, korean: string, english: string];

export const findingsOf = (...checks: readonly Check[]): string[] =>
  checks.filter(([fails]) => fails).map(([, korean, english]) => pickLocaleText(korean, english));

export const summaryOf = (findings: readonly string[], passed: string): string =>
  findings.length ? pickLocaleText('검토 필요: ', 'Needs review: ') + findings.join(' ') : passed;

export const judgedPartOf = (sermon: unknown): string => proseOf(fieldsOf(sermon).content).slice(0, 5000);

/** The criteria with the most that each can get. */
export const criteriaList = (most: Readonly<Record<string, number>>): string =>
  Object.entries(most)
    .map(([name, points]) => `${name}(0-${points})`)
    .join(', ');

/** Has a sermon scored. Models often leave the total out, or at the 0 of an example; a cut one may lack its last digit. */
export async function evaluate(prompt: string, criteria: readonly string[]) {
  const { answer, isCut } = await generateAiJsonWithEnd(prompt);
  const given = Number(answer.total) || 0;
  const sum = criteria.reduce((sum, name) => sum + (Number(answer[name]) || 0), 0);
  const total = isCut ? Math.max(given, sum) : given || sum;
  const isPartial = isCut || (!given && criteria.some((name) => !(name in answer)));
  return { data: { evaluation: { ...answer, total, ...(isPartial && { is_partial: true }) } } };
}
