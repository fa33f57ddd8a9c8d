import { contentOfSqlite, type DataContent } from '../../../storage';
import { sha256Hex } from '../../space';

export async function readEntryContent({ kind, bytes }: { kind: string; bytes: Uint8Array }): Promise<DataContent> {
  if (kind === 'domain-db') return contentOfSqlite(bytes);
  // Two bytes are an empty list.
  return { sum: bytes.length > 2 ? await sha256Hex(bytes) : null, categories: [] };
}
