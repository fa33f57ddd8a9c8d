// JSON with bytes in it, as the database dumps have them.
import { base64FromBytes, bytesFromBase64, isPlainObject } from '../../platform';

const BYTES = '__halvenmoor_backup_binary_v1__';

export const stringifyWithBytes = (value: unknown): string =>
  JSON.stringify(value, (_key, each) => (each instanceof Uint8Array ? { [BYTES]: base64FromBytes(each) } : each));

function revived(_key: string, value: unknown): unknown {
  const text = isPlainObject(value) && value[BYTES];
  return typeof text === 'string' && Object.keys(value as object).length === 1 ? bytesFromBase64(text) : value;
}

/** A reviver makes parsing several times slower, so it only runs where there are bytes. */
export const parseWithBytes = (text: string): unknown => JSON.parse(text, text.includes(BYTES) ? revived : undefined);
