import { sumOfSqliteRows } from '../../../storage';
import { sha256Hex } from '../../space';

/** Equal for data sets of equal content; null for one without any. */
export async function sumOfContent({ kind, bytes }: { kind: string; bytes: Uint8Array }): Promise<string | null> {
  if (kind === 'domain-db') return sumOfSqliteRows(bytes);
  // An empty list.
  return bytes.length > 2 ? sha256Hex(bytes) : null;
}
