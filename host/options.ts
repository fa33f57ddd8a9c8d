import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import helpLines from './optionsHelp.json';

export interface StartOptions {
  data: string;
  /** A browser's program, `none` for no window, or null to find one. */
  browser: string | null;
  browserArgs: readonly string[];
  /** With the library of PDF books. */
  books: boolean;
  /** The file that Google's console gave for the user's own OAuth client. */
  googleClient: string | null;
  lookups: { places?: string; weather?: string };
  ai: { url?: string; model?: string; speechModel?: string; voice?: string; imageModel?: string; askForKey: boolean };
}

/** Where each system keeps what a program stores for one user on one computer. */
export function defaultDataFolder(name = 'Halvenmoor'): string {
  const { LOCALAPPDATA, XDG_DATA_HOME } = process.env;
  if (process.platform === 'win32') return join(LOCALAPPDATA ?? join(homedir(), 'AppData/Local'), name);
  if (process.platform === 'darwin') return join(homedir(), 'Library/Application Support', name);
  return join(XDG_DATA_HOME || join(homedir(), '.local/share'), name);
}

/** A file of its own, which the start script can read before anything is built. */
export const OPTIONS_HELP = helpLines.join('\n');

/** Reads the command line; throws with a message for the user when an option isn't known. */
export function startOptions(args: readonly string[]): StartOptions | 'help' {
  const { values } = parseArgs({
    args: [...args],
    options: {
      data: { type: 'string' },
      browser: { type: 'string' },
      'browser-arg': { type: 'string', multiple: true },
      'no-browser': { type: 'boolean' },
      books: { type: 'boolean' },
      'google-client': { type: 'string' },
      'places-url': { type: 'string' },
      'weather-url': { type: 'string' },
      'ai-url': { type: 'string' },
      'ai-model': { type: 'string' },
      'ai-key': { type: 'boolean' },
      'ai-speech-model': { type: 'string' },
      'ai-voice': { type: 'string' },
      'ai-image-model': { type: 'string' },
      help: { type: 'boolean', short: 'h' },
    },
  });
  if (values.help) return 'help';
  return {
    data: values.data ? resolve(values.data) : defaultDataFolder(),
    browser: values['no-browser'] ? 'none' : values.browser ? resolve(values.browser) : null,
    googleClient: values['google-client'] ? resolve(values['google-client']) : null,
    browserArgs: values['browser-arg'] ?? [],
    books: values.books ?? false,
    lookups: { places: values['places-url'], weather: values['weather-url'] },
    ai: {
      url: values['ai-url'],
      model: values['ai-model'],
      speechModel: values['ai-speech-model'],
      voice: values['ai-voice'],
      imageModel: values['ai-image-model'],
      askForKey: values['ai-key'] ?? false,
    },
  };
}
