import type { KeyStore } from './secrets';

/** In place of the system's key store, which tests leave alone. */
export function memoryKeyStore(): KeyStore {
  let kept: Uint8Array | null = null;
  return {
    read: async () => kept,
    async write(key) {
      kept = key;
    },
  };
}

const refuse = () => Promise.reject(new Error('no key store'));

/** A system without one. */
export const noKeyStore: KeyStore = { read: refuse, write: refuse };
