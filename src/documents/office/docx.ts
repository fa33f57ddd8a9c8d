import { isCfbBuffer } from './compoundFile';
import { docxListMarks } from './docxLists';
import { readXmlAttribute, tagsNamed } from './markup';
import { officeError } from './officeErrors';
import { withNotes } from './pages';
import { readWordXml, type Vocabulary } from './wordXml';
import { readZipEntries, resolveArchivePath, type ZipEntries } from './zipEntries';

const WORD: Vocabulary = {
  text: ['w:t', 'm:t'],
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

/** The part that another one links to as this kind of its own. Word on the web calls them "document2.xml" and the like. */
async function linkedPart(entries: ZipEntries, from: string, kind: string, usual: string): Promise<string> {
  const nameAt = from.lastIndexOf('/') + 1;
  const links = tagsNamed(
    await entries.text(`${from.slice(0, nameAt)}_rels/${from.slice(nameAt)}.rels`),
    'relationship',
  );
  const link = links.find((each) => readXmlAttribute(each, 'Type')?.endsWith(`/${kind}`)) ?? '';
  const part = resolveArchivePath(from.slice(0, nameAt), readXmlAttribute(link, 'Target') ?? '');
  return entries.has(part) ? part : usual;
}

export async function extractDocxFileText(bytes: Uint8Array): Promise<string> {
  if (isCfbBuffer(bytes)) throw officeError('encrypted');
  const entries = await readZipEntries(bytes);
  const body = await linkedPart(entries, '', 'officeDocument', 'word/document.xml');
  if (!entries.has(body)) throw officeError('docx-no-body');
  const textOf = async (kind: string) => entries.text(await linkedPart(entries, body, kind, `word/${kind}.xml`));
  const notes = [await textOf('footnotes'), await textOf('endnotes')];
  const marks = docxListMarks(await textOf('numbering'), await textOf('styles'));
  return extractDocxText(await entries.text(body), notes, marks);
}
