import { isCfbBuffer } from './compoundFile';
import { docxListMarks } from './docxLists';
import { readXmlAttribute } from './markup';
import { officeError } from './officeErrors';
import { withNotes } from './pages';
import { readWordXml, type Vocabulary } from './wordXml';
import { readZipEntries } from './zipEntries';

const BODY = 'word/document.xml';

const WORD: Vocabulary = {
  text: ['w:t'],
  paragraph: 'w:p',
  cell: 'w:tc',
  row: 'w:tr',
  breaks: new Map([
    ['w:tab', '\t'],
    ['w:br', '\n'],
    ['w:cr', '\n'],
    ['w:nobreakhyphen', '-'],
  ]),
  notes: ['w:footnote', 'w:endnote'],
  isNote: (tag) =>
    !/separator|continuationnotice/i.test(readXmlAttribute(tag, 'w:type') ?? '') &&
    !['-1', '0'].includes(readXmlAttribute(tag, 'w:id') ?? ''),
  ruby: { whole: 'w:ruby', above: 'w:rt' },
  listed: 'w:ppr',
  leftOut: new Set(
    'mc:fallback w:del w:movefrom w:deltext w:instrtext w:ppr w:rpr w:tblpr w:trpr w:tcpr w:sectpr'.split(' '),
  ),
};

type MarkOf = (properties: string) => string;

export const extractDocxNotes = (xml: string, markOf?: MarkOf): string[] => readWordXml(xml, WORD, markOf).notes;
export const extractDocxText = (xml: string, noteParts: readonly string[] = [], markOf?: MarkOf): string =>
  withNotes(
    readWordXml(xml, WORD, markOf).body,
    noteParts.flatMap((part) => extractDocxNotes(part, markOf)),
    '\n\n',
  );

export async function extractDocxFileText(bytes: Uint8Array): Promise<string> {
  if (isCfbBuffer(bytes)) throw officeError('encrypted');
  const entries = await readZipEntries(bytes);
  if (!entries.has(BODY)) throw officeError('docx-no-body');
  const notes = [await entries.text('word/footnotes.xml'), await entries.text('word/endnotes.xml')];
  const marks = docxListMarks(await entries.text('word/numbering.xml'), await entries.text('word/styles.xml'));
  return extractDocxText(await entries.text(BODY), notes, marks);
}
