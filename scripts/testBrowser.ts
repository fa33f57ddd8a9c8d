import { spawnSync } from 'node:child_process';
import { findBrowser } from '../host/findBrowser';

const COMMANDS: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'brew install --cask google-chrome',
  win32: 'winget install Google.Chrome',
};

const run = (command: string) => spawnSync(command, { shell: true, stdio: 'inherit' }).status === 0;

/** Without a font of its own a bare Linux shows Korean as empty boxes. */
const hasKoreanFont = () =>
  process.platform !== 'linux' || spawnSync('fc-list', [':lang=ko'], { encoding: 'utf8' }).stdout !== '';

/** Finds or installs what the browser journeys need; throws with the one command to run where we may not install. */
export async function prepareTestBrowser(): Promise<void> {
  const missing = [...((await findBrowser()) ? [] : ['chromium']), ...(hasKoreanFont() ? [] : ['fonts-noto-cjk'])];
  if (missing.length === 0) return;
  const command = COMMANDS[process.platform] ?? `apt-get install -y ${missing.join(' ')}`;
  const mayInstall = process.getuid?.() === 0 && run('apt-get update') && run(command);
  if (mayInstall) return;
  throw new Error(`The tests need a browser. Run this once, then again npm test:\n\n  ${command}\n`);
}
