import type { IncomingMessage, ServerResponse } from 'node:http';
import { orNull, readFields, text } from '../../nodeKit/fields';
import { HttpError, type RequestHandler, readBody, readJson, requestPath, sendJson } from '../../nodeKit/http';
import { START } from '../../src/i18n/startCommand';
import type { ExportFiles } from '../commands/files';
import { type HeldBytes, MOST_HELD_BYTES } from '../commands/heldBytes';
import { osLanguages } from '../commands/osLanguages';
import { PRINTED_PAGE_POLICY } from '../commands/pdf';
import type { LaunchCodes } from '../window/launchCodes';
import { userDataLine } from '../window/userData';
import type { AppPages } from './appFiles';
import shim from './shim.js?raw';

export interface HostParts {
  origin: string;
  pages: AppPages;
  codes: LaunchCodes;
  invoke(command: string, args: unknown): Promise<unknown>;
  files: ExportFiles;
  bytes: HeldBytes;
  /** The document that is to be printed, under its secret path. */
  takePrintedPage(path: string): string | null;
  pageLeaves(): void;
  secondStart(request: unknown): Promise<unknown>;
  /** The routes of the copy of the user's work. */
  workCopy: Record<string, RequestHandler>;
  /** Answers everything under /v1/, behind the same checks of host, origin and token. */
  cloud?: RequestHandler;
  /** The book library: answers what it knows under /api/, behind the same checks. */
  books?: RequestHandler;
}

const securityPolicy = (scriptSources = '') =>
  [
    "default-src 'none'",
    `script-src 'self' 'wasm-unsafe-eval' ${scriptSources}`.trim(),
    "style-src 'self' 'unsafe-inline'",
    // A picture or a sound in a text would tell its server of each opening.
    "img-src 'self' data: blob:",
    "media-src 'self' data: blob:",
    "font-src 'self' data: blob:",
    "connect-src 'self' https: data: blob:",
    "worker-src 'self' blob:",
    "manifest-src 'self'",
    "frame-src 'self' blob: https:",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'none'",
    "frame-ancestors 'self'",
  ].join('; ');

const BYTES_WITHOUT_TOKEN = 4096;

const isRead = (request: IncomingMessage) => request.method === 'GET' || request.method === 'HEAD';

/** Other web pages in the user's browser can reach this port too. */
function checkOrigin(request: IncomingMessage, origin: string): void {
  const { origin: from, 'sec-fetch-site': site } = request.headers;
  const ours = from === undefined ? isRead(request) : from === origin;
  if (!ours || (site !== undefined && site !== 'same-origin')) throw new HttpError(403, 'foreign origin');
}

/**
 * The app's scripts wait until the shim has the token and the main window's lock. The browser
 * already loads them meanwhile.
 */
function holdScripts(html: string): string {
  const held = html.replace(/<script type="module"/g, '<script type="kv-module"');
  const entries = [...held.matchAll(/<script type="kv-module"[^>]*\ssrc="([^"]+)"/g)];
  const preloads = entries.map(([, src]) => `<link rel="modulepreload" crossorigin href="${src}">`).join('');
  return held.replace(/<head>/, `<head><script src="/__kv/host.js"></script>${preloads}`);
}

/** Who may call what: `open` any page of ours, also before the host knows it; `withToken` only a window that it let in. */
export function hostRoutes(host: Omit<HostParts, 'pages'>) {
  /** Calls from the page that anyone of our origin may make. */
  const open: Record<string, RequestHandler> = {
    'GET /__kv/host.js'(_request, response) {
      response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8', 'Cache-Control': 'no-cache' });
      response.end(shim.replace('{books}', host.books ? 'on' : 'off').replaceAll('{start}', START));
    },
    async 'POST /__kv/session'(request, response) {
      const { code, token } = readFields(
        { code: orNull(text), token: text },
        await readJson(request, BYTES_WITHOUT_TOKEN),
      );
      if (!host.codes.isToken(token) && !(code && host.codes.admit(code, token)))
        throw new HttpError(403, 'spent code');
      sendJson(response, 200, {});
    },
    'GET /__kv/app-feed': (_request, response) => sendJson(response, 200, {}),
    'GET /__kv/os-ui-languages': (_request, response) => sendJson(response, 200, { tags: osLanguages() }),
    async 'POST /__kv/second-start'(request, response) {
      sendJson(response, 200, await host.secondStart(await readJson(request, BYTES_WITHOUT_TOKEN)));
    },
  };

  const withToken: Record<string, RequestHandler> = {
    ...host.workCopy,
    'GET /__kv/user-data': userDataLine(),
    // The page still calls `exit_after_cleanup` after this, so the host has to live on.
    'POST /__kv/exit'(_request, response) {
      host.pageLeaves();
      sendJson(response, 200, {});
    },
    async 'POST /__kv/invoke'(request, response) {
      const { command, args } = readFields({ command: text, args: (value) => value }, await readJson(request));
      sendJson(response, 200, await answerOf(host.invoke(command, args)));
    },
    async 'POST /__kv/bytes'(request, response) {
      sendJson(response, 200, { id: host.bytes.keep(await readBody(request, MOST_HELD_BYTES)) });
    },
    async 'POST /__kv/save-blob'(request, response) {
      const { suggestedName, base64 } = readFields({ suggestedName: text, base64: text }, await readJson(request));
      const answer = await answerOf(host.invoke('save_export_file', { fileName: suggestedName, base64Data: base64 }));
      if ('error' in answer) sendJson(response, 200, answer);
      else sendJson(response, 200, answer.value ? { ok: true, filePath: answer.value } : { canceled: true });
    },
    async 'POST /__kv/open-external-url'(request, response) {
      const { url } = readFields({ url: text }, await readJson(request));
      const answer = await answerOf(host.invoke('open_map_url', { url }));
      sendJson(response, 200, 'error' in answer ? { ok: false, ...answer } : { ok: true });
    },
  };
  return { open, withToken };
}

export function hostRequestHandler(host: HostParts): RequestHandler {
  const policy = securityPolicy(host.pages.scriptSources);
  const { open, withToken } = hostRoutes(host);

  /** Other users and programs of this computer can reach this port too, and send any origin. */
  function checkToken(request: IncomingMessage): void {
    const token = request.headers['x-kv-token'];
    if (typeof token !== 'string' || !host.codes.isToken(token)) throw new HttpError(401, 'no token');
  }

  async function answerHostPath(path: string, request: IncomingMessage, response: ServerResponse) {
    const route = `${request.method} ${path}`;
    const offered = /^GET \/__kv\/file\/([\w-]+)$/.exec(route);
    if (offered) return sendOffered(offered[1] ?? '', response);
    if (Object.hasOwn(open, route)) return open[route]?.(request, response);
    checkToken(request);
    const held = /^GET \/__kv\/bytes\/([\w-]+)$/.exec(route)?.[1];
    if (held) return sendHeld(held, response);
    if (!Object.hasOwn(withToken, route)) throw new HttpError(404, 'not found');
    return withToken[route]?.(request, response);
  }

  function sendHeld(id: string, response: ServerResponse) {
    const bytes = host.bytes.take(id);
    response.writeHead(200, { 'Content-Type': 'application/octet-stream', 'Cache-Control': 'no-store' }).end(bytes);
  }

  function sendOffered(id: string, response: ServerResponse) {
    const file = host.files.takeOffered(id);
    if (!file) throw new HttpError(404, 'not found');
    response.writeHead(200, {
      'Content-Type': 'application/octet-stream',
      'Content-Length': file.bytes.length,
      'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(file.fileName)}`,
      'Cache-Control': 'no-store',
    });
    response.end(file.bytes);
  }

  async function answer(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('X-Content-Type-Options', 'nosniff');
    response.setHeader('Cross-Origin-Resource-Policy', 'same-origin');
    response.setHeader('Referrer-Policy', 'strict-origin-when-cross-origin');
    response.setHeader('Content-Security-Policy', policy);
    // A foreign name that someone points at this computer would otherwise count as our own origin.
    if (`http://${request.headers.host}` !== host.origin) throw new HttpError(421, 'wrong host');
    const path = requestPath(request);
    // The printing browser opens it as its first page, so no page of ours is the sender.
    const printed = isRead(request) && host.takePrintedPage(path);
    if (printed) {
      response.setHeader('Content-Security-Policy', PRINTED_PAGE_POLICY);
      response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' });
      return void response.end(printed);
    }
    if (path.startsWith('/__kv/')) {
      checkOrigin(request, host.origin);
      return answerHostPath(path, request, response);
    }
    if (host.cloud && path.startsWith('/v1/')) {
      checkOrigin(request, host.origin);
      checkToken(request);
      return host.cloud(request, response);
    }
    if (host.books && path.startsWith('/api/')) {
      checkOrigin(request, host.origin);
      checkToken(request);
      return host.books(request, response);
    }
    if (/^\/(api|v1)\//.test(path)) throw new HttpError(404, 'no such service on this computer');
    if (!isRead(request)) throw new HttpError(405, 'read only');
    if (path !== '/' && path !== '/index.html') return host.pages.serve(request, response);
    const html = holdScripts(await host.pages.indexHtml(request.url ?? path));
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-cache' });
    response.end(html);
  }

  return async (request, response) => {
    try {
      await answer(request, response);
    } catch (error) {
      if (response.headersSent) return void response.destroy();
      const status = error instanceof HttpError ? error.status : 500;
      if (status === 500) console.error(`${request.method} ${requestPath(request)}:`, error);
      sendJson(response, status, { error: error instanceof Error ? error.message : 'failed' });
    }
  };
}

async function answerOf(running: Promise<unknown>): Promise<{ value: unknown } | { error: string }> {
  try {
    return { value: (await running) ?? null };
  } catch (error) {
    return { error: error instanceof Error ? error.message : String(error) };
  }
}
