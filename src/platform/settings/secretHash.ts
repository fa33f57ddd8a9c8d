/** How a password or pattern is kept: its SHA-256 with a salt of its own, both in hex. */
export interface SecretHash {
  hash: string;
  salt: string;
}

/** 32 hex digits. */
export function randomHex(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

export async function createSecretHash(secret: string, salt: string = randomHex()): Promise<SecretHash> {
  // Loaded late: every start passes through here, but few of them ask for a password.
  const { sha256 } = await import('hash-wasm');
  return { hash: await sha256(`${salt}:${secret}`), salt };
}

/** Looks at every character, so that the time taken tells nothing about where two texts differ. */
function isSameText(a: string, b: string): boolean {
  if (a.length !== b.length) return false;
  let difference = 0;
  for (let i = 0; i < a.length; i++) difference |= a.charCodeAt(i) ^ b.charCodeAt(i);
  return difference === 0;
}

export async function verifySecret(secret: string, storedHash: string, storedSalt: string): Promise<boolean> {
  if (!secret || !storedHash || !storedSalt) return false;
  return isSameText((await createSecretHash(secret, storedSalt)).hash, storedHash);
}
