import { madeOnceFor, pickLocaleText } from '../../../platform';
import { KOREAN_BOOK_SET, readTypedReference } from '../../../scripture/references';
import { Account, isMostlyRead, type LeftOut, severalTranslations } from '../account';
import type { ImportContent } from '../formats';
import {
  dictionaryBundleOf,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
  type ParsedVerse,
} from '../payload';
import { importContentToText } from '../sourceText';
import { biblePayload, noVerses, versionNameOf } from './biblePayload';
import {
  type BibleTextReading,
  haveReferencesBelow,
  parseBibleTextWithAutoRepair,
  versesOfTheBible,
} from './bibleText';
import { commaTable, parseDictionaryTable } from './commaTable';
import { parseCommentaryText } from './commentaryText';
import { parseDictionaryText } from './dictionaryText';
import { type PlainReading, readPlainForm } from './plainForms';
import { inOneColumn } from './twoColumns';
import { UNKNOWN_BOOK } from './verseChain';
import { readVersePerLine } from './verseLines';

const entriesPayload = (
  request: ModuleParseRequest,
  dictionaryEntries: ParsedDictionaryEntry[],
  leftOut: LeftOut[],
): ParsedModulePayload => ({
  category: request.category,
  bundle: dictionaryBundleOf(dictionaryEntries, versionNameOf(request), 'Text Import'),
  dictionaryEntries,
  leftOut: [...leftOut],
});

/** Each kind that a text may be asks for its entries. */
const readDictionary = madeOnceFor(parseDictionaryText);

const noEntries = () =>
  new Error(
    pickLocaleText(
      '텍스트에서 사전/주석 항목을 찾을 수 없습니다. "용어: 설명" 또는 빈 줄로 구분된 항목 형식을 사용해 주세요. 이미 그런 형식이면 가져오기 종류를 「사전」으로 골라 주세요.',
      'No dictionary or commentary entries were found in the text. Use "Term: definition" or entries separated by blank lines. If it is in this form already, choose “Dictionary” as the import type.',
    ),
  );

const cellsOfRow = (row: readonly string[]) => row.join('\t').replace(/\n+/g, ' ');

const readNotes = (text: string, rows: string[][] | null, { defaultBook }: ModuleParseRequest) =>
  parseCommentaryText(rows?.map(cellsOfRow).join('\n\n') ?? text, defaultBook);

/** "■ 마태복음 5:14", "◎ 빌립보서 1장". */
const SIGN_BEFORE_PASSAGE = /^[ \t]*[■□◆◇●○▶▷★☆◎◈▣•]\s*(?=\d?[^\d\n]{0,30}\d{1,3}\s*[:장편])/gm;

const readMarkedNotes: typeof readNotes = (text, rows, request) => {
  const notes = readNotes(text, rows, request);
  return notes.entries.length || rows ? notes : readNotes(text.replace(SIGN_BEFORE_PASSAGE, ''), rows, request);
};

function asEntries(text: string, rows: string[][] | null, request: ModuleParseRequest): ParsedModulePayload {
  if (request.category === 'commentary') {
    const notes = readMarkedNotes(text, rows, request);
    if (notes.isSure || (notes.entries.length && request.lockCategory))
      return entriesPayload(request, notes.entries, notes.leftOut);
    const advice = pickLocaleText(
      ' 이미 그런 형식이면 가져오기 종류를 「주석」으로 골라 주세요.',
      ' If it is in this form already, choose “Commentary” as the import type.',
    );
    throw new Error(
      pickLocaleText(
        '주석에서 성경 구절을 찾지 못했습니다. 각 주석이 "마태복음 5:14 …"처럼 구절로 시작하는지 확인해 주세요.',
        'No passages were found in the commentary. Begin each comment with its passage, such as "Matthew 5:14 …".',
      ) + (notes.entries.length ? advice : ''),
    );
  }
  const { entries, leftOut, isSure } = rows ? parseDictionaryTable(rows) : readDictionary(text);
  // Any prose has headings and colons. Unless the user says that it is a dictionary, it must be made of entries.
  if (!entries.length || !(isSure || request.lockCategory)) throw noEntries();
  const passages = entries.filter(({ headword }) => readTypedReference(headword)).length;
  if (!request.lockCategory && passages > entries.length * 0.8) {
    const notes = readMarkedNotes(text, rows, request);
    if (notes.entries.length >= passages)
      return entriesPayload({ ...request, category: 'commentary' }, notes.entries, notes.leftOut);
  }
  return entriesPayload(request, entries, leftOut);
}

/** "창세기,1,1,태초에" as a line of text. Some tables put the book's number behind its name: "창세기,1,1,1,태초에". */
const lineOfRow = (row: readonly string[]) =>
  cellsOfRow(row)
    .replace(/^((?:\d+\t)?[^\t]*[^\t\d]\t)\d+\t(?=\d+\t\d+\t)/, '$1')
    .replace(/^(\D+)\t(\d+)\t(?=\d+\t)/, '$1 $2:');

const AVERAGE_VERSE_LIMIT = 600;

const SCRIPTS = [
  /[\p{Script=Hangul}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/gu,
  // Not the letter of a Strong's number.
  /\p{Script=Latin}(?=\p{Script=Latin}{2})/gu,
  /\p{Script=Greek}/gu,
  /\p{Script=Hebrew}/gu,
  /\p{Script=Cyrillic}/gu,
];
const SECOND_SCRIPT = 0.15;
const VERSES_TO_ASK = 200;

/** The original words of a word-by-word analysis, each with its Strong's number, are no second translation. */
const withoutAnalysedWords = (text: string) =>
  /[GH]\d/.test(text) ? text.replace(/[\p{Script=Greek}\p{Script=Hebrew}]+/gu, '') : text;

const someOf = (verses: readonly ParsedVerse[]): string[] => {
  const step = Math.ceil(verses.length / VERSES_TO_ASK);
  return verses
    .filter((_, at) => at % step === 0)
    .map(({ text }) => withoutAnalysedWords(text).replace(/<[^<>]*>/g, ''));
};

/** Two translations in one verse show where each has letters of its own. */
function hasSeveralScripts(verses: readonly ParsedVerse[]): boolean {
  const some = someOf(verses);
  const mixed = some.filter((words) => {
    const letters = SCRIPTS.map((script) => words.match(script)?.length ?? 0).sort((a, b) => b - a);
    return (letters[1] ?? 0) > letters.reduce((sum, count) => sum + count, 0) * SECOND_SCRIPT;
  });
  return mixed.length * 2 > some.length;
}

const LEAST_TWICE = 20;

/** Two translations in one language: nearly every verse says in its second half much of what it said in the first. */
function saysAllTwice(verses: readonly ParsedVerse[]): boolean {
  const some = someOf(verses);
  const twice = some.filter((words) => {
    const letters = words.replace(/\P{L}/gu, '').toLowerCase().normalize('NFD');
    const half = letters.length >> 1;
    const again = new Set<string>();
    for (let at = half; at + 4 <= letters.length; at++) again.add(letters.slice(at, at + 4));
    return [...again].filter((piece) => letters.slice(0, half).includes(piece)).length > half * 0.2;
  });
  return some.length >= LEAST_TWICE && twice.length > some.length * 0.85;
}

/** A long text may misprint a few numbers. */
const MOST_RETURNS = 20;

/**
 * How often the text comes back with other words to a verse that it had left: then its chapters are in wrong places.
 * A title with the number of its verse, or the rest of one on the next page, follows at once.
 */
function countReturns(verses: readonly ParsedVerse[]): number {
  const known = new Map<string, { at: number; texts: Set<string> }>();
  let returns = 0;
  for (const [at, { book, chapter, verse, text }] of verses.entries()) {
    const place = `${book} ${chapter}:${verse}`;
    const before = known.get(place) ?? { at, texts: new Set() };
    if (KOREAN_BOOK_SET.has(book) && before.at < at - 1 && !before.texts.has(text)) returns++;
    known.set(place, { at, texts: before.texts.add(text) });
  }
  return returns;
}

const MOST_NAMED_LATE = 5;

/** The verses without a book before the top of a page that names it in the middle of their chapter. */
function countNamedLate(verses: readonly ParsedVerse[]): number {
  let [late, nameless] = [0, 0];
  for (const [at, { book, chapter, verse }] of verses.entries()) {
    const before = verses[at - 1];
    if (book === UNKNOWN_BOOK) nameless++;
    else {
      if (before?.chapter === chapter && (before.lastVerse ?? before.verse) + 1 === verse) late += nameless;
      nameless = 0;
    }
  }
  return late;
}

/** Says why a text that holds verses is no Bible that can be stored whole; undefined when it is one. */
function flawOf({ verses, leftOut }: BibleTextReading): Error | undefined {
  const account = new Account();
  account.add(leftOut);
  const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;
  const placed = verses.map(placeOf);
  const places = new Set(placed);
  // A Bible that was pasted twice says nothing new.
  const texts = new Set(
    verses.map((verse, at) => `${placeOf(verse)} ${KOREAN_BOOK_SET.has(verse.book) ? verse.text : at}`),
  );
  const letters = verses.reduce((sum, { text }) => sum + text.length, 0);
  const isTwice = texts.size - places.size > Math.max(5, verses.length * 0.05);
  // "창 1:1 태초에", then "Genesis 1:1 In the beginning": as entries, some verses would be the text of others.
  const pairs = placed.filter((place, at) => place === placed[at + 1] && KOREAN_BOOK_SET.has(verses[at]?.book ?? ''));
  if (isTwice && pairs.length > places.size * 0.8) return severalTranslations();
  if (isTwice || countReturns(verses) > MOST_RETURNS)
    return noVerses(
      '같은 장과 절에 서로 다른 본문이 여러 번 나옵니다. 책이 여럿이면 각 줄을 "창세기 1:1 …"처럼 책 이름으로 시작하고, 번역본이 여럿이면 파일을 따로 저장해 주세요.',
      'The same chapter and verse comes many times with other words. If there are several books, begin each line with its book, such as "Genesis 1:1 …"; if there are several translations, save each in a file of its own.',
    );
  if (countNamedLate(verses) > MOST_NAMED_LATE)
    return noVerses(
      '책 이름보다 앞에 나오는 절이 있어 어느 책인지 알 수 없습니다. 책이 시작하는 곳마다 첫 절 위에 "출애굽기"처럼 책 이름을 적어 주세요.',
      'Some verses come before the name of their book. Put the name, such as "Exodus", above the first verse of each book.',
    );
  if (letters > verses.length * AVERAGE_VERSE_LIMIT)
    return noVerses(
      '여러 절이 한 문단에 이어져 있어 절을 나눌 수 없습니다. 절마다 줄을 바꾸어 "창세기 1:1 …" 형식으로 저장해 주세요.',
      'Many verses run on in one paragraph and cannot be told apart. Put each on its own line, such as "Genesis 1:1 …".',
    );
  if (!isMostlyRead(verses.length, account.countOf('noPlace')))
    return noVerses(
      '대부분의 줄에서 장과 절을 찾지 못했습니다. 각 줄을 "창세기 1:1 …" 형식으로 저장해 주세요.',
      'Most lines name no chapter and verse. Save each line in the form "Genesis 1:1 …".',
    );
  return hasSeveralScripts(verses) || saysAllTwice(verses) ? severalTranslations() : undefined;
}

const LEAST_SCATTERED = 3;

/** In a Bible each verse follows the one before; comments stand on a verse here and there, or on several at a time. */
function isScattered(verses: readonly ParsedVerse[]): boolean {
  const following = verses.filter(({ chapter, verse, lastVerse }, at) => {
    const before = verses[at - 1];
    return !lastVerse && (verse === 1 || (before?.chapter === chapter && before.verse + 1 === verse));
  });
  return verses.length >= LEAST_SCATTERED && following.length * 2 < verses.length;
}

/** Verses to learn by heart are scattered too; only the file's name tells them from comments. */
const MEMORY_VERSES = /암송|요절|memory[\s_-]*verse/i;

function readOtherText(written: string, request: ModuleParseRequest): ParsedModulePayload {
  const rows = commaTable(written, request.fileName ?? '');
  // No row goes on in the next one, however full it is.
  const text = rows?.map(lineOfRow).join('\n\n') ?? written;
  if (request.category !== 'bible') return asEntries(text, rows, request);
  const { fileName = '', defaultBook, defaultChapter, lockCategory } = request;
  const reading =
    readVersePerLine(text, fileName) ?? parseBibleTextWithAutoRepair(text, { defaultBook, defaultChapter });
  const lines = text.split('\n').map((line) => line.trim());
  const areVerses = MEMORY_VERSES.test(fileName) || haveReferencesBelow(lines);
  const maybeNotes = !lockCategory && !areVerses && isScattered(reading.verses);
  const notes = maybeNotes ? readNotes(text, rows, request) : null;
  if (notes?.isSure) return entriesPayload({ ...request, category: 'commentary' }, notes.entries, notes.leftOut);
  const known = versesOfTheBible(reading.verses);
  // A dictionary cites verses too, and some of its lines read like one. With verses on half of the lines it's a Bible,
  // unless each has a term before it: "은혜: 값없는 선물 (롬 3:24)".
  const maybeDictionary = !(known && lockCategory) && (maybeNotes || lines.length > known * 2);
  const dictionary = maybeDictionary ? readDictionary(text) : null;
  if (dictionary?.isSure && dictionary.entries.length > known * (maybeNotes ? 0.9 : 2))
    throw noVerses(
      '텍스트가 성경 구절 형식이 아니라 사전/주석 항목 형식(용어: 설명)으로 보입니다. 가져오기 종류를 「사전」 또는 「주석」으로 선택한 뒤 다시 시도해 주세요.',
      'The text looks like dictionary or commentary entries (Term: definition), not Bible verses. Choose “Dictionary” or “Commentary” as the import type and try again.',
    );
  if (!known)
    throw noVerses(
      '텍스트 파일에서 구절을 찾을 수 없습니다. "창세기 1:1 …" 형식을 사용해 주세요. "1:1 …" 형식이면 첫 줄에 책 이름을 적어 주세요.',
      'No verses were found in the text file. Use the "Genesis 1:1 …" format. If its lines begin with "1:1 …", put the name of the book on the first line.',
    );
  const flaw = flawOf(reading);
  if (flaw) throw flaw;
  return {
    ...biblePayload(reading.verses, versionNameOf(request), 'Text Import', 'User Import (TXT)'),
    leftOut: reading.leftOut,
  };
}

/** Takes the lines of a file and gives them as the next step wants them. What it leaves out it tells. */
type LineStep = (lines: readonly string[], account: Account) => readonly string[];

/** Phones put invisible marks around the parts of a reference that they copy. They tell something only beside Hebrew or Arabic. */
const withoutDirections: LineStep = (lines) =>
  lines.some((line) => /[\u0590-\u08ff]/.test(line))
    ? lines
    : lines.map((line) => line.replace(/[\u202a-\u202e\u2066-\u2069]/g, ''));

/** A cell between marks that doubles those inside, and one that has a comma. */
const DOUBLED_MARKS = /(?<=^|\t)"(?=[^\t]*"")((?:[^"\t]|"")*)"(?=\t|$)/g;
const MARKED_CELL = /(?<=^|\t)"(?=[^"\t]*,)([^"\t]*)"(?=\t|$)/g;

/** Spreadsheets put such cells between marks also where tabs part them. Where one has none, the marks are the text's own. */
const withoutCellMarks: LineStep = (written) => {
  if (!written.some((line) => /^"|\t"/.test(line))) return written;
  const areOwn = written.some((line) => /[",]/.test(line.replace(DOUBLED_MARKS, '').replace(MARKED_CELL, '')));
  const lines = areOwn ? written : written.map((line) => line.replace(MARKED_CELL, '$1'));
  return lines.map((line) => line.replace(DOUBLED_MARKS, (_, cell: string) => cell.replaceAll('""', '"')));
};

/** Jude has one chapter, so a text with "Jud 4:5" means Judges. */
const withJudges: LineStep = (lines) =>
  lines.some((line) => /^Jud\.? ?(?:[2-9]|\d\d):/.test(line))
    ? lines.map((line) => line.replace(/^Jud\.?(?= ?\d+:)/, 'Judges'))
    : lines;

const STEPS: readonly LineStep[] = [inOneColumn, withoutDirections, withoutCellMarks, withJudges];

/** Each kind that a text may be asks for its lines. */
const prepared = madeOnceFor((content: ImportContent) => {
  const account = new Account();
  const written: readonly string[] = importContentToText(content).split('\n');
  return { text: STEPS.reduce((lines, step) => step(lines, account), written).join('\n'), leftOut: account.leftOut };
});

function payloadOf(reading: PlainReading | null, request: ModuleParseRequest): ParsedModulePayload | null {
  if (!reading) return null;
  const { category, verses, dictionaryEntries = [], leftOut } = reading;
  return verses
    ? { ...biblePayload(verses, versionNameOf(request), 'Text Import', 'User Import (TXT)'), leftOut }
    : entriesPayload({ ...request, category }, dictionaryEntries, leftOut ?? []);
}

/** The text goes through the steps above, then to the plain forms, and only what none of them explains to the other readers. */
export async function parsePlainText(request: ModuleParseRequest): Promise<ParsedModulePayload> {
  const { text, leftOut } = prepared(request.content);
  const payload = payloadOf(readPlainForm(text, request), request) ?? readOtherText(text, request);
  const account = new Account();
  account.add(leftOut);
  account.add(payload.leftOut);
  return { ...payload, leftOut: account.leftOut };
}
