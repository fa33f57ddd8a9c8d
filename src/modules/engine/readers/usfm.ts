import { bookNameFromUsfmCode, stripUsfmMarkers } from '../../../scripture/references';
import { type ModuleParseRequest, type ParsedModulePayload, type ParsedVerse, pushImportVerse } from '../payload';
import { importContentToText } from '../sourceText';
import { biblePayload, noVerses, versionNameOf } from './biblePayload';

/** Notes, cross-references, figures and second numberings, each up to its end marker within the verse. */
const ASIDES = /\\(f|fe|ef|x|ex|fig|rq|va|vp|ca)\s(?:(?!\\\1\s)[\s\S])*?\\\1\*/g;
/** Titles, headings and remarks reach to the end of their line. */
const HEADINGS = /\\(?:s|sr|sp|sd|ms|mr|mt|mte|r|d|qa|qd|cl|cp|cd|h|toc|rem|sts|ip|is|imt)\d?(?=\s|$).*/gm;
const MILESTONES = /\\[a-z]+\d?-[se]\b[^\\]*\\\*|\\ts\\\*/g;
/** How translators type quotation marks; left so, they would be taken for tags. */
const QUOTES: Record<string, string> = { '<<': '“', '>>': '”', '<': '‘', '>': '’' };
const PLACES = /\\(id|ID)\s+(\S+)|\\([cv])\s+(\d+)\S*/g;

/** Reads markers, not lines: poetry and paragraphs belong to the verse before them. */
export function usfmVerses(usfm: string): ParsedVerse[] {
  const verses: ParsedVerse[] = [];
  const marks = [...usfm.matchAll(PLACES)];
  let [book, chapter] = ['', 0];
  for (const [index, { 0: mark, 2: id, 3: marker, 4: number, index: start }] of marks.entries()) {
    if (id) {
      const code = id
        .replace(/[^a-z\d]/gi, '')
        .slice(0, 3)
        .toUpperCase();
      [book, chapter] = [bookNameFromUsfmCode(code) ?? code, 0];
    } else if (marker === 'c') chapter = Number(number);
    else {
      const marked = usfm.slice(start + mark.length, marks[index + 1]?.index);
      const text = stripUsfmMarkers(
        marked
          .replace(ASIDES, '')
          .replace(HEADINGS, '')
          .replace(MILESTONES, '')
          .replace(/~|\/\//g, ' '),
      );
      pushImportVerse(verses, {
        book,
        chapter,
        verse: Number(number),
        text: text.replace(/<<|>>|[<>]/g, (sign) => QUOTES[sign] ?? sign),
      });
    }
  }
  return verses;
}

export function parseUsfmText(text: string, versionName: string, source: string): ParsedModulePayload {
  const verses = usfmVerses(text);
  if (verses.length) return biblePayload(verses, versionName, source, 'User Import (USFM)');
  throw noVerses(
    'USFM 파일에서 구절을 찾을 수 없습니다. \\id, \\c, \\v 마커를 확인해 주세요.',
    'No verses were found in the USFM file. Check the \\id, \\c, and \\v markers.',
  );
}

export const parseUsfm = async (request: ModuleParseRequest) =>
  parseUsfmText(importContentToText(request.content), versionNameOf(request), 'USFM Import');
