import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { SOURCE_OPTIONS, SOURCES_HELP } from '../cloud/sources';
import { defaultDataFolder } from '../nodeKit/dataFolder';
import helpLines from './optionsHelp.json';

/** The start script prints the same lines before anything is built. */
export const OPTIONS_HELP = [...helpLines, ...SOURCES_HELP].join('\n');

/** Reads the command line; throws with a message for the user when an option isn't known. */
export function startOptions(args: readonly string[]) {
  const { values } = parseArgs({
    args: [...args],
    options: {
      ...SOURCE_OPTIONS,
      data: { type: 'string' },
      browser: { type: 'string' },
      'browser-arg': { type: 'string', multiple: true },
      'no-browser': { type: 'boolean' },
      books: { type: 'boolean' },
      service: { type: 'string' },
      help: { type: 'boolean', short: 'h' },
    },
  });
  if (values.help) return 'help';
  return {
    data: values.data ? resolve(values.data) : defaultDataFolder('Halvenmoor'),
    /** A browser's program, `none` for no window, or null to find one. */
    browser: values['no-browser'] ? 'none' : values.browser ? resolve(values.browser) : null,
    browserArgs: values['browser-arg'] ?? [],
    /** With the library of PDF books. */
    books: values.books ?? false,
    /** The shared account service, or `own`. */
    service: values.service,
    sources: values,
  };
}

export type StartOptions = Exclude<ReturnType<typeof startOptions>, 'help'>;
