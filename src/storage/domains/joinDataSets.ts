import { inWorker, isPlainObject, joinRecords, type SidesToJoin, startWorker } from '../../platform';
import { joinDomainFiles } from './joinDomainFiles';

/** A database or a list of records as JSON, as it travels from device to device. */
export interface DataSetToJoin {
  kind: string;
  name: string;
  own: Blob;
  others: Blob;
  /** Null where nobody knows any more what both had. */
  before: Blob | null;
  state: SidesToJoin['state'];
}

export interface JoinedDataSet {
  /** Null when the others' data set has all already. */
  file: Uint8Array<ArrayBuffer> | null;
  /** Both have changed some record: it is there twice. */
  isDoubled: boolean;
}

const bytesOf = async (file: Blob) => new Uint8Array(await file.arrayBuffer());
const recordsOf = async (file: Blob | null): Promise<unknown[]> => (file?.size ? JSON.parse(await file.text()) : []);

async function joinLists({ own, others, before, state }: DataSetToJoin): Promise<JoinedDataSet> {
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
export const joinDataSets = async (set: DataSetToJoin): Promise<JoinedDataSet> =>
  set.kind === 'domain-db'
    ? joinDomainFiles({
        ...set,
        own: await bytesOf(set.own),
        others: await bytesOf(set.others),
        before: set.before && (await bytesOf(set.before)),
      })
    : joinLists(set);

export const joinInWorker = (set: DataSetToJoin): Promise<JoinedDataSet> =>
  inWorker({ start: () => startWorker('storage/domains/joinDataSets'), onPage: joinDataSets }, set);
