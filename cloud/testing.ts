/*
 * Gives tests a cloud service on a host of its own, shortcuts for requests and accounts, and a
 * separate chat server whose answers the test writes. A TestCloud keeps one temporary data folder
 * through restarts, and its requests go to the newest host. The account helpers go through call,
 * which reads the response that fetch gives. Closing must come last, as it removes the folder.
 */
import { randomUUID } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type RunningHost, startHost } from '../host/host';
import { readJson } from '../nodeKit/http';
import { Secrets } from '../nodeKit/secrets';
import type { Tokens } from './accounts/accounts';
import { AiServerChoice } from './ai/aiServer';
import { cloudService } from './service';

interface Sending {
  body?: object;
  token?: string;
  headers?: Record<string, string>;
  signal?: AbortSignal;
}

export const PASSWORD = '태초에 말씀이 계시니라';

/** A running host whose service the tests call as the app does. */
export class TestCloud {
  readonly #hosts: RunningHost[] = [];
  readonly ai: AiServerChoice;

  private constructor(readonly data: string) {
    this.ai = new AiServerChoice(data, new Secrets(data));
  }

  static async start(): Promise<TestCloud> {
    const cloud = new TestCloud(await mkdtemp(join(tmpdir(), 'halvenmoor-cloud-')));
    await cloud.restart();
    return cloud;
  }

  /** Starts again on what lies on the disk, as after a kill: the old run is left as it is, without tidying up. */
  async restart(): Promise<void> {
    const { data, ai } = this;
    // The new host works on the same folder and the same AI choice as those before it. As the last
    // in the list it takes over origin and newToken.
    this.#hosts.push(await startHost({ data, downloads: data, port: 0, cloud: cloudService({ data, ai }) }));
  }

  get #host(): RunningHost {
    // The cast holds because start awaits restart before it hands out the instance.
    return this.#hosts.at(-1) as RunningHost;
  }

  get origin(): string {
    return this.#host.origin;
  }

  newToken(): string {
    return this.#host.newToken();
  }

  async close(): Promise<void> {
    // Hosts that restart left running are closed here too, and the folder goes only after them.
    await Promise.all(this.#hosts.map((host) => host.close()));
    await rm(this.data, { recursive: true });
  }

  headers(token?: string): Record<string, string> {
    const authorization = token && { authorization: `Bearer ${token}` };
    return { origin: this.origin, 'x-kv-token': this.newToken(), 'accept-language': 'en', ...authorization };
  }

  /**
   * Splits a route such as "POST auth/login" into the method and the path below /v1/. Headers from
   * the caller are spread last, so a test can replace a default by the same key.
   */
  fetch(route: string, { body, token, headers, signal }: Sending = {}): Promise<Response> {
    const [method, path] = route.split(' ');
    return fetch(`${this.origin}/v1/${path}`, {
      method,
      headers: { ...this.headers(token), ...headers },
      body: body && JSON.stringify(body),
      signal,
    });
  }

  /** The status and the answer; for a refusal its code alone. */
  async call(route: string, sending?: Sending) {
    const response = await this.fetch(route, sending);
    const text = await response.text();
    const answer = text ? JSON.parse(text) : null;
    // A refusal must have a JSON body, since its code is read from there; an empty body will do
    // only for a success.
    return { status: response.status, answer: response.ok ? answer : answer.code };
  }

  async register(email: string): Promise<void> {
    const body = { email, password: PASSWORD, display_name: '김은혜', product_id: 'varrowin', locale: 'ko' };
    await this.call('POST auth/register', { body });
  }

  /**
   * Giving more replaces the default object whole, so the password is then sent only if more
   * contains it.
   */
  signIn(email: string, more: object = { password: PASSWORD }) {
    return this.call('POST auth/login', { body: { email, product_id: 'varrowin', ...more } });
  }

  async newAccount(): Promise<Tokens> {
    // A random address keeps accounts apart that share one data folder.
    const email = `${randomUUID()}@example.org`;
    await this.register(email);
    return (await this.signIn(email)).answer;
  }
}

export interface ChatServer {
  url: string;
  requests: { body: Record<string, unknown>; authorization?: string }[];
  close(): void;
}

/** A small server that speaks the chat-completions protocol; the test says how it answers. */
export async function startChatServer(
  answer: (response: ServerResponse, body: Record<string, unknown>, request: IncomingMessage) => unknown,
): Promise<ChatServer> {
  const requests: ChatServer['requests'] = [];
  const server = createServer(async (request, response) => {
    const body = (request.method === 'GET' ? {} : await readJson(request)) as Record<string, unknown>;
    // Noted before the answer starts, so a test sees the request even while its answer is held
    // back.
    requests.push({ body, authorization: request.headers.authorization });
    await answer(response, body, request);
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const address = server.address();
  const port = typeof address === 'object' && address ? address.port : 0;
  return {
    url: `http://127.0.0.1:${port}/v1`,
    requests,
    close() {
      server.close();
      // Ends connections that are still open, such as one whose answer was never finished.
      server.closeAllConnections();
    },
  };
}
