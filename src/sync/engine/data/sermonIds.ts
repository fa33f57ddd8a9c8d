import { sermonIdsOfSqlite } from '../../../storage';

export async function sermonIdsIn(databases: readonly Blob[]): Promise<string[]> {
  const ids: string[] = [];
  for (const file of databases) ids.push(...(await sermonIdsOfSqlite(new Uint8Array(await file.arrayBuffer()))));
  return ids;
}
