// Both sides prove that they know the secret in `instance.json`, and neither sends it: whoever holds the port may be a stranger.
import { createHmac, timingSafeEqual } from 'node:crypto';
import { join } from 'node:path';
import { orNull, readFields, text } from '../../nodeKit/fields';
import { HttpError } from '../../nodeKit/http';
import { readJsonFile, writeWholeFile } from '../../nodeKit/wholeFile';
import { newSecret } from './launchCodes';

const instanceFile = (dataFolder: string) => join(dataFolder, 'instance.json');

const proofOf = (secret: string, ...said: (string | null)[]) =>
  createHmac('sha256', secret).update(JSON.stringify(said)).digest('hex');

function isSame(given: string, proof: string): boolean {
  const [a, b] = [Buffer.from(given), Buffer.from(proof)];
  return a.length === b.length && timingSafeEqual(a, b);
}

/** Lets a second start by the same user find us, and know the secret. */
export async function announceInstance(dataFolder: string, secret: string): Promise<void> {
  await writeWholeFile(instanceFile(dataFolder), JSON.stringify({ pid: process.pid, secret }), 0o600);
}

/** The running host's side. `show` brings up its window, or gives the address to open. */
export async function answerSecondStart(secret: string, request: unknown, show: () => Promise<string | null>) {
  const { challenge, proof } = readFields({ challenge: text, proof: text }, request);
  if (!isSame(proof, proofOf(secret, 'asks', challenge))) throw new HttpError(403, 'wrong secret');
  const address = await show();
  return { address, proof: proofOf(secret, 'answers', challenge, address) };
}

/** Asks the host that holds the port to show itself; null when it isn't ours. */
export async function callRunningHost(origin: string, dataFolder: string): Promise<{ address: string | null } | null> {
  const instance = await readJsonFile(instanceFile(dataFolder));
  if (typeof instance !== 'object' || instance === null || !('secret' in instance)) return null;
  const [secret, challenge] = [String(instance.secret), newSecret()];
  try {
    const response = await fetch(`${origin}/__kv/second-start`, {
      method: 'POST',
      headers: { Origin: origin },
      body: JSON.stringify({ challenge, proof: proofOf(secret, 'asks', challenge) }),
      redirect: 'error',
      signal: AbortSignal.timeout(5000),
    });
    if (!response.ok) return null;
    const { address, proof } = readFields({ address: orNull(text), proof: text }, await response.json());
    return isSame(proof, proofOf(secret, 'answers', challenge, address)) ? { address } : null;
  } catch {
    return null;
  }
}
