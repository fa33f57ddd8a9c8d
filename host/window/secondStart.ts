import { join } from 'node:path';
import { orNull, readFields, text } from '../../nodeKit/fields';
import { readJsonFile, writeWholeFile } from '../../nodeKit/wholeFile';

const instanceFile = (dataFolder: string) => join(dataFolder, 'instance.json');

/** Lets a second start by the same user find us, and know the secret. */
export async function announceInstance(dataFolder: string, secret: string): Promise<void> {
  await writeWholeFile(instanceFile(dataFolder), JSON.stringify({ pid: process.pid, secret }), 0o600);
}

/** Asks the host that holds the port to show itself; null when it isn't ours. */
export async function callRunningHost(origin: string, dataFolder: string): Promise<{ address: string | null } | null> {
  const instance = await readJsonFile(instanceFile(dataFolder));
  if (typeof instance !== 'object' || instance === null || !('secret' in instance)) return null;
  try {
    const response = await fetch(`${origin}/__kv/second-start`, {
      method: 'POST',
      headers: { Origin: origin },
      body: JSON.stringify({ secret: instance.secret }),
      signal: AbortSignal.timeout(5000),
    });
    if (!response.ok) return null;
    return readFields({ address: orNull(text) }, await response.json());
  } catch {
    return null;
  }
}
