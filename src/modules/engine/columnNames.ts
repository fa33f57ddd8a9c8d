import { trimmedTextOf } from '../../platform';

// What people call the columns of a table, and the members of a JSON record, in both languages.

const words = (list: string) => new Set(list.split(' '));

const NAMES = {
  place: words(
    '구절 성경구절 장절 성구 본문구절 reference ref passage versereference scripturereference osisid osisref',
  ),
  book: words('책 권 성경 성경책 성서 책이름 성경이름 권명 책명 book bookname booktitle b'),
  bookNumber: words('책번호 권번호 bookid booknumber booknum bookno bnumber'),
  chapter: words('장 편 장번호 chapter chapternumber chapternum chapterno chap ch c'),
  verse: words(
    '절 절번호 시작절 첫절 verse verses versenumber versenum verseno versestart startverse fromverse from vs v',
  ),
  lastVerse: words('끝절 마지막절 verseend endverse toverse lastverse to'),
  text: words('본문 내용 말씀 성경본문 텍스트 text versetext scripture scripturetext content body verse t'),
  comment: words('주석 강해 주해 해설 묵상 주 comment comments commentary exposition note notes footnote footnotes'),
  term: words('표제어 용어 단어 낱말 항목 제목 이름 어휘 주제 headword word term entry title name topic subject key'),
  meaning: words(
    '내용 설명 뜻 뜻풀이 풀이 정의 해설 의미 definition definitions description desc meaning meanings explanation content text body entry value',
  ),
} as const;

export type ColumnRole = keyof typeof NAMES;

/** Whether a column called so may hold this: "Verse_Text", "본문 (개역한글)". */
export const isCalled = (name: string, role: ColumnRole): boolean =>
  NAMES[role].has(
    name
      .toLowerCase()
      .replace(/\(.*?\)|[\s_.*-]/g, '')
      .replace(/^\ufeff/, ''),
  );

/** The text of the first member that is called so. */
export const memberCalled = (record: Readonly<Record<string, unknown>>, role: ColumnRole): string =>
  Object.entries(record)
    .filter(([name]) => isCalled(name, role))
    .map(([, value]) =>
      Array.isArray(value) ? value.map(trimmedTextOf).filter(Boolean).join('\n\n') : trimmedTextOf(value),
    )
    .find(Boolean) ?? '';
