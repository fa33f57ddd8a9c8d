/**
 * The 66 books in canonical order: Korean name (the key of every record of the app) and what other Korean Bibles call
 * the book, without blanks; English names; USFM code; Korean abbreviations; English abbreviations; verses of each chapter.
 * The division is that of the KJV, except that 2 Corinthians 13 and 3 John count as in the Korean Revised Version.
 */
const TABLE = `
창세기 | Genesis | GEN | 창 | gen | 31 25 24 26 32 22 24 22 29 32 32 20 18 24 21 16 27 33 38 18 34 24 20 67 34 35 46 22 35 43 55 32 20 31 29 43 36 30 23 23 57 38 34 34 28 34 31 22 33 26
출애굽기, 탈출기, 탈 | Exodus | EXO | 출 | ex, exod | 22 25 22 31 23 30 25 32 35 29 10 51 22 31 27 36 16 27 25 26 36 31 33 18 40 37 21 43 46 38 18 35 23 35 35 38 29 31 43 38
레위기 | Leviticus | LEV | 레 | lev | 17 16 17 35 19 30 38 36 24 20 47 8 59 57 33 34 16 30 37 27 24 33 44 23 55 46 34
민수기 | Numbers | NUM | 민 | num | 54 34 51 49 31 27 89 26 23 36 35 16 33 45 41 50 13 32 22 29 35 41 30 25 18 65 23 31 40 16 54 42 56 29 34 13
신명기 | Deuteronomy | DEU | 신 | deut, dt | 46 37 29 49 33 25 26 20 29 22 32 32 18 29 23 22 20 22 21 20 23 30 25 22 19 19 26 68 29 20 30 52 29 12
여호수아, 여호수아기, 여호 | Joshua | JOS | 수 | josh | 18 24 17 24 15 27 26 35 27 43 23 24 33 15 63 10 18 28 51 9 45 34 16 33
사사기, 판관기, 재판관기, 판관, 판 | Judges | JDG | 삿 | judg, jdgs | 36 23 31 24 31 40 25 35 57 18 40 15 25 20 20 31 13 31 30 48 25
룻기 | Ruth | RUT | 룻 | ruth, ru | 22 23 18 22
사무엘상, 사무엘기상, 사무엘상권, 사무엘기상권, 1사무 | 1 Samuel | 1SA | 삼상, 사상 | 1sam | 28 36 21 22 12 21 17 22 27 27 15 25 23 52 35 23 58 30 24 42 15 23 29 22 44 25 12 25 11 31 13
사무엘하, 사무엘기하, 사무엘하권, 사무엘기하권, 2사무 | 2 Samuel | 2SA | 삼하, 사하 | 2sam | 27 32 39 12 25 23 29 18 13 19 27 31 39 33 37 23 29 33 43 26 22 51 39 25
열왕기상, 열왕기상권, 열왕상, 1열왕 | 1 Kings | 1KI | 왕상 | 1kgs, 1ki | 53 46 28 34 18 38 51 66 28 29 43 33 34 31 34 34 24 46 21 43 29 53
열왕기하, 열왕기하권, 열왕하, 2열왕 | 2 Kings | 2KI | 왕하 | 2kgs, 2ki | 18 25 27 44 27 33 20 29 37 36 21 21 25 29 38 20 41 37 37 21 26 20 37 20 30
역대상, 역대지상, 역대기상, 역대기상권, 1역대 | 1 Chronicles | 1CH | 대상 | 1chr, 1ch | 54 55 24 43 26 81 40 40 44 14 47 40 14 17 29 43 27 17 19 8 30 19 32 31 31 32 34 21 30
역대하, 역대지하, 역대기하, 역대기하권, 2역대 | 2 Chronicles | 2CH | 대하 | 2chr, 2ch | 17 18 17 22 14 42 22 18 31 19 23 16 22 15 19 14 19 34 11 37 20 12 21 27 28 23 9 27 36 27 21 33 25 33 27 23
에스라, 에스라기, 에즈라, 에즈라기, 에즈 | Ezra | EZR | 스 | ezr | 11 70 13 24 17 22 28 36 15 44
느헤미야, 느헤미야기, 느헤 | Nehemiah | NEH | 느 | neh | 11 20 32 23 19 19 73 18 38 39 36 47 31
에스더, 에스더기, 에스델, 에스테르, 에스테르기, 에스 | Esther | EST | 에 | est | 22 23 15 17 14 14 10 17 32 3
욥기 | Job | JOB | 욥 | job | 22 13 26 21 27 30 21 22 35 22 20 25 28 22 35 22 16 21 29 29 34 30 17 25 6 14 23 28 25 31 40 22 33 37 16 33 24 41 30 24 34 17
시편 | Psalms, Psalm | PSA | 시 | ps, psa | 6 12 8 8 12 10 17 9 20 18 7 8 6 7 5 11 15 50 14 9 13 31 6 10 22 12 14 9 11 12 24 11 22 22 28 12 40 22 13 17 13 11 5 26 17 11 9 14 20 23 19 9 6 7 23 13 11 11 17 12 8 12 11 10 13 20 7 35 36 5 24 20 28 23 10 12 20 72 13 19 16 8 18 12 13 17 7 18 52 17 16 15 5 23 11 13 12 9 9 5 8 28 22 35 45 48 43 13 31 7 10 10 9 8 18 19 2 29 176 7 8 9 4 8 5 6 5 6 8 8 3 18 3 3 21 26 9 8 24 13 10 7 12 15 21 10 20 14 9 6
잠언, 잠언서 | Proverbs | PRO | 잠 | prov, pr | 33 22 35 27 23 35 27 36 18 32 31 28 25 35 33 33 28 24 29 30 31 29 35 34 28 28 27 28 27 33 31
전도서, 코헬렛, 코헬 | Ecclesiastes | ECC | 전 | eccl, ecc | 18 26 22 16 20 12 29 17 18 20 10 14
아가, 아가서, 솔로몬의노래, 솔로몬의아가 | Song of Solomon, Song of Songs, Solomon's Song | SNG | 아 | song, sos | 17 17 11 16 16 13 13 14
이사야, 이사야서, 이사 | Isaiah | ISA | 사 | isa | 31 22 26 6 30 13 25 22 21 34 16 6 22 32 9 14 14 7 25 6 17 25 18 23 12 21 13 29 24 33 9 20 24 17 10 22 38 22 8 31 29 25 28 28 25 13 15 22 26 11 23 15 12 17 13 12 21 14 21 22 11 12 19 12 25 24
예레미야, 예레미야서, 예레 | Jeremiah | JER | 렘, 예 | jer | 19 37 25 31 31 30 34 22 26 25 23 17 27 22 21 21 27 23 15 18 14 30 40 10 38 24 22 17 32 24 40 44 26 22 19 32 21 28 18 16 18 22 13 30 5 28 7 47 39 46 64 34
예레미야애가, 애가, 예레미야의애가, 예레미야서애가 | Lamentations | LAM | 애 | lam | 22 22 66 22 22
에스겔, 에스겔서, 에제키엘, 에제키엘서, 에제 | Ezekiel | EZK | 겔 | ezek, ezk | 28 10 27 17 17 14 27 18 11 22 25 28 23 23 8 63 24 32 14 49 32 31 49 27 17 21 36 26 21 26 18 32 33 31 15 38 28 23 29 49 26 20 27 31 25 24 23 35
다니엘, 다니엘서, 다니 | Daniel | DAN | 단 | dan | 21 49 30 37 31 28 28 27 27 21 45 13
호세아, 호세아서, 호세 | Hosea | HOS | 호 | hos | 11 23 5 19 15 11 16 14 17 15 12 14 16 9
요엘, 요엘서 | Joel | JOL | 욜 | joel | 20 32 21
아모스, 아모스서, 아모 | Amos | AMO | 암 | amos | 15 16 15 13 27 14 17 14 15
오바댜, 오바댜서, 오바디야, 오바디야서, 오바드야, 오바드야서, 오바 | Obadiah | OBA | 옵 | obad, ob | 21
요나, 요나서 | Jonah | JON | 욘 | jon | 17 10 10 11
미가, 미가서, 미카, 미카서 | Micah | MIC | 미 | mic | 16 13 12 13 15 16 20
나훔, 나훔서 | Nahum | NAM | 나 | nah | 15 13 19
하박국, 하박국서, 하바꾹, 하바꾹서, 하바쿡, 하바쿡서, 하바 | Habakkuk | HAB | 합 | hab | 17 20 19
스바냐, 스바냐서, 스바니야, 스바니야서, 스바 | Zephaniah | ZEP | 습 | zeph | 18 15 20
학개, 학개서, 하깨, 하깨서, 하까이, 하까이서, 하까 | Haggai | HAG | 학 | hag | 15 23
스가랴, 스가랴서, 즈가리야, 즈가리야서, 즈카르야, 즈카르야서, 즈카 | Zechariah | ZEC | 슥 | zech | 21 13 10 14 11 15 14 23 17 12 17 14 9 21
말라기, 말라기서, 말라키, 말라키서, 말라 | Malachi | MAL | 말 | mal | 14 17 18 6
마태복음, 마태복음서, 마태오복음, 마태오복음서, 마태오, 마태 | Matthew | MAT | 마 | matt, mat, mt | 25 23 17 25 48 34 29 34 38 42 30 50 58 36 39 28 27 35 30 34 46 46 39 51 46 75 66 20
마가복음, 마가복음서, 마르코복음, 마르코복음서, 마르코, 마르, 마가 | Mark | MRK | 막 | mk, mrk, mr | 45 28 35 41 43 56 37 38 50 52 33 44 37 72 47 20
누가복음, 누가복음서, 루가복음, 루가복음서, 루가, 루카복음, 루카복음서, 루카, 누가 | Luke | LUK | 눅 | lk, luke | 80 52 38 44 39 49 50 56 62 42 54 59 35 35 32 31 37 43 48 47 38 71 56 53
요한복음, 요한복음서 | John | JHN | 요 | jn, john | 51 25 36 54 47 71 53 59 41 42 57 50 38 31 27 33 26 40 42 31 25
사도행전, 사도 | Acts, Acts of the Apostles | ACT | 행 | acts, ac | 26 47 26 37 42 15 60 40 43 48 30 25 52 28 41 40 34 28 41 38 40 30 35 27 27 32 44 31
로마서, 로마 | Romans | ROM | 롬 | rom, ro | 32 29 31 25 21 23 25 39 33 21 36 21 14 23 33 27
고린도전서, 고린도1서, 고린토1서, 고린토전서, 코린토1서, 1고린, 1코린 | 1 Corinthians | 1CO | 고전 | 1cor, 1co | 31 16 23 21 13 20 40 13 27 33 34 31 13 40 58 24
고린도후서, 고린도2서, 고린토2서, 고린토후서, 코린토2서, 2고린, 2코린 | 2 Corinthians | 2CO | 고후 | 2cor, 2co | 24 17 18 18 21 18 16 24 15 18 33 21 13
갈라디아서, 갈라티아서, 갈라 | Galatians | GAL | 갈 | gal, ga | 24 21 29 31 26 18
에베소서, 에페소서, 에페 | Ephesians | EPH | 엡 | eph | 23 22 21 32 33 24
빌립보서, 필립비서, 필리피서, 필립, 필리 | Philippians | PHP | 빌 | phil, php | 30 30 21 23
골로새서, 골로사이서, 콜로새서, 골로, 콜로 | Colossians | COL | 골 | col | 29 23 25 18
데살로니가전서, 데살로니가1서, 데살로니카1서, 데살로니카전서, 테살로니카1서, 1데살, 1테살 | 1 Thessalonians | 1TH | 살전 | 1thess, 1th | 10 20 13 18 28
데살로니가후서, 데살로니가2서, 데살로니카2서, 데살로니카후서, 테살로니카2서, 2데살, 2테살 | 2 Thessalonians | 2TH | 살후 | 2thess, 2th | 12 17 18
디모데전서, 디모데1서, 디모테오1서, 디모테오전서, 티모테오1서, 1디모, 1티모 | 1 Timothy | 1TI | 딤전 | 1tim, 1ti | 20 15 16 16 25 21
디모데후서, 디모데2서, 디모테오2서, 디모테오후서, 티모테오2서, 2디모, 2티모 | 2 Timothy | 2TI | 딤후 | 2tim, 2ti | 18 26 17 22
디도서, 티토서, 티토, 디도 | Titus | TIT | 딛 | tit, titus | 16 15 15
빌레몬서, 필레몬서, 필레 | Philemon | PHM | 몬 | phlm, phm | 25
히브리서, 히브 | Hebrews | HEB | 히 | heb | 14 18 19 16 14 20 28 13 28 39 40 29 25
야고보서, 야고 | James | JAS | 약 | jas, jam | 27 26 18 17 20
베드로전서, 베드로1서, 1베드 | 1 Peter | 1PE | 벧전 | 1pet, 1pe | 25 25 22 19 14
베드로후서, 베드로2서, 2베드 | 2 Peter | 2PE | 벧후 | 2pet, 2pe | 21 22 18
요한일서, 요한1서, 1요한 | 1 John | 1JN | 요일 | 1jn | 10 29 24 21 21
요한이서, 요한2서, 2요한 | 2 John | 2JN | 요이 | 2jn | 13
요한삼서, 요한3서, 3요한 | 3 John | 3JN | 요삼 | 3jn | 15
유다서, 유다 | Jude | JUD | 유 | jude, jud | 25
요한계시록, 계시록, 요한묵시록, 묵시록, 묵시 | Revelation, Revelation of John | REV | 계, 요계 | rev, re | 20 29 22 11 14 17 17 13 21 11 19 17 18 20 8 21 18 24 21 15 27 21
`;

export interface BibleBook {
  readonly name: string;
  readonly otherKoreanNames: readonly string[];
  readonly englishNames: readonly [string, ...string[]];
  readonly code: string;
  readonly koreanAbbreviations: readonly string[];
  readonly englishAbbreviations: readonly string[];
  readonly verseCounts: readonly number[];
}

export const BOOKS: readonly BibleBook[] = TABLE.trim()
  .split('\n')
  .map((line) => {
    const [koreanNames = '', englishNames = '', code = '', korean = '', english = '', verses = ''] = line.split(' | ');
    const [name = '', ...otherKoreanNames] = koreanNames.split(', ');
    const [englishName = '', ...otherNames] = englishNames.split(', ');
    return {
      name,
      otherKoreanNames,
      englishNames: [englishName, ...otherNames],
      code,
      koreanAbbreviations: korean.split(', '),
      englishAbbreviations: english.split(', '),
      verseCounts: verses.split(' ').map(Number),
    };
  });

export const OT_BOOK_COUNT = 39;
const MOST_CHAPTERS = 150;
export const MOST_VERSES = 176;

export const KOREAN_BOOKS: readonly string[] = BOOKS.map((book) => book.name);
export const KOREAN_BOOK_SET: ReadonlySet<string> = new Set(KOREAN_BOOKS);
export const BIBLE_BOOK_CODES: readonly string[] = BOOKS.map((book) => book.code);
export const BIBLE_BOOK_VERSE_COUNTS: ReadonlyMap<string, readonly number[]> = new Map(
  BOOKS.map((book) => [book.name, book.verseCounts]),
);
/** What book pickers list: "요한복음 (John)". */
export const BIBLE_BOOK_OPTIONS: readonly string[] = BOOKS.map((book) => `${book.name} (${book.englishNames[0]})`);

const INDEX_BY_NAME = new Map(KOREAN_BOOKS.map((name, index) => [name, index]));
const NAME_BY_CODE = new Map(BOOKS.map((book) => [book.code, book.name]));

/** The canonical position from 0 to 65, or -1. */
export const bookIndexOf = (name: string): number => INDEX_BY_NAME.get(name) ?? -1;
export const bookNameFromNumber = (number: number): string | null => KOREAN_BOOKS[number - 1] ?? null;
export const bookCodeFromName = (name: string): string | null => BOOKS[bookIndexOf(name)]?.code ?? null;
export const bookNameFromUsfmCode = (code: string): string | null => NAME_BY_CODE.get(code) ?? null;
/** The English name, or the name itself for a book outside the table. */
export const englishBookName = (name: string): string => BOOKS[bookIndexOf(name)]?.englishNames[0] ?? name;

/** The name that the user reads. */
export const localizeBookName = (name: string, language: string): string =>
  language === 'ko' ? name : englishBookName(name);

export function isOldTestamentBook(name: string): boolean {
  const index = bookIndexOf(name);
  return index >= 0 && index < OT_BOOK_COUNT;
}
export const isNewTestamentBook = (name: string): boolean => bookIndexOf(name) >= OT_BOOK_COUNT;

/** The oldest manuscripts don't have these, or some Bibles count them to the verse before. */
const NOT_IN_EVERY_BIBLE = new Set(
  `마태복음 17:21; 마태복음 18:11; 마태복음 23:14; 마가복음 7:16; 마가복음 9:44; 마가복음 9:46; 마가복음 11:26;
  마가복음 15:28; 누가복음 17:36; 누가복음 23:17; 요한복음 5:4; 사도행전 8:37; 사도행전 15:34; 사도행전 24:7;
  사도행전 28:29; 로마서 16:24; 고린도후서 13:14; 요한삼서 1:15`.split(/;\s+/),
);

/** Whether a whole Bible may be without the verse. */
export const mayLackVerse = ({ book, chapter }: { book: string; chapter: number }, verse: number): boolean =>
  NOT_IN_EVERY_BIBLE.has(`${book} ${chapter}:${verse}`);

export const chapterCountOfBook = (name: string): number => BIBLE_BOOK_VERSE_COUNTS.get(name)?.length ?? MOST_CHAPTERS;
export const versesInChapter = (name: string, chapter: number): number =>
  BIBLE_BOOK_VERSE_COUNTS.get(name)?.[chapter - 1] ?? MOST_VERSES;

/** Whether any Bible has this verse. English ones make two of the last verse of 2 Corinthians. */
export const isInBible = (book: string, chapter: number, verse: number): boolean =>
  chapter <= chapterCountOfBook(book) &&
  verse <= versesInChapter(book, chapter) + Number(book === '고린도후서' && chapter === 13);

/** @public */
export const findBibleBookOption = (text: string): string | null =>
  BIBLE_BOOK_OPTIONS.find((option) => option.startsWith(text)) ?? null;
/** The book of a picker's label; a plain book name works as well. */
export const bookOfOption = (label: string): string => (label.split('(')[0] ?? '').trim();

/** Korean counts the psalms with a word of their own. */
export const chapterUnit = (book: string | null | undefined): '장' | '편' => (book === '시편' ? '편' : '장');

/** A chapter's number as it stands in a sentence: "3장", "23편", or plain in English. */
export const chapterLabel = (book: string | null, chapter: number | null, locale: string): string =>
  `${chapter}${locale === 'ko' ? chapterUnit(book) : ''}`;
