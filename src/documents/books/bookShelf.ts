import { createStore } from 'zustand/vanilla';
import { api } from '../../api';
import { bookTexts } from '../../i18n';
import {
  announce,
  isPlainObject,
  jsonReader,
  notify,
  onAppEvent,
  pickTexts,
  storedValue,
  textOf,
} from '../../platform';
import {
  type BookFields,
  type BookFilter,
  citedBook,
  failureOf,
  NO_FILTER,
  readBooks,
  readVaultBook,
  type SubjectOption,
  type VaultBook,
} from './vaultBook';

export type BookMode = 'ai' | 'pdf';
export type ShelfView = 'active' | 'trash';

interface OpenBook {
  book: VaultBook;
  mode: BookMode;
  page: number;
  /** It opens with the form for its fields. */
  edits?: boolean;
}

interface ShelfState {
  books: readonly VaultBook[];
  isLoading: boolean;
  loadFailed: boolean;
  filter: BookFilter;
  /** Books whose text holds the words that are looked for, with the page; null until their texts are searched. */
  hits: ReadonlyMap<number, number> | null;
  isSearching: boolean;
  view: ShelfView;
  selection: ReadonlySet<number>;
  recentlyDeleted: readonly number[];
  subjects: readonly SubjectOption[];
  failedBooks: readonly VaultBook[];
  paths: readonly string[];
  /** The page that the open book shows. */
  open: OpenBook | null;
}

/** The user's order of the names, for each classification. It lives on this device alone. */
export type CategoryOrder = Readonly<Record<string, readonly string[]>>;

export const categoryOrder = storedValue<CategoryOrder>({
  key: 'category_order_cache',
  read: jsonReader((value) =>
    isPlainObject(value)
      ? Object.fromEntries(
          Object.entries(value).flatMap(([type, names]) => (Array.isArray(names) ? [[type, names.map(textOf)]] : [])),
        )
      : undefined,
  ),
  write: JSON.stringify,
  fallback: {},
});

/** Names in the user's order first, the others after them as they were. */
export function inOrder<T>(entries: readonly T[], order: readonly string[] = [], nameOf: (entry: T) => string): T[] {
  const place = (entry: T) => {
    const at = order.indexOf(nameOf(entry));
    return at < 0 ? order.length : at;
  };
  return entries.toSorted((a, b) => place(a) - place(b));
}

function readSubjects(data: unknown): SubjectOption[] {
  const subjects = isPlainObject(data) && Array.isArray(data.subjects) ? data.subjects : [];
  const options = subjects.filter(isPlainObject).map(({ subject, name, count }) => ({
    subject: textOf(subject) || textOf(name),
    name: textOf(name) || textOf(subject),
    count: Number(count) || 0,
  }));
  return inOrder(options, categoryOrder.get().subject, ({ subject }) => subject);
}

const readPaths = (data: unknown) => (isPlainObject(data) && Array.isArray(data.paths) ? data.paths.map(textOf) : []);

/** The list of books as one screen shows it, and everything that the user does to it. */
export class BookShelf {
  readonly state = createStore<ShelfState>(() => ({
    books: [],
    isLoading: true,
    loadFailed: false,
    filter: NO_FILTER,
    hits: null,
    isSearching: false,
    view: 'active',
    selection: new Set(),
    recentlyDeleted: [],
    subjects: [],
    failedBooks: [],
    paths: [],
    open: null,
  }));
  #loads = 0;
  #search = new AbortController();
  /** The pane chosen last, with which the next book opens. */
  #mode: BookMode = 'ai';

  /** Loads everything, and follows what changes until the returned function is called. */
  connect(): () => void {
    const reload = () => this.reload();
    const stops = [
      onAppEvent('vault-update', reload),
      onAppEvent('vault-reset', reload),
      onAppEvent('vault-book-updated', (book) => this.#merge(book)),
      onAppEvent('category_order_updated', () => this.loadSubjects()),
    ];
    reload();
    void this.changePaths(api.getBookVaultPaths()).catch(console.warn);
    return () => {
      for (const stop of stops) stop();
    };
  }

  reload = (): void => {
    void this.load();
    void this.loadSubjects();
    void this.loadFailedBooks();
  };

  async load(): Promise<void> {
    const load = ++this.#loads;
    const { view } = this.state.getState();
    try {
      const [{ data }, deleted] = await Promise.all([
        view === 'trash' ? api.getLibraryBookTrash() : api.getBooks(),
        api.getDeletedBooks(),
      ]);
      // Only the last one asked for tells how things are now.
      if (load !== this.#loads) return;
      const books = readBooks(data);
      const { open } = this.state.getState();
      const fresh = open && books.find(({ id }) => id === open.book.id);
      this.state.setState({
        books,
        loadFailed: false,
        recentlyDeleted: Array.isArray(deleted.data) ? deleted.data.map(Number) : [],
        ...(fresh && { open: { ...open, book: fresh } }),
      });
    } catch (error) {
      console.warn('[books]', error);
      if (load === this.#loads) this.state.setState({ loadFailed: true });
    } finally {
      if (load === this.#loads) this.state.setState({ isLoading: false });
    }
  }

  loadSubjects = (): Promise<void> =>
    api.getMetadataStats().then(({ data }) => {
      const subjects = readSubjects(data);
      const { filter, subjects: before } = this.state.getState();
      const isChosen = ({ name, count }: SubjectOption) => name === filter.category && count > 0;
      this.state.setState({ subjects });
      // Renamed or deleted: the list would be empty, with no category pressed.
      if (before.some(isChosen) && !subjects.some(isChosen)) this.filter({ category: '' });
    }, console.warn);

  loadFailedBooks = (): Promise<void> =>
    api.getFailedBooks().then(({ data }) => this.state.setState({ failedBooks: readBooks(data) }), console.warn);

  async changePaths(change: Promise<{ data: unknown }>): Promise<void> {
    this.state.setState({ paths: readPaths((await change).data) });
  }

  filter(change: Partial<BookFilter>): void {
    const filter = { ...this.state.getState().filter, ...change };
    if (change.query !== undefined) this.#search.abort();
    this.state.setState({ filter, ...(change.query !== undefined && { hits: null, isSearching: false }) });
  }

  /** Also looks into the books' texts. */
  async searchTexts(): Promise<void> {
    this.#search.abort();
    this.#search = new AbortController();
    const { signal } = this.#search;
    const { query } = this.state.getState().filter;
    if (!query.trim()) return;
    this.state.setState({ isSearching: true });
    try {
      const { data } = await api.searchBooks({ query }, { signal });
      const found = Array.isArray(data) ? data.filter(isPlainObject) : [];
      const hits = new Map(found.map(({ id, page }) => [Number(id), Number(page)]));
      if (!signal.aborted) this.state.setState({ hits, isSearching: false });
    } catch (error) {
      if (signal.aborted) return;
      this.state.setState({ isSearching: false });
      tellFailure(pickTexts(bookTexts).errors.searchFailed, error);
    }
  }

  show(view: ShelfView): void {
    this.state.setState({ view, books: [], isLoading: true, selection: new Set() });
    void this.load();
  }

  select(ids: readonly number[], selected: boolean): void {
    const selection = new Set(this.state.getState().selection);
    for (const id of ids) selection[selected ? 'add' : 'delete'](id);
    this.state.setState({ selection });
  }

  openBook(book: VaultBook, place: Partial<Omit<OpenBook, 'book'>> = {}): void {
    this.state.setState({ open: { mode: this.#mode, page: 1, ...place, book } });
    if (place.mode) this.#mode = place.mode;
  }

  /** Where a citation leads: into the book that it names, else into the open one. */
  openCitation(page: number, title: string | null): void {
    const { books, open } = this.state.getState();
    const book = (title && citedBook(books, title)) || open?.book;
    if (book) this.openBook(book, { mode: 'pdf', page });
  }

  turnTo(change: Partial<Omit<OpenBook, 'book'>>): void {
    if (change.mode) this.#mode = change.mode;
    this.state.setState(({ open }) => ({ open: open && { ...open, ...change } }));
  }

  close = (): void => this.state.setState({ open: null });

  #merge(change: { id: number }): void {
    const merged = (book: VaultBook) => (book.id === change.id ? { ...book, ...change } : book);
    this.state.setState(({ books, open }) => ({
      books: books.map(merged),
      open: open && { ...open, book: merged(open.book) },
    }));
  }

  /** Rejects when the backend did not store it. */
  async update(id: number, fields: BookFields): Promise<void> {
    await api.updateBook(String(id), fields);
    announce('vault-book-updated', { ...fields, id });
    void this.loadSubjects();
  }

  async refresh(id: number): Promise<void> {
    const book = readVaultBook((await api.getBookDetails(String(id))).data);
    if (book) announce('vault-book-updated', book);
  }

  /** Rejects when it was not begun. */
  async readAgain(id: number): Promise<void> {
    await api.retryAnalysis(String(id));
    const book = { id, analysis_status: 'processing', summary_corrected: 0 };
    announce('vault-book-updated', book);
    await this.loadFailedBooks();
  }
}

/** Tells of a failure where its place is out of sight. */
export const tellFailure = (title: string, error: unknown): void =>
  notify({ type: 'error', title, message: failureOf(error) || pickTexts(bookTexts).errors.unknown });
