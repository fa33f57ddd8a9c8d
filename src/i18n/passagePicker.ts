import { textTable } from './textTable';

/** The picker for book, chapter and verses. */
export const passagePickerTexts = textTable({
  passage: ['본문', 'Passage'],
  book: ['성경 책명 선택', 'Select biblical book'],
  oldTestament: ['구약', 'Old Testament'],
  newTestament: ['신약', 'New Testament'],
  chapterOf: ['{chapter}장', 'Ch. {chapter}'],
  versesOf: ['{verses}절', 'v. {verses}'],
  rangesOf: ['{count}개 구간', '{count} ranges'],
  step: {
    chapter: ['장 선택', 'Chapter'],
    verse: ['{chapter}장 · 절 선택', 'Ch. {chapter} · Verse'],
    endChapter: ['끝 장 선택', 'End chapter'],
    endVerse: ['{endChapter}장 · 끝 절', 'Ch. {endChapter} · End verse'],
  },
  back: {
    chapter: ['책 선택으로 돌아가기', 'Back to books'],
    verse: ['장 선택으로 돌아가기', 'Back to chapters'],
    endChapter: ['이전 단계', 'Back'],
    endVerse: ['이전 단계', 'Back'],
  },
  status: {
    chapter: ['장을 선택하세요', 'Select a chapter'],
    verse: ['절을 선택하세요', 'Select verse(s)'],
    verses: ['{verses}절', 'v{verses}'],
    range: ['현재 구간: {verses}절', 'Current range: {verses}'],
    nextRange: ['다음 구간의 절을 선택하세요', 'Select verses for the next range'],
    allRanges: ['최대 3개 구간을 선택했습니다', '3 ranges selected'],
    endChapter: ['{chapter}장 {start}절에서 끝 장', 'From {chapter}:{start} — pick end chapter'],
    endVerse: ['{chapter}장 {start}절에서 끝 절', 'From {chapter}:{start} — pick end verse'],
    intoChapter: ['{chapter}장 {start}절 ~ {endChapter}장 {end}절', '{chapter}:{start}–{endChapter}:{end}'],
  },
  wholeChapter: ['장 전체', 'Whole chapter'],
  anotherChapter: ['다른 장까지', 'Another chapter'],
  severalRanges: ['여러 구간 (최대 3)', 'Multiple ranges (up to 3)'],
  addRange: ['구간 추가', 'Add range'],
  selectedRanges: ['선택된 구절 구간', 'Selected verse ranges'],
  noRange: ['아직 선택한 구간이 없습니다', 'No ranges selected yet'],
  done: ['완료', 'OK'],
});
