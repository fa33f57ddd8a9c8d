import { createHash } from 'node:crypto';
import { mkdirSync, writeFileSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { chatAddress } from '../../cloud/ai/aiServer';
import { askChatServer } from '../../cloud/ai/chatServer';
import { type ChatServer, startChatServer } from '../../cloud/testing';
import { isPlainObject, parseJsonLoose } from '../../src/platform/values';
import { png, wav } from './media';

/** What a real model said. */
const ANSWERS = '.cache/answers';

/** An object is sent as JSON. */
type Said = string | object;

export interface ScriptLine {
  /** What the prompt contains. The first line that fits answers. */
  when: string | RegExp;
  /** A function may take its time, which holds the answer back. */
  answer: Said | ((prompt: string) => Said | Promise<Said>);
}

/** How the model misbehaves. */
export interface Faults {
  /** Stops at its limit after so many characters. */
  cutAfter?: number;
  /** The connection drops after so many characters. */
  dropAfter?: number;
  fence?: boolean;
  thinking?: boolean;
  /** Polite words around an answer in JSON. */
  prose?: boolean;
  /** In JSON: texts as lists of paragraphs, lists of texts as one text, numbers as texts. */
  wrongTypes?: boolean;
  empty?: boolean;
  /** 429 comes with Retry-After; 404 is a wrong model name, or a server that can't speak or draw. */
  status?: 404 | 429 | 503;
  /** A field of the request that it doesn't know. */
  refuses?: string;
  /** Takes the request and never answers. */
  silence?: boolean;
  /** Refuses pictures. */
  blind?: boolean;
  /** Only every n-th request is treated like this. */
  every?: number;
  /** Only the prompts that contain this are. */
  only?: string;
}

export interface Reply {
  text: string;
  ending: 'stop' | 'length' | 'dropped';
}

function mistyped(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  if (typeof value === 'string') return value.includes('\n\n') ? value.split('\n\n') : value;
  if (Array.isArray(value)) return value.every((it) => typeof it === 'string') ? value.join(', ') : value.map(mistyped);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, mistyped(field)]));
}

function spoiled(answer: string, faults: Faults): Reply {
  const json = parseJsonLoose(answer);
  let text = faults.wrongTypes && json !== answer ? JSON.stringify(mistyped(json)) : answer;
  if (faults.fence) text = `\`\`\`${json === answer ? '' : 'json'}\n${text}\n\`\`\``;
  if (faults.prose && json !== answer) text = `물론입니다! 요청하신 내용입니다.\n${text}\n{도움}이 되셨기를 바랍니다.`;
  if (faults.empty) text = '';
  if (faults.dropAfter !== undefined) return { text: text.slice(0, faults.dropAfter), ending: 'dropped' };
  return {
    text: text.slice(0, faults.cutAfter),
    ending: text.length > (faults.cutAfter ?? Infinity) ? 'length' : 'stop',
  };
}

/** Whoever has a model names it in AI_URL, AI_MODEL and AI_KEY: it then answers, and what it said is written down. */
async function askRealModel(address: string, prompt: string): Promise<string> {
  const { AI_MODEL: model = '', AI_KEY: key = null } = process.env;
  const server = { url: chatAddress(address), model, key, speechModel: '', voice: '', imageModel: null };
  let text = '';
  const chat = { messages: [{ role: 'user', content: prompt }], maxTokens: 32_768, json: false };
  await askChatServer(server, chat, { signal: new AbortController().signal, onText: (part) => (text += part) });
  mkdirSync(ANSWERS, { recursive: true });
  writeFileSync(`${ANSWERS}/recorded-${createHash('sha256').update(prompt).digest('hex').slice(0, 8)}.txt`, text);
  return text;
}

const refuse = (response: ServerResponse, status: number, message: string) =>
  void response
    .writeHead(status, status === 429 ? { 'Retry-After': '1' } : {})
    .end(JSON.stringify({ error: { message } }));

function stream(response: ServerResponse, { text, ending }: Reply, prompt: string): void {
  const event = (data: object) => `data: ${JSON.stringify(data)}\n\n`;
  const pieces = (text.match(/.{1,20}/gsu) ?? []).map((content) => event({ choices: [{ delta: { content } }] }));
  response.writeHead(200, { 'Content-Type': 'text/event-stream' });
  if (ending === 'dropped') return void response.write(pieces.join(''), () => response.socket?.end());
  const usage = { prompt_tokens: prompt.length, completion_tokens: text.length };
  response.end(`${pieces.join('')}${event({ choices: [{ finish_reason: ending }], usage })}data: [DONE]\n\n`);
}

type Content = string | { text?: string; image_url?: { url: string } }[];

/**
 * A model that says what its script says. Journeys get it behind our service with `openAppWithModel`, unit tests in
 * place of the gateway with `scriptGateway`. It also speaks (silence) and draws (one colour, a new one each time).
 */
export class ScriptedModel {
  faults: Faults = {};
  /** All messages of each request so far, as one text. */
  readonly prompts: string[] = [];
  /** The pictures that it was shown, as data URLs. */
  readonly photos: string[] = [];
  /** The requests for pictures and for speech. */
  readonly drawn: Record<string, unknown>[] = [];
  readonly spoken: Record<string, unknown>[] = [];
  /** How many requests it is working on. */
  running = 0;
  /** A picture is handed over only once this has resolved. */
  beforePicture?: () => Promise<unknown>;
  readonly #unforeseen: string[] = [];

  constructor(public script: readonly ScriptLine[] = []) {}

  /** Takes a prompt, and tells how the model is going to misbehave at it. */
  hear(prompt: string): Faults {
    const { every = 1, only = '' } = this.faults;
    return this.prompts.push(prompt) % every === 0 && prompt.includes(only) ? this.faults : {};
  }

  async reply(prompt: string, faults: Faults): Promise<Reply> {
    if (process.env.AI_URL) return spoiled(await askRealModel(process.env.AI_URL, prompt), faults);
    const line = this.script.find(({ when }) => (typeof when === 'string' ? prompt.includes(when) : when.test(prompt)));
    if (!line) this.#unforeseen.push(prompt);
    const said = typeof line?.answer === 'function' ? await line.answer(prompt) : (line?.answer ?? '');
    return spoiled(typeof said === 'string' ? said : JSON.stringify(said), faults);
  }

  /** Fails when something was asked that the script doesn't foresee. */
  check(): void {
    const [prompt] = this.#unforeseen.splice(0);
    if (prompt !== undefined) throw new Error(`No line of the script foresees this prompt:\n${prompt}`);
  }

  async #chat(response: ServerResponse, body: Record<string, unknown>): Promise<void> {
    const parts = (body.messages as { content: Content }[]).flatMap(({ content }) =>
      typeof content === 'string' ? [{ text: content }] : content,
    );
    const photos = parts.flatMap((part) => part.image_url?.url ?? []);
    const prompt = parts.map(({ text = '' }) => text).join('\n');
    this.photos.push(...photos);
    const faults = this.hear(prompt);
    if (faults.status) return refuse(response, faults.status, 'Not now, or not here.');
    if (faults.blind && photos.length) return refuse(response, 400, 'This model takes no image input.');
    if (faults.silence) return;
    const reply = await this.reply(prompt, faults);
    const thought = faults.thinking ? '<think>사용자가 {무엇}을 묻는지 생각해 보자.</think>\n\n' : '';
    stream(response, { ...reply, text: thought + reply.text }, prompt);
  }

  async #draw(response: ServerResponse, body: Record<string, unknown>): Promise<void> {
    const picture = png(this.drawn.push(body));
    await this.beforePicture?.();
    response.end(JSON.stringify({ data: [{ b64_json: picture.toString('base64') }] }));
  }

  /** Listens as a model server does. */
  serve(): Promise<ChatServer> {
    return startChatServer((response, body, { url = '' }) => {
      this.running += 1;
      response.on('close', () => (this.running -= 1));
      const { refuses, status } = this.faults;
      if (refuses && refuses in body) return refuse(response, 400, `Unsupported parameter: ${refuses}`);
      if (url.endsWith('/chat/completions')) return this.#chat(response, body);
      if (status) return refuse(response, status, 'Not now, or not here.');
      if (url.endsWith('/images/generations')) return this.#draw(response, body);
      this.spoken.push(body);
      response.end(wav());
    });
  }
}
