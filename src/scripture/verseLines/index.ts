export {
  renderBibleVerseLineHtml,
  renderBibleVerseLinesHtml,
  VERSE_LINE_CLASS,
  VERSE_LINE_STYLES,
} from './verseLineHtml';
export {
  formatPassageVerseLines,
  gluedVerses,
  isVerseNumber,
  numberVerseLines,
  padVerseNumber,
  parseVerseLines,
  readBareNumber,
  readNumberedLine,
  type VerseLineEntry,
  verseLineAt,
  versesToNumberedLines,
} from './verseLines';
