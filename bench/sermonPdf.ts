/*
 * Prints one sermon of 150 paragraphs to PDF in two ways and compares them: by a request to the
 * host, and by starting the browser from the command line. Both get the same text and fonts, and
 * the same sandbox setting. Everything either side needs is prepared before the timing, and the
 * shared temporary folder goes only after the host has closed.
 */
import { execFileSync } from 'node:child_process';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const FONTS = 'node_modules/pretendard/dist/web/static/woff2';

/**
 * Only the address of the fonts differs between the two copies. Normal text at weight 400 takes
 * the regular file, and bold text at 700 the other.
 */
const sermon = (fonts: string) =>
  `<!doctype html><html lang="ko"><head><meta charset="utf-8"><style>
  @font-face { font-family: Pretendard; src: url("${fonts}/Pretendard-Regular.woff2"); font-weight: 1 599; }
  @font-face { font-family: Pretendard; src: url("${fonts}/Pretendard-Bold.woff2"); font-weight: 600 999; }
  @page { size: A4; margin: 2cm } body { font: 11pt/1.6 Pretendard; word-break: keep-all }</style></head><body>${Array.from(
    { length: 150 },
    (_, at) =>
      `<p>${at} 하나님은 오늘도 우리를 부르십니다. 그 부르심은 <b>은혜</b>입니다. 우리는 믿음으로 응답합니다.</p>`,
  ).join('')}</body></html>`;

export async function speeds(): Promise<Speed[]> {
  const data = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  // Chromium refuses to start as root with its sandbox on. Where getuid does not exist, as on
  // Windows, the list stays empty.
  const browserArgs = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
  const host = await startHost({ data, downloads: data, port: 0, browserArgs, pages: builtPages([FONTS]) });
  const headers = { origin: host.origin, 'x-kv-token': host.newToken() };
  // Can be made only once the host runs, since its origin is part of the font addresses.
  const html = sermon(host.origin);
  const body = JSON.stringify({ command: 'html_to_pdf', args: { html } });
  const file = join(data, 'sermon.html');
  await writeFile(file, sermon(`file://${process.cwd()}/${FONTS}`));
  const browser = (await findBrowser()) ?? 'chromium';
  // A profile folder of its own keeps this browser apart from any that is already open.
  const plain = ['--headless=new', '--no-first-run', ...browserArgs, `--user-data-dir=${join(data, 'plain')}`];
  const ratio = await timesLonger(
    5,
    () =>
      millisecondsOf(async () => {
        const answer = await fetch(`${host.origin}/__kv/invoke`, { method: 'POST', headers, body });
        // Without this a quick failure would pass for a quick PDF.
        if (!(await answer.json()).value) throw new Error('The host made no PDF');
      }),
    () =>
      millisecondsOf(() =>
        execFileSync(browser, [...plain, `--print-to-pdf=${join(data, 'plain.pdf')}`, file], { stdio: 'ignore' }),
      ),
  );
  await host.close();
  // Tries again up to five times when a file is still in use.
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
  return [{ what: 'a sermon as PDF through the host, against the browser’s own printing', ratio, atMost: 1.5 }];
}
