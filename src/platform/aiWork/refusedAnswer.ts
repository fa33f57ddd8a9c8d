// What a model or its server says in place of an answer. The service and the book library, which have no page, ask too.
import { isPlainObject, parseJsonLoose } from '../values';

const REFUSAL =
  /^\W*(?:죄송|유감|안타깝)|(?:도와\s*드릴|도움을\s*드릴|답(?:변)?(?:해|할|을)?\s*드릴|제공(?:해\s*드릴|할)|작성(?:해\s*드릴|할)|응할|수행할|처리할)\s*수(?:가|는)?\s*없|\b(?:I['’]m|I am)\s+(?:\w+\s+)?(?:sorry|unable)|\bI\s+(?:can['’]?t|cannot|won['’]t|must decline)|\bas an AI\b/iu;
/** Longer texts may well begin with "죄송합니다" and go on to tell a story. */
const LONGEST_REFUSAL = 400;
const MOST_ERROR_WORDS = 160;

export function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return value.trim() ? [value.trim()] : [];
  return typeof value === 'object' && value ? Object.values(value).flatMap(textsIn) : [];
}

/** `{"error": …}`, also as `{"status":"error","message":…}`. */
function errorWordsIn(answer: unknown): string | null {
  if (!isPlainObject(answer)) return null;
  const { error, message, status } = answer;
  if (!error && !(status === 'error' && message)) return null;
  const words = isPlainObject(error) ? error.message : error;
  return textsIn(words === true ? message : (words ?? message))
    .join(' ')
    .slice(0, MOST_ERROR_WORDS);
}

export interface RefusedAnswer {
  code: 'AI_ANSWER_REFUSED' | 'AI_ANSWER_ERROR';
  korean: string;
  english: string;
}

/** Null for an answer, be it good or bad. A refusal or an error comes again however often one asks. */
export function refusedAnswerIn(answer: unknown): RefusedAnswer | null {
  const read = typeof answer === 'string' ? parseJsonLoose(answer) : answer;
  const words = errorWordsIn(read);
  if (words !== null)
    return {
      code: 'AI_ANSWER_ERROR',
      korean: `AI가 답 대신 오류를 보냈습니다${words && ` ("${words}")`}. 잠시 뒤 다시 시도하거나 다른 AI 모델을 선택해 주세요.`,
      english: `The AI sent an error instead of an answer${words && ` (“${words}”)`}. Try again later, or choose another AI model.`,
    };
  const texts = textsIn(read);
  if (!texts.length || !texts.every((text) => text.length <= LONGEST_REFUSAL && REFUSAL.test(text))) return null;
  return {
    code: 'AI_ANSWER_REFUSED',
    korean: `AI가 이 요청에 답하기를 거절했습니다. 요청을 바꾸거나 다른 AI 모델을 선택해 주세요.`,
    english: `The AI refused this request. Change the request, or choose another AI model.`,
  };
}
