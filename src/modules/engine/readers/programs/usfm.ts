import { strongsMarks } from '../../../../scripture';
import { bookNameFromUsfmCode, stripUsfmMarkers, VERSE_NUMBER, versesNumbered } from '../../../../scripture/references';
import { Account } from '../../account';
import { type ModuleParseRequest, type ParsedModulePayload, type ParsedVerse, pushImportVerse } from '../../payload';
import { importContentToText } from '../../sourceText';
import { biblePayload, noVerses, versionNameOf } from '../biblePayload';

/** Notes, cross-references, figures and second numberings, each up to its end marker within the verse. */
const ASIDES = /\\(f|fe|ef|x|ex|fig|rq|va|vp|ca)\s(?:(?!\\\1\s)[\s\S])*?\\\1\*/g;
/**
 * Titles, headings, introductions and remarks reach to the next marker of a paragraph, over several lines. Only \it, for
 * italics, begins like an introduction and is none.
 */
const HEADINGS =
  /\\(s|sr|sp|sd|ms|mr|mt|mte|r|d|qa|qd|cl|cp|cd|h|toc|toca|rem|sts|i(?!t\s)[a-z]+)\d?(?=\s|$)(?:(?!\n\s*\\(?!\+|(?:nd|add|w|wj|bk|it|bd|em|sc|k|pn|tl|qt|f|x)\b))[\s\S])*/g;
/** A word with its Strong's numbers: \w gnat|strong="G2971"\w* */
const TAGGED_WORD = /\\\+?w\s+([^\\|]*)\|[^\\]*?\bstrong="([^"]*)"[^\\]*\\\+?w\*/g;
const SIDEBARS = /\\esb\b[\s\S]*?(?:\\esbe\b|$)/g;
const MILESTONES = /\\[a-z]+\d?-[se]\b[^\\]*\\\*|\\ts\\\*/g;
/** How translators type quotation marks; left so, they would be taken for tags. */
const QUOTES: Record<string, string> = { '<<': '“', '>>': '”', '<': '‘', '>': '’' };
/** Chinese and Thai texts may begin right after the number. */
const PLACES = new RegExp(String.raw`\\(id|ID)\s+(\S+)|\\([cv])\s*(${VERSE_NUMBER})`, 'g');

/** The text between two marks without what stands beside it, which goes into the account. */
const textBeside = (marked: string, account: Account) =>
  stripUsfmMarkers(
    marked
      .replace(ASIDES, (note) => {
        account.leaveOut('notes', stripUsfmMarkers(note));
        return '';
      })
      .replace(HEADINGS, (heading, marker: string) => {
        const words = stripUsfmMarkers(heading);
        if (words && marker !== 'ide') account.leaveOut(marker.startsWith('i') ? 'introductions' : 'headings', words);
        return '\n';
      })
      .replace(MILESTONES, '')
      // Each number has its letter.
      .replace(TAGGED_WORD, (_, word: string, numbers: string) => word.trimEnd() + strongsMarks(numbers, 'ot'))
      .replace(/~|\/\//g, ' '),
  );

/** Reads markers, not lines: poetry and paragraphs belong to the verse before them. */
export function usfmVerses(source: string, account = new Account()): ParsedVerse[] {
  const verses: ParsedVerse[] = [];
  const usfm = source.replace(SIDEBARS, (sidebar) => {
    account.leaveOut('introductions', stripUsfmMarkers(sidebar));
    return '';
  });
  const marks = [...usfm.matchAll(PLACES)];
  /** A book's names and titles before its first chapter are no loss, its introduction is. */
  const fileAccount = new Account();
  let [book, chapter] = ['', 0];
  for (const [index, { 0: mark, 2: id, 3: marker, 4: number = '', index: start }] of marks.entries()) {
    if (id) {
      const code = id
        .replace(/[^a-z\d]/gi, '')
        .slice(0, 3)
        .toUpperCase();
      [book, chapter] = [bookNameFromUsfmCode(code) ?? code, 0];
    } else if (marker === 'c') chapter = Number.parseInt(number, 10);
    const text = textBeside(usfm.slice(start + mark.length, marks[index + 1]?.index), chapter ? account : fileAccount);
    if (marker === 'c') {
      if (text) account.leaveOut('noPlace', text);
    } else if (marker) {
      const isRead = pushImportVerse(verses, {
        book,
        chapter,
        ...versesNumbered(number),
        text: text.replace(/<W[GH]\d+>|<<|>>|[<>]/g, (sign) => QUOTES[sign] ?? sign),
      });
      if (!isRead) account.leaveOut(text ? 'noPlace' : 'noText', `${book} ${chapter}:${number} ${text}`);
    }
  }
  account.add(fileAccount.leftOut.filter(({ reason }) => reason === 'introductions'));
  return verses;
}

export function parseUsfmText(text: string, versionName: string, source: string): ParsedModulePayload {
  const account = new Account();
  const verses = usfmVerses(text, account);
  if (verses.length)
    return { ...biblePayload(verses, versionName, source, 'User Import (USFM)'), leftOut: account.leftOut };
  throw noVerses(
    'USFM 파일에서 구절을 찾을 수 없습니다. \\id, \\c, \\v 마커를 확인해 주세요.',
    'No verses were found in the USFM file. Check the \\id, \\c, and \\v markers.',
  );
}

export const parseUsfm = async (request: ModuleParseRequest) =>
  parseUsfmText(importContentToText(request.content), versionNameOf(request), 'USFM Import');
