export type ImportFormat =
  | 'json'
  | 'usfm'
  | 'osis'
  | 'xml'
  | 'txt'
  | 'sqlite'
  | 'mysql'
  | 'postgresql'
  | 'esword'
  | 'mysword'
  | 'mdb'
  | 'sword'
  | 'pdf';

/** A file as a parser gets it: prepared text, or its bytes. */
export type ImportContent = string | Uint8Array;

export interface ImportFormatRow {
  format: ImportFormat;
  labelKo: string;
  labelEn: string;
  extensions: readonly string[];
  tooltipKo: string;
  tooltipEn: string;
}

const BETHLEHEM_WIN_EXTENSIONS = ['.bdb', '.cdb', '.sdb', '.hdb'];
const SQLITE_EXTENSIONS = ['.sqlite', '.sqlite3', '.db', ...BETHLEHEM_WIN_EXTENSIONS];
/** theWord: one verse a line, without references. */
export const VERSE_LINE_EXTENSIONS = ['.ont', '.ot', '.nt'];
const MYSWORD_EXTENSIONS = ['.mybible', '.mybible.gz'];

export const IMPORT_FORMATS: readonly ImportFormatRow[] = [
  {
    format: 'json',
    labelKo: 'JSON',
    labelEn: 'JSON',
    extensions: ['.json'],
    tooltipKo: '표준 JSON, scrollmapper·중첩 책/장/절 객체, 사전 entries 배열 등. 주석·쉼표 오류도 자동 복구합니다.',
    tooltipEn:
      'Standard bundles, scrollmapper, nested book/chapter/verse objects, dictionary arrays. JSON syntax is auto-repaired.',
  },
  {
    format: 'usfm',
    labelKo: 'USFM',
    labelEn: 'USFM',
    extensions: ['.usfm', '.sfm'],
    tooltipKo: 'Unified Standard Format Markers (\\id, \\c, \\v). 번역 프로젝트나 Paratext에서 내보낸 파일입니다.',
    tooltipEn: 'Unified Standard Format Markers (\\id, \\c, \\v). Common Paratext / translation exports.',
  },
  {
    format: 'osis',
    labelKo: 'OSIS',
    labelEn: 'OSIS',
    extensions: ['.osis', '.osis.xml'],
    tooltipKo: 'Open Scripture Information Standard XML. CrossWire·SWORD 계열 역본에 사용됩니다.',
    tooltipEn: 'Open Scripture Information Standard XML, used by CrossWire / SWORD texts.',
  },
  {
    format: 'xml',
    labelKo: 'XML (Zefania 등)',
    labelEn: 'XML (Zefania, etc.)',
    extensions: ['.xml'],
    tooltipKo: 'Zefania XMLBIBLE, BibleBook/Chapter/Verse 구조 등 XML 성경 포맷.',
    tooltipEn: 'Zefania XMLBIBLE and similar BibleBook/Chapter/Verse XML schemas.',
  },
  {
    format: 'txt',
    labelKo: '일반 텍스트',
    labelEn: 'Plain text',
    extensions: ['.txt', '.csv', ...VERSE_LINE_EXTENSIONS],
    tooltipKo: '"창세기 1:1 …" 또는 "1:1 …" 줄 단위 텍스트. 사전은 "용어: 설명" 형식도 인식합니다.',
    tooltipEn: 'Lines like "Genesis 1:1 …" or "1:1 …". Dictionaries: "Term: definition" blocks.',
  },
  {
    format: 'sqlite',
    labelKo: 'SQLite',
    labelEn: 'SQLite',
    extensions: SQLITE_EXTENSIONS,
    tooltipKo:
      'SQLite 3 데이터베이스. 베들레헴 Win (.bdb/.cdb/.sdb/.hdb), verses/books 등 일반적인 성경·사전 테이블 구조를 자동 탐색합니다.',
    tooltipEn:
      'SQLite 3 database. Bethlehem Win (.bdb/.cdb/.sdb/.hdb) and common bible/dictionary table layouts are auto-detected.',
  },
  {
    format: 'mysql',
    labelKo: 'MySQL (SQL 덤프)',
    labelEn: 'MySQL (SQL dump)',
    extensions: ['.mysql.sql', '.sql'],
    tooltipKo: 'MySQL/MariaDB INSERT 덤프. book/chapter/verse/text 열 이름을 자동 매핑합니다.',
    tooltipEn: 'MySQL/MariaDB INSERT dumps with auto-mapped book/chapter/verse columns.',
  },
  {
    format: 'postgresql',
    labelKo: 'PostgreSQL (SQL 덤프)',
    labelEn: 'PostgreSQL (SQL dump)',
    extensions: ['.pgsql', '.postgres.sql', '.sql'],
    tooltipKo: 'PostgreSQL COPY/INSERT 덤프. 열 구조를 분석해 성경·사전 데이터를 추출합니다.',
    tooltipEn: 'PostgreSQL COPY/INSERT dumps; columns are analyzed to extract verses or entries.',
  },
  {
    format: 'esword',
    labelKo: 'e-Sword',
    labelEn: 'e-Sword',
    extensions: ['.bblx', '.bbli', '.bbl', '.cmtx', '.cmti', '.dct', '.dctx', '.dcti'],
    tooltipKo: 'e-Sword 모듈 (.bblx 역본, .cmtx 주석, .dctx 사전). SQLite 기반으로 읽어 독립 DB로 변환합니다.',
    tooltipEn: 'e-Sword modules (.bblx Bible, .cmtx commentary, .dctx dictionary) converted from SQLite.',
  },
  {
    format: 'mysword',
    labelKo: 'MySword',
    labelEn: 'MySword',
    extensions: MYSWORD_EXTENSIONS,
    tooltipKo: 'Android MySword .mybible (gzip 가능). 내부 SQLite를 추출·변환합니다.',
    tooltipEn: 'MySword .mybible (optionally gzipped); internal SQLite is extracted.',
  },
  {
    format: 'mdb',
    labelKo: 'MDB (Access / 구 e-Sword .bbl)',
    labelEn: 'MDB (Access / legacy e-Sword .bbl)',
    extensions: ['.mdb', '.bbl'],
    tooltipKo: 'Microsoft Access MDB 또는 구형 e-Sword .bbl.',
    tooltipEn: 'Microsoft Access MDB or legacy e-Sword .bbl.',
  },
  {
    format: 'sword',
    labelKo: 'SWORD Module',
    labelEn: 'SWORD Module',
    extensions: ['.zip', '.conf', '.mods'],
    tooltipKo: 'CrossWire SWORD 모듈 ZIP 또는 .conf+.mods 폴더. 역본·사전·주석 모듈을 가져올 수 있습니다.',
    tooltipEn: 'CrossWire SWORD module ZIP or .conf + .mods folder (Bible, dictionary, commentary).',
  },
  {
    format: 'pdf',
    labelKo: 'PDF 자료 (글자가 들어 있는 PDF)',
    labelEn: 'PDF document (with text)',
    extensions: ['.pdf'],
    tooltipKo: '글자가 들어 있는 PDF 문서. 줄바꿈과 띄어쓰기를 다듬어 가져옵니다.',
    tooltipEn: 'A PDF document that contains text. Its line breaks and spacing are tidied.',
  },
];

/** Never decoded as text. */
export const BINARY_IMPORT_FORMATS: ReadonlySet<ImportFormat> = new Set(['sqlite', 'esword', 'mysword', 'mdb', 'pdf']);

const rowOf = (format: string) => IMPORT_FORMATS.find((row) => row.format === format);
export const importFormatLabel = (format: string, language: string): string =>
  rowOf(format)?.[language === 'ko' ? 'labelKo' : 'labelEn'] ?? format;
export const importFormatTooltip = (format: string, language: string): string =>
  rowOf(format)?.[language === 'ko' ? 'tooltipKo' : 'tooltipEn'] ?? format;

export const supportedImportFormatsSummary = (korean: boolean): string =>
  korean
    ? '성경 · 사전 · 주석 · 백과/주제 — JSON, USFM, XML, TXT, SQLite, SQL 덤프, e-Sword, MySword, SWORD ZIP 등'
    : 'Bible · Dictionary · Commentary · Encyclopedia/topical — JSON, USFM, XML, TXT, SQLite, SQL dumps, e-Sword, MySword, SWORD ZIP, etc.';

export const hasEnding = (fileName: string, ...endings: readonly string[]): boolean =>
  endings.some((ending) => fileName.trim().toLowerCase().endsWith(ending));

export const withoutExtension = (fileName: string): string => fileName.replace(/\.[^./\\]+$/, '');

/** @public */
export const isBethlehemFileName = (fileName: string): boolean => hasEnding(fileName, ...BETHLEHEM_WIN_EXTENSIONS);

/** The first that fits decides. */
const IMPORT_FORMAT_EXTENSION_RULES: readonly (readonly [RegExp, ImportFormat])[] = [
  [/\.pdf$/, 'pdf'],
  [/\.mybible(\.gz)?$/, 'mysword'],
  [/\.(bbl[xi]|cmt[xi]|dct[xi]?)$/, 'esword'],
  [/\.(mdb|bbl)$/, 'mdb'],
  [/\.(pgsql|postgres\.sql)$/, 'postgresql'],
  [/\.mysql\.sql$/, 'mysql'],
  [/\.osis(\.xml)?$/, 'osis'],
  [/\.u?sfm$/, 'usfm'],
  [/\.json$/, 'json'],
  [/\.(sqlite3?|[bcsh]?db)$/, 'sqlite'],
  [/\.mods?(\.|$)|\.(conf|zip)$/, 'sword'],
  [/\.xml$/, 'xml'],
  [/(mysql|mariadb).*\.sql$/, 'mysql'],
  [/(postgres|pgsql).*\.sql$/, 'postgresql'],
  [/\.sql$/, 'mysql'],
];

export function importFormatFromFileName(fileName: string): ImportFormat {
  const name = fileName.trim().toLowerCase();
  return IMPORT_FORMAT_EXTENSION_RULES.find(([rule]) => rule.test(name))?.[1] ?? 'txt';
}

export const isSqliteHeader = (bytes: Uint8Array): boolean =>
  bytes.length >= 16 && String.fromCharCode(...bytes.subarray(0, 15)) === 'SQLite format 3';
export const isGzipHeader = (bytes: Uint8Array): boolean => bytes[0] === 0x1f && bytes[1] === 0x8b;

export const looksLikeJson = (text: string): boolean => /^\s*[[{]/.test(text);
/** @public */
export const looksLikeSqlInsert = (text: string): boolean => /(?:insert|replace)\s+(?:ignore\s+)?into/i.test(text);
/** @public */
export const looksLikeUsfm = (text: string): boolean => /\\id\s|\\[cv]\s\d/i.test(text);
/** @public */
export const looksLikeXmlBible = (text: string): boolean =>
  /^\s*<(?:\?xml|osis)/.test(text) || /<biblebook/i.test(text);

function sniffBytes(bytes: Uint8Array, fileName: string): ImportFormat | null {
  if (!isSqliteHeader(bytes)) return isGzipHeader(bytes) && /mybible/i.test(fileName) ? 'mysword' : null;
  if (hasEnding(fileName, ...MYSWORD_EXTENSIONS)) return 'mysword';
  return importFormatFromFileName(fileName) === 'esword' ? 'esword' : 'sqlite';
}

/** The format that a file's content shows; null when it shows none. */
export function sniffImportFormat(content: ImportContent, fileName = ''): ImportFormat | null {
  if (typeof content !== 'string') return sniffBytes(content, fileName);
  const text = content.trimStart();
  if (looksLikeJson(text)) return 'json';
  if (/^\\id |\\[cv] /.test(text)) return 'usfm';
  if (/^<(?:\?xml|osis)/.test(text)) return /osis/i.test(text) ? 'osis' : 'xml';
  if (/^insert\s+into\s/im.test(text)) return /postgres|pg_catalog/i.test(text) ? 'postgresql' : 'mysql';
  return /<BIBLEBOOK|<biblebook/.test(text) ? 'xml' : null;
}

const USUAL_ORDER: readonly ImportFormat[] = [
  'json',
  'usfm',
  'osis',
  'xml',
  'txt',
  'sqlite',
  'esword',
  'mysword',
  'mysql',
  'postgresql',
  'mdb',
  'sword',
];

/** The formats to try, the most likely first. */
export function candidateImportFormats(fileName: string, content: ImportContent): ImportFormat[] {
  const byName = importFormatFromFileName(fileName);
  return [...new Set([sniffImportFormat(content, fileName) ?? byName, byName, ...USUAL_ORDER])];
}
