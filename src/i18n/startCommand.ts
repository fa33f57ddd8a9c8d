const isWindows = globalThis.process?.platform === 'win32' || /windows/i.test(globalThis.navigator?.userAgent ?? '');

/** How the user starts the program. Windows refuses npm's script in its own terminal. */
export const START = isWindows ? 'Halvenmoor.cmd' : 'npm start';

/** What stands before options. PowerShell finds a file of its folder only with the dot. */
export const START_WITH = isWindows ? '.\\Halvenmoor.cmd' : 'npm start --';
