import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';

export interface StartOptions {
  data: string;
  /** A browser's program, `none` for no window, or null to find one. */
  browser: string | null;
  browserArgs: readonly string[];
  ai: { url: string | null; model: string | null; askForKey: boolean };
}

/** Where each system keeps what a program stores for one user on one computer. */
export function defaultDataFolder(name = 'Halvenmoor'): string {
  const { LOCALAPPDATA, XDG_DATA_HOME } = process.env;
  if (process.platform === 'win32') return join(LOCALAPPDATA ?? join(homedir(), 'AppData/Local'), name);
  if (process.platform === 'darwin') return join(homedir(), 'Library/Application Support', name);
  return join(XDG_DATA_HOME || join(homedir(), '.local/share'), name);
}

export const OPTIONS_HELP = `npm start -- [options]

  --data=<folder>        keep everything in this folder
  --browser=<path>       open the window with this browser
  --browser-arg=<flag>   pass a flag to the browser; may be repeated
  --no-browser           open no window, print the address instead
  --ai-url=<address>     the AI server to use
  --ai-model=<name>      its model
  --ai-key               ask for its key`;

/** Reads the command line; throws with a message for the user when an option isn't known. */
export function startOptions(args: readonly string[]): StartOptions | 'help' {
  const { values } = parseArgs({
    args: [...args],
    options: {
      data: { type: 'string' },
      browser: { type: 'string' },
      'browser-arg': { type: 'string', multiple: true },
      'no-browser': { type: 'boolean' },
      'ai-url': { type: 'string' },
      'ai-model': { type: 'string' },
      'ai-key': { type: 'boolean' },
      help: { type: 'boolean', short: 'h' },
    },
  });
  if (values.help) return 'help';
  return {
    data: values.data ? resolve(values.data) : defaultDataFolder(),
    browser: values['no-browser'] ? 'none' : values.browser ? resolve(values.browser) : null,
    browserArgs: values['browser-arg'] ?? [],
    ai: { url: values['ai-url'] ?? null, model: values['ai-model'] ?? null, askForKey: values['ai-key'] ?? false },
  };
}
