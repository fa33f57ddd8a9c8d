// What a model or its server sends in place of an answer. The service and the book library, which have no page, ask too.
import { isPlainObject, parseJsonLoose } from '../values';

/** Where a form or a long text was asked for, so short a text is about the request, whatever its words. */
const MOST_TALK = 400;
const MOST_QUOTED = 160;

export function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return value.trim() ? [value.trim()] : [];
  return typeof value === 'object' && value ? Object.values(value).flatMap(textsIn) : [];
}

export const isTalk = (text: string): boolean => text.trim().length <= MOST_TALK;

export interface RefusedAnswer {
  code: 'AI_ANSWER_REFUSED' | 'AI_ANSWER_ERROR';
  korean: string;
  english: string;
}

function quoted(text: string): string {
  const words = text.replace(/\s+/g, ' ').trim();
  return words.length > MOST_QUOTED ? `${words.slice(0, MOST_QUOTED).trimEnd()}…` : words;
}

/** `{"error": …}`, also as `{"status":"error","message":…}`; null for anything else. */
export function errorInAnswer(answer: unknown): RefusedAnswer | null {
  const read = typeof answer === 'string' ? parseJsonLoose(answer) : answer;
  if (!isPlainObject(read)) return null;
  const { error, message, status } = read;
  if (!error && !(status === 'error' && message)) return null;
  const told = isPlainObject(error) ? error.message : error;
  const words = quoted(textsIn(told === true ? message : (told ?? message)).join(' '));
  return {
    code: 'AI_ANSWER_ERROR',
    korean: `AI가 답 대신 오류를 보냈습니다${words && ` ("${words}")`}. 잠시 뒤 다시 시도하거나 다른 AI 모델을 선택해 주세요.`,
    english: `The AI sent an error instead of an answer${words && ` (“${words}”)`}. Try again later, or choose another AI model.`,
  };
}

/** The model's own words say best why there is nothing. */
export const refusalWith = (answer: string): RefusedAnswer => ({
  code: 'AI_ANSWER_REFUSED',
  korean: `AI가 요청한 글을 쓰지 않고 이렇게 답했습니다: “${quoted(answer)}” 요청을 바꾸거나 다른 AI 모델을 선택해 주세요.`,
  english: `The AI did not write what was asked for. It answered: “${quoted(answer)}” Change the request, or choose another AI model.`,
});
