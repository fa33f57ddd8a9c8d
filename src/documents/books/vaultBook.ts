import { isPlainObject, textOf, toNfc } from '../../platform';

/** A book of the vault, as the backend tells of it. */
export interface VaultBook {
  id: number;
  /** The key of its running analysis. */
  filename?: string;
  title?: string;
  author?: string;
  publisher?: string;
  /** A year, or a whole date with hyphens. */
  published_date?: string;
  /** The category that the user chose. */
  subject?: string;
  category?: string;
  /** The connected folder that it lies in; empty for the default vault. */
  subfolder?: string;
  notes?: string;
  /** Key terms, separated by commas. */
  tags?: string;
  summary?: string;
  analysis_status?: string;
  analysis_error?: string;
  /** Its pages are only images. */
  scanned?: boolean;
  analysis_ai_model_id?: string;
  analysis_ai_model_label?: string;
  summary_corrected?: number | boolean;
  ocr_content_corrected?: number | boolean;
  ocr_quality?: string;
  file_path?: string;
  /** Its drive or folder isn't connected. */
  away?: boolean;
}

export type BookFields = Partial<
  Pick<VaultBook, 'title' | 'author' | 'publisher' | 'published_date' | 'subject' | 'subfolder' | 'notes'>
>;

export const readVaultBook = (value: unknown): VaultBook | null =>
  isPlainObject(value) && typeof value.id === 'number' ? (value as unknown as VaultBook) : null;

export const readBooks = (value: unknown): VaultBook[] =>
  Array.isArray(value) ? value.flatMap((book) => readVaultBook(book) ?? []) : [];

export const bookTitle = ({ title, filename }: Pick<VaultBook, 'title' | 'filename'>): string =>
  title || filename || '';

/** The book that a citation names. Its writer can't use brackets in a title. */
export function citedBook<Book extends VaultBook>(books: readonly Book[], title: string): Book | undefined {
  const plain = (text: string) => toNfc(text.replace(/[[\]]/g, '')).trim();
  const cited = plain(title);
  const named = books.map((book) => ({ book, title: plain(bookTitle(book)) })).filter((each) => each.title);
  const found =
    named.find((each) => each.title === cited) ??
    named.find((each) => each.title.includes(cited) || cited.includes(each.title));
  return found?.book;
}

export const isAnalysed = ({ analysis_status = '' }: VaultBook): boolean =>
  ['done', 'success', 'completed'].includes(analysis_status);

/** Up to the first mark that parts it from translators, editors or a second author. */
export const firstAuthor = (author = ''): string => (author.trim().split(/[\s([/|:;]/)[0] ?? '').trim();

export const normalizeVaultPath = (path: string): string =>
  path
    .trim()
    .replaceAll('\\', '/')
    .replace(/\/{2,}/g, '/');

/** A date field takes whole dates alone. */
export const toDateInputValue = (date = ''): string => (/^\d{4}-\d\d-\d\d$/.test(date.trim()) ? date.trim() : '');

export const VAULT_PATH_EXAMPLE = /win/i.test(globalThis.navigator?.userAgent ?? '')
  ? 'C:\\Users\\username\\Documents\\theology'
  : '/Users/username/Documents/theology';

/** What a failed request says: the backend's own words first. */
export function failureOf(error: unknown): string {
  const { response, message } = { ...(error as { response?: { data?: { error?: unknown } }; message?: unknown }) };
  return textOf(response?.data?.error) || textOf(message);
}

export interface SubjectOption {
  subject: string;
  name: string;
  count: number;
}

export interface BookFilter {
  query: string;
  category: string;
  folder: string;
}

export const NO_FILTER: BookFilter = { query: '', category: '', folder: '' };

/** What a book without a category is called in the list is `other`. */
export const categoryOf = ({ subject, category }: VaultBook, other: string): string => subject || category || other;

/** The categories to choose from, with the books that have none beside those that are called so. */
export function shownCategories(
  subjects: readonly SubjectOption[],
  books: readonly VaultBook[],
  other: string,
): Pick<SubjectOption, 'name' | 'count'>[] {
  const named = subjects.filter(({ name, count }) => count > 0 && name !== other);
  const count = books.filter((book) => categoryOf(book, other) === other).length;
  return named.length && count ? [...named, { name: other, count }] : named;
}

/** The newest first. `hits` are books that hold the words in their text. */
export function filterBooks(
  books: readonly VaultBook[],
  { query, category, folder }: BookFilter,
  { defaultVault, other, hits }: { defaultVault: string; other: string; hits: ReadonlyMap<number, number> | null },
): VaultBook[] {
  const letters = (text = '') => toNfc(text).toLowerCase();
  const words = letters(query.trim());
  return books
    .filter(
      (book) =>
        (!words ||
          hits?.has(book.id) ||
          [bookTitle(book), book.author, book.publisher].some((text) => letters(text).includes(words))) &&
        (!category || categoryOf(book, other) === category) &&
        (!folder || (book.subfolder || defaultVault) === folder),
    )
    .sort((a, b) => b.id - a.id);
}

export function groupByFolder(books: readonly VaultBook[], defaultVault: string): [string, VaultBook[]][] {
  const groups = new Map<string, VaultBook[]>();
  for (const book of books) {
    const name = book.subfolder || defaultVault;
    const group = groups.get(name);
    if (group) group.push(book);
    else groups.set(name, [book]);
  }
  return [...groups];
}

const SENTENCES_IN_PARAGRAPH = 3;

/** A summary comes as one block; three pieces at a time are easier to read. */
export function summaryParagraphs(summary: string): string[] {
  const pieces = summary.split(/(?<=[.!?]\s)|(?<=다\.)(?=\s*[가-힣A-Z])/);
  const paragraphs: string[] = [];
  for (let at = 0; at < pieces.length; at += SENTENCES_IN_PARAGRAPH)
    paragraphs.push(
      pieces
        .slice(at, at + SENTENCES_IN_PARAGRAPH)
        .join('')
        .trim(),
    );
  return paragraphs.filter(Boolean);
}

/** A drive letter alone, or any path that begins with one and a backslash. */
export const isDriveRoot = (path: string): boolean => /^[a-z]:(?:[\\/]?$|\\)/i.test(path);

export const lastSegment = (path: string): string => path.split(/[\\/]/).filter(Boolean).at(-1) ?? path;

/** Empty where there is nothing above, so that the drives are shown. */
export function folderAbove(path: string): string {
  const separator = path.includes('\\') ? '\\' : '/';
  const parts = path.split(/[\\/]/).filter(Boolean).slice(0, -1);
  const [start = ''] = /^[\\/]*/.exec(path) ?? [];
  // On the network a share is the top: "\\nas" alone is no folder.
  if (parts.length < (start.length > 1 ? 2 : 1)) return '';
  const above = start + parts.join(separator);
  return /^[a-z]:$/i.test(above) ? above + separator : above;
}
