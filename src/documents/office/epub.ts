import type { ReaderOptions } from './asides';
import { extractHtmlText, htmlForModule } from './html';
import { readXmlAttribute, tagsNamed } from './markup';
import { officeError } from './officeErrors';
import { inNaturalOrder, joinSections } from './pages';
import { readOfficeZip, readSpine, resolveArchivePath, type ZipEntries } from './zipEntries';

const isChapter = (name: string, mediaType?: string | null) =>
  (mediaType === 'application/xhtml+xml' || /\.(?:xhtml|html?)$/i.test(name)) && !/nav\.x?html$/i.test(name);

/** The chapters in the order of the book's spine; null when it has none that names one. */
export async function epubSpineOrder(entries: ZipEntries): Promise<string[] | null> {
  const [rootFile = ''] = tagsNamed(await entries.text('META-INF/container.xml'), 'rootfile');
  const packagePath = readXmlAttribute(rootFile, 'full-path') ?? '';
  const base = packagePath.slice(0, packagePath.lastIndexOf('/') + 1);
  const chapters = readSpine(await entries.text(packagePath)).flatMap(({ href, mediaType }) => {
    const path = resolveArchivePath(base, href);
    return entries.has(path) && isChapter(path, mediaType) ? path : [];
  });
  return chapters.length ? [...new Set(chapters)] : null;
}

export async function extractEpubFileText(bytes: Uint8Array, options: ReaderOptions = {}): Promise<string> {
  const entries = await readOfficeZip(bytes);
  const chapters = (await epubSpineOrder(entries)) ?? inNaturalOrder(entries.names.filter((name) => isChapter(name)));
  if (!chapters.length) throw officeError('epub-no-chapter');
  // Books without copy protection list their fonts there too.
  const sealed = tagsNamed(await entries.text('META-INF/encryption.xml'), 'cipherreference');
  const sealedPaths = new Set(sealed.map((tag) => resolveArchivePath('', readXmlAttribute(tag, 'URI') ?? '')));
  if (chapters.some((name) => sealedPaths.has(name))) throw officeError('epub-protected');
  const sheets = entries.names.filter((name) => /\.css$/i.test(name));
  const css = (await Promise.all(sheets.map((name) => entries.sideText(name)))).join('\n');
  const chapterOf = async (name: string) => {
    const html = await entries.text(name);
    return extractHtmlText(options.dictionary ? htmlForModule(html, options.dictionary) : html, css);
  };
  return joinSections(chapters, chapterOf, options);
}
