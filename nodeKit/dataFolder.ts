import { homedir } from 'node:os';
import { join } from 'node:path';

/** Where each system keeps what a program stores for one user on one computer. */
export function defaultDataFolder(name: string): string {
  const { LOCALAPPDATA, XDG_DATA_HOME } = process.env;
  if (process.platform === 'win32') return join(LOCALAPPDATA ?? join(homedir(), 'AppData/Local'), name);
  if (process.platform === 'darwin') return join(homedir(), 'Library/Application Support', name);
  return join(XDG_DATA_HOME || join(homedir(), '.local/share'), name);
}
