import { KOREAN_BOOK_NAMES } from './bookNames';

/** Pattern texts for references in running text, to be put into larger patterns. */
export const VERSE_REF_PATTERN = String.raw`\d{1,3}\s*[:：]\s*\d{1,3}(?:\s*[-–—~]\s*\d{1,3})?`;
export const KOREAN_VERSE_REF_PATTERN = String.raw`\d{1,3}\s*장\s*\d{1,3}\s*절`;

/** "(3:16, 4:1-5)", without a book name inside. */
export const PARENTHESIZED_REFS_PATTERN = new RegExp(
  String.raw`\(\s*${VERSE_REF_PATTERN}(?:\s*,\s*${VERSE_REF_PATTERN})*\s*\)`,
  'g',
);

export const KOREAN_SHORT_BOOK_ABBREVIATIONS: readonly string[] = (
  '살전 살후 딤전 딤후 벧전 벧후 삼상 삼하 왕상 왕하 대상 대하 고전 고후 ' +
  '창 출 레 민 신 수 삿 룻 스 느 에 욥 시 잠 전 아 사 렘 애 겔 단 호 욜 암 옵 욘 미 나 합 습 학 슥 말 마 막 눅 요 행 롬 갈 엡 빌 골 살 딤 딛 몬 히 약 벧 유 계'
).split(' ');

/** Any Korean book name or abbreviation, even with spaces or line breaks between its letters. */
export const bookNamePattern: string = [...KOREAN_BOOK_NAMES, ...KOREAN_SHORT_BOOK_ABBREVIATIONS]
  .map((name) => [...name].join(String.raw`\s*`))
  .join('|');
