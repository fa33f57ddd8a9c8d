import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { AiServerChoice } from '../cloud/ai/aiServer';
import type { LookupSources } from '../cloud/lookups/lookups';
import { cloudService } from '../cloud/service';
import { openBookLibrary } from '../host/books';
import { startHost } from '../host/host';
import { type AppPages, builtPages } from '../host/server/appFiles';
import { keepService, sharedOrOwn } from '../host/sharedService';
import { findBrowser } from '../host/window/findBrowser';
import { type KeyStore, Secrets } from '../nodeKit/secrets';
import { memoryKeyStore } from '../nodeKit/testing';
import { quietPort } from './quietPort';

/**
 * The built app in a real browser, as a new user finds it:
 *
 *     const app = await openApp({ locale: 'ko-KR', width: 390 });
 *     await app.page.getByRole('textbox').fill('요 3:16');
 *     await app.restart();      // program and browser start again on the same data
 *     await app.close();
 *
 * Nothing outside this computer can be reached from it. `SLOW_PAGE=6 npx vitest run tests/…` makes every page six times
 * slower, which shows where a test goes on before the page is ready.
 */
export interface AppOptions {
  locale?: string;
  width?: number;
  height?: number;
  dark?: boolean;
  /** With a touch screen in place of a mouse. */
  phone?: boolean;
  /** A folder to start on, and to keep; without it every app starts empty and leaves nothing behind. */
  data?: string;
  /** Also shows what only the very first start shows: the account window. */
  firstStart?: boolean;
  /** Stays where the app starts. Without it every start, also after `restart` or a reload, goes on to the reader. */
  atHome?: boolean;
  /** The sources of places and weather; without them there are none. */
  lookups?: LookupSources;
  /** Starts with the library of PDF books. */
  books?: boolean;
  /** Further flags for the browser. */
  browserArgs?: readonly string[];
  /** Runs in every page before its own scripts. */
  before?: () => void;
  /** A server on this computer that stands for everything outside it, as "127.0.0.1:port". */
  outside?: string;
  /** Another page than the built app. */
  pages?: AppPages;
  /** Without it the app has one of its own, which lasts over `restart`. */
  keyStore?: KeyStore;
  /** The address of a service that several computers share. Without it the host has its own. */
  service?: string;
  /** In place of the system's browser. */
  openLink?(url: string): Promise<unknown>;
}

export interface OpenedApp {
  page: Page;
  context: BrowserContext;
  origin: string;
  /** What a call of the host or its service must carry. */
  headers: Record<string, string>;
  /** Where the files land that the app saves. */
  downloads: string;
  /** What went wrong in the page so far: uncaught errors and logged ones. */
  errors: string[];
  restart(): Promise<void>;
  close(): Promise<void>;
}

/** Only so that a step that never comes ends: on a busy machine a moment may take a minute. */
export const LONGEST_STEP_MS = 120_000;

/** Runs in the page. */
export function skipIntroduction(): void {
  if (location.protocol === 'http:') localStorage.setItem('halvenmoor.cloud-account-intro.v1', 'seen');
}

/**
 * Runs in the page: asks for the reader as its menu entry does, as soon as the frame listens. A press would need
 * another button for each width, chrome and language, and could come after the test's own first one.
 */
export function goToReader(): void {
  const listen = window.addEventListener;
  window.addEventListener = (...listener: Parameters<typeof listen>) => {
    listen(...listener);
    if (listener[0] !== 'halvenmoor-guide-nav') return;
    window.addEventListener = listen;
    queueMicrotask(() => dispatchEvent(new CustomEvent(listener[0], { detail: { tab: 'bible' } })));
  };
}

/** The browser logs each request that fails. The app expects these to: no network, no release, a new account has no vault. */
const MAY_FAIL = /^https:\/\/open\.er-api\.com\/|\/v1\/(weather\/|place\/|address\/|program-releases\/latest|vault$)/;

export async function openApp(options: AppOptions = {}): Promise<OpenedApp> {
  const data = options.data ?? (await mkdtemp(join(tmpdir(), 'halvenmoor-')));
  const downloads = join(data, 'downloads');
  const errors: string[] = [];
  const { keyStore = memoryKeyStore(), openLink } = options;
  // The page's storage belongs to its address.
  const port = await quietPort();

  async function start() {
    const ai = new AiServerChoice(data, new Secrets(data));
    await keepService(data, options.service);
    const cloud = sharedOrOwn(data, cloudService({ data, ai, lookups: options.lookups }));
    const openBooks = options.books ? () => openBookLibrary({ data, ai }) : undefined;
    // Chromium's sandbox doesn't start for root.
    const isRoot = process.getuid?.() === 0;
    const browserArgs = isRoot ? ['--no-sandbox'] : [];
    const { pages } = options;
    const host = await startHost({ data, downloads, port, pages, keyStore, openLink, cloud, browserArgs, openBooks });
    const context = await chromium.launchPersistentContext(join(data, 'test-profile'), {
      executablePath: (await findBrowser()) ?? undefined,
      chromiumSandbox: !isRoot,
      args: [
        `--host-resolver-rules=MAP * ${options.outside ?? '~NOTFOUND'}, EXCLUDE 127.0.0.1`,
        // No test has a certificate for the names that it stands for.
        ...(options.outside ? ['--ignore-certificate-errors'] : []),
        ...(options.browserArgs ?? []),
      ],
      locale: options.locale ?? 'ko-KR',
      viewport: { width: options.width ?? 1440, height: options.height ?? 900 },
      colorScheme: options.dark ? 'dark' : 'light',
      hasTouch: options.phone,
      isMobile: options.phone,
    });
    context.setDefaultTimeout(LONGEST_STEP_MS);
    if (!options.firstStart) await context.addInitScript(skipIntroduction);
    if (!options.atHome) await context.addInitScript(goToReader);
    if (options.before) await context.addInitScript(options.before);
    const page = context.pages()[0] ?? (await context.newPage());
    if (process.env.SLOW_PAGE) {
      const slow = async (shown: Page) =>
        (await context.newCDPSession(shown)).send('Emulation.setCPUThrottlingRate', {
          rate: Number(process.env.SLOW_PAGE),
        });
      context.on('page', (opened) => void slow(opened).catch(() => undefined));
      await slow(page);
    }
    page.on('pageerror', (error) => errors.push(String(error)));
    page.on(
      'console',
      (message) => message.type() === 'error' && !MAY_FAIL.test(message.location().url) && errors.push(message.text()),
    );
    await page.goto(host.newAddress());
    return { host, context, page };
  }

  let running = await start();
  async function stop() {
    await running.context.close();
    await running.host.close();
  }
  return {
    get page() {
      return running.page;
    },
    get context() {
      return running.context;
    },
    get origin() {
      return running.host.origin;
    },
    get headers() {
      return { origin: running.host.origin, 'x-kv-token': running.host.newToken() };
    },
    downloads,
    errors,
    async restart() {
      await stop();
      running = await start();
    },
    async close() {
      await stop();
      if (!options.data) await rm(data, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

/** The built app with another Korean Bible: null for none, as after a download that failed. */
export function pagesWithKrv(json: string | null): AppPages {
  const pages = builtPages(['dist', 'public']);
  return {
    ...pages,
    serve(request, response) {
      if (request.url !== '/bible/krv/bible.json') return pages.serve(request, response);
      response.writeHead(json ? 200 : 404).end(json);
    },
  };
}
