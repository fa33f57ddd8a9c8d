import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { requestPath, sendJson } from '../../nodeKit/http';

/** Where the pages of the app come from: the built files, or Vite while we work on them. */
export interface AppPages {
  indexHtml(path: string): Promise<string>;
  serve(request: IncomingMessage, response: ServerResponse): Promise<void> | void;
  /** Extra script sources, for development. */
  scriptSources?: string;
}

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** Hidden files, steps upwards, drive letters and Windows streams all need one of these. */
const UNSAFE_PART = /^\.|[\\:\0]/;

function filePath(path: string): string | null {
  try {
    const parts = decodeURIComponent(path).split('/').slice(1);
    return parts.every((part) => part && !UNSAFE_PART.test(part)) ? join(...parts) : null;
  } catch {
    return null;
  }
}

/** The built app. The Bible data lies in a folder of its own, so that a build needn't copy it. */
export function builtPages(folders: readonly string[]): AppPages {
  async function find(path: string) {
    const file = filePath(path);
    for (const folder of file ? folders : []) {
      const full = join(folder, file as string);
      const info = await stat(full).catch(() => null);
      if (info?.isFile()) return { full, info };
    }
    return null;
  }

  return {
    async indexHtml() {
      const index = await find('/index.html');
      if (!index) throw new Error(`There is no index.html in ${folders.join(', ')}`);
      return readFile(index.full, 'utf8');
    },
    async serve(request, response) {
      const path = requestPath(request);
      const found = await find(path);
      if (!found) return sendJson(response, 404, { error: 'not found' });
      const { full, info } = found;
      const tag = `"${info.size.toString(36)}-${info.mtimeMs.toString(36)}"`;
      response.setHeader('ETag', tag);
      // A built file's name changes with its content.
      response.setHeader('Cache-Control', path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache');
      if (request.headers['if-none-match'] === tag) {
        response.writeHead(304).end();
        return;
      }
      response.writeHead(200, {
        'Content-Type': TYPES[extname(full).toLowerCase()] ?? 'application/octet-stream',
        'Content-Length': info.size,
      });
      if (request.method === 'HEAD') response.end();
      else await pipeline(createReadStream(full), response);
    },
  };
}
