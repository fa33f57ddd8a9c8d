import { normalizeImportedModuleContent } from '../../modules';
import {
  BINARY_IMPORT_FORMATS,
  formatOfText,
  guessCategoryFromFileName,
  hasEnding,
  type ImportFormat,
  type ImportModuleKind,
  isGarbledText,
  isImportModuleKind,
  type ParsedModulePayload,
  type PreparedImportContent,
  parseImportFile,
  prepareImportContent,
  withoutExtension,
} from '../../modules/engine';
import { CodedError, errorMessage, hasErrorCode, pickLocaleText } from '../../platform';

import { bookNamedByFile } from './txtFileNames';

export interface ImportParseRequest {
  fileName: string;
  buffer: Uint8Array;
  /** Only what the user chose: no other kind may come out then. */
  category?: ImportModuleKind;
  format?: ImportFormat;
  structureHints?: readonly string[];
}

export interface ImportParseOutcome {
  parsed: ParsedModulePayload;
  detectedFormat: ImportFormat;
  detectedCategory: ImportModuleKind;
  repairs: string[];
}

const SHOWN_ERRORS = 5;
const RELATED: Partial<Record<ImportFormat, ImportFormat>> = {
  osis: 'xml',
  xml: 'osis',
  esword: 'sqlite',
  mysword: 'sqlite',
};

/** Plain text takes nearly anything: half a JSON or XML file would pass for a dictionary. So it only gets what shows no other form. */
function formatsToTry({ content, format }: PreparedImportContent, fileName: string): ImportFormat[] {
  if (typeof content !== 'string')
    return format === 'esword' ? [format, 'sqlite', 'mdb'] : [format, RELATED[format] ?? format];
  if (content.slice(0, 4096).includes('\0')) return [];
  const shown = formatOfText(content, fileName);
  const isPlain = !shown && !/^\s*</.test(content) && format !== 'json';
  const formats = [format, shown ?? format].filter((each) => !BINARY_IMPORT_FORMATS.has(each));
  return [
    ...formats,
    ...formats.flatMap((each) => RELATED[each] ?? []),
    ...(isPlain && /insert\s+into/i.test(content) ? (['mysql'] as const) : []),
    ...(isPlain ? (['txt'] as const) : []),
  ];
}

function cannotInstall(error: unknown): Error {
  if (hasErrorCode(error, 'UNPACKED_TOO_LARGE', 'ZIP_TOO_MANY_FILES', 'SEVERAL_TRANSLATIONS', 'TWO_COLUMNS'))
    return new Error(errorMessage(error));
  if (hasErrorCode(error, 'FORMAT_NOT_RECOGNIZED'))
    return new CodedError(
      'CANNOT_INSTALL',
      pickLocaleText(
        '넣을 수 없습니다: 파일 형식을 인식하지 못했습니다. JSON, USFM, XML, TXT, SQLite, MySQL 덤프 등 지원 형식인지 확인해 주세요.',
        'This cannot be added: the file format was not recognized. Check that it is a supported format, such as JSON, USFM, XML, TXT, SQLite, or MySQL dump.',
      ),
    );
  const lead = pickLocaleText(
    '넣을 수 없습니다: 이 프로그램이 인식하는 형식으로 변환할 수 없습니다.\n\n지원 형식: JSON, USFM, XML, TXT, SQLite, MySQL/PostgreSQL 덤프 등',
    'This cannot be added: the file could not be converted to a format this app recognizes.\n\nSupported formats: JSON, USFM, XML, TXT, SQLite, MySQL/PostgreSQL dumps, etc.',
  );
  // Several kinds fail for the same reason; it is said once.
  const reasons = new Set(
    errorMessage(error)
      .split('\n')
      .map((line) => line.replace(/^(\w+\/\w+: )?(OSIS (?=XML))?/, '')),
  );
  return new CodedError('CANNOT_INSTALL', `${lead}\n\n${[...reasons].slice(0, SHOWN_ERRORS).join('\n')}`);
}

const SPREADSHEETS = ['.xlsx', '.xlsm', '.xls', '.ods', '.numbers', '.cell'];

function assertNoSpreadsheet(fileName: string): void {
  if (hasEnding(fileName, ...SPREADSHEETS))
    throw new CodedError(
      'CANNOT_INSTALL',
      pickLocaleText(
        '넣을 수 없습니다: 표 계산 프로그램의 파일입니다. 그 프로그램에서 「다른 이름으로 저장」으로 CSV(UTF-8) 파일을 만들어 넣어 주세요.',
        'This cannot be added: it is a spreadsheet. In its program, save it as a CSV (UTF-8) file, and add that.',
      ),
    );
}

export async function parseImportWithFallbacks({
  fileName,
  buffer,
  category,
  format,
  structureHints = [],
}: ImportParseRequest): Promise<ImportParseOutcome> {
  if (!buffer.length)
    throw new CodedError(
      'CANNOT_INSTALL',
      pickLocaleText(
        '넣을 수 없습니다: 빈 파일입니다. 원래 프로그램에서 다시 내보내거나 다시 받아 주세요.',
        'This cannot be added: the file is empty. Export it again from its program, or download it again.',
      ),
    );
  assertNoSpreadsheet(fileName);
  const prepared = prepareImportContent(buffer, fileName, format);
  if (typeof prepared.content === 'string' && isGarbledText(prepared.content))
    throw new CodedError(
      'CANNOT_INSTALL',
      pickLocaleText(
        '넣을 수 없습니다: 읽을 수 있는 글자가 없습니다. 사진 같은 파일은 넣지 못합니다. 글 파일이면 원래 프로그램에서 UTF-8로 다시 저장하거나 다시 받아 주세요.',
        'This cannot be added: it holds no readable text. Pictures and the like cannot be added here. If it is a text file, save it again as UTF-8 in its program, or download it again.',
      ),
    );
  const lockCategory = category !== undefined;
  const name = withoutExtension(fileName) || fileName;
  try {
    const found = await parseImportFile({
      code: name,
      fileName,
      content: prepared.content,
      category: category ?? guessCategoryFromFileName(fileName),
      lockCategory,
      ...bookNamedByFile(fileName),
      onlyFormats: formatsToTry(prepared, fileName),
      // Every other verse has a colon, and a dictionary may cite Genesis: the text's own parser decides.
      structureHints: structureHints.filter((hint) => !hint.startsWith('txt_') && hint !== 'json_dictionary_entries'),
    });
    const parsed = normalizeImportedModuleContent(found.output, found.category, name, { lockCategory });
    return {
      parsed,
      detectedFormat: found.format,
      detectedCategory: isImportModuleKind(parsed.category) ? parsed.category : found.category,
      repairs: [...prepared.repairs, ...(found.format === prepared.format ? [] : [`format_${found.format}`])],
    };
  } catch (error) {
    throw cannotInstall(error);
  }
}
