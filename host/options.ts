import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { SOURCE_OPTIONS, SOURCES_HELP } from '../cloud/sources';
import { defaultDataFolder } from '../nodeKit/dataFolder';
import helpLines from './optionsHelp.json';

/** The start script prints the same lines before anything is built. */
export const OPTIONS_HELP = [...helpLines, ...SOURCES_HELP].join('\n');

const OPTIONS = {
  ...SOURCE_OPTIONS,
  data: { type: 'string' },
  browser: { type: 'string' },
  'browser-arg': { type: 'string', multiple: true },
  'no-browser': { type: 'boolean' },
  books: { type: 'boolean' },
  service: { type: 'string' },
  help: { type: 'boolean', short: 'h' },
} as const;

/** npm has an option of this name itself, which may be set. */
const ALSO_OF_NPM = 'browser';

/** Without the "--" before them, which PowerShell removes, npm takes our options for its own and tells nobody. */
function checkNothingIsLost(env: NodeJS.ProcessEnv): void {
  const lost = Object.keys(OPTIONS).filter(
    (name) => name !== ALSO_OF_NPM && env[`npm_config_${name.replaceAll('-', '_')}`] !== undefined,
  );
  if (!lost.length) return;
  const names = lost.map((name) => `--${name}`).join(' ');
  throw new Error(
    `npm이 ${names} 옵션을 넘겨주지 않았습니다. Windows에서는 Halvenmoor.cmd 뒤에, 다른 곳에서는 npm start -- 뒤에 쓰세요. / npm did not pass on ${names}. Write options behind Halvenmoor.cmd on Windows, elsewhere behind npm start --`,
  );
}

/** Reads the command line; throws with a message for the user when an option isn't known. */
export function startOptions(args: readonly string[], env = process.env) {
  checkNothingIsLost(env);
  const { values } = parseArgs({ args: [...args], options: OPTIONS });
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
