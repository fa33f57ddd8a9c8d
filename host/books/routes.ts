import { createReadStream } from 'node:fs';
import { mkdir, readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { isAbsolute, normalize } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { Refusal } from '../../cloud/calls';
import { flag, listOf, oneOf, orNull, type Reader, readFields, text } from '../../nodeKit/fields';
import { HttpError, readBody, readJson, requestPath, requestQuery, sendJson } from '../../nodeKit/http';
import { normalizePdfOcrImportedProse } from '../../src/documents/restore';
import { writeFreeName } from '../commands/files';
import { safeFileName } from '../commands/safeFileName';
import { type BookAi, pagesWithText, type Said } from './bookAi';
import type { BookIndex } from './bookIndex';
import { CLASSIFICATIONS, type Classification, type KeptBook } from './bookStore';
import { listDrives, listFolders } from './folders';
import type { Vault, VaultEvent } from './vault';
import { problemWording, refuse, type Wording } from './wording';

export interface BookParts {
  vault: Vault;
  index: BookIndex;
  ai: BookAi;
}

interface Call {
  request: IncomingMessage;
  response: ServerResponse;
  /** The book that the path names. */
  id: number;
  query: URLSearchParams;
  korean: boolean;
  /** Aborted when the page no longer waits. */
  signal: AbortSignal;
}

type Route = (call: Call) => unknown;

const MOST_UPLOAD_BYTES = 1024 * 1024 * 1024;
const HEARTBEAT_MS = 20_000;

async function fieldsOf<F extends Record<string, Reader<unknown>>>({ request }: Call, fields: F) {
  const body = await readJson(request);
  try {
    return readFields(fields, body);
  } catch (error) {
    throw new HttpError(422, error instanceof Error ? error.message : 'wrong fields');
  }
}

const idOf: Reader<number> = (value) => {
  const id = Number(value);
  if (!Number.isSafeInteger(id)) throw new Error('expected an id');
  return id;
};
const message: Reader<Said> = (value) => {
  const { role, content } = { ...(value as Partial<Said>) };
  return { role: text(role), content: text(content) };
};
const classification = oneOf<Classification>(...CLASSIFICATIONS);

const asVaultBook = (
  { folder: _folder, size: _size, modified: _modified, state, problem, model, trashed: _trashed, ...book }: KeptBook,
  korean: boolean,
) => ({
  ...book,
  analysis_status: { waiting: 'processing', done: 'done', failed: 'error' }[state],
  analysis_error: problem ? problemWording(problem)[korean ? 0 : 1] : '',
  scanned: problem === 'scanned',
  analysis_ai_model_id: model,
});

async function sameBook(books: readonly KeptBook[], bytes: Uint8Array): Promise<KeptBook | undefined> {
  for (const book of books.filter(({ size }) => size === bytes.length))
    if ((await readFile(book.file_path).catch(() => null))?.equals(bytes)) return book;
  return undefined;
}

const isWording = (value: unknown): value is Wording => Array.isArray(value) && value.length === 2 && !!value[1]?.trim;

function sendEvents({ response, korean, signal }: Call, vault: Vault): void {
  const inLanguage = (event: VaultEvent) =>
    Object.fromEntries(
      Object.entries(event).map(([name, value]) => [
        name,
        (name === 'progress' || name === 'error') && isWording(value) ? value[korean ? 0 : 1] : value,
      ]),
    );
  const send = (event: VaultEvent) => response.write(`data: ${JSON.stringify(inLanguage(event))}\n\n`);
  response.writeHead(200, { 'Content-Type': 'text/event-stream; charset=utf-8', 'Cache-Control': 'no-store' });
  send({ type: 'connected' });
  const stop = vault.listen(send);
  const heartbeat = setInterval(() => response.write(':\n\n'), HEARTBEAT_MS);
  signal.addEventListener('abort', () => {
    stop();
    clearInterval(heartbeat);
  });
}

async function sendPdf({ request, response }: Call, path: string): Promise<void> {
  const info = await stat(path).catch(() => null);
  if (!info?.isFile()) throw refuse(404, ...problemWording('missing'));
  response.writeHead(200, {
    'Content-Type': 'application/pdf',
    'Content-Length': info.size,
    'Cache-Control': 'no-store',
  });
  if (request.method === 'HEAD') response.end();
  else await pipeline(createReadStream(path), response);
}

export function bookRoutes({ vault, index, ai }: BookParts): Record<string, Route> {
  const { store } = vault;
  const { kept } = store;
  const books = (list: readonly KeptBook[], { korean }: Call) =>
    list.toSorted((a, b) => b.id - a.id).map((book) => asVaultBook(book, korean));
  const one = (call: Call) => vault.get(call.id);
  const done = { success: true };
  const listed = async (call: Call) => {
    const { ids } = await fieldsOf(call, { ids: listOf(idOf) });
    return kept.books.filter(({ id }) => ids.includes(id));
  };
  const paths = () => ({ paths: kept.folders });

  function metadataStats() {
    const shown = store.shown();
    const counted = (kind: Classification) => {
      const counts = new Map(kept.names[kind].map((name) => [name, 0]));
      for (const { [kind]: name } of shown) if (name) counts.set(name, (counts.get(name) ?? 0) + 1);
      return [...counts].map(([name, count]) => ({ [kind]: name, count }));
    };
    return {
      totalBooks: shown.length,
      subjects: counted('subject'),
      authors: counted('author'),
      publishers: counted('publisher'),
    };
  }

  async function rename(kind: Classification, from: string, to: string) {
    for (const book of kept.books) if (book[kind] === from) book[kind] = to;
    kept.names[kind] = [...new Set(kept.names[kind].map((name) => (name === from ? to : name)).filter(Boolean))];
    await store.save();
    return done;
  }

  /** Each page is kept as soon as it was read: a whole book takes an AI very long. Gives how many were mended. */
  async function correctPages(book: KeptBook, call: Call): Promise<number> {
    const pages = pagesWithText(await store.readPages(book.id));
    const left = pages.filter(({ corrected }) => !corrected);
    const todo = left.length ? left : pages;
    const tell = (status: string, progress?: Wording) =>
      vault.announce({ type: 'status', file: book.filename, status, engine: 'ai', progress });
    // What was mended before a try broke off counts too: the summary doesn't know of it yet.
    const goesOn = left.length > 0 && !book.ocr_content_corrected;
    let corrected = goesOn ? pages.filter(({ read = '', text }) => read && read !== text).length : 0;
    try {
      for (const [at, page] of todo.entries()) {
        tell('processing', [
          `AI가 본문을 교정하는 중 (${at + 1}/${todo.length} 페이지)`,
          `AI corrects the text (${at + 1}/${todo.length} pages)`,
        ]);
        const answer = await ai.correctPage(page, call);
        // The next try begins with the pages that the AI has not sent back.
        if (answer === null) continue;
        const mended = answer === page.text.trim() ? page.text : answer;
        if (mended !== page.text) corrected += 1;
        await store.changePages(book.id, (now) =>
          now.page === page.page && now.text === page.text
            ? { ...now, text: mended, corrected: true, read: now.read ?? now.text }
            : now,
        );
      }
    } finally {
      tell('removed');
    }
    return corrected;
  }

  async function summarize(book: KeptBook, call: Call) {
    const { summary, model } = await ai.summarize(book, await store.readPages(book.id), call);
    Object.assign(book, { summary, model, summary_corrected: true });
    await store.save();
  }

  return {
    'GET /books': (call) => books(store.shown(), call),
    'GET /books/*': (call) => asVaultBook(one(call), call.korean),
    async 'PATCH /books/*'(call) {
      const optional = orNull(text);
      const fields = { title: optional, author: optional, publisher: optional, published_date: optional };
      const changed = await fieldsOf(call, { ...fields, subject: optional, subfolder: optional, notes: optional });
      const book = one(call);
      Object.assign(book, Object.fromEntries(Object.entries(changed).filter(([, value]) => value !== null)));
      await store.save();
      return asVaultBook(book, call.korean);
    },
    async 'GET /books/search'(call) {
      const wanted = (name: string) => call.query.get(name) ?? '';
      const within = store
        .shown()
        .filter(
          ({ subject, subfolder }) =>
            (!wanted('subject') || subject === wanted('subject')) &&
            (!wanted('subfolder') || subfolder === wanted('subfolder')),
        );
      const hits = await index.findBooks(wanted('query'), within);
      return hits.map(({ book, page }) => ({ ...asVaultBook(book, call.korean), page }));
    },
    'GET /books/metadata-stats': metadataStats,
    async 'PUT /books/bulk-update'(call) {
      const { type, oldValue, newValue } = await fieldsOf(call, {
        type: classification,
        oldValue: text,
        newValue: text,
      });
      return rename(type, oldValue, newValue.trim());
    },
    async 'POST /books/categories'(call) {
      const { name, type } = await fieldsOf(call, { name: text, type: classification });
      if (name.trim()) kept.names[type] = [...new Set([...kept.names[type], name.trim()])];
      await store.save();
      return done;
    },
    async 'DELETE /books/categories'(call) {
      const { name, type } = await fieldsOf(call, { name: text, type: classification });
      return rename(type, name, '');
    },
    async 'POST /books/upload'({ request }) {
      const body = await readBody(request, MOST_UPLOAD_BYTES);
      const headers = { 'Content-Type': request.headers['content-type'] ?? '' };
      const form = await new Response(new Uint8Array(body), { headers }).formData().catch(() => null);
      const file = form?.get('file');
      if (!(file instanceof Blob)) throw new HttpError(400, 'no file');
      const name = safeFileName('name' in file ? String(file.name) : '');
      if (!/\.pdf$/i.test(name))
        throw refuse(422, 'PDF 파일만 등록할 수 있습니다.', 'Only PDF files can be registered.');
      const bytes = Buffer.from(await file.arrayBuffer());
      const known = await sameBook(store.shown(), bytes);
      if (known) {
        const title = known.title || known.filename;
        throw refuse(409, `이미 목록에 있는 책입니다: ${title}`, `This book is already in the list: ${title}`);
      }
      await mkdir(store.uploads, { recursive: true });
      const path = await writeFreeName(store.uploads, name, bytes);
      const { size, mtimeMs } = await stat(path);
      const value = (field: string) => {
        const given = form?.get(field);
        return typeof given === 'string' ? given : '';
      };
      const found = {
        folder: '',
        subfolder: value('subfolder'),
        file_path: path,
        filename: path.slice(store.uploads.length + 1),
      };
      const { id } = await vault.add({ ...found, size, modified: mtimeMs }, value('subject'));
      return { ...done, id };
    },
    async 'POST /books/sync'() {
      return { ...done, added: await vault.sync() };
    },
    async 'POST /books/retry/*'(call) {
      await vault.readAgain(one(call));
      return done;
    },
    'GET /failed-books': (call) =>
      books(
        store.shown().filter(({ state, problem }) => state === 'failed' && problem !== 'scanned'),
        call,
      ),
    async 'POST /books/rotate'(call) {
      const { id, direction } = await fieldsOf(call, { id: idOf, direction: oneOf('left', 'right') });
      await vault.rotate(vault.get(id), direction);
      return done;
    },
    'GET /pdf-vault/*': async (call) => sendPdf(call, await vault.fileToShow(one(call))),
    async 'POST /books/*/ocr-normalize'(call) {
      const book = one(call);
      let updatedPages = 0;
      const pages = await store.changePages(book.id, (page) => {
        const mended = normalizePdfOcrImportedProse(page.text);
        if (mended !== page.text) updatedPages += 1;
        return { ...page, text: mended };
      });
      return { book: asVaultBook(book, call.korean), updatedPages, totalPages: pages.length };
    },
    async 'POST /books/*/ocr-correct'(call) {
      const { regenerateSummary } = await fieldsOf(call, { async: orNull(flag), regenerateSummary: orNull(flag) });
      const book = one(call);
      const corrected = await correctPages(book, call);
      if (corrected) {
        Object.assign(book, { ocr_content_corrected: true });
        await store.save();
        if (regenerateSummary) await summarize(book, call);
      }
      return { book: asVaultBook(book, call.korean), result: { corrected } };
    },
    async 'POST /books/*/regenerate-summary'(call) {
      const book = one(call);
      await summarize(book, call);
      return { book: asVaultBook(book, call.korean) };
    },
    async 'POST /books/*/chat/prepare'(call) {
      const book = one(call);
      await index.prepare(book);
      return { prepared: true, pageStats: await index.pageStats(book) };
    },
    async 'GET /books/*/chat/index-status'(call) {
      return { prepared: index.isReady(call.id), pageStats: await index.pageStats(one(call)) };
    },
    async 'POST /books/*/chat/reindex-embeddings'(call) {
      const book = one(call);
      index.forget(book.id);
      await index.prepare(book);
      return { indexed: (await index.pageStats(book)).searchablePages };
    },
    async 'POST /books/*/chat'(call) {
      // There is no web search: the page says so, and its wish for one is left aside.
      const { prompt, history } = await fieldsOf(call, {
        prompt: text,
        history: listOf(message),
        webAssist: orNull(flag),
      });
      return ai.askBook(one(call), prompt, history, call);
    },
    async 'POST /ai/chat/global'(call) {
      const { prompt, history } = await fieldsOf(call, { prompt: text, history: listOf(message) });
      return ai.askLibrary(store.shown(), prompt, history, call);
    },
    async 'DELETE /books/*'(call) {
      await vault.moveToTrash([one(call)]);
      return done;
    },
    'GET /trash/books': () => vault.recentlyTrashed().map(({ id }) => id),
    async 'POST /books/*/restore'(call) {
      await vault.restore([one(call)]);
      return done;
    },
    async 'DELETE /library/books'(call) {
      await vault.moveToTrash(await listed(call));
      return done;
    },
    'GET /library/books/trash': (call) => books(store.shown({ inTrash: true }), call),
    async 'POST /library/books/restore'(call) {
      await vault.restore(await listed(call));
      return done;
    },
    async 'DELETE /library/books/permanent'(call) {
      const { ids } = await fieldsOf(call, { ids: orNull(listOf(idOf)) });
      const trash = store.shown({ inTrash: true });
      await vault.deleteForGood(ids ? trash.filter(({ id }) => ids.includes(id)) : trash);
      return done;
    },
    async 'POST /vault/clear'() {
      await vault.clear();
      return done;
    },
    'GET /settings/book-vault-paths': paths,
    async 'POST /settings/book-vault-path'(call) {
      const folder = normalize((await fieldsOf(call, { newPath: text })).newPath.trim());
      const info = isAbsolute(folder) ? await stat(folder).catch(() => null) : null;
      if (!info?.isDirectory()) throw refuse(422, '이 폴더를 열 수 없습니다.', 'This folder cannot be opened.');
      await vault.connect(folder.replace(/(?<=[^/\\:])[/\\]+$/, ''));
      return paths();
    },
    async 'DELETE /settings/book-vault-path'(call) {
      await vault.disconnect([(await fieldsOf(call, { pathToRemove: text })).pathToRemove]);
      return paths();
    },
    async 'DELETE /settings/book-vault-paths'() {
      await vault.disconnect(kept.folders);
      return paths();
    },
    'GET /system/drives': () => listDrives(),
    async 'GET /system/ls'({ query }) {
      const folder = query.get('dir') ?? '';
      if (!isAbsolute(folder)) throw new HttpError(422, 'expected a folder');
      return listFolders(normalize(folder)).catch(() => {
        throw refuse(404, '이 폴더를 열 수 없습니다.', 'This folder cannot be opened.');
      });
    },
    'GET /vault/events': (call) => sendEvents(call, vault),
  };
}

/** The number that stands for a book in a path. */
const BOOK_ID = /^(\/(?:books(?:\/retry)?|pdf-vault)\/)(\d+)(?=\/|$)/;

/** Answers a path under `/api`, or says that there is none. */
export async function answerBookRequest(
  routes: Record<string, Route>,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const path = requestPath(request).replace(/^\/api/, '');
  const leaving = new AbortController();
  response.on('close', () => leaving.abort());
  const call: Call = {
    request,
    response,
    id: Number(BOOK_ID.exec(path)?.[2]),
    query: requestQuery(request),
    korean: /^ko\b/i.test(String(request.headers['x-app-locale'] ?? 'ko')),
    signal: leaving.signal,
  };
  const method = request.method === 'HEAD' ? 'GET' : request.method;
  const route = `${method} ${path.replace(BOOK_ID, '$1*')}`;
  if (!Object.hasOwn(routes, route)) throw new HttpError(404, 'no such service on this computer');
  try {
    const answer = await routes[route]?.(call);
    if (!response.headersSent) sendJson(response, 200, answer ?? {});
  } catch (error) {
    if (response.destroyed) return;
    if (!(error instanceof Refusal) || response.headersSent) throw error;
    sendJson(response, error.status, { error: call.korean ? error.korean : error.english });
  }
}
