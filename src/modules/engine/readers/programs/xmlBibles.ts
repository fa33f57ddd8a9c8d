/*
 * Reads Bibles in OSIS, USFX and Zefania-like XML as a stream of tags and texts, without building
 * a tree. Each format supplies a meaningOf that tells whether an opening tag begins a verse, ends
 * the open one or does neither, and that remembers the current book and chapter between calls, so
 * tags must come in document order. VerseCollector acts on these answers: it holds at most one
 * open verse and one open aside, and sends text to the aside first. Finished verses go into its
 * list, and what is left out goes into the Account that the caller passes in and reads afterwards.
 */
import { SaxesParser, type SaxesTagPlain as Tag } from 'saxes';
import { collapseSpaces, errorMessage, pickLocaleText } from '../../../../platform';
import { strongsMarks } from '../../../../scripture';
import {
  bookNameFromNumber,
  bookNameFromUsfmCode,
  canonicalBookName,
  isNewTestamentBook,
  normalizeBookValue,
  parseOsisStyleRef,
  type VerseReference,
  versesNumbered,
} from '../../../../scripture/references';
import { Account } from '../../account';
import { type ModuleParseRequest, type ParsedVerse, pushImportVerse } from '../../payload';
import { importContentToText } from '../../sourceText';
import { biblePayload, noVerses, remembering, versionNameOf } from '../biblePayload';

/** What stands in a Bible beside its verses, and what a file says of itself. */
const HEADINGS = /^(title|caption)$/i;
const NOTES = /^(note|xref|remark|figure)$/i;
const ABOUT_THE_FILE = /^(header|information)$/i;
const USFX_HEADINGS = /^(h|s|mt|ms|mr|sr|r|d|toc|id|ide|rem|cl|cp)$/;
const USFX_NOTES = /^(f|x|fig|xt)$/;
/**
 * USX tells its paragraphs apart by style only. One digit may follow, so "mt1" and "s2" are
 * headings, as is any introduction style such as "ip".
 */
const USX_HEADING = /^(s|sr|sp|ms|mr|mt|mte|r|d|qa|qd|cl|cp|cd|h|toc|toca|rem|sts|ide|i[a-z]+)\d?$/;
/**
 * These part words even where the file has no white space between them, so a space is added when
 * they open and when they close.
 */
const BLANKS = /^(br|lb|l|lg|p|para|cell|div|item)$/i;

/** They part a word from the prefixes and suffixes that it has. */
const STROKES_IN_HEBREW = /(?<=[\u0591-\u05F4])\/(?=[\u0591-\u05F4])/g;

/** What an element does: begin a verse, end the open one, or nothing. */
type Meaning = VerseReference | 'end' | null;

/**
 * Gives the first of the names that has a value other than blanks, so the order of the names is
 * their rank. Without one it gives an empty string.
 */
const attributeOf = ({ attributes }: Tag, ...names: string[]) =>
  names.map((name) => attributes[name]?.trim()).find(Boolean) ?? '';
const versesOf = (tag: Tag, ...names: string[]) => versesNumbered(attributeOf(tag, ...names));
/**
 * A missing or unreadable number becomes 0, never NaN.
 */
const numberOf = (tag: Tag, ...names: string[]) => Number.parseInt(attributeOf(tag, ...names), 10) || 0;

/** The Strong's numbers of the words in an element: OSIS has them in <w lemma>, USFX in <w s>, USX in <char strong>, Zefania in <gr str>. */
function strongsOf(tag: Tag): string {
  if (tag.name === 'gr') return attributeOf(tag, 'str');
  const lemma = attributeOf(tag, 'lemma');
  // A lemma without "strong:" may be a dictionary form and is no number, so the attributes of w
  // and char are asked instead.
  return lemma.includes('strong:') ? lemma : /^(w|char)$/.test(tag.name) ? attributeOf(tag, 's', 'strong') : '';
}

type Aside = 'headings' | 'notes' | 'about' | null;

const asideOf = (tag: Tag): Aside => {
  // A para is judged by its style alone, and one with any other style is ordinary text.
  if (tag.name === 'para') return USX_HEADING.test(attributeOf(tag, 'style')) ? 'headings' : null;
  if (HEADINGS.test(tag.name)) return 'headings';
  if (NOTES.test(tag.name)) return 'notes';
  return ABOUT_THE_FILE.test(tag.name) ? 'about' : null;
};

/** Names for letters that a file defines for itself. One that holds another name could grow without end. */
const ownEntities = (doctype: string) =>
  [...doctype.matchAll(/<!ENTITY\s+([\w.-]+)\s+(?:"([^"&%<]{0,200})"|'([^'&%<]{0,200})')\s*>/g)].map(
    ([, name = '', double, single = '']) => [name, double ?? single] as const,
  );

/**
 * What a format must tell the collector. Without an asideOf of its own, the general one above is
 * used.
 */
interface XmlReading {
  meaningOf(tag: Tag): Meaning;
  asideOf?(tag: Tag): Aside;
  errorLead: string;
  account: Account;
}

function notXml(error: unknown, lead: string, line: string): Error {
  console.info('[import] not XML:', error);
  // An unknown character name leaves the file otherwise whole, so it gets other advice than a
  // damaged file.
  const isUnknownName = /undefined entity/i.test(errorMessage(error));
  return new Error(
    lead +
      (isUnknownName
        ? pickLocaleText(
            `${line}번째 줄에 이 프로그램이 모르는 문자 이름(&…;)이 있습니다. 그 문자를 직접 입력한 파일로 다시 저장해 주세요.`,
            `line ${line} has a character name (&…;) that this program does not know. Save the file again with the character itself.`,
          )
        : pickLocaleText(
            `파일이 ${line}번째 줄에서 끊겼거나 손상되었습니다. 다시 내보내거나 다시 받아 주세요.`,
            `the file is cut off or damaged at line ${line}. Export or download it again.`,
          )),
  );
}

/** A verse reaches to the end of its element; one that begins with a start mark, to the next mark. */
class VerseCollector {
  readonly verses: ParsedVerse[] = [];
  /**
   * element is the tag whose closing ends the verse. It is null for a verse begun by a mark, which
   * lasts until the next verse or end mark.
   */
  private verse: { place: VerseReference; element: Tag | null; text: string } | null = null;
  /**
   * While this is set, the open verse is kept but gets no text; it goes on once the aside closes.
   */
  private aside: { tag: Tag; kind: Aside; text: string } | null = null;

  constructor(private readonly reading: XmlReading) {}

  /**
   * An arrow function, like open and close, because the parser is given it without its object.
   */
  add = (text: string): void => {
    if (this.aside) this.aside.text += text;
    else if (this.verse) this.verse.text += text;
    else if (/\p{L}{3}/u.test(text)) this.reading.account.leaveOut('introductions', text);
  };

  open = (tag: Tag): void => {
    // Tags within an aside are ignored, so a verse number quoted in a note begins no verse and a
    // nested note does not end the outer one.
    if (this.aside) return;
    const kind = (this.reading.asideOf ?? asideOf)(tag);
    if (kind) this.aside = { tag, kind, text: '' };
    else if (BLANKS.test(tag.name)) this.add(' ');
    const meaning = this.reading.meaningOf(tag);
    // The open verse is filed before a new one replaces it, so verses without end marks are not
    // lost or joined.
    if (meaning) this.end();
    if (!meaning || meaning === 'end') return;
    // The parser reports a self-closing tag as closed right after it opens. Without the null
    // element, a start mark would end its verse before any text came.
    const isMark = tag.isSelfClosing || attributeOf(tag, 'sID', 'sid');
    this.verse = { place: meaning, element: isMark ? null : tag, text: '' };
  };

  close = (tag: Tag): void => {
    const { verse, aside } = this;
    // Compares the tag objects, not their names, so only the very element that began the aside
    // ends it. The same holds for the verse below.
    if (tag === aside?.tag) {
      const { kind, text } = aside;
      // What a file says of itself is dropped without a word in the account.
      if (kind !== 'about' && kind && text.trim()) this.reading.account.leaveOut(kind, text);
      this.aside = null;
    } else if (tag === verse?.element) this.end();
    else if (BLANKS.test(tag.name)) this.add(' ');
    else if (verse && !aside)
      this.add(strongsMarks(strongsOf(tag), isNewTestamentBook(verse.place.book) ? 'nt' : 'ot'));
  };

  /**
   * Does nothing when no verse is open, so it may be called at any mark. A verse that
   * pushImportVerse refuses is reported as noPlace if it has text, otherwise as noText.
   */
  end(): void {
    if (this.verse) {
      const { place } = this.verse;
      const text = collapseSpaces(this.verse.text).replace(/^¶\s*/, '').replace(STROKES_IN_HEBREW, '');
      if (!pushImportVerse(this.verses, { ...place, text }))
        this.reading.account.leaveOut(
          text ? 'noPlace' : 'noText',
          `${place.book} ${place.chapter}:${place.verse} ${text}`,
        );
    }
    this.verse = null;
  }
}

/**
 * No error handler is set, so saxes throws at the first fault and parser.line still tells where it
 * was.
 */
function collectVerses(xml: string, reading: XmlReading): ParsedVerse[] {
  const collector = new VerseCollector(reading);
  const parser = new SaxesParser();
  // The doctype stands before the root element, so the file's own names are known before any text
  // uses them.
  parser.on('doctype', (doctype) => {
    for (const [name, value] of ownEntities(doctype)) parser.ENTITIES[name] = value;
  });
  // XML itself defines only five character names, and this is not one of them.
  parser.ENTITIES.nbsp = ' ';
  parser.on('text', collector.add);
  parser.on('cdata', collector.add);
  parser.on('opentag', collector.open);
  parser.on('closetag', collector.close);
  try {
    // Blanks before an XML declaration would be an error, so they are cut off.
    parser.write(xml.trimStart()).close();
  } catch (error) {
    throw notXml(error, reading.errorLead, parser.line.toLocaleString());
  }
  // A verse begun by a mark may still be open when the file ends.
  collector.end();
  return collector.verses;
}

export function collectOsisVerses(xml: string, account = new Account()): ParsedVerse[] {
  let chapter: VerseReference | null = null;
  const meaningOf = (tag: Tag): Meaning => {
    // A work may stand before the place: "Bible.KJV:Gen.1.1".
    const ids = attributeOf(tag, 'osisID', 'osisId', 'sID', 'sid').split(/\s+/);
    // One verse element may list several places: from "Gen.1.1 Gen.1.2 Gen.1.3" the first and last
    // are taken, which gives 1:1 with lastVerse 3.
    const [id = '', lastId = ''] = [ids[0], ids.at(-1)].map((each) => each?.replace(/^[\w.-]+:/, ''));
    if (tag.name === 'chapter' || tag.name === 'c') {
      // A chapter's ID names no verse, so verse 1 is added to make a full reference: "Gen.3"
      // becomes "Gen.3.1".
      chapter = parseOsisStyleRef(`${id}.1`);
      return 'end';
    }
    if (tag.name !== 'verse' && tag.name !== 'v') return null;
    if (attributeOf(tag, 'eID', 'eid')) return 'end';
    const place = parseOsisStyleRef(id);
    // A verse without a readable ID takes the chapter's place and its own number: n="5" within
    // Gen.3 gives 3:5. With no chapter known, it only ends the verse before it.
    if (!place) return chapter ? { ...chapter, ...versesOf(tag, 'n', 'number') } : 'end';
    const lastVerse = parseOsisStyleRef(lastId)?.verse ?? 0;
    return lastVerse > place.verse ? { ...place, lastVerse } : place;
  };
  const errorLead = pickLocaleText('OSIS XML 파싱 오류: ', 'OSIS XML parse error: ');
  return collectVerses(xml, { meaningOf, errorLead, account });
}

/** A foreign name may begin like another book's code (Johannes, Judas, Jona), so the number comes before a guess. */
function zefaniaBook(tag: Tag): string {
  const byCode = bookNameFromUsfmCode(attributeOf(tag, 'code', 'id').toUpperCase());
  if (byCode) return byCode;
  const name = attributeOf(tag, 'bname', 'name', 'bookname', 'n');
  return (
    canonicalBookName(name, false) ?? bookNameFromNumber(numberOf(tag, 'bnumber', 'number')) ?? normalizeBookValue(name)
  );
}

/** Some programs shorten the names of the elements. One without a number is bold text. */
const SHORT_NAMES: Readonly<Record<string, string>> = { b: 'book', c: 'chapter', v: 'verse' };

/** Also reads verses that name their book, chapter and number in attributes. */
export function collectZefaniaVerses(xml: string, account = new Account()): ParsedVerse[] {
  let [book, chapter] = ['', 0];
  const bookOf = remembering(normalizeBookValue);
  const meaningOf = (tag: Tag): Meaning => {
    const [ownBook, own] = [attributeOf(tag, 'book', 'bookname', 'bname', 'b'), versesOf(tag, 'verse', 'v')];
    // A tag that names both book and verse stands for itself and leaves the running book and
    // chapter as they are.
    if (ownBook && own.verse) return { book: bookOf(ownBook), chapter: numberOf(tag, 'chapter', 'c'), ...own };
    // A tag called b counts as a book only if it has an n; otherwise it keeps its name and means
    // nothing here.
    const name = (attributeOf(tag, 'n') && SHORT_NAMES[tag.name]) || tag.name;
    // The chapter goes back to 0, so a verse before the new book's first chapter does not take the
    // last chapter of the book before.
    if (/^(BIBLEBOOK|BibleBook|book)$/.test(name)) [book, chapter] = [zefaniaBook(tag), 0];
    else if (/^chapter$/i.test(name)) chapter = numberOf(tag, 'cnumber', 'number', 'n');
    if (attributeOf(tag, 'eid')) return 'end';
    // Matches both "vers" and "verse", in any case.
    return /^verse?$/i.test(name) ? { book, chapter, ...versesOf(tag, 'vnumber', 'number', 'n') } : null;
  };
  return collectVerses(xml, { meaningOf, errorLead: xmlErrorLead(), account });
}

const xmlErrorLead = () => pickLocaleText('XML 파싱 오류: ', 'XML parse error: ');

/** USFX marks where chapters and verses begin, and names its notes and headings like USFM. */
export function collectUsfxVerses(xml: string, account = new Account()): ParsedVerse[] {
  let [book, chapter] = ['', 0];
  return collectVerses(xml, {
    account,
    errorLead: xmlErrorLead(),
    // Takes the place of the general asideOf entirely, so only the names tested here are asides in
    // USFX.
    asideOf({ name }) {
      if (name === 'languageCode') return 'about';
      return USFX_NOTES.test(name) ? 'notes' : USFX_HEADINGS.test(name) ? 'headings' : null;
    },
    meaningOf(tag) {
      const id = attributeOf(tag, 'id');
      if (tag.name === 'book') [book, chapter] = [bookNameFromUsfmCode(id) ?? id, 0];
      else if (tag.name === 'c') chapter = numberOf(tag, 'id');
      else if (tag.name === 'v') return { book, chapter, ...versesOf(tag, 'id') };
      // A new book or chapter ends the open verse as ve does, since a verse begun by a mark has no
      // closing tag to do it.
      return /^(book|c|ve)$/.test(tag.name) ? 'end' : null;
    },
  });
}

export async function parseOsis(request: ModuleParseRequest) {
  const account = new Account();
  const verses = collectOsisVerses(importContentToText(request.content), account);
  if (verses.length)
    return {
      ...biblePayload(verses, versionNameOf(request), 'OSIS Import', 'User Import (OSIS)'),
      leftOut: account.leftOut,
    };
  throw noVerses('OSIS 파일에서 verse 요소를 찾을 수 없습니다.', 'No verse element was found in the OSIS file.');
}

export async function parseXmlBible(request: ModuleParseRequest) {
  const account = new Account();
  const xml = importContentToText(request.content);
  // The usfx element is looked for in the first 2000 characters only; without it the file is read
  // the Zefania way.
  const collect = /<usfx\b/i.test(xml.slice(0, 2000)) ? collectUsfxVerses : collectZefaniaVerses;
  const verses = collect(xml, account);
  if (verses.length)
    return {
      ...biblePayload(verses, versionNameOf(request), 'XML Import', 'User Import (XML)'),
      leftOut: account.leftOut,
    };
  throw noVerses(
    'XML 파일에서 성경 구절 구조(Zefania BIBLEBOOK/CHAPTER/VERS 등)를 찾을 수 없습니다.',
    'Could not find a Bible verse structure (such as Zefania BIBLEBOOK/CHAPTER/VERS) in the XML file.',
  );
}
