import { execFileSync } from 'node:child_process';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { startHost } from '../../host/host';
import { builtPages } from '../../host/server/appFiles';
import { lacks } from '../../scripts/testPrograms';

const VERSES = 'public/bible/krv/bible.json';

test.skipIf(lacks('qpdf', 'pdftotext'))(
  'the host prints a document whose every word can be found, and fetches nothing that it names',
  async () => {
    const data = await mkdtemp(join(tmpdir(), 'halvenmoor-pdf-'));
    const asked: string[] = [];
    const outside = createServer((request, response) => {
      asked.push(request.url ?? '');
      response.end();
    }).listen(0, '127.0.0.1');
    const host = await startHost({
      data,
      downloads: data,
      port: 0,
      browserArgs: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
      pages: builtPages(['node_modules/pretendard/dist/web/static/woff2']),
    });
    onTestFinished(async () => {
      await host.close();
      outside.close();
      await rm(data, { recursive: true, force: true, maxRetries: 5 });
    });
    const { port } = outside.address() as AddressInfo;
    const there = `http://127.0.0.1:${port}`;
    const text = [...(await readFile(VERSES, 'utf8')).matchAll(/"([^"]*[가-힣]{2}[^"]*)"/g)]
      .slice(100, 500)
      .map(([, verse]) => `<p>${verse}</p>`)
      .join('');
    const html = `<!doctype html><html lang="ko"><head><meta charset="utf-8"><style>
      @import url("${there}/style.css");
      @font-face { font-family: Pretendard; src: url("${host.origin}/Pretendard-Regular.woff2"); }
      @page { size: A4; margin: 2cm } body { font: 11pt/1.6 Pretendard; word-break: keep-all; text-align: justify }</style>
      <link rel="stylesheet" href="${there}/link.css"></head><body style="background: url('${there}/ground.png')">${text}
      <img src="${there}/picture.png"><iframe src="${there}/frame"></iframe>
      <script>fetch('${there}/script'); document.body.textContent = 'ran';</script></body></html>`;
    const print = async () => {
      const answer = await fetch(`${host.origin}/__kv/invoke`, {
        method: 'POST',
        headers: { origin: host.origin, 'x-kv-token': host.newToken() },
        body: JSON.stringify({ command: 'html_to_pdf', args: { html } }),
      });
      return Buffer.from(String((await answer.json()).value), 'base64');
    };
    // Two at once wait for each other.
    const [pdf] = await Promise.all([print(), print()]);
    const file = join(data, 'sermon.pdf');
    await writeFile(file, pdf);
    const run = (program: string, ...args: string[]) => execFileSync(program, args, { encoding: 'utf8' });
    run('qpdf', '--check', file);
    expect(run('pdfinfo', file)).toMatch(/Page size: .*A4/);
    const fonts = run('pdffonts', file).split('\n').slice(2).filter(Boolean);
    expect(fonts.join('\n')).toContain('Pretendard-Regular');
    expect(fonts.filter((font) => !/\byes\s+(yes|no)\s+yes\s+\d+\s+0$/.test(font))).toEqual([]);
    const found = new Set(run('pdftotext', file, '-').split(/\s+/));
    const words = text.replace(/<[^>]+>/g, ' ').split(/\s+/);
    expect(words.length).toBeGreaterThan(1000);
    expect(words.filter((word) => word && !found.has(word))).toEqual([]);
    expect(asked).toEqual([]);
  },
);
