import { createHash } from 'node:crypto';
import { mkdir, statfs } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import { cpus, hostname } from 'node:os';
import { join, resolve } from 'node:path';
import type { RequestHandler } from '../nodeKit/http';
import { type KeyStore, Secrets } from '../nodeKit/secrets';
import { FULL_DISK, isFullDisk } from '../scripts/problems.mjs';
import { inBackground, runOnce, wait } from '../src/platform/async';
import type { BookLibrary } from './books';
import { hostCommands } from './commands/commands';
import { ExportFiles } from './commands/files';
import { GoogleSignIn } from './commands/google';
import { HeldBytes } from './commands/heldBytes';
import { openWithSystem } from './commands/links';
import { PdfPrinter } from './commands/pdf';
import { HostSettings } from './hostSettings';
import { type AppPages, builtPages } from './server/appFiles';
import { hostRequestHandler } from './server/server';
import { pagesWhenBuilt } from './server/waitingPage';
import { endBrowser, type RunningBrowser, startBrowser } from './window/browser';
import { findBrowser, profileFolder } from './window/findBrowser';
import { LaunchCodes, newSecret } from './window/launchCodes';
import { announceInstance, answerSecondStart } from './window/secondStart';
import { BrowserWindows } from './window/windows';
import { workCopyRoutes } from './workCopy/workCopyRoutes';

/** All the user's data is bound to this address, so it never changes. Systems hand out temporary ports above it. */
export const APP_PORT = 27461;

/** On Windows a browser starts only once the profile is free. */
const profileTries = () => (process.platform === 'win32' ? 1 : 20);
const PROFILE_WAIT_MS = 500;
const ANSWER_MS = 50;
const LOST_BROWSER =
  '브라우저가 저절로 다시 시작해 연결이 끊겼습니다. 관리자 권한 없이 시작해 보세요. / The browser started itself again and was lost. Try to start without administrator rights.';

export interface HostOptions {
  /** The folder for everything that stays on this computer. */
  data: string;
  /** Where files are saved when no window of ours asks the user. */
  downloads: string;
  /** For tests and development; 0 takes any free port. */
  port?: number;
  /** For development, where Vite listens on the same server. */
  server?: Server;
  pages?: AppPages;
  /** Until then the window says that the app is still being built. */
  built?: Promise<unknown>;
  /** Answers the paths under /v1/. */
  cloud?: RequestHandler;
  /** Opens the book library, once the port is ours: two programs would read the same books. */
  openBooks?(): Promise<BookLibrary>;
  /** The user's flags for the browser that prints documents. */
  browserArgs?: readonly string[];
  /** For tests, in place of the system's key store and of its browser. */
  keyStore?: KeyStore;
  openLink?(url: string): Promise<unknown>;
}

interface WindowChoice {
  /** The browser's program; null takes the one that made the profile, or finds one. */
  browser: string | null;
  args: readonly string[];
}

export interface RunningHost {
  origin: string;
  /** The address that opens the app in any browser, for one use within a minute. */
  newAddress(): string;
  /** For tests that call the host as a window does. */
  newToken(): string;
  /** Opens the app's window. The answer is null, or why there is none. */
  openWindow(choice: WindowChoice): Promise<string | null>;
  close(): Promise<void>;
  /** Closes the window as its user would: the app makes its last backup first. */
  leave(): Promise<void>;
  /** Resolves when the program is over. */
  ended: Promise<void>;
}

function listen(server: Server, port: number): Promise<number> {
  return new Promise((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', () => {
      const address = server.address();
      done(typeof address === 'object' && address ? address.port : port);
    });
  });
}

/** The page only compares it, so it tells nobody the computer's name. */
const markOf = (folder: string) =>
  createHash('sha256')
    .update([hostname(), cpus()[0]?.model, resolve(folder)].join('\n'))
    .digest('hex');

async function freeBytes(folder: string): Promise<number> {
  const { bavail, bsize } = await statfs(folder);
  return bavail * bsize;
}

function appFolders(): string[] {
  const root = resolve(import.meta.dirname, '..');
  return [join(root, 'public'), join(root, 'dist')];
}

export async function startHost(options: HostOptions): Promise<RunningHost> {
  await mkdir(options.data, { recursive: true, mode: 0o700 });
  const server = options.server ?? createServer();
  const origin = `http://127.0.0.1:${await listen(server, options.port ?? APP_PORT)}`;

  const secret = newSecret();
  const announced = announceInstance(options.data, secret).catch((error) => {
    if (!isFullDisk(error)) throw error;
    console.warn(FULL_DISK);
  });
  const books = options.openBooks?.();
  const codes = new LaunchCodes();
  const settings = new HostSettings(options.data);
  const { openLink = openWithSystem } = options;
  const google = new GoogleSignIn(openLink);
  let browser: RunningBrowser | null = null;
  let windows: BrowserWindows | null = null;

  const files = new ExportFiles({
    settings,
    downloads: options.downloads,
    freeBytes,
    saveDialog() {
      const opened = windows;
      return opened && ((path) => opened.saveWithDialog(path));
    },
  });
  const newAddress = () => `${origin}/#kv=${codes.newCode()}`;
  const ended = new Promise<void>((resolve) => server.on('close', resolve));

  const close = runOnce(async () => {
    if (browser) await endBrowser(browser);
    await pdf.end();
    google.end();
    server.close();
    server.closeAllConnections();
    await ended;
    await announced;
    await (await books)?.close();
  });

  async function leave(): Promise<void> {
    // The program ends with its window, however long the last backup takes.
    if (windows) await windows.finishClose().catch(close);
    else await close();
  }

  /** Gives null, or why there is no window. */
  async function openWindowWith(program: string, args: readonly string[]): Promise<string | null> {
    const profile = profileFolder(program, options.data);
    for (let tries = 1; ; tries++) {
      // Every user of the computer can read a command line, so the launch code follows over the pipe.
      const started = await startBrowser({ program, profile, address: `${origin}/#window`, args });
      const opening = new BrowserWindows(started.pipe, origin);
      const isOpen = opening.open(newAddress, close).then(
        () => true,
        () => false,
      );
      if (await Promise.race([isOpen, started.ended.then(() => false)])) {
        [browser, windows] = [started, opening];
        inBackground('browser', () => started.ended.then(close));
        return null;
      }
      const complaint = await started.ended;
      // Without a complaint it left the start to a browser that still has the profile open: the one of
      // a host that was ended hard. That browser ends by itself in a moment.
      if (complaint || tries === profileTries())
        return complaint ?? (process.platform === 'win32' ? LOST_BROWSER : 'The profile is in use');
      await wait(PROFILE_WAIT_MS);
    }
  }

  /** The chosen one, else the one that made the profile, else any. */
  async function browsers(chosen: string | null = null): Promise<string[]> {
    const { browser: recorded } = await settings.read();
    const programs = new Set([chosen, await findBrowser(recorded), await findBrowser()]);
    return [...programs].filter((program) => program !== null);
  }

  async function openWindow(choice: WindowChoice): Promise<string | null> {
    const { browser: recorded } = await settings.read();
    let complaint: string | null = null;
    for (const program of await browsers(choice.browser)) {
      const failure = await openWindowWith(program, choice.args);
      complaint ??= failure;
      if (failure) continue;
      if (complaint || (recorded && recorded !== program))
        console.log(`다른 브라우저로 엽니다. / Opening with another browser: ${program}`);
      if (recorded !== program) await settings.change({ browser: program }).catch(console.warn);
      return null;
    }
    return complaint ?? 'Chrome, Edge, Chromium: 없음 / none found';
  }

  const pdf = new PdfPrinter({ origin, dataFolder: options.data, args: options.browserArgs ?? [], browsers });
  const bytes = new HeldBytes();
  const answer = hostRequestHandler({
    origin,
    codes,
    files,
    bytes,
    takePrintedPage: (path) => pdf.takePage(path),
    pages: pagesWhenBuilt(options.pages ?? builtPages(appFolders()), options.built ?? Promise.resolve()),
    invoke: hostCommands({
      files,
      bytes,
      secrets: new Secrets(options.data, options.keyStore),
      google,
      openLink,
      printPdf: pdf.print,
      window: () => windows,
      freeBytes: () => freeBytes(options.data),
      computerMark: markOf(options.data),
      // The page still waits for the answer.
      exit: () => void setTimeout(close, ANSWER_MS),
    }),
    pageLeaves: () => windows?.leave(),
    secondStart: (request) =>
      answerSecondStart(secret, request, async () => {
        await windows?.show();
        return windows ? null : newAddress();
      }),
    workCopy: workCopyRoutes(options.data),
    cloud: options.cloud,
    books: books && (async (request, response) => (await books).answer(request, response)),
  });
  // A second start of the same moment must find what this one has announced.
  server.on('request', (request, response) =>
    announced.then(
      () => answer(request, response),
      () => response.destroy(),
    ),
  );
  await Promise.all([announced, books]);
  return { origin, newAddress, newToken: () => codes.newToken(), openWindow, close, leave, ended };
}
