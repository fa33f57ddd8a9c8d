import { isPlainObject, parseJsonLoose } from '../values';

/** The JSON object in an answer, which polite sentences may surround, even with a brace of their own. */
export function objectInAnswer(answer: string): Record<string, unknown> | null {
  const start = answer.search(/\{\s*"/);
  for (let end = answer.lastIndexOf('}'); start >= 0 && end > start; end = answer.lastIndexOf('}', end - 1)) {
    const value = parseJsonLoose(answer.slice(start, end + 1));
    if (isPlainObject(value)) return value;
  }
  return null;
}
