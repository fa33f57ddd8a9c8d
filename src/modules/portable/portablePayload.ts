// The JSON inside a module file. Its last member is the database in Base64, which is written and read in pieces,
// straight in the file's bytes: as one text it takes three times as long, and a large one exceeds what a text can hold.
import { base64FromBytes, bytesFromBase64, isPlainObject, textOf, trimmedTextOf } from '../../platform';
import type { ResourceRecord } from '../../storage';
import { LEFT_OUT_REASONS } from '../engine/account';
import type { UserImportReport } from '../userImportReport';
import { decryptPortableModule, encryptPortableModule, portableError } from './portableSeal';

const APP_ID = 'korvane-module';
const SQLITE_FILE_HEADER = 'SQLite format 3\0';
const DATABASE_MEMBER = ',"moduleDbBytes":"';
const END = '"}';
/** In groups of three bytes, which are four letters. */
const GROUPS_AT_ONCE = 2 ** 15;

export interface PortableModuleContent {
  moduleId: string;
  resource: ResourceRecord;
  report: UserImportReport | null;
  moduleDbBytes: Uint8Array;
}

export interface PortableModulePayload extends Omit<PortableModuleContent, 'moduleDbBytes'> {
  formatVersion: 1;
  appId: typeof APP_ID;
  exportedAt: number;
  /** In the file: `moduleDbBytes`, in Base64. */
  moduleDbData: Uint8Array;
}

/** @public */
export const portablePayloadDbBytes = (payload: PortableModulePayload): Uint8Array => payload.moduleDbData;

const encoder = new TextEncoder();
const decoder = new TextDecoder();

export function assertSqliteHeader(bytes: Uint8Array): void {
  if (bytes.length < SQLITE_FILE_HEADER.length)
    throw portableError('자료 파일이 비어 있습니다.', 'The resource file is empty.');
  if (decoder.decode(bytes.subarray(0, SQLITE_FILE_HEADER.length)) !== SQLITE_FILE_HEADER)
    throw portableError('자료 파일의 내용이 손상되었습니다.', 'The content of the resource file is damaged.');
}

export function buildPortablePayload({
  moduleId,
  resource,
  report,
  moduleDbBytes,
}: PortableModuleContent): PortableModulePayload {
  assertSqliteHeader(moduleDbBytes);
  return {
    formatVersion: 1,
    appId: APP_ID,
    exportedAt: Date.now(),
    moduleId,
    resource,
    report,
    moduleDbData: moduleDbBytes,
  };
}

/** The bytes of the whole file. */
export async function encodePortablePayload({
  moduleDbData,
  ...head
}: PortableModulePayload): Promise<Uint8Array<ArrayBuffer>> {
  if (head.formatVersion !== 1 || head.appId !== APP_ID) throw new Error('Invalid portable payload.');
  const start = encoder.encode(JSON.stringify(head).slice(0, -1) + DATABASE_MEMBER);
  const plain = new Uint8Array(start.length + 4 * Math.ceil(moduleDbData.length / 3) + END.length);
  plain.set(start);
  for (let group = 0; group * 3 < moduleDbData.length; group += GROUPS_AT_ONCE)
    encoder.encodeInto(
      base64FromBytes(moduleDbData.subarray(group * 3, (group + GROUPS_AT_ONCE) * 3)),
      plain.subarray(start.length + group * 4),
    );
  encoder.encodeInto(END, plain.subarray(-END.length));
  return encryptPortableModule(plain);
}

/** Throws for JSON that is laid out otherwise than we write it. */
function readInPieces(plain: Uint8Array): [unknown, Uint8Array] {
  const member = encoder.encode(DATABASE_MEMBER);
  const at = plain.findIndex((_, from) => member.every((byte, i) => plain[from + i] === byte));
  if (at < 0 || decoder.decode(plain.subarray(-END.length)) !== END) throw new Error('Another layout');
  const head: unknown = JSON.parse(`${decoder.decode(plain.subarray(0, at))}}`);
  const letters = plain.subarray(at + member.length, -END.length);
  const database = new Uint8Array(Math.ceil(letters.length / 4) * 3);
  let size = 0;
  for (let from = 0; from < letters.length; from += GROUPS_AT_ONCE * 4) {
    const piece = bytesFromBase64(decoder.decode(letters.subarray(from, from + GROUPS_AT_ONCE * 4)));
    database.set(piece, size);
    size += piece.length;
  }
  return [head, database.subarray(0, size)];
}

function readWhole(plain: Uint8Array): [unknown, Uint8Array] {
  const whole: unknown = JSON.parse(decoder.decode(plain));
  return [whole, bytesFromBase64(isPlainObject(whole) ? textOf(whole.moduleDbBytes) : '')];
}

function readJson(plain: Uint8Array): [unknown, Uint8Array] {
  for (const read of [readInPieces, readWhole])
    try {
      return read(plain);
    } catch {}
  throw portableError('자료 파일의 내용을 읽을 수 없습니다.', 'The content of the resource file could not be read.');
}

const TEXT_FIELDS = [
  'module_id',
  'language_code',
  'source_provider',
  'source_url',
  'license_name',
  'license_url',
  'distribution_license_raw',
  'format',
  'local_path',
  'checksum',
  'notes',
  'copyright_notice',
];
const FLAGS = ['redistribution_allowed', 'commercial_allowed', 'attribution_required', 'include_by_default'];

/** The row of another device, with every field of the type that ours have. */
const checkedRow = (row: Record<string, unknown>): ResourceRecord => ({
  ...Object.fromEntries(TEXT_FIELDS.map((field) => [field, textOf(row[field]) || null])),
  ...Object.fromEntries(FLAGS.map((flag) => [flag, Boolean(row[flag])])),
  code: trimmedTextOf(row.code),
  title: trimmedTextOf(row.title),
  category: trimmedTextOf(row.category) || 'bible',
  install_mode: 'import_only',
});

const isLeftOutList = (value: unknown) =>
  Array.isArray(value) &&
  value.every(
    (each) =>
      isPlainObject(each) &&
      LEFT_OUT_REASONS.some((reason) => reason === each.reason) &&
      typeof each.count === 'number' &&
      Array.isArray(each.examples) &&
      each.examples.every((example) => typeof example === 'string'),
  );

/** The same for the fields of a report that lists show. */
function checkedReport(report: unknown): UserImportReport | null {
  if (!isPlainObject(report)) return null;
  const fits = ([field, value]: [string, unknown]) => {
    if (/^(repairs|structureHints)$/.test(field))
      return Array.isArray(value) && value.every((each) => typeof each === 'string');
    if (field === 'leftOut') return isLeftOutList(value);
    if (/^(bibleValidation|droppedVerseReasons)$/.test(field)) return isPlainObject(value);
    return typeof value === (/(Count|At)$/.test(field) ? 'number' : 'string');
  };
  const fields = Object.fromEntries(Object.entries(report).filter(fits));
  return {
    moduleId: '',
    registeredCode: '',
    importedAt: 0,
    ...fields,
    version: 1,
    status: report.status === 'failed' ? 'failed' : 'success',
  };
}

export async function decodePortablePayload(file: Uint8Array<ArrayBuffer>): Promise<PortableModulePayload> {
  const [head, moduleDbData] = readJson(await decryptPortableModule(file));
  if (!isPlainObject(head) || head.formatVersion !== 1 || head.appId !== APP_ID)
    throw portableError('이 프로그램의 자료 파일이 아닙니다.', 'This is not a resource file of this program.');
  const moduleId = trimmedTextOf(head.moduleId);
  const resource = checkedRow(isPlainObject(head.resource) ? head.resource : {});
  if (!moduleId || !resource.code)
    throw portableError(
      '자료 파일에 이름이나 종류 같은 등록 정보가 없습니다.',
      'The resource file does not say what it holds.',
    );
  assertSqliteHeader(moduleDbData);
  return {
    formatVersion: 1,
    appId: APP_ID,
    exportedAt: Number(head.exportedAt) || 0,
    moduleId,
    resource,
    report: checkedReport(head.report),
    moduleDbData,
  };
}

export type CodecJob = { file: Blob | Uint8Array<ArrayBuffer> } | PortableModuleContent;

/** What the codec's worker does: a file becomes its payload, and a module its file. */
export async function runCodec(job: CodecJob): Promise<PortableModulePayload | Uint8Array<ArrayBuffer>> {
  if (!('file' in job)) return encodePortablePayload(buildPortablePayload(job));
  return decodePortablePayload(
    job.file instanceof Uint8Array ? job.file : new Uint8Array(await job.file.arrayBuffer()),
  );
}
