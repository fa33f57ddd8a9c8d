import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { HASH_COST } from './hashCost';

const BLOCK_SIZE = 8;

/** What is kept of a password. */
export interface SecretHash {
  cost: number;
  salt: string;
  hash: string;
}

const derive = promisify<string, string, number, { N: number; r: number; maxmem: number }, Buffer>(scrypt);
const hashWith = (secret: string, salt: string, cost: number) =>
  derive(secret.normalize('NFC'), salt, 32, { N: cost, r: BLOCK_SIZE, maxmem: 256 * cost * BLOCK_SIZE });

export async function hashSecret(secret: string): Promise<SecretHash> {
  const salt = randomBytes(16).toString('base64');
  return { cost: HASH_COST, salt, hash: (await hashWith(secret, salt, HASH_COST)).toString('base64') };
}

const NOBODY: SecretHash = { cost: HASH_COST, salt: '', hash: '' };

/** Takes as long when there is nothing to compare with, so that nobody learns which accounts exist. */
export async function isSecret(secret: string, kept: SecretHash = NOBODY): Promise<boolean> {
  const expected = Buffer.from(kept.hash, 'base64');
  const given = await hashWith(secret, kept.salt, kept.cost);
  return expected.length === given.length && timingSafeEqual(expected, given);
}

export const newToken = (): string => randomBytes(32).toString('base64url');
/** A token is too long to guess, so one quick round is enough. */
export const hashToken = (token: string): string => createHash('sha256').update(token).digest('base64');
