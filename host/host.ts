import { mkdir } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import { join, resolve } from 'node:path';
import { type AppPages, builtPages } from './appFiles';
import { hostCommands } from './commands';
import { ExportFiles } from './files';
import { HostSettings } from './hostSettings';
import type { RequestHandler } from './http';
import { LaunchCodes } from './launchCodes';
import { hostRequestHandler } from './server';

/** All the user's data is bound to this address, so it never changes. Systems hand out temporary ports above it. */
export const APP_PORT = 27461;

export interface HostOptions {
  /** The folder for everything that stays on this computer. */
  data: string;
  /** Where files are saved when no window of ours asks the user. */
  downloads: string;
  /** `none` opens no window: `newAddress` is for a browser that the caller brings. */
  browser: 'none';
  /** For tests and development; 0 takes any free port. */
  port?: number;
  pages?: AppPages;
  /** Answers the paths under /v1/. */
  cloud?: RequestHandler;
}

export interface RunningHost {
  origin: string;
  /** The address that opens the app, for one use within a minute. */
  newAddress(): string;
  close(): Promise<void>;
  /** Resolves when the program is over. */
  ended: Promise<void>;
}

const root = resolve(import.meta.dirname, '..');

function listen(server: Server, port: number): Promise<number> {
  return new Promise((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', () => {
      const address = server.address();
      done(typeof address === 'object' && address ? address.port : port);
    });
  });
}

export async function startHost(options: HostOptions): Promise<RunningHost> {
  const server = createServer();
  const port = await listen(server, options.port ?? APP_PORT);
  const origin = `http://127.0.0.1:${port}`;
  await mkdir(options.data, { recursive: true, mode: 0o700 });

  const codes = new LaunchCodes();
  const settings = new HostSettings(options.data);
  const files = new ExportFiles({ settings, downloads: options.downloads, saveDialog: () => null });

  let end = () => {};
  const ended = new Promise<void>((resolve) => {
    end = resolve;
  });
  async function close() {
    server.close(end);
    server.closeAllConnections();
    await ended;
  }

  server.on(
    'request',
    hostRequestHandler({
      origin,
      codes,
      pages: options.pages ?? builtPages([join(root, 'public'), join(root, 'dist')]),
      invoke: hostCommands({
        files,
        window: () => null,
        exit: () => void setTimeout(close, 50),
      }),
      takeOffered: (id) => files.takeOffered(id),
      pageLeaves() {},
      secondStart: async () => null,
      cloud: options.cloud,
    }),
  );
  return { origin, newAddress: () => `${origin}/#kv=${codes.newCode()}`, close, ended };
}
