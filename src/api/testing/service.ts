/*
 * Runs a real HTTP server on a free local port for one test, points the fake page at it and keeps
 * a record of the requests it gets. Each request is read, recorded and matched to a route by
 * method and path, and the value of the route becomes the response. The returned array is the one
 * the server goes on filling, so a test looks into it after its calls. The cleanup hangs on
 * onTestFinished, so startServer has to be called inside a running test.
 */
import pageConsole from 'node:console';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { onTestFinished, vi } from 'vitest';
import { wait } from '../../platform';
import { fakePage } from '../../platform/testing';
import { clearVellicordSession, startSession } from '../cloud/session';

export interface ReceivedRequest {
  /** Method, path and query. */
  route: string;
  headers: IncomingMessage['headers'];
  body: Record<string, unknown>;
}

/** An answer with a status other than 200, or that is no JSON. */
export class Answer {
  constructor(
    readonly status: number,
    readonly body: unknown = '',
    readonly headers: Record<string, string> = {},
  ) {}
}

type Route = (request: ReceivedRequest, response: ServerResponse) => unknown;

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  let text = '';
  // Decoding in the stream keeps a character whole when its bytes are split between two chunks.
  for await (const part of request.setEncoding('utf8')) text += part;
  return text ? JSON.parse(text) : {};
}

/** A real server beside the page, until the test ends. A route that answers nothing writes its response itself. */
export async function startServer(routes: Readonly<Record<string, Route>>): Promise<ReceivedRequest[]> {
  const received: ReceivedRequest[] = [];
  const server = createServer(async (incoming, response) => {
    const route = `${incoming.method} ${incoming.url}`;
    const request = { route, headers: incoming.headers, body: await readBody(incoming) };
    // Recorded before the route runs, so a request that finds no route is listed too.
    received.push(request);
    // The query is cut for the lookup only: "GET /a?b=1" finds the route "GET /a".
    const answer = routes[route.split('?')[0] ?? ''] ?? (() => new Answer(404, {}));
    const given = await answer(request, response);
    if (given === undefined) return;
    const { status, body, headers } = given instanceof Answer ? given : new Answer(200, given);
    response.writeHead(status, headers).end(typeof body === 'string' ? body : JSON.stringify(body));
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const address = server.address();
  if (typeof address === 'object' && address) fakePage({ url: `http://127.0.0.1:${address.port}/` });
  // The test page reports every refusal, as a browser does.
  const reports = vi.spyOn(pageConsole, 'error').mockReturnValue();
  onTestFinished(async () => {
    clearVellicordSession();
    // The callback of close waits for open connections to end, so they are cut first.
    server.closeAllConnections();
    await new Promise((done) => server.close(done));
    await wait(0);
    reports.mockRestore();
  });
  return received;
}

export const signInAs = (accessToken: string) =>
  startSession({ accessToken, refreshToken: `refresh ${accessToken}`, sessionId: 'session' });
