import { type IncomingMessage, request as requestHttp } from 'node:http';
import { request as requestHttps } from 'node:https';
import { OTHER_MODEL } from '../../src/i18n/otherModel';
import { START_WITH } from '../../src/i18n/startCommand';
import { errorInAnswer, isTalk, type RefusedAnswer, refusalWith } from '../../src/platform/aiWork/refusedAnswer';
import { isPlainObject, parseJsonLoose } from '../../src/platform/values';
import { Refusal } from '../calls';
import type { AiServer } from './aiServer';

/** Also for an answer that breaks off. */
export const unavailable = () =>
  new Refusal(
    502,
    'AI_PROVIDER_UNAVAILABLE',
    'AI 서버의 답을 끝까지 받지 못했습니다. AI 서버가 켜져 있는지 확인하고 다시 시도해 주세요.',
    'No whole answer came from the AI server. Check that it is running, then try again.',
  );

/** For an answer that is of use only as a whole. */
export const cutShort = () =>
  new Refusal(
    424,
    'AI_ANSWER_CUT',
    `AI가 길이 한도에 이르러 답을 끝까지 쓰지 못했습니다. 더 길게 쓰거나 덜 오래 생각하는 AI 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
    `The AI reached its length limit before it had finished. Choose an AI model that writes more or thinks less.${OTHER_MODEL.en}`,
  );

const refusing = ({ code, korean, english }: RefusedAnswer) =>
  new Refusal(424, code, korean + OTHER_MODEL.ko, english + OTHER_MODEL.en);

export function refuseError(answer: unknown): void {
  const error = errorInAnswer(answer);
  if (error) throw refusing(error);
}

/** For an answer without what was asked for: a few words in its place say why. */
export function refuseTalk(answer: string): void {
  if (isTalk(answer)) throw refusing(refusalWith(answer));
}

const REFUSALS: ReadonlyMap<number | undefined, readonly [code: string, korean: string, english: string]> = new Map([
  [
    401,
    [
      'AI_PROVIDER_AUTH_FAILED',
      `AI 서버가 키를 거절했습니다. 프로그램을 한 번 이렇게 시작해 새 키를 넣어 주세요: ${START_WITH} --ai-key`,
      `The AI server refused the key. Start the program once like this to enter another: ${START_WITH} --ai-key`,
    ],
  ],
  [
    402,
    [
      'AI_PROVIDER_BILLING_REQUIRED',
      'AI 서버가 결제를 요구합니다. 그곳 계정의 결제 상태를 확인해 주세요.',
      'The AI server asks for payment. Check the billing of your account there.',
    ],
  ],
  [
    403,
    [
      'AI_PROVIDER_STATUS_403',
      '이 키로는 이 AI를 쓸 수 없습니다. AI 서버의 계정에서 키의 권한을 확인해 주세요.',
      "The key may not use this AI. Check the key's permissions in your account with the AI server.",
    ],
  ],
  [
    404,
    [
      'AI_MODEL_UNAVAILABLE',
      `AI 서버에 이 모델이 없습니다. 프로그램을 한 번 이렇게 시작해 다른 모델을 골라 주세요: ${START_WITH} --ai-model=<모델>`,
      `The AI server does not know this model. Start the program once like this to choose another: ${START_WITH} --ai-model=<name>`,
    ],
  ],
]);

/** The server is there, but has an error of its own or too much to do. */
const troubled = (status: number) =>
  new Refusal(
    502,
    'AI_PROVIDER_UNAVAILABLE',
    `AI 서버에 오류가 났거나 요청이 몰려 답을 받지 못했습니다(${status}). 잠시 뒤에 다시 시도해 주세요.`,
    `The AI server has an error or is too busy to answer (${status}). Try again in a while.`,
  );

/** The server found fault with what it was sent. */
export const isComplaint = ({ statusCode }: IncomingMessage): boolean => statusCode === 400 || statusCode === 422;

/** The server has nothing at this path. */
export const lacksPath = ({ statusCode = 0 }: IncomingMessage): boolean => [404, 405, 501].includes(statusCode);

/** Redirects are not followed: a key is for one address alone. */
export function send(url: URL, signal: AbortSignal, post?: { key: string | null; body: object }) {
  const request = url.protocol === 'https:' ? requestHttps : requestHttp;
  const headers = post && {
    'Content-Type': 'application/json',
    ...(post.key && { Authorization: `Bearer ${post.key}` }),
  };
  return new Promise<IncomingMessage>((resolve, reject) => {
    const sent = request(url, { method: post ? 'POST' : 'GET', headers, signal }, resolve);
    sent.on('error', reject);
    // A model may think for minutes, so there is no time limit; but a server that is gone must be noticed.
    sent.setSocketKeepAlive(true, 60_000);
    sent.end(post && JSON.stringify(post.body));
  });
}

/** `path` is one of the protocol's, which all lie beside the chat address. */
export function post({ url, key }: AiServer, path: string, body: object, signal: AbortSignal) {
  const address = new URL(url);
  address.pathname = address.pathname.replace(/chat\/completions$/, path);
  return send(address, signal, { key, body });
}

/** Null when there are more than `most`. */
export async function readBytes(response: IncomingMessage, most: number): Promise<Buffer | null> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of response) {
    size += part.length;
    if (size > most) return null;
    parts.push(part);
  }
  return Buffer.concat(parts);
}

export const readComplaint = async (response: IncomingMessage): Promise<string> =>
  (await readBytes(response, 1024 * 1024))?.toString() ?? '';

/** What a person can read of a complaint. */
export function wordsOf(complaint: string): string {
  const answer = parseJsonLoose(complaint);
  const error = isPlainObject(answer) ? (answer.error ?? answer) : answer;
  const words = isPlainObject(error) ? error.message : error;
  return (typeof words === 'string' ? words : complaint).slice(0, 300);
}

/** `complaint` is what the server says of it. */
export function refusalOf(
  { statusCode = 0, headers }: Pick<IncomingMessage, 'statusCode' | 'headers'>,
  complaint: string,
): Refusal {
  // Some servers answer 429 for an account without credit too, where waiting doesn't help.
  const known = REFUSALS.get(statusCode === 429 && complaint.includes('insufficient_quota') ? 402 : statusCode);
  if (known) return new Refusal(424, ...known);
  if (statusCode === 429)
    return new Refusal(
      429,
      'AI_PROVIDER_RATE_LIMITED',
      'AI 서버의 요청 한도에 도달했습니다.',
      'The AI server has had too many requests.',
      Number(headers['retry-after']) || undefined,
    );
  if (statusCode >= 500) return troubled(statusCode);
  if (statusCode < 400) return unavailable();
  const reason = wordsOf(complaint);
  return new Refusal(
    424,
    'AI_REQUEST_REFUSED',
    `AI 서버가 요청을 거절했습니다. ${reason}`,
    `The AI server refused the request. ${reason}`,
  );
}

/** Whatever else goes wrong on the way to the server means that it can't be reached. */
export const reaching = <T>(signal: AbortSignal, talk: () => Promise<T>): Promise<T> =>
  talk().catch((error) => {
    throw signal.aborted || error instanceof Refusal ? error : unavailable();
  });
