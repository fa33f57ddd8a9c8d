import { isCfbBuffer } from './compoundFile';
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
  leftOut: new Set(
    'mc:fallback w:del w:movefrom w:deltext w:instrtext w:ppr w:rpr w:tblpr w:trpr w:tcpr w:sectpr'.split(' '),
  ),
};

export const wordXmlToText = (xml: string): string => readWordXml(xml, WORD).body;
export const extractDocxNotes = (xml: string): string[] => readWordXml(xml, WORD).notes;
export const extractDocxText = (xml: string, noteParts: readonly string[] = []): string =>
  withNotes(wordXmlToText(xml), noteParts.flatMap(extractDocxNotes), '\n\n');

export async function extractDocxFileText(bytes: Uint8Array): Promise<string> {
  if (isCfbBuffer(bytes)) throw officeError('encrypted');
  const entries = await readZipEntries(bytes);
  if (!entries.has(BODY)) throw officeError('docx-no-body');
  const notes = [await entries.text('word/footnotes.xml'), await entries.text('word/endnotes.xml')];
  return extractDocxText(await entries.text(BODY), notes);
}
