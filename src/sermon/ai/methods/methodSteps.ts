/*
 * Holds the model requests and the judging of candidates that both preaching methods share. A
 * method brings its own wording, form and criteria; the code here adds the passage, sends the
 * request and marks an answer that came back incomplete. The judging needs no model: each rule
 * becomes a Check, the broken ones become sentences in the app's language, and the caller decides
 * how many of them it tolerates.
 */
import {
  type AnswerFields,
  type AnswerOf,
  askForForm,
  type Form,
  lines,
  originalWords,
  paragraphs,
  passageFacts,
  proseOf,
  score,
  textFields,
  texts,
  unreadableAnswer,
  versesAround,
} from '../../../ai';
import type { AiTaskOptions } from '../../../api';
import { fieldsOf, isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { passageContainsVerse, readTypedReference } from '../../../scripture/references';

// What the two preaching methods do alike.

export type MethodRequest = Readonly<AnswerFields>;

export const audienceOf = ({ audience }: MethodRequest): string =>
  proseOf(audience) || pickLocaleText('장년', 'adults');

/** The candidate at an index, else the one that was selected before. */
export const candidateOf = (candidates: unknown, index: unknown, selected?: unknown): AnswerFields | undefined =>
  [listOf(candidates)[Number(index ?? 0)], selected].find(isPlainObject);

/**
 * The first entry is true when the rule is broken, so a Check is written as the fault and not as
 * the demand.
 */
export type Check = readonly [fails: boolean, korean: string, english: string];

export const findingsOf = (...checks: readonly Check[]): string[] =>
  checks.filter(([fails]) => fails).map(([, korean, english]) => pickLocaleText(korean, english));

/** The mapped verses that aren't in the passage. "16절" is one of its own chapter. */
function straysIn(mapping: unknown, { pericope }: AnswerFields): boolean {
  // A passage that can't be read gives nothing to compare with, so no verse counts as a stray.
  const passage = readTypedReference(proseOf(pericope));
  if (!passage) return false;
  const { book, chapter, endChapter = chapter } = passage;
  return listOf(mapping).some((row) => {
    const ref = proseOf(fieldsOf(row).ref).trim();
    // Matches a bare verse or range such as "16절", "17-18" or "vv. 17–18", and leaves the 절 out of
    // the match. A colon stops it, so "3:21" isn't taken for a verse number.
    const [verses] = /^(?:vv?\.?\s*)?\d[\d\s,~–-]*(?=절?$)/i.exec(ref) ?? [];
    // In a passage over several chapters a bare number could belong to more than one of them, so
    // it gets the benefit of the doubt.
    if (verses && endChapter !== chapter) return false;
    const number = verses?.replace(/^\D+/, '');
    // Fills in what the reference leaves out. For a passage in John 3, "vv. 17–18" has lost its
    // letters and gets book and chapter, "3:21" gets the book, and "롬 3:16" is read as it stands.
    const named = readTypedReference(
      number ? `${book} ${chapter}:${number}` : /^\d+:\d/.test(ref) ? `${book} ${ref}` : ref,
    );
    // A reference that can't be read is no proof of a stray.
    if (!named) return false;
    // Both ends have to lie inside: for 3:16-18, "17-19절" begins within the passage but ends
    // beyond it.
    return (
      named.book !== book ||
      !passageContainsVerse(passage, named.chapter, named.startVerse) ||
      !passageContainsVerse(passage, named.endChapter ?? named.chapter, named.endVerse)
    );
  });
}

/** Whoever rests on verses of another passage doesn't pass, however good the rest is. */
export const findingsOutside = (mapping: unknown, project: unknown): string[] =>
  findingsOf([
    straysIn(mapping, fieldsOf(project)),
    '본문 밖의 절에 근거를 두었습니다.',
    'It rests on verses outside the passage.',
  ]);

/**
 * `passed` shows only when there is no finding at all, so a candidate that passes with tolerated
 * faults still has them listed.
 */
export const summaryOf = (findings: readonly string[], passed: string): string =>
  findings.length ? pickLocaleText('더 다듬을 점: ', 'Could be better: ') + findings.join(' ') : passed;

/** The study of a passage, from its text and its original words. */
export async function studyForMethod<Asked extends Form>(
  method: string,
  form: Asked,
  request: MethodRequest,
  options: AiTaskOptions,
): Promise<AnswerOf<Asked> & { is_cut?: true }> {
  const { pericope, userBrief, bibleText } = textFields(request, ['pericope', 'userBrief', 'bibleText']);
  const prompt = paragraphs(
    method,
    await passageFacts(pericope, bibleText, options),
    await versesAround(pericope, options),
    await originalWords(pericope),
    lines(
      userBrief && `${pickLocaleText('설교 방향', 'Sermon direction')}: ${userBrief}`,
      `${pickLocaleText('청중', 'Audience')}: ${audienceOf(request)}`,
    ),
    pickLocaleText(
      '본문에 있는 것만 근거로 삼고, 확인되지 않은 역사, 풍습, 출처를 지어내지 마십시오.',
      'Rest on what stands in the passage, and invent no history, customs or sources.',
    ),
  );
  const { answer, isCut } = await askForForm(prompt, form, {
    ...options,
    passage: pericope,
    maxOutputTokens: 16_384,
  });
  // The mark is absent, not false, on an answer that came whole.
  return { ...answer, ...(isCut && { is_cut: true }) };
}

/** What each criterion looks at. */
export type Criteria<Most> = Readonly<Record<keyof Most, readonly [korean: string, english: string]>>;

/** Has a whole sermon scored. A small model may leave out a criterion, and a cut answer its last ones. */
export async function evaluate<Most extends Readonly<Record<string, number>>>(
  task: string,
  most: Most,
  criteria: Criteria<Most>,
  { sermon, project }: MethodRequest,
  options: AiTaskOptions,
) {
  // These keys name the criteria in the form, and later read the scores back from the answer.
  const names: (keyof Most & string)[] = Object.keys(most);
  const form = {
    ...Object.fromEntries(names.map((name) => [name, score(most[name] ?? 0, criteria[name][0], criteria[name][1])])),
    strengths: texts('2~4', '잘된 점', 'A strength'),
    criticalIssues: texts('0~4', '꼭 고칠 점', 'What must be mended'),
    recommendations: texts('2~4', '다음에 할 일', 'What to do next'),
  };
  const { title, content, bible_reference } = textFields(fieldsOf(sermon), ['title', 'content', 'bible_reference']);
  // The project's passage wins over the reference stored with the sermon.
  const prompt = paragraphs(
    task,
    await passageFacts(proseOf(fieldsOf(project).pericope) || bible_reference, '', options),
    lines(`${pickLocaleText('제목', 'Title')}: ${title}`, pickLocaleText('[설교 원고]', '[Sermon]'), content),
  );
  const { answer, isCut } = await askForForm(prompt, form, { ...options, maxOutputTokens: 8192 });
  const scores: readonly unknown[] = names.map((name) => Reflect.get(answer, name));
  // Without a single score, a total of 0 would look like a verdict, so the answer counts as
  // unreadable.
  if (!scores.some((points) => typeof points === 'number')) throw unreadableAnswer();
  const total = scores.reduce<number>((sum, points) => sum + (typeof points === 'number' ? points : 0), 0);
  // A missing criterion lowers the total, so the result is marked partial even when the answer
  // wasn't cut.
  const isPartial = isCut || scores.includes(undefined);
  // The total comes after the answer, so the sum made here replaces one that the model wrote.
  return { data: { evaluation: { ...answer, total, ...(isPartial && { is_partial: true }) } } };
}
