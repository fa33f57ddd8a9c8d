/*
 * Turns SWORD module material, either a ZIP or a single text, into an import payload. For a ZIP,
 * parseSword unpacks the wanted files into a map keyed by path, takes the .conf among them and
 * hands both to parseSwordModule. There the driver named in the .conf decides whether the files
 * are read as a dictionary, a commentary or verse slots, with plain text files as the last resort.
 * A single text is read as Bible lines unless it looks like a .conf. One Account per module
 * travels through the slot readers and gathers what they leave out, which ends up in the payload's
 * leftOut.
 */
import { configure, type FileEntry, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js';
import {
  CodedError,
  collapseSpaces,
  errorMessage,
  filesInZip,
  hasErrorCode,
  pickLocaleText,
} from '../../../../platform';
import { parseCrosswireConf, strongsMarks } from '../../../../scripture';
import { KOREAN_BOOKS, resolveBookName } from '../../../../scripture/references';
import { Account } from '../../account';
import { hasEnding, withoutExtension } from '../../formats';
import {
  dictionaryBundleOf,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
  type ParsedVerse,
  pushImportVerse,
} from '../../payload';
import { decodeTxtBytesWithFallback, importContentToBytes, importContentToText } from '../../sourceText';
import { swordEntries, swordSlots, withoutSwordAsides } from '../../sword';
import { biblePayload, noVerses } from '../biblePayload';
import { flawOf } from '../bibles/bibleFlaws';
import { parseBibleTextLines } from '../bibles/bibleText';

type ModuleFiles = ReadonlyMap<string, Uint8Array>;

/**
 * 64 MiB for one file and 1 GiB for all files of a ZIP together, both measured after unpacking.
 */
const MOST_BYTES = { file: 2 ** 26, all: 2 ** 30 };
const PLAIN_ENDINGS = ['.txt', '.dat', '.bib'];

/**
 * Besides the listed endings this takes block files such as .bzv or .czs, and files called just
 * "ot" or "nt". These two must follow a slash or begin the path, so that "foot" does not match.
 */
const isOwnFile = (path: string) =>
  (hasEnding(path, '.conf', '.vss', '.idx', '.zdx', '.zdt', ...PLAIN_ENDINGS) ||
    /\.[bcv]z[vsz]$|(^|[/\\])[on]t$/i.test(path)) &&
  !path.includes('__MACOSX');

/** Counts while it unpacks: the sizes in a ZIP's directory may lie. */
async function unpack(entry: FileEntry, most: number): Promise<Uint8Array> {
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  let size = 0;
  const write = (piece: Uint8Array<ArrayBuffer>) => {
    size += piece.length;
    // The check comes before the piece is kept, so no more than the limit is ever held. Throwing
    // here fails the stream, which makes getData reject and ends the unpacking.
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
export async function readZipEntries(bytes: Uint8Array, isWanted = isOwnFile): Promise<ModuleFiles> {
  configure({ useWebWorkers: false });
  const files = new Map<string, Uint8Array>();
  // What is left of the total. After 1000 MiB have been unpacked, the next file may have only 24
  // MiB, not 64.
  let room = MOST_BYTES.all;
  try {
    // Names are never used as paths, so none needs refusing.
    const zip = new ZipReader(new Uint8ArrayReader(bytes), {
      filenameValidation: 'tolerant',
      checkSignature: true,
    });
    for (const entry of await filesInZip(zip)) {
      if (!isWanted(entry.filename)) continue;
      const content = await unpack(entry, Math.min(room, MOST_BYTES.file));
      room -= content.length;
      // With one kind of slash, later code can split paths on "/" alone. Two entries whose names
      // become equal share a key, and the later one stays.
      files.set(entry.filename.replaceAll('\\', '/'), content);
    }
    return files;
  } catch (error) {
    // These two errors already tell the user what is wrong; anything else gets the general advice
    // below.
    if (hasErrorCode(error, 'UNPACKED_TOO_LARGE', 'ZIP_TOO_MANY_FILES')) throw error;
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

const cannotRead = (error: unknown) =>
  new Error(
    pickLocaleText(
      '이 SWORD 모듈은 손상되었거나 지원하지 않는 종류라서 읽을 수 없습니다. USFM/JSON으로 변환한 뒤 가져와 주세요.',
      `This SWORD module cannot be read (${errorMessage(error)}). Convert it to USFM/JSON and import it again.`,
    ),
    { cause: error },
  );

const plainWords = (markup: string) => collapseSpaces(markup.replace(/<[^<>]*>/g, ' '));

/**
 * The s flag lets a heading run over several lines. The words are in group 1 for a title element
 * and in group 2 for the TS form.
 */
const HEADINGS = /<title\b[^>]*>(.*?)<\/title>|<TS>(.*?)<Ts>/gs;
/**
 * The lookbehind refuses a self-closing w, which would otherwise take in all text up to the next
 * closing w.
 */
const STRONGS = /<w\b[^>]*?\blemma="([^"]*strong:[^"]*)"[^>]*(?<!\/)>(.*?)<\/w>/gs;
/** Any but those of Strong's numbers. */
const TAGS = /<RF>.*?<Rf>|<TS>.*?<Ts>|<(?!W[GH]\d+>)[^<>]*>/g;
const NOTES = /<note\b[^>]*>.*?<\/note>|<RF>.*?<Rf>/gs;

function nameIntroduction(markup: string, account: Account): void {
  const words = plainWords(markup);
  // Three letters in a row are the least that counts as words, so bare numbers and signs are not
  // reported.
  if (/\p{L}{3}/u.test(words)) account.leaveOut('introductions', words);
}

/** Names a text that belongs to none of the 66 books. */
function nameOutside({ bookIndex, markup }: { bookIndex: number; markup: string }, account: Account): void {
  if (bookIndex < 0) nameIntroduction(markup, account);
  else if (markup.trim()) account.leaveOut('unknownBook', pickLocaleText('외경', 'Apocrypha'));
}

function slotVerses(files: ModuleFiles, account: Account): ParsedVerse[] {
  const verses: ParsedVerse[] = [];
  for (const slot of swordSlots(files)) {
    const { chapter, verse, markup } = slot;
    const book = KOREAN_BOOKS[slot.bookIndex];
    // Verse 0 holds no verse but what stands before a chapter or book, so it goes into the
    // account.
    if (!book || !verse) {
      if (book) nameIntroduction(markup, account);
      else nameOutside(slot, account);
      continue;
    }
    // The defaults join both forms: with a title element group 2 is undefined, and heading falls
    // back to title.
    for (const [, title = '', heading = title] of markup.matchAll(HEADINGS))
      account.leaveOut('headings', plainWords(heading));
    account.leaveOut('notes', '', markup.match(NOTES)?.length ?? 0);
    // The numbers must be taken out of the w elements before TAGS removes those elements. TAGS
    // spares WG and WH marks for the same reason.
    const withStrongs = withoutSwordAsides(markup).replace(
      STRONGS,
      // Each number has its letter.
      (_, lemma: string, words: string) => words + strongsMarks(lemma, 'ot'),
    );
    const text = collapseSpaces(withStrongs.replace(TAGS, ''));
    pushImportVerse(verses, {
      book,
      chapter,
      verse,
      // A paragraph's sign is no text.
      text: text.replace(/¶\s*/g, ''),
    });
  }
  return verses;
}

/** Comments are filed under the last verse of which they speak, with the same text under each before it. */
function slotComments(files: ModuleFiles, account: Account): ParsedDictionaryEntry[] {
  const entries: ParsedDictionaryEntry[] = [];
  let [last, start] = ['', 0];
  for (const slot of swordSlots(files)) {
    const { chapter, verse, markup } = slot;
    const body = markup.trim();
    const book = KOREAN_BOOKS[slot.bookIndex];
    if (!book) nameOutside(slot, account);
    if (!body || !book) continue;
    // The same text under verses 1, 2 and 3 first makes "3:1" in chapter 3, which is popped for
    // "3:1-2" and then for "3:1-3", while start stays 1. Verse 0 or 1 begins a new entry even if
    // its text equals the last.
    const goesOn = verse > 1 && body === last && entries.length > 0;
    if (goesOn) entries.pop();
    else start = verse;
    last = body;
    const verses = verse ? `:${start === verse ? verse : `${start}-${verse}`}` : '';
    // Verse 0 gives the book and chapter alone, and chapter 0 gives the book alone, without a
    // scripture reference.
    const headword = chapter ? `${book} ${chapter}${verses}` : book;
    entries.push({ headword, body, scriptureRefs: chapter ? [headword] : undefined });
  }
  return entries;
}

/**
 * A file's name without folder and ending offers the default book: "texts/Genesis.txt" is looked
 * up as "Genesis".
 */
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
  const title = conf.description ?? conf.moduleId ?? withoutExtension(name);
  const account = new Account();
  function withEntries(category: string, entries: ParsedDictionaryEntry[]): ParsedModulePayload {
    // Long entries are lists, with a line for each point.
    const dictionaryEntries = entries.map((entry) => ({ ...entry, body: entry.body.replace(/<lb\b[^>]*>/g, '<br/>') }));
    const bundle = dictionaryBundleOf(dictionaryEntries, title, 'SWORD Import');
    return { category, dictionaryEntries, bundle, leftOut: account.leftOut };
  }
  let verses: ParsedVerse[] = [];
  try {
    // Matches drivers such as rawld, rawld4 and zld. A .conf that came without files skips this
    // and the commentary branch.
    if (/ld4?$/.test(driver) && files.size)
      return withEntries(
        'dictionary',
        swordEntries(files).map(({ headword, markup }) => ({ headword, body: markup })),
      );
    if (/com4?$/.test(driver) && files.size) return withEntries('commentary', slotComments(files, account));
    // A raw text driver without such index files falls through to the plain files below, while one
    // that begins with z is refused as unreadable.
    const hasSlots = [...files.keys()].some((path) => /\.(vss|[bcv]zv)$/i.test(path));
    if (/^(z|raw)text4?$/.test(driver) && hasSlots) verses = slotVerses(files, account);
    else if (driver.startsWith('z') || driver.startsWith('rawgen')) throw new Error(`driver ${conf.modDrv}`);
  } catch (error) {
    throw cannotRead(error);
  }
  // Also reached when the slots were read but gave no verse.
  if (!verses.length) verses = plainVerses(files);
  if (verses.length)
    return {
      ...biblePayload(verses, title, 'SWORD Import', conf.copyright ?? 'SWORD Module'),
      leftOut: account.leftOut,
    };
  throw noVerses(
    'SWORD 모듈에서 읽을 수 있는 본문을 찾지 못했습니다. .conf 파일과 본문 파일이 함께 든 ZIP을 선택해 주세요.',
    'No readable text was found in the SWORD module. Choose the ZIP that holds the .conf file together with the texts.',
  );
}

export async function parseSword({ content, fileName, code }: ModuleParseRequest): Promise<ParsedModulePayload> {
  const name = fileName || code;
  if (hasEnding(name, '.zip')) {
    const files = await readZipEntries(importContentToBytes(content));
    // The first .conf in the ZIP's order describes the module.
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
  // An equals sign or [module] marks the text as a .conf, so it is not tried as Bible lines.
  const reading = /=|\[module\]/i.test(text) ? null : parseBibleTextLines(text);
  // Without files this call cannot return a payload. It is made for its error, which depends on
  // the driver.
  if (!reading?.verses.length) return parseSwordModule(text, new Map(), name);
  // Any text that no other reader could take comes here.
  const flaw = flawOf(reading);
  if (flaw) throw flaw;
  return { ...biblePayload(reading.verses, name, 'SWORD Text Import', 'SWORD'), leftOut: reading.leftOut };
}
