import { SaxesParser, type SaxesTagPlain as Tag } from 'saxes';
import { collapseSpaces, pickLocaleText } from '../../../platform';
import {
  bookNameFromNumber,
  canonicalBookName,
  normalizeBookValue,
  parseOsisStyleRef,
  type VerseReference,
} from '../../../scripture/references';
import { type ModuleParseRequest, type ParsedVerse, pushImportVerse } from '../payload';
import { importContentToText } from '../sourceText';
import { biblePayload, noVerses, remembering, versionNameOf } from './biblePayload';

const NO_TEXT = /^(note|title|caption|xref|remark|figure)$/i;
const BLANKS = /^(br|lb|l|lg|p|div|item)$/i;

/** What an element does: begin a verse, end the open one, or nothing. */
type Meaning = VerseReference | 'end' | null;

const attributeOf = ({ attributes }: Tag, ...names: string[]) =>
  names.map((name) => attributes[name]?.trim()).find(Boolean) ?? '';
const numberOf = (tag: Tag, ...names: string[]) => Number.parseInt(attributeOf(tag, ...names), 10) || 0;

/** A verse reaches to the end of its element; one that begins with a start mark, to the next mark. */
function collectVerses(xml: string, meaningOf: (tag: Tag) => Meaning, errorLead: string): ParsedVerse[] {
  const verses: ParsedVerse[] = [];
  let open: { place: VerseReference; element: Tag | null; text: string } | null = null;
  let aside: Tag | null = null;
  const add = (text: string) => {
    if (open && !aside) open.text += text;
  };
  const end = () => {
    if (open) pushImportVerse(verses, { ...open.place, text: collapseSpaces(open.text) });
    open = null;
  };
  const parser = new SaxesParser();
  parser.on('text', add);
  parser.on('cdata', add);
  parser.on('opentag', (tag) => {
    if (aside) return;
    if (NO_TEXT.test(tag.name)) aside = tag;
    else if (BLANKS.test(tag.name)) add(' ');
    const meaning = meaningOf(tag);
    if (meaning) end();
    if (meaning && meaning !== 'end')
      open = { place: meaning, element: attributeOf(tag, 'sID', 'sid') ? null : tag, text: '' };
  });
  parser.on('closetag', (tag) => {
    if (tag === aside) aside = null;
    else if (tag === open?.element) end();
    else if (BLANKS.test(tag.name)) add(' ');
  });
  try {
    parser.write(xml.trimStart()).close();
  } catch (error) {
    console.info('[import] not XML:', error);
    const line = parser.line.toLocaleString();
    throw new Error(
      errorLead +
        pickLocaleText(
          `파일이 ${line}번째 줄에서 끊겼거나 손상되었습니다. 다시 내보내거나 다시 받아 주세요.`,
          `the file is cut off or damaged at line ${line}. Export or download it again.`,
        ),
    );
  }
  end();
  return verses;
}

export function collectOsisVerses(xml: string): ParsedVerse[] {
  let chapter: VerseReference | null = null;
  const seen = new Set<string>();
  const meaningOf = (tag: Tag): Meaning => {
    const id = attributeOf(tag, 'osisID', 'osisId', 'sID', 'sid');
    if (tag.name === 'chapter' || tag.name === 'c') {
      chapter = parseOsisStyleRef(`${id}.1`);
      return 'end';
    }
    if (tag.name !== 'verse' && tag.name !== 'v') return null;
    if (attributeOf(tag, 'eID', 'eid')) return 'end';
    return parseOsisStyleRef(id) ?? (chapter ? { ...chapter, verse: numberOf(tag, 'n', 'number') } : 'end');
  };
  return collectVerses(xml, meaningOf, pickLocaleText('OSIS XML 파싱 오류: ', 'OSIS XML parse error: ')).filter(
    ({ book, chapter, verse }) => seen.size < seen.add(`${book} ${chapter}:${verse}`).size,
  );
}

/** A foreign name may begin like another book's code (Johannes, Judas, Jona), so the number comes before a guess. */
function zefaniaBook(tag: Tag): string {
  const name = attributeOf(tag, 'bname', 'name', 'bookname');
  return (
    canonicalBookName(name, false) ?? bookNameFromNumber(numberOf(tag, 'bnumber', 'number')) ?? normalizeBookValue(name)
  );
}

/** Also reads verses that name their book, chapter and number in attributes. */
export function collectZefaniaVerses(xml: string): ParsedVerse[] {
  let [book, chapter] = ['', 0];
  const bookOf = remembering(normalizeBookValue);
  const meaningOf = (tag: Tag): Meaning => {
    const [ownBook, ownVerse] = [attributeOf(tag, 'book', 'bookname', 'bname'), numberOf(tag, 'verse', 'v')];
    if (ownBook && ownVerse) return { book: bookOf(ownBook), chapter: numberOf(tag, 'chapter', 'c'), verse: ownVerse };
    if (/^(BIBLEBOOK|BibleBook|book)$/.test(tag.name)) [book, chapter] = [zefaniaBook(tag), 0];
    else if (/^chapter$/i.test(tag.name)) chapter = numberOf(tag, 'cnumber', 'number', 'n');
    return /^verse?$/i.test(tag.name) ? { book, chapter, verse: numberOf(tag, 'vnumber', 'number', 'n') } : null;
  };
  return collectVerses(xml, meaningOf, pickLocaleText('XML 파싱 오류: ', 'XML parse error: '));
}

export async function parseOsis(request: ModuleParseRequest) {
  const verses = collectOsisVerses(importContentToText(request.content));
  if (verses.length) return biblePayload(verses, versionNameOf(request), 'OSIS Import', 'User Import (OSIS)');
  throw noVerses('OSIS 파일에서 verse 요소를 찾을 수 없습니다.', 'No verse element was found in the OSIS file.');
}

export async function parseXmlBible(request: ModuleParseRequest) {
  const verses = collectZefaniaVerses(importContentToText(request.content));
  if (verses.length) return biblePayload(verses, versionNameOf(request), 'XML Import', 'User Import (XML)');
  throw noVerses(
    'XML 파일에서 성경 구절 구조(Zefania BIBLEBOOK/CHAPTER/VERS 등)를 찾을 수 없습니다.',
    'Could not find a Bible verse structure (such as Zefania BIBLEBOOK/CHAPTER/VERS) in the XML file.',
  );
}
