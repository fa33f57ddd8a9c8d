import { expect, test } from 'vitest';
import { mergeVaultContents, openVault, readVaultKeySalt, sealVault, type VaultContent } from './vaultBlob';
import { deriveVaultKeys, newVaultSalt } from './vaultKeys';

const SALT = 'AAECAwQFBgcICQoLDA0ODw';
const LEAST = { m: 19_456, t: 2, p: 1 };
const key = (digit: string) => digit.repeat(64);
const content: VaultContent = {
  keys: [key('a')],
  place: 'nas',
  nas: { url: 'https://nas.example', user: 'u', password: 'p', folder: '' },
  driveHint: null,
  updatedAt: '2026-05-01T09:00:00Z',
};

test('a password gives the same keys for good, however its letters are composed', async () => {
  const { authKey, vaultKey } = await deriveVaultKeys('은혜'.normalize('NFD'), SALT, LEAST);
  // Accounts hang on this value: it must never change.
  expect(authKey).toBe('k4KcPjLFiQk-JiRTQJPoBHpcfTiY3rdZQ5_B75Wc_F8');
  expect((await deriveVaultKeys('은혜', SALT, LEAST)).authKey).toBe(authKey);
  expect(vaultKey.extractable).toBe(false);
});

test.each([
  ['two lanes', SALT, { ...LEAST, p: 2 }],
  ['half a kilobyte', SALT, { ...LEAST, m: 19_456.5 }],
  ['too many passes', SALT, { ...LEAST, t: 11 }],
  ['a salt of 15 bytes', SALT.slice(2), LEAST],
  ['a salt in another alphabet', SALT.replace('A', '+'), LEAST],
])('refuses %s', async (_, salt, costs) => {
  await expect(deriveVaultKeys('password', salt, costs)).rejects.toThrow('VAULT_KDF_INVALID');
});

test('a vault opens with its key for its account only', async () => {
  const { vaultKey } = await deriveVaultKeys('password', SALT, LEAST);
  const { vaultKey: otherKey } = await deriveVaultKeys('Password', SALT, LEAST);
  const salt = newVaultSalt();
  const blob = await sealVault({ ...content, keys: [key('A')] }, { vaultKey, userId: 'me', salt });
  expect(blob).not.toContain('nas.example');
  expect(readVaultKeySalt(blob)).toBe(salt);
  expect(await openVault(blob, { vaultKey, userId: 'me' })).toEqual(content);
  await expect(openVault(blob, { vaultKey, userId: 'you' })).rejects.toThrow('VAULT_OPEN_FAILED');
  await expect(openVault(blob, { vaultKey: otherKey, userId: 'me' })).rejects.toThrow('VAULT_OPEN_FAILED');
  for (const change of [{ extra: 1 }, { alg: 'none' }, { ks: salt.slice(2) }, { iv: 'AA' }])
    expect(() => readVaultKeySalt(JSON.stringify({ ...JSON.parse(blob), ...change }))).toThrow('VAULT_BLOB_INVALID');
});

test('two devices keep the keys of both, and the places of the one that saved later', () => {
  const later = { ...content, keys: ['b', 'c', 'd', 'e'].map(key), place: null, updatedAt: '2026-05-01T10:00:00Z' };
  expect(mergeVaultContents(content, later)).toEqual(later);
  expect(mergeVaultContents({ ...later, keys: [key('b')] }, content)).toMatchObject({
    keys: [key('b'), key('a')],
    place: null,
  });
  expect(mergeVaultContents(content, { ...content, place: 'drive' }).place).toBe('nas');
});
