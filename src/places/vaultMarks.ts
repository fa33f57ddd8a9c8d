import { storedValue } from '../platform';

/** What the account's vault also holds, and every sign-in puts back on the device. */
export type VaultMember = 'key' | 'place' | 'nas';

const markOf = (member: VaultMember) =>
  storedValue({ key: `halvenmoor:vault-mark:${member}`, read: () => true, fallback: false });

/** The user changed it on this device: the next sign-in writes it into the vault, and not the other way round. */
export const markForVault = (member: VaultMember): boolean => markOf(member).set(true);
export const isMarkedForVault = (member: VaultMember): boolean => markOf(member).get();
export const unmarkForVault = (member: VaultMember): void => markOf(member).remove();
