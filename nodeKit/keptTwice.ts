import { createHash } from 'node:crypto';
import { hasErrorCode } from '../src/platform/codedError';
import { readKept, writeWholeFile } from './wholeFile';

const digestOf = (text: string) => createHash('sha256').update(text).digest('hex');
const copyOf = (path: string) => `${path}.copy`;

/** For a small file that nothing else could replace. The copy begins with the digest of what follows. */
export async function writeTwice(path: string, text: string): Promise<void> {
  await writeWholeFile(copyOf(path), `${digestOf(text)}\n${text}`, 0o600);
  await writeWholeFile(path, text, 0o600);
}

const readIfSound = (path: string) =>
  readKept(path).then(
    (text) => text ?? '',
    (error) => {
      if (hasErrorCode(error, 'EIO', 'EISDIR')) return '';
      throw error;
    },
  );

/** The copy is written first, so a sound one is never the older. Files from before there were copies have none. */
export async function readTwice(path: string): Promise<string> {
  const [copy, text] = await Promise.all([readIfSound(copyOf(path)), readIfSound(path)]);
  const end = copy.indexOf('\n');
  const body = copy.slice(end + 1);
  return end > 0 && digestOf(body) === copy.slice(0, end) ? body : text;
}
