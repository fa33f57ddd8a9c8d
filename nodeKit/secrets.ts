import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { join } from 'node:path';
import { taskQueue } from '../src/platform/async';
import { readJsonFile, setFileAside, writeWholeFile } from './wholeFile';

const KEY_BYTES = 32;
const IV_BYTES = 12;
const TAG_BYTES = 16;
/** A user who dismissed the key store's question isn't asked again at once. */
const REMEMBER_NO_MS = 60_000;

/** Where the system keeps the one key that seals all secrets. Rejects where there is no such place. */
export interface KeyStore {
  read(): Promise<Uint8Array | null>;
  write(key: Uint8Array): Promise<void>;
}

const NO_RUNTIME =
  '비밀번호와 키를 기억하려면 Microsoft Visual C++ 재배포 패키지가 필요합니다. 설치한 뒤 다시 시작해 주세요. / To remember passwords and keys, install the Microsoft Visual C++ Redistributable and start again: https://aka.ms/vs/17/release/vc_redist.x64.exe';

/** Tried once: a library that didn't load won't until the next start. */
let keyring: Promise<typeof import('@napi-rs/keyring')> | undefined;
const loadKeyring = () => {
  keyring ??= import('@napi-rs/keyring').catch((error) => {
    if (process.platform !== 'win32') throw error;
    // A fresh Windows lacks the runtime; the library's own words blame npm.
    console.warn(NO_RUNTIME);
    throw new Error(NO_RUNTIME, { cause: error });
  });
  return keyring;
};

async function systemEntry() {
  const { AsyncEntry } = await loadKeyring();
  // Left to itself it would fall back to the kernel's keyring on Linux, which a restart empties.
  return new AsyncEntry('Halvenmoor', 'secrets', { linux: { store: 'secret-service' } });
}

export const systemKeyStore: KeyStore = {
  async read() {
    const key = await (await systemEntry()).getSecret();
    return key && Uint8Array.from(key);
  },
  write: async (key) => (await systemEntry()).setSecret(key),
};

type Sealed = Record<string, string>;

/** A sealed text opens only in the slot that it was made for. */
function seal(key: Uint8Array, slot: string, text: string): string {
  const iv = randomBytes(IV_BYTES);
  const cipher = createCipheriv('aes-256-gcm', key, iv).setAAD(Buffer.from(slot));
  const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([iv, cipher.getAuthTag(), sealed]).toString('base64');
}

function unseal(key: Uint8Array, slot: string, sealed: string): string | null {
  const bytes = Buffer.from(sealed, 'base64');
  try {
    const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(0, IV_BYTES));
    decipher.setAAD(Buffer.from(slot)).setAuthTag(bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES));
    return decipher.update(bytes.subarray(IV_BYTES + TAG_BYTES), undefined, 'utf8') + decipher.final('utf8');
  } catch {
    return null;
  }
}

/**
 * What must never lie in a file in the clear. All slots share one sealed file, since key stores limit the size of an
 * entry; the key store only holds the key to it.
 */
export class Secrets {
  readonly #folder: string;
  readonly #keys: KeyStore;
  readonly #inTurn = taskQueue();
  #refusal: { error: unknown; until: number } | null = null;

  constructor(dataFolder: string, keys: KeyStore = systemKeyStore) {
    this.#folder = dataFolder;
    this.#keys = keys;
  }

  get #path(): string {
    return join(this.#folder, 'secrets.json');
  }

  async #sealed(): Promise<Sealed> {
    return { ...((await readJsonFile(this.#path)) as Sealed | null) };
  }

  async #askKeyStore<T>(ask: (keys: KeyStore) => Promise<T>): Promise<T> {
    if (this.#refusal && Date.now() < this.#refusal.until) throw this.#refusal.error;
    try {
      return await ask(this.#keys);
    } catch (error) {
      this.#refusal = { error, until: Date.now() + REMEMBER_NO_MS };
      throw error;
    }
  }

  #readKey(): Promise<Uint8Array | null> {
    return this.#askKeyStore((keys) => keys.read());
  }

  /** Whether what is saved now is still there after a restart. */
  isAvailable(): Promise<boolean> {
    return this.#inTurn(async () => {
      // Only a write shows that an empty key store works. Secrets whose key may yet turn up are left alone.
      if (!(await this.#readKey()) && Object.keys(await this.#sealed()).length === 0) await this.#newKey();
      return true;
    }).catch(() => false);
  }

  /** Null when nothing is kept, or it can't be opened any more. */
  async load(slot: string): Promise<string | null> {
    const sealed = (await this.#sealed())[slot];
    const key = sealed && (await this.#readKey().catch(() => null));
    return key ? unseal(key, slot, sealed) : null;
  }

  /** Rejects when the text was not kept. */
  save(slot: string, text: string): Promise<void> {
    return this.#inTurn(async () => {
      const key = (await this.#readKey()) ?? (await this.#newKey());
      await this.#write({ ...(await this.#sealed()), [slot]: seal(key, slot, text) });
    });
  }

  clear(slot: string): Promise<void> {
    return this.#inTurn(async () => {
      const { [slot]: gone, ...others } = await this.#sealed();
      if (gone) await this.#write(others);
    });
  }

  #write(sealed: Sealed): Promise<void> {
    return writeWholeFile(this.#path, JSON.stringify(sealed, null, 2), 0o600);
  }

  async #newKey(): Promise<Uint8Array> {
    const key = randomBytes(KEY_BYTES);
    await this.#askKeyStore((keys) => keys.write(key));
    // Nothing opens the old secrets without their key; they are kept in case it turns up again.
    await setFileAside(this.#path).catch(() => {});
    return key;
  }
}
