import { readFile } from 'node:fs/promises';
import { homedir } from 'node:os';
import { join } from 'node:path';

/** On Linux the folder has a name in the user's language, such as "다운로드". */
export async function downloadsFolder(): Promise<string> {
  const config = join(process.env.XDG_CONFIG_HOME || join(homedir(), '.config'), 'user-dirs.dirs');
  const named = /^XDG_DOWNLOAD_DIR="(.+)"/m.exec(await readFile(config, 'utf8').catch(() => ''))?.[1];
  return named ? named.replace('$HOME', homedir()) : join(homedir(), 'Downloads');
}
