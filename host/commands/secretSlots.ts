import { oneOf, type Reader, readFields, textLike } from '../../nodeKit/fields';
import type { Secrets } from '../../nodeKit/secrets';
import { type Command, command } from './command';

interface SecretSlot {
  /** What `save_`, `load_` and `clear_` are followed by; also its name in the sealed file. */
  name: string;
  available: string;
  /** The argument that carries the secret, and its form. */
  field: string;
  read: Reader<string>;
  /** For a slot with several places, which the argument `slot` names. */
  places?: readonly string[];
}

const KEY = { field: 'keyHex', read: textLike(/^[\da-f]{64}$/) };

const SLOTS: readonly SecretSlot[] = [
  { name: 'sync_key', available: 'sync_key_storage_available', ...KEY },
  { name: 'auto_backup_key', available: 'auto_backup_key_storage_available', ...KEY },
  {
    name: 'key_reset_slot',
    available: 'key_reset_storage_available',
    // Of keys that were taken back there may be several.
    field: KEY.field,
    read: textLike(/^[\da-f]{64}( [\da-f]{64})*$/),
    places: ['pending', 'prevAuto', 'prevSync', 'takenBack'],
  },
  {
    name: 'webdav_password',
    available: 'webdav_secure_storage_available',
    field: 'password',
    read: textLike(/^.{1,4096}$/s),
  },
  {
    name: 'google_drive_refresh',
    available: 'google_drive_refresh_storage_available',
    field: 'record',
    read: textLike(/^[!-~]{1,4096}$/),
  },
];

function commandsOf(secrets: Secrets, { name, available, field, read, places }: SecretSlot): [string, Command][] {
  const where: Record<string, Reader<string>> = places ? { slot: oneOf(...places) } : {};
  const slotOf = ({ slot }: Record<string, string>) => (slot ? `${name}:${slot}` : name);
  const save: Command = (args) => {
    const given = readFields({ ...where, [field]: read }, args);
    return secrets.save(slotOf(given), read(given[field]));
  };
  return [
    [available, command({}, () => secrets.isAvailable())],
    [`save_${name}`, save],
    [`load_${name}`, command(where, (given) => secrets.load(slotOf(given)))],
    [`clear_${name}`, command(where, (given) => secrets.clear(slotOf(given)))],
  ];
}

export const secretCommands = (secrets: Secrets): Record<string, Command> =>
  Object.fromEntries(SLOTS.flatMap((slot) => commandsOf(secrets, slot)));
