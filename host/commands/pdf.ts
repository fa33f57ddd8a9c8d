import { once } from 'node:events';
import { rm } from 'node:fs/promises';
import { inBackground, taskQueue, wait, withTimeout } from '../../src/platform/async';
import { endBrowser, type RunningBrowser, startBrowser } from '../window/browser';
import { profileFolder } from '../window/findBrowser';
import { newSecret } from '../window/launchCodes';

const LONGEST_MS = 60_000;
const PIPE_CLOSES_MS = 200;

/** Nothing is fetched for the page but the app's own fonts, whatever a manuscript names. */
const FLAGS = ['--headless=new', '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1'];
export const PRINTED_PAGE_POLICY =
  "default-src 'none'; style-src 'unsafe-inline'; font-src 'self'; img-src data:; base-uri 'none'; form-action 'none'";

interface Options {
  origin: string;
  dataFolder: string;
  args: readonly string[];
  /** The programs to try, the best first. */
  browsers(): Promise<readonly string[]>;
}

const remove = (folder: string) => rm(folder, { recursive: true, force: true, maxRetries: 5 });

async function printPage({ pipe }: RunningBrowser, url: string): Promise<string> {
  const created = new Promise<string>((resolve) => {
    pipe.events.on(
      'Target.targetCreated',
      ({ targetInfo: { type, targetId } }) => type === 'page' && resolve(targetId),
    );
  });
  await pipe.send('Target.setDiscoverTargets', { discover: true });
  const { sessionId } = await pipe.send('Target.attachToTarget', { targetId: await created, flatten: true });
  await pipe.send('Page.enable', {}, sessionId);
  const loaded = once(pipe.events, 'Page.loadEventFired');
  await pipe.send('Page.navigate', { url }, sessionId);
  await loaded;
  await pipe.send(
    'Runtime.evaluate',
    { expression: 'document.fonts.ready.then(() => 1)', awaitPromise: true },
    sessionId,
  );
  const printed = { preferCSSPageSize: true, printBackground: true, generateTaggedPDF: true };
  return (await pipe.send('Page.printToPDF', printed, sessionId)).data;
}

/** Prints documents in a second browser, which has no window: a page of the app's own browser can't be printed to a file. */
export class PdfPrinter {
  readonly #inTurn = taskQueue();
  #page: { path: string; html: string } | null = null;
  #browser: RunningBrowser | null = null;

  constructor(private readonly options: Options) {}

  /** The page serves once. */
  takePage(path: string): string | null {
    if (path !== this.#page?.path) return null;
    const { html } = this.#page;
    this.#page = null;
    return html;
  }

  /** The PDF as Base64; empty where no browser starts. */
  print = (html: string): Promise<string> =>
    this.#inTurn(async () => {
      for (const program of await this.options.browsers()) {
        const printed = await this.#printWith(program, html);
        if (printed) return printed;
      }
      return '';
    });

  /** Also ends a job that runs. */
  async end(): Promise<void> {
    this.#browser?.kill();
    await this.#inTurn(() => {});
  }

  async #printWith(program: string, html: string): Promise<string | null> {
    const { origin, dataFolder, args } = this.options;
    const profile = `${profileFolder(program, dataFolder)}-for-printing`;
    await remove(profile);
    const browser = await startBrowser({ program, profile, address: 'about:blank', args: [...FLAGS, ...args] });
    const path = `/__kv/print/${newSecret()}`;
    this.#page = { path, html };
    this.#browser = browser;
    try {
      return await withTimeout(printPage(browser, origin + path), LONGEST_MS);
    } catch (error) {
      // Its pipe closes a moment before it is known to be over.
      if (await Promise.race([browser.ended.then(() => true), wait(PIPE_CLOSES_MS)])) return null;
      throw error;
    } finally {
      this.#page = null;
      // The user has the PDF meanwhile; the next job waits.
      inBackground('printing browser', () => this.#inTurn(() => endBrowser(browser).then(() => remove(profile))));
    }
  }
}
