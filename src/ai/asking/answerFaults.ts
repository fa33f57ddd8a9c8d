// One judgement of every answer. One that isn't what was asked for ends the task: asking on would cost, and bring the same.
import { OTHER_MODEL } from '../../i18n';
import {
  CodedError,
  getAppLocale,
  hasErrorCode,
  parseJsonLoose,
  pickLocaleText,
  refusedAnswerIn,
  textsIn,
} from '../../platform';
import { unreadableAnswer } from '../aiJson';

const KEPT = [' 있던 내용은 그대로입니다.', ' Nothing that was there has changed.'] as const;

const fault = (code: string, korean: string, english: string) =>
  new CodedError(code, pickLocaleText(korean + KEPT[0], english + KEPT[1]));

/** It stopped at its limit, perhaps in the middle of its thoughts, before there was anything to use. */
export const cutAnswer = () =>
  fault(
    'AI_ANSWER_CUT',
    `AI가 쓸 만한 답을 내기 전에 길이 한도에 이르렀습니다. 더 길게 쓰거나 덜 오래 생각하는 AI 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
    `The AI reached its length limit before there was an answer to use. Choose an AI model that writes more or thinks less.${OTHER_MODEL.en}`,
  );

const foreign = () =>
  fault(
    'AI_ANSWER_LANGUAGE',
    `AI가 한국어로 답하지 않았습니다. 한국어를 쓰는 AI 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
    `The AI did not answer in English. Choose an AI model that writes English.${OTHER_MODEL.en}`,
  );

/** The model won't do this at all: nothing more may be asked of it. */
export const isAnswerRefused = (error: unknown): boolean =>
  ['AI_ANSWER_REFUSED', 'AI_ANSWER_ERROR', 'AI_ANSWER_LANGUAGE'].some((code) => hasErrorCode(error, code));

/** Words of another language in a quotation or a name are no fault; an answer that mostly consists of them is. */
const ENOUGH_LETTERS = 80;

function isForeign(text: string, enoughLetters: number): boolean {
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  const korean = count(/\p{Script=Hangul}/gu);
  const latin = count(/\p{Script=Latin}/gu);
  const other = count(/[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Cyrillic}\p{Script=Arabic}]/gu);
  const all = korean + latin + other;
  // A syllable says as much as three Latin letters.
  return all >= enoughLetters && (getAppLocale() === 'en' ? latin < all / 2 : korean < all / 4);
}

/** Throws for a refusal, an error or a foreign language, in plain words or in an object. */
export function judgeAnswer(
  answer: string | Readonly<Record<string, unknown>>,
  { anyLanguage = false, enoughLetters = ENOUGH_LETTERS } = {},
): void {
  const refused = refusedAnswerIn(answer);
  if (refused) throw fault(refused.code, refused.korean + OTHER_MODEL.ko, refused.english + OTHER_MODEL.en);
  if (anyLanguage) return;
  const text = textsIn(typeof answer === 'string' ? parseJsonLoose(answer) : answer).join(' ');
  if (isForeign(text, enoughLetters)) throw foreign();
}

/** A text for people, as it was asked for: no refusal, and no JSON. `enoughLetters` tell its language. */
export function proseAnswer(answer: string, judging: { enoughLetters?: number } = {}): string {
  judgeAnswer(answer, judging);
  const inside = /^```(?:[a-z]*[ \t]*\n)?(.*?)(?:```)?$/is.exec(answer.trim())?.[1] ?? answer;
  if (/^\s*(?:json\s*)?(?:\{\s*["}]|\[\s*[{"])/i.test(inside)) throw unreadableAnswer();
  return inside.trim();
}
