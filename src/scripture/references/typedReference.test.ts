// @vitest-environment node
import { expect, test } from 'vitest';
import { parsePassageReference } from './parsePassageReference';
import { formatPassageReference, formatPassageReferenceForLanguage, formatReferenceParts } from './passageReference';
import { bookWithoutTypedChapter, endWithinBook, readTypedReference } from './typedReference';

// The rules in SPELLINGS build on each other: "3장 16절에서 18절까지" loses its 절, then 에서 becomes a
// dash, then 까지 goes, which leaves "3장 16-18". A chapter alone runs to its last verse in the verse
// table. In a book of one chapter a bare number is a verse, so "Jude 5" is read as 1:5, but "1" or
// a number with 장 is the whole chapter.
test.each([
  // Korean
  ['요 3:16', 'John 3:16'],
  ['St. Mark 8:21', 'Mark 8:21'],
  ['Zach 4:6', 'Zechariah 4:6'],
  ['Phi 4:13', 'Philippians 4:13'],
  ['요3:16', 'John 3:16'],
  ['요한복음 3장 16절', 'John 3:16'],
  ['요한복음3장16절', 'John 3:16'],
  ['요한 복음 3:16', 'John 3:16'],
  ['요 3 16', 'John 3:16'],
  ['요 3.16', 'John 3:16'],
  ['요 3:16절', 'John 3:16'],
  ['요３：１６', 'John 3:16'],
  ['요 3:16 (개역한글)', 'John 3:16'],
  ['요 3:16 - 하나님의 사랑', 'John 3:16'],
  ['요 3:16-18', 'John 3:16-18'],
  ['요 3:16 - 18', 'John 3:16-18'],
  ['Luke 15:11\u201124', 'Luke 15:11-24'],
  ['요 3:16~18절', 'John 3:16-18'],
  ['요한복음 3장 16절-18절', 'John 3:16-18'],
  ['요한복음 3장 16절에서 18절까지', 'John 3:16-18'],
  ['창 1', 'Genesis 1:1-31'],
  ['창1장', 'Genesis 1:1-31'],
  ['창세기 제1장', 'Genesis 1:1-31'],
  ['시편 23편', 'Psalms 23:1-6'],
  ['시 23편 1절', 'Psalms 23:1'],
  ['시편 119편 105, 130절', 'Psalms 119:105, 130'],
  ['마 5-7장', 'Matthew 5:1-7:29'],
  ['마태복음 5장 ~ 7장', 'Matthew 5:1-7:29'],
  ['창 1:31-2:3', 'Genesis 1:31-2:3'],
  ['창세기 1장 31절 - 2장 3절', 'Genesis 1:31-2:3'],
  ['롬 8:1, 28-30', 'Romans 8:1, 28-30'],
  ['창세기 2장 4절하-25절', 'Genesis 2:4-25'],
  ['고전 13장 4~7절', '1 Corinthians 13:4-7'],
  ['고린도 전서 13장', '1 Corinthians 13:1-13'],
  ['사무엘 상 17:45', '1 Samuel 17:45'],
  ['요일 4:8', '1 John 4:8'],
  ['요한1서 4:8', '1 John 4:8'],
  ['이사야서 40:31', 'Isaiah 40:31'],
  ['사무엘기 상 17:45', '1 Samuel 17:45'],
  ['마태오 복음서 5:3', 'Matthew 5:3'],
  ['계시록 3:20', 'Revelation 3:20'],
  ['에베소 2:8', 'Ephesians 2:8'],
  ['누 2:1', 'Luke 2:1'],
  ['유다서 3', 'Jude 1:3'],
  ['유다서 1장', 'Jude 1:1-25'],
  // English
  ['John 3:16', 'John 3:16'],
  ['jn 3:16-18', 'John 3:16-18'],
  ['Jonh 3:16', 'John 3:16'],
  ['Jonah 3:1', 'Jonah 3:1'],
  ['jn 3', 'John 3:1-36'],
  ['Jn. 3:16.', 'John 3:16'],
  ['JOHN 3 v 16', 'John 3:16'],
  ['John chapter 3, verses 16-18', 'John 3:16-18'],
  ['Gen ch. 3:16', 'Genesis 3:16'],
  ['Ps 23', 'Psalms 23:1-6'],
  ['Psalm 119:105', 'Psalms 119:105'],
  ['Acts 2:14a, 36-41', 'Acts 2:14, 36-41'],
  ['Is 53:5', 'Isaiah 53:5'],
  ['1 Cor 13', '1 Corinthians 13:1-13'],
  ['1Cor13:4', '1 Corinthians 13:4'],
  ['1 Cor. 13:4–7', '1 Corinthians 13:4-7'],
  ['II Kings 2:11', '2 Kings 2:11'],
  ['I Sam 3:10', '1 Samuel 3:10'],
  ['ISam 3:10', '1 Samuel 3:10'],
  ['1 Ch 29:11', '1 Chronicles 29:11'],
  ['1 Chron 29:11', '1 Chronicles 29:11'],
  ['First John 1:9', '1 John 1:9'],
  ['Song of Songs 2:1', 'Song of Solomon 2:1'],
  ['Judges 4', 'Judges 4:1-24'],
  ['Matt 5-7', 'Matthew 5:1-7:29'],
  ['Jude 5', 'Jude 1:5'],
  ['Jude 3-5', 'Jude 1:3-5'],
  ['Philemon 1', 'Philemon 1:1-25'],
])('"%s" is %s', (typed, understood) => {
  const reference = readTypedReference(typed);
  // Null means refused; throwing here also narrows the type for the lines below.
  if (!reference) throw new Error('refused');
  expect(formatPassageReferenceForLanguage(reference, 'en')).toBe(understood);
  // The field hands the reference on as text.
  expect(readTypedReference(formatPassageReference(reference))).toEqual(reference);
});

// The refusals come from different steps. "고린도" is part of two book names, so bookByPartOfName
// picks neither. "로마서 강해 12" has a name of two words before a bare number, which must then be a
// full book name. "창 0", "창 51" and "창 3-2" fail the chapter bounds, as Genesis has 50 chapters.
test.each([
  '',
  '사랑',
  '창세기',
  'John',
  '3:16',
  '3 16',
  '고린도 13',
  '로마서 강해 12',
  '요 316',
  '창 0',
  '창 51',
  '시편 151편',
  '창 3-2',
  '창 3:18-16',
  '창 1:1-3, 2:5',
  '마 5:3; 눅 6:20',
  'John 3:16 and 4:1',
  'Judith 4:1',
  'Ecclesiasticus 3',
  'http://example.org/1:1',
])('"%s" is refused', (typed) => expect(readTypedReference(typed)).toBeNull());

// "마 27-29" is refused as a passage, so its last number, 29, is held against the 28 chapters of
// Matthew. "John 22:3" still reads as a passage, because chapters named with verses aren't checked
// there, and its chapter 22 is compared. "Jude 5" is chapter 1, so nothing is beyond the book.
test.each([
  ['요 22', '요한복음'],
  ['시 151편', '시편'],
  ['John 22:3', '요한복음'],
  ['마 27-29', '마태복음'],
  ['요 21', null],
  ['Jude 5', null],
  ['asdf', null],
])('"%s" asks for a chapter that is not in %s', (text, book) => expect(bookWithoutTypedChapter(text)).toBe(book));

// "20:30-25:3" ends in chapter 21, the last of John, and takes that chapter's last verse, 25,
// instead of 3. When the cut end falls in the starting chapter, endChapter is dropped, as for
// "21:20-22:3". A range that starts beyond the table, such as 3:40, is left whole.
test.each([
  ['요한 3:16-99', '요한복음 3:16-36'],
  ['요 3:1, 30-99', '요한복음 3:1, 30-36절'],
  ['요 20:30-25:3', '요한복음 20:30-21:25'],
  ['요 21:20-22:3', '요한복음 21:20-25'],
  // Some Bibles have more verses than our table.
  ['요 3:40', '요한복음 3:40'],
])('the range of "%s" is %s', (text, range) =>
  expect(formatReferenceParts(endWithinBook(readTypedReference(text)!))).toBe(range),
);

test('Lamentations written as two words is not Jeremiah', () => {
  // The first word alone is the full name of another book, so the space must not end the name.
  // This calls parsePassageReference directly, without the cleaning in readTypedReference.
  expect(parsePassageReference('예레미야 애가 3:22')?.book).toBe('예레미야애가');
});
