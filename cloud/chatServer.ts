import { type IncomingMessage, request as requestHttp } from 'node:http';
import { request as requestHttps } from 'node:https';
import { createParser } from 'eventsource-parser';
import { pickNonNegativeNumber } from '../src/platform/aiWork/tokenUsage';
import { isPlainObject, parseJsonLoose } from '../src/platform/values';
import type { AiServer } from './aiServer';
import { Refusal } from './calls';

export interface ChatRequest {
  messages: readonly { role: string; content: string }[];
  maxTokens: number;
  /** The answer is to be one JSON object. */
  json: boolean;
}

/** What the AI server itself counted. */
export interface AnswerTokens {
  input_tokens: number;
  output_tokens: number;
  cache_tokens: number;
}

interface Answering {
  signal: AbortSignal;
  onText(part: string): void;
}

const unavailable = () =>
  new Refusal(502, 'AI_PROVIDER_UNAVAILABLE', 'AI 서버에 연결할 수 없습니다.', 'The AI server cannot be reached.');

const REFUSALS: ReadonlyMap<number | undefined, readonly [code: string, korean: string, english: string]> = new Map([
  [401, ['AI_PROVIDER_AUTH_FAILED', 'AI 서버가 키를 거절했습니다.', 'The AI server refused the key.']],
  [402, ['AI_PROVIDER_BILLING_REQUIRED', 'AI 서버의 결제를 확인해 주세요.', 'The AI server asks for payment.']],
  [403, ['AI_PROVIDER_STATUS_403', '이 키로는 쓸 수 없는 AI입니다.', 'The key may not use this AI.']],
  [404, ['AI_MODEL_UNAVAILABLE', 'AI 서버에 이 모델이 없습니다.', 'The AI server does not know this model.']],
]);

/** Once it writes, silence means that the network is gone; the system may tell that only after many minutes. */
const LONGEST_PAUSE_MS = 120_000;

/** Redirects are not followed: the key is for this address alone. */
function post({ url, key }: AiServer, body: object, signal: AbortSignal): Promise<IncomingMessage> {
  const send = url.startsWith('https:') ? requestHttps : requestHttp;
  const headers = { 'Content-Type': 'application/json', ...(key && { Authorization: `Bearer ${key}` }) };
  return new Promise((resolve, reject) => {
    const sent = send(url, { method: 'POST', headers, signal }, resolve);
    sent.on('error', reject);
    // A model may think for minutes, so there is no time limit; but a server that is gone must be noticed.
    sent.setSocketKeepAlive(true, 60_000);
    sent.end(JSON.stringify(body));
  });
}

async function readText(response: IncomingMessage): Promise<string> {
  let text = '';
  for await (const part of response.setEncoding('utf8')) text += part;
  return text;
}

function refusalOf({ statusCode = 0, headers }: IncomingMessage, complaint: string): Refusal {
  const known = REFUSALS.get(statusCode);
  if (known) return new Refusal(424, ...known);
  if (statusCode === 429)
    return new Refusal(
      429,
      'AI_PROVIDER_RATE_LIMITED',
      'AI 서버의 요청 한도에 도달했습니다.',
      'The AI server has had too many requests.',
      Number(headers['retry-after']) || undefined,
    );
  if (statusCode < 400 || statusCode >= 500) return unavailable();
  // Such as a text that is too long for the model: only the server's own words help.
  const reason = complaint.slice(0, 300);
  return new Refusal(
    424,
    'AI_REQUEST_REFUSED',
    `AI 서버가 요청을 거절했습니다. ${reason}`,
    `The AI server refused the request. ${reason}`,
  );
}

/** Servers of this protocol know different options. One that this server complains about is named otherwise or left out. */
async function openAnswer(server: AiServer, { messages, maxTokens, json }: ChatRequest, signal: AbortSignal) {
  const options = new Map<string, unknown>([
    ['max_tokens', maxTokens],
    ['stream_options', { include_usage: true }],
  ]);
  if (json) options.set('response_format', { type: 'json_object' });
  for (;;) {
    const body = { model: server.model, messages, stream: true, ...Object.fromEntries(options) };
    const response = await post(server, body, signal);
    if (response.statusCode === 200) return response;
    const complaint = await readText(response);
    const refused =
      [400, 422].includes(response.statusCode ?? 0) && [...options.keys()].find((it) => complaint.includes(it));
    if (!refused) throw refusalOf(response, complaint);
    options.delete(refused);
    if (refused === 'max_tokens') options.set('max_completion_tokens', maxTokens);
  }
}

function readTokens(usage: unknown): AnswerTokens | null {
  if (!isPlainObject(usage)) return null;
  const input = pickNonNegativeNumber(usage, ['prompt_tokens']);
  const output = pickNonNegativeNumber(usage, ['completion_tokens']);
  if (input === undefined || output === undefined) return null;
  const details = isPlainObject(usage.prompt_tokens_details) ? usage.prompt_tokens_details : {};
  const cached = pickNonNegativeNumber(details, ['cached_tokens']) ?? 0;
  return { input_tokens: input, output_tokens: output, cache_tokens: cached };
}

/** Asks the AI and reports its text as it is written. Gives what the server says it cost, if it says so. */
export async function askChatServer(server: AiServer, chat: ChatRequest, { signal, onText }: Answering) {
  let tokens: AnswerTokens | null = null;
  let ended = false;
  const parser = createParser({
    onEvent({ data }) {
      if (data === '[DONE]') ended = true;
      const event = parseJsonLoose(data);
      if (!isPlainObject(event)) return;
      if (event.error) throw unavailable();
      tokens = readTokens(event.usage) ?? tokens;
      const choice = Array.isArray(event.choices) ? event.choices[0] : null;
      if (typeof choice?.delta?.content === 'string' && choice.delta.content) onText(choice.delta.content);
      if (choice?.finish_reason) ended = true;
    },
  });
  let pause: ReturnType<typeof setTimeout> | undefined;
  try {
    const response = await openAnswer(server, chat, signal);
    for await (const part of response.setEncoding('utf8')) {
      parser.feed(part);
      clearTimeout(pause);
      pause = setTimeout(() => response.destroy(), LONGEST_PAUSE_MS);
    }
  } catch (error) {
    throw signal.aborted || error instanceof Refusal ? error : unavailable();
  } finally {
    clearTimeout(pause);
  }
  if (!ended) throw unavailable();
  return tokens;
}
