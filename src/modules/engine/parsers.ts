import { CodedError, errorMessage, hasErrorCode, pickLocaleText } from '../../platform';
import { candidateImportFormats, type ImportFormat } from './formats';
import { parseJsonBible, parseJsonDictionary } from './jsonBundles';
import { candidateCategoriesForFormat, type ImportModuleKind } from './kinds';
import { categoryMismatchMessage, type ModuleParseRequest, type ParsedModulePayload, payloadKind } from './payload';
import { parsePlainText } from './readers/plainText';
import { parseAccessModule } from './readers/programs/accessModule';
import { parseSqlDump } from './readers/programs/sqlDump';
import { parseUsfm } from './readers/programs/usfm';
import { sqliteFileParser } from './sqlite/sqliteReader';

export interface ImportParser {
  label: string;
  formats: readonly ImportFormat[];
  /** Absent: every kind. */
  kinds?: readonly string[];
  parse(request: ModuleParseRequest): Promise<ParsedModulePayload>;
}

/** Readers with a library of their own load when they are needed. PDFs are read before, by `PdfParser`. */
export const IMPORT_PARSERS: readonly ImportParser[] = [
  { label: 'JSON Bible Bundle', formats: ['json'], kinds: ['bible'], parse: parseJsonBible },
  {
    label: 'JSON Dictionary Bundle',
    formats: ['json'],
    kinds: ['dictionary', 'encyclopedia', 'commentary'],
    parse: parseJsonDictionary,
  },
  { label: 'e-Sword', formats: ['esword'], parse: sqliteFileParser('e-Sword') },
  { label: 'MySword', formats: ['mysword'], parse: sqliteFileParser('MySword') },
  { label: 'SQLite', formats: ['sqlite'], parse: sqliteFileParser('SQLite') },
  { label: 'USFM', formats: ['usfm'], kinds: ['bible'], parse: parseUsfm },
  {
    label: 'OSIS',
    formats: ['osis'],
    kinds: ['bible'],
    parse: async (request) => (await import('./readers/programs/xmlBibles')).parseOsis(request),
  },
  {
    label: 'XML Bible',
    formats: ['xml'],
    kinds: ['bible'],
    parse: async (request) => (await import('./readers/programs/xmlBibles')).parseXmlBible(request),
  },
  { label: 'MySQL', formats: ['mysql', 'postgresql'], kinds: ['bible'], parse: parseSqlDump },
  { label: 'Microsoft Access MDB', formats: ['mdb'], parse: parseAccessModule },
  {
    label: 'SWORD Module',
    formats: ['sword'],
    parse: async (request) => (await import('./readers/programs/swordModule')).parseSword(request),
  },
  { label: 'Plain Text', formats: ['txt'], parse: parsePlainText },
];

export function selectParser(format: ImportFormat, kind: string): ImportParser {
  const parser = IMPORT_PARSERS.find(
    ({ formats, kinds }) => formats.includes(format) && (kinds?.includes(kind) ?? true),
  );
  if (parser) return parser;
  throw new CodedError(
    'UNSUPPORTED_FORMAT',
    `${pickLocaleText('지원하지 않는 형식입니다', 'Unsupported format')}: ${format} / ${kind}`,
  );
}

export interface ModuleParseResult {
  output: ParsedModulePayload;
  /** With which the parser was run. */
  format: ImportFormat;
  category: ImportModuleKind;
}

const SHOWN_FAILURES = 3;

/** Tries formats and kinds, the most likely first, until one gives content. */
export async function parseImportFile(request: ModuleParseRequest): Promise<ModuleParseResult> {
  const { fileName = '', content, structureHints, lockCategory } = request;
  const formats = new Set(
    request.onlyFormats ?? [...(request.format ? [request.format] : []), ...candidateImportFormats(fileName, content)],
  );
  const failures: string[] = [];
  for (const format of formats)
    for (const category of candidateCategoriesForFormat(request.category, format, structureHints, lockCategory))
      try {
        const output = await selectParser(format, category).parse({ ...request, format, category });
        const found = payloadKind(output);
        if (!found) continue;
        if (lockCategory && found !== request.category) throw new Error(categoryMismatchMessage());
        return { output, format, category };
      } catch (error) {
        // No other reading makes it smaller, and each would unpack it again.
        if (hasErrorCode(error, 'UNPACKED_TOO_LARGE', 'ZIP_TOO_MANY_FILES')) throw error;
        // Verses in two languages would pass for entries, each under its reference; two columns are nothing at all.
        if (format === 'txt' && hasErrorCode(error, 'SEVERAL_TRANSLATIONS', 'TWO_COLUMNS')) throw error;
        if (!hasErrorCode(error, 'UNSUPPORTED_FORMAT')) failures.push(`${format}/${category}: ${errorMessage(error)}`);
      }
  if (failures.length)
    throw new CodedError(
      'FILE_NOT_UNDERSTOOD',
      [
        pickLocaleText('파일을 해석할 수 없습니다.', 'The file could not be interpreted.'),
        ...failures.slice(0, SHOWN_FAILURES),
      ].join('\n'),
    );
  throw new CodedError(
    'FORMAT_NOT_RECOGNIZED',
    pickLocaleText(
      '파일 형식을 인식하지 못했습니다. JSON, USFM, XML, TXT, SQLite 등 지원 형식인지 확인해 주세요.',
      'The file format was not recognized. Check that it is a supported format, such as JSON, USFM, XML, TXT, or SQLite.',
    ),
  );
}
