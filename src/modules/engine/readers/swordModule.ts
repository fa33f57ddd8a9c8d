import { configure, type FileEntry, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import { CodedError, collapseSpaces, errorMessage, hasErrorCode, pickLocaleText } from '../../../platform';
import { parseCrosswireConf } from '../../../scripture';
import { KOREAN_BOOKS, resolveBookName } from '../../../scripture/references';
import { hasEnding, withoutExtension } from '../formats';
import { type ModuleParseRequest, type ParsedModulePayload, type ParsedVerse, pushImportVerse } from '../payload';
import { decodeTxtBytesWithFallback, importContentToBytes, importContentToText } from '../sourceText';
import { withoutSwordAsides, zTextVerses } from '../sword';
import { biblePayload, noVerses } from './biblePayload';
import { parseBibleTextLines } from './bibleText';

type ModuleFiles = ReadonlyMap<string, Uint8Array>;

const MOST_BYTES = { file: 2 ** 26, all: 2 ** 30 };
const PLAIN_ENDINGS = ['.txt', '.dat', '.bib'];

const isOwnFile = (path: string) =>
  hasEnding(path, '.conf', '.bzv', '.bzs', '.bzz', ...PLAIN_ENDINGS) && !path.includes('__MACOSX');

/** Counts while it unpacks: the sizes in a ZIP's directory may lie. */
async function unpack(entry: FileEntry, most: number): Promise<Uint8Array> {
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  let size = 0;
  const write = (piece: Uint8Array<ArrayBuffer>) => {
    size += piece.length;
    if (size > most)
      throw new CodedError(
        'UNPACKED_TOO_LARGE',
        pickLocaleText('압축을 푼 자료가 너무 큽니다.', 'The unpacked material is too large.'),
      );
    pieces.push(piece);
  };
  await entry.getData(new WritableStream({ write }));
  return new Uint8Array(await new Blob(pieces).arrayBuffer());
}

/** The description and the texts of a zipped module, by their paths. */
export async function readZipEntries(bytes: Uint8Array): Promise<ModuleFiles> {
  configure({ useWebWorkers: false });
  const files = new Map<string, Uint8Array>();
  let room = MOST_BYTES.all;
  try {
    // Names are never used as paths, so none needs refusing.
    for (const entry of await new ZipReader(new Uint8ArrayReader(bytes), {
      filenameValidation: 'tolerant',
    }).getEntries()) {
      if (entry.directory || !isOwnFile(entry.filename)) continue;
      const content = await unpack(entry, Math.min(room, MOST_BYTES.file));
      room -= content.length;
      files.set(entry.filename.replaceAll('\\', '/'), content);
    }
    return files;
  } catch (error) {
    if (hasErrorCode(error, 'UNPACKED_TOO_LARGE')) throw error;
    throw new Error(
      pickLocaleText(
        'SWORD ZIP 파일을 해제할 수 없습니다. 모듈 폴더의 .conf 파일을 직접 가져오거나 USFM/JSON으로 변환해 주세요.',
        'Could not extract the SWORD ZIP file. Import the .conf file from the module folder directly, or convert it to USFM/JSON.',
      ),
    );
  }
}

export const parseSwordPlainText = (text: string, defaultBook?: string | null): ParsedVerse[] =>
  parseBibleTextLines(text, { defaultBook }).verses;

function compressedVerses(files: ModuleFiles): ParsedVerse[] {
  const verses: ParsedVerse[] = [];
  try {
    for (const { bookIndex, chapter, verse, markup } of zTextVerses(files)) {
      const text = collapseSpaces(withoutSwordAsides(markup).replace(/<RF>.*?<Rf>|<TS>.*?<Ts>|<[^<>]*>/g, ''));
      pushImportVerse(verses, { book: KOREAN_BOOKS[bookIndex] ?? '', chapter, verse, text });
    }
  } catch (error) {
    const reason = errorMessage(error);
    throw new Error(
      pickLocaleText(
        `이 SWORD 모듈은 읽을 수 없습니다(${reason}). USFM/JSON으로 변환한 뒤 가져와 주세요.`,
        `This SWORD module cannot be read (${reason}). Convert it to USFM/JSON and import it again.`,
      ),
    );
  }
  return verses;
}

const plainVerses = (files: ModuleFiles) =>
  [...files].flatMap(([path, bytes]) =>
    hasEnding(path, ...PLAIN_ENDINGS)
      ? parseSwordPlainText(
          decodeTxtBytesWithFallback(bytes).text,
          resolveBookName(withoutExtension(path.split('/').at(-1) ?? '')),
        )
      : [],
  );

export function parseSwordModule(description: string, files: ModuleFiles, name: string): ParsedModulePayload {
  const conf = parseCrosswireConf(description);
  const driver = conf.modDrv?.toLowerCase() ?? '';
  if (driver.startsWith('z') && driver !== 'ztext')
    throw new Error(
      pickLocaleText(
        `SWORD ${driver} 압축 모듈은 브라우저에서 직접 디코딩할 수 없습니다. SwordBibleConverter 등으로 USFM/JSON으로 변환하거나, RawText/Plain 모듈을 사용해 주세요.`,
        `SWORD ${driver} compressed modules cannot be decoded directly in the browser. Convert it to USFM/JSON with SwordBibleConverter or similar tools, or use a RawText/Plain module.`,
      ),
    );
  const verses = driver === 'ztext' && files.size ? compressedVerses(files) : plainVerses(files);
  if (verses.length)
    return biblePayload(
      verses,
      conf.description ?? conf.moduleId ?? withoutExtension(name),
      'SWORD Import',
      conf.copyright ?? 'SWORD Module',
    );
  throw noVerses(
    'SWORD 모듈에서 읽을 수 있는 본문(RawText/Plain)을 찾지 못했습니다. .conf와 함께 ot/nt 텍스트가 있거나, ZIP 대신 변환된 USFM/JSON을 사용해 주세요.',
    'No readable text (RawText/Plain) was found in the SWORD module. Include the ot/nt text with the .conf file, or use converted USFM/JSON instead of the ZIP.',
  );
}

export async function parseSword({ content, fileName, code }: ModuleParseRequest): Promise<ParsedModulePayload> {
  const name = fileName || code;
  if (hasEnding(name, '.zip')) {
    const files = await readZipEntries(importContentToBytes(content));
    const conf = [...files].find(([path]) => hasEnding(path, '.conf'))?.[1];
    if (conf) return parseSwordModule(importContentToText(conf), files, name);
    throw new Error(
      pickLocaleText(
        'SWORD ZIP 안에 module.conf 파일이 없습니다.',
        'The SWORD ZIP does not contain a module.conf file.',
      ),
    );
  }
  const text = importContentToText(content);
  const verses = /=|\[module\]/i.test(text) ? [] : parseSwordPlainText(text);
  return verses.length
    ? biblePayload(verses, name, 'SWORD Text Import', 'SWORD')
    : parseSwordModule(text, new Map(), name);
}
