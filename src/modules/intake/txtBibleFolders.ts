/*
 * Recognizes folders that keep a Bible as one text per chapter, and reads book and chapter from a
 * file's name. The profiles differ in the names they accept but share one extractor, which tries
 * ever shorter ends of the name until one parses as a known book with a chapter.
 */
import { toNfc } from '../../platform';
import { type BookChapter, KOREAN_BOOK_SET, normalizeBookValue } from '../../scripture/references';
import { fileStem } from './importNaming';

/** A way to keep a Bible as one text file for each chapter. */
export interface TxtBibleFolderProfile {
  id: string;
  labelKo: string;
  labelEn: string;
  languageCode: string;
  verseLineStyle: 'verse_only';
  /**
   * Handed to `filter` as a bare function, so it can't rely on `this`.
   */
  matchFileName(name: string): boolean;
  extractBookChapter(name: string): BookChapter | null;
}

export interface TxtBibleFolderMatch {
  profile: TxtBibleFolderProfile;
  matchedFiles: number;
  totalFiles: number;
  confidence: 'high' | 'medium' | 'low';
}

/**
 * The Psalms have the most chapters. The limit is the same for each book, so 창120 passes though
 * 창세기 has 50.
 */
const MOST_CHAPTERS = 150;

/** "창1", "Gen 12", "창세기-01" or "시편 23편"; "마태복음 1-5장" begins with the first. */
export function parseBookChapterToken(token: string): BookChapter | null {
  // The name must end in something other than a digit, space, dot or hyphen, which leaves all
  // digits of the chapter to the number. Without a match `digits` is undefined and becomes NaN,
  // which fails the range check.
  const [, name, digits] =
    /^(.*?[^\d\s.-])[\s.-]*(?:제\s*)?(\d{1,3})(?:\s*[-–~]\s*\d{1,3})?\s*[장편]?$/.exec(toNfc(token).trim()) ?? [];
  const [book, chapter] = [normalizeBookValue(name), Number(digits)];
  return KOREAN_BOOK_SET.has(book) && chapter >= 1 && chapter <= MOST_CHAPTERS ? { book, chapter } : null;
}

/** The whole name first, then without what stands before the book: "표준새번역_시119", "01_창세기_03", "62-1 John 2", "KJV - Genesis 1". */
export function extractBookChapterFromFileName(fileName: string): BookChapter | null {
  // "창세기 1장(개역)"
  const name = fileStem(fileName).replace(/\s*\([^()]*\)$/, '');
  // A hyphen divides only before a letter, so "시편-119" stays whole. A leading number is cut off
  // too: "19시편119" gives "19" and "시편119".
  const parts = name.split(/_|\s*-\s*(?=\p{L})|(?<=^\d{1,3})[\s.-]+|(?<=^\d\d)(?=\p{L})/u);
  // The longest end must come first: "1 John 2" is split into "1" and "John 2", and would
  // otherwise be read as John.
  return parts.map((_, at) => parseBookChapterToken(parts.slice(at).join(' '))).find(Boolean) ?? null;
}

const KOREAN_CHAPTERS = {
  languageCode: 'ko',
  verseLineStyle: 'verse_only',
  extractBookChapter: extractBookChapterFromFileName,
} as const;

export const TXT_BIBLE_FOLDER_PROFILES: readonly TxtBibleFolderProfile[] = [
  {
    ...KOREAN_CHAPTERS,
    id: 'korean-prefixed-chapter-txt',
    labelKo: '한국어 역본_약어{장}.txt (표준새번역 등)',
    labelEn: 'Korean translation_{abbr}{chapter}.txt (e.g. SNB)',
    // Only the shape is tested here; whether the letters name a book shows when the chapter is
    // extracted.
    matchFileName: (name) => /._[가-힣a-z]+\d{1,3}$/i.test(fileStem(name)),
  },
  {
    ...KOREAN_CHAPTERS,
    id: 'korean-abbrev-chapter-txt',
    labelKo: '한국어 약어{장}.txt (창1.txt, 마5.txt)',
    labelEn: 'Korean {abbr}{chapter}.txt (Gen1.txt style)',
    // The shape alone would let 창151 in; the parser turns it down.
    matchFileName: (name) =>
      /^[가-힣a-z]+\d{1,3}$/i.test(fileStem(name)) && parseBookChapterToken(fileStem(name)) !== null,
  },
];

/** The profile that most of a folder's texts fit. */
export function detectTxtBibleFolderProfile(fileNames: readonly string[]): TxtBibleFolderMatch | null {
  const texts = fileNames.filter((name) => /\.txt$/i.test(name));
  // The sort is stable, so on a tie the profile listed first wins.
  const [best] = TXT_BIBLE_FOLDER_PROFILES.map((profile) => ({
    profile,
    matchedFiles: texts.filter(profile.matchFileName).length,
  })).sort((a, b) => b.matchedFiles - a.matchedFiles);
  // This also covers a folder without texts, which would otherwise divide 0 by 0 below.
  if (!best?.matchedFiles) return null;
  const share = best.matchedFiles / texts.length;
  // 17 of 20 texts is exactly 0.85 and still high; 16 of 20 is medium.
  return { ...best, totalFiles: texts.length, confidence: share >= 0.85 ? 'high' : share >= 0.5 ? 'medium' : 'low' };
}
