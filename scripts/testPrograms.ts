import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { findBrowser } from '../host/window/findBrowser';

interface Program {
  /** The Debian packages that bring it. */
  apt: string;
  /** The Homebrew package; without one, a Mac has it already or goes without. */
  brew?: string;
  /** For what isn't simply a command of its name. */
  isThere?(): boolean;
}

const run = (command: string) =>
  spawnSync(command, { shell: true, stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
    .status === 0;

const onPath = (name: string) =>
  [...(process.env.PATH ?? '').split(delimiter), '/usr/sbin'].some((folder) =>
    [name, `${name}.exe`].some((file) => existsSync(join(folder, file))),
  );

/** Programs that others wrote, by which the tests judge our files and our side of a protocol. */
const PROGRAMS = {
  ncal: { apt: 'ncal' },
  unzip: { apt: 'unzip' },
  sqlite3: { apt: 'sqlite3', brew: 'sqlite' },
  rclone: { apt: 'rclone', brew: 'rclone' },
  apache2: { apt: 'apache2-bin' },
  openssl: { apt: 'openssl' },
  // Reads our sealed backups. The system's own Python, since another one lacks the packages.
  pythonSealing: {
    apt: 'python3-argon2 python3-cryptography',
    isThere: () => spawnSync('/usr/bin/python3', ['-c', 'import argon2, cryptography']).status === 0,
  },
  pdftoppm: { apt: 'poppler-utils', brew: 'poppler' },
  pdftotext: { apt: 'poppler-utils', brew: 'poppler' },
  qpdf: { apt: 'qpdf', brew: 'qpdf' },
  rg: { apt: 'ripgrep', brew: 'ripgrep' },
  pandoc: { apt: 'pandoc', brew: 'pandoc' },
  antiword: { apt: 'antiword', brew: 'antiword' },
  // Without a font of its own a bare Linux shows Korean as empty boxes.
  koreanFont: {
    apt: 'fonts-noto-cjk',
    isThere: () => process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=ko'], { encoding: 'utf8' }).stdout,
  },
  // Only Linux lets a test mount a small disk of its own, and not every container.
  ownMounts: {
    apt: 'util-linux',
    isThere: () => spawnSync('unshare', ['-rm', 'mount', '-t', 'tmpfs', 'tmpfs', '/tmp']).status === 0,
  },
  soffice: { apt: 'libreoffice-writer libreoffice-impress', brew: 'libreoffice' },
} satisfies Record<string, Program>;

type ProgramName = keyof typeof PROGRAMS;

function isThere(name: ProgramName): boolean {
  const program: Program = PROGRAMS[name];
  return program.isThere?.() ?? onPath(name);
}

/** For `test.skipIf(lacks('pandoc'))`. With `CI` set nothing is skipped. */
export const lacks = (...names: ProgramName[]): boolean => !process.env.CI && !names.every(isThere);

const BROWSER: Program = { apt: 'chromium', brew: 'google-chrome' };

function installCommand(programs: readonly Program[]): string {
  if (process.platform === 'darwin') return `brew install ${programs.flatMap(({ brew }) => brew ?? []).join(' ')}`;
  if (process.platform === 'win32') return 'winget install Google.Chrome';
  const sudo = process.getuid?.() === 0 ? '' : 'sudo ';
  const packages = [...new Set(programs.map(({ apt }) => apt))].join(' ');
  return `${sudo}apt-get update && ${sudo}apt-get install -y --no-install-recommends ${packages}`;
}

const missingPrograms = async (): Promise<Program[]> => [
  ...((await findBrowser()) ? [] : [BROWSER]),
  ...(Object.keys(PROGRAMS) as ProgramName[]).filter((name) => !isThere(name)).map((name) => PROGRAMS[name]),
];

/** Installs what is missing where we may. Else gives the command for it, or throws it when the tests can't do without. */
export async function prepareTestPrograms(): Promise<string | null> {
  let missing = await missingPrograms();
  if (missing.length > 0 && process.getuid?.() === 0 && run(installCommand(missing))) missing = await missingPrograms();
  if (missing.length === 0) return null;
  const names = Object.entries(PROGRAMS).flatMap(([name, program]) => (missing.includes(program) ? name : []));
  // There each of them is installed in a way of its own.
  if (process.platform === 'win32' && !missing.includes(BROWSER))
    return `Tests that need these programs were skipped: ${names.join(', ')}`;
  const advice = `Run this once, then again npm test:\n\n  ${installCommand(missing)}\n`;
  if (process.env.CI || missing.includes(BROWSER))
    throw new Error(`The tests need programs that are missing. ${advice}`);
  return `Tests that need other programs were skipped. ${advice}`;
}
