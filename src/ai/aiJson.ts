import { jsonrepair } from 'jsonrepair';
import { OTHER_MODEL } from '../i18n';
import { CodedError, isPlainObject, parseJsonLoose, pickLocaleText } from '../platform';
import { repairTruncatedJson } from './repairTruncatedJson';

/** What a model wrote: any field may be missing or of another type than was asked for. */
export type AnswerFields = Record<string, unknown>;

export const unreadableAnswer = () =>
  new CodedError(
    'AI_ANSWER_UNREADABLE',
    pickLocaleText(
      `AI 응답을 처리할 수 없습니다. 다시 시도해 주시고, 되풀이되면 다른 AI 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
      `Could not process the AI response. Try again, and choose another AI model if it keeps happening.${OTHER_MODEL.en}`,
    ),
  );

/** What follows a quotation mark that ends a text. Any other one is part of the text, and only lacks its backslash. */
const AFTER_TEXT =
  /\s*(?:$|[:}\]]|\/[/*]|["']\w+["']\s*:|,\s*(?:["'{}[\]\d-]|\/[/*]|true|false|null|\w*$|\w+\s*:))|[ \t\r]*\n\s*["']/y;

/** The text that opens at `start` as JSON writes it, without the closing mark when the answer ends inside it. */
function readText(answer: string, start: number): { json: string; end: number } {
  const quote = answer.charAt(start);
  let json = '"';
  for (let at = start + 1; at < answer.length; at++) {
    const letter = answer.charAt(at);
    AFTER_TEXT.lastIndex = at + 1;
    if (letter === quote && AFTER_TEXT.test(answer)) return { json: `${json}"`, end: at + 1 };
    if (letter === '\\') {
      const escaped = answer.charAt(++at);
      json += escaped === "'" ? escaped : letter + escaped;
    } else json += letter === '"' || letter < ' ' ? JSON.stringify(letter).slice(1, -1) : letter;
  }
  return { json, end: answer.length };
}

/** From a "{" to its "}" or to the end, with sound texts and without commas that nothing follows. */
function readObject(answer: string, start: number): { json: string; end: number } {
  const parts: string[] = [];
  let depth = 0;
  let at = start;
  do {
    const letter = answer.charAt(at);
    if (letter === '"' || (letter === "'" && /^[{[,:]$/.test(parts.at(-1) ?? ''))) {
      const text = readText(answer, at);
      parts.push(text.json);
      at = text.end;
      continue;
    }
    if ('}]'.includes(letter) && parts.at(-1) === ',') parts.pop();
    if (letter === '{') depth += 1;
    if (letter === '}') depth -= 1;
    if (letter.trim() || !/^[{[,:]$/.test(parts.at(-1) ?? '')) parts.push(letter);
    at += 1;
  } while (depth > 0 && at < answer.length);
  return { json: parts.join(''), end: at };
}

/** Closing a cut answer drops a last field that isn't sound. One that holds words goes to the slower repair instead. */
function parseMended(json: string): unknown {
  const closed = repairTruncatedJson(json);
  const dropped = closed.startsWith(json) ? '' : json.slice(closed.replace(/["}\]]*$/, '').length);
  if (!/:\s*"[^"\\]/.test(dropped) && typeof parseJsonLoose(closed) === 'object') return JSON.parse(closed);
  return JSON.parse(jsonrepair(json));
}

/** A fence is looked for only before the object: its texts may hold fences of their own. */
function withoutFence(answer: string): string {
  const fence = answer.trimStart().startsWith('{') ? null : /```(?:json)?(?=[^`]*\{)/i.exec(answer);
  return fence ? answer.slice(fence.index).replace(/\s*\n```[^`"'}\]]*$/, '') : answer;
}

/** The object in an answer, whatever stands around it and however it is cut or misspelt. */
export function parseAiJson(answer: string): AnswerFields {
  // A bare list is an object whose only field the model left out.
  const text = withoutFence(answer).replace(/^(?:\s*```(?:json)?)?\s*(?=\[\s*\{)/i, '{"items":');
  let empty: AnswerFields | undefined;
  let isBroken = false;
  for (let start = text.indexOf('{'); start >= 0; ) {
    const { json, end } = readObject(text, start);
    try {
      const value = parseMended(json);
      if (isPlainObject(value) && Object.values(value).some((field) => field !== null)) return value;
      if (isPlainObject(value)) empty ??= value;
    } catch {
      isBroken = true;
    }
    start = text.indexOf('{', end);
  }
  if (empty && !isBroken) return empty;
  throw unreadableAnswer();
}
