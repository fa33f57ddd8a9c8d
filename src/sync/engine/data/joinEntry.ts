import { isPlainObject, joinRecords, type SidesToJoin } from '../../../platform';
import { joinDomainFiles } from '../../../storage';
import { sha256Hex } from '../../space';

export interface EntryToJoin {
  kind: string;
  name: string;
  own: Blob;
  others: Blob;
  /** Null where nobody knows any more what both had. */
  before: Blob | null;
  state: SidesToJoin['state'];
}

export interface JoinedEntry {
  /** Null when the others' data set has all already. */
  file: Uint8Array<ArrayBuffer> | null;
  sha256: string;
  /** Both have changed some record: it is there twice. */
  isDoubled: boolean;
}

const bytesOf = async (file: Blob) => new Uint8Array(await file.arrayBuffer());
const recordsOf = async (file: Blob | null): Promise<unknown[]> => (file?.size ? JSON.parse(await file.text()) : []);

async function joinLists({ own, others, before, state }: EntryToJoin) {
  const sides = { own: await recordsOf(own), others: await recordsOf(others), before: await recordsOf(before) };
  const { put, deleted, isDoubled } = joinRecords({ ...sides, state });
  const changed = new Map<unknown, unknown>(put.map((record) => [record.id ?? record, record]));
  const idOf = (record: unknown) => (isPlainObject(record) ? record.id : undefined);
  const kept = sides.others.filter((record) => !deleted.has(idOf(record)));
  const known = new Set(kept.map(idOf));
  const list = [
    ...kept.map((record) => changed.get(idOf(record)) ?? record),
    ...put.filter(({ id }) => id === undefined || !known.has(id)),
  ];
  const isSame = !put.length && !deleted.size;
  return { file: isSame ? null : new TextEncoder().encode(JSON.stringify(list)), isDoubled };
}

/** The others' data set with what only this device has. */
export async function joinEntry(entry: EntryToJoin): Promise<JoinedEntry> {
  const { kind, name, own, others, before, state } = entry;
  const { file, isDoubled } =
    kind === 'domain-db'
      ? await joinDomainFiles({
          name,
          own: await bytesOf(own),
          others: await bytesOf(others),
          before: before && (await bytesOf(before)),
          state,
        })
      : await joinLists(entry);
  return { file, sha256: file ? await sha256Hex(file) : '', isDoubled };
}
