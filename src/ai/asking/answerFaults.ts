// One judgement of every answer. One that isn't what was asked for ends the task: asking on would cost, and bring the same.
import { CodedError, getAppLocale, hasErrorCode, isPlainObject, parseJsonLoose, pickLocaleText } from '../../platform';
import { unreadableAnswer } from '../aiJson';
import { proseOf } from '../answerValues';

const KEPT = [' 있던 내용은 그대로입니다.', ' Nothing that was there has changed.'] as const;

const fault = (code: string, korean: string, english: string) =>
  new CodedError(code, pickLocaleText(korean + KEPT[0], english + KEPT[1]));

const refused = () =>
  fault(
    'AI_ANSWER_REFUSED',
    'AI가 이 요청에 답하기를 거절했습니다. 요청을 바꾸거나 다른 AI 모델을 선택해 주세요.',
    'The AI refused this request. Change the request, or choose another AI model.',
  );

const failed = (words: string) =>
  fault(
    'AI_ANSWER_ERROR',
    `AI가 답 대신 오류를 보냈습니다${words && ` ("${words}")`}. 잠시 뒤 다시 시도하거나 다른 AI 모델을 선택해 주세요.`,
    `The AI sent an error instead of an answer${words && ` (“${words}”)`}. Try again later, or choose another AI model.`,
  );

/** It stopped at its limit, perhaps in the middle of its thoughts, before there was anything to use. */
export const cutAnswer = () =>
  fault(
    'AI_ANSWER_CUT',
    'AI가 쓸 만한 답을 내기 전에 길이 한도에 이르렀습니다. 더 길게 쓰거나 덜 오래 생각하는 AI 모델을 선택해 주세요.',
    'The AI reached its length limit before there was an answer to use. Choose an AI model that writes more or thinks less.',
  );

const foreign = () =>
  fault(
    'AI_ANSWER_LANGUAGE',
    'AI가 한국어로 답하지 않았습니다. 한국어를 쓰는 AI 모델을 선택해 주세요.',
    'The AI did not answer in English. Choose an AI model that writes English.',
  );

/** The model won't do this at all: nothing more may be asked of it. */
export const isAnswerRefused = (error: unknown): boolean =>
  ['AI_ANSWER_REFUSED', 'AI_ANSWER_ERROR', 'AI_ANSWER_LANGUAGE'].some((code) => hasErrorCode(error, code));

const REFUSAL =
  /^\W*(?:죄송|유감|안타깝)|(?:도와\s*드릴|도움을\s*드릴|답(?:변)?(?:해|할|을)?\s*드릴|제공(?:해\s*드릴|할)|작성(?:해\s*드릴|할)|응할|수행할|처리할)\s*수(?:가|는)?\s*없|\b(?:I['’]m|I am)\s+(?:\w+\s+)?(?:sorry|unable)|\bI\s+(?:can['’]?t|cannot|won['’]t|must decline)|\bas an AI\b/iu;
/** Longer texts may well begin with "죄송합니다" and go on to tell a story. */
const LONGEST_REFUSAL = 400;

const isRefusal = (text: string): boolean => text.length <= LONGEST_REFUSAL && REFUSAL.test(text);

/** Words of another language in a quotation or a name are no fault; an answer that mostly consists of them is. */
const ENOUGH_LETTERS = 80;

function isForeign(text: string): boolean {
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  const korean = count(/\p{Script=Hangul}/gu);
  const latin = count(/\p{Script=Latin}/gu);
  const other = count(/[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Cyrillic}\p{Script=Arabic}]/gu);
  const all = korean + latin + other;
  // A syllable says as much as three Latin letters.
  return all >= ENOUGH_LETTERS && (getAppLocale() === 'en' ? latin < all / 2 : korean < all / 4);
}

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return value.trim() ? [value.trim()] : [];
  return typeof value === 'object' && value ? Object.values(value).flatMap(textsIn) : [];
}

/** `{"error": …}`, also as `{"status":"error","message":…}`. */
function errorWordsIn(answer: unknown): string | null {
  if (!isPlainObject(answer)) return null;
  const { error, message, status } = answer;
  if (!error && !(status === 'error' && message)) return null;
  const words = isPlainObject(error) ? error.message : error;
  return proseOf(words === true ? message : (words ?? message)).slice(0, 160);
}

/** Throws for a refusal, an error or a foreign language, in plain words or in an object. */
export function judgeAnswer(answer: string | Readonly<Record<string, unknown>>, { anyLanguage = false } = {}): void {
  const read = typeof answer === 'string' && answer.trimStart().startsWith('{') ? parseJsonLoose(answer) : answer;
  const error = errorWordsIn(read);
  if (error !== null) throw failed(error);
  const texts = textsIn(read);
  if (texts.length && texts.every(isRefusal)) throw refused();
  if (!anyLanguage && isForeign(texts.join(' '))) throw foreign();
}

/** A text for people, as it was asked for: no refusal, and no JSON. */
export function proseAnswer(answer: string): string {
  judgeAnswer(answer);
  const inside = /^```(?:[a-z]*[ \t]*\n)?(.*?)(?:```)?$/is.exec(answer.trim())?.[1] ?? answer;
  if (/^\s*(?:json\s*)?(?:\{\s*["}]|\[\s*[{"])/i.test(inside)) throw unreadableAnswer();
  return inside.trim();
}
