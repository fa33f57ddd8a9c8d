import { argon2id } from 'hash-wasm';

/** How costly a password is to guess: memory in KiB, passes, lanes. */
export interface KdfCosts {
  m: number;
  t: number;
  p: number;
}

export interface PasswordToStretch {
  password: Uint8Array;
  salt: Uint8Array;
  costs: KdfCosts;
}

export const stretchPassword = ({ password, salt, costs }: PasswordToStretch): Promise<Uint8Array> =>
  argon2id({
    password,
    salt,
    memorySize: costs.m,
    iterations: costs.t,
    parallelism: costs.p,
    hashLength: 32,
    outputType: 'binary',
  });
