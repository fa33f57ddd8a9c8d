/*
 * Runs the document library against the real bookDb: saving, trash, search, index and page
 * history. The tests share one database, which is opened once and emptied before each test, so
 * counts over whole tables hold only for what the test itself has saved. Most checks go through
 * the public functions; direct SQL serves to count rows, to damage data and to make a document
 * look as if an older release had stored it.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { bookDb } from '../book/browserSqliteStore';
import { indexMissingDocuments, reindexDocumentSearchTerms } from './documentIndex';
import {
  browserDocumentLibraryClearTrash,
  browserDocumentLibraryPermanentDeleteDocs,
  browserDocumentLibraryRestoreDocs,
  browserDocumentLibrarySaveDoc,
  browserDocumentLibrarySoftDeleteDocs,
  browserDocumentLibraryUpdateDoc,
  browserDocumentLibraryUpdatePageText,
} from './documentLibrary';
import { DOCUMENT_ROWS } from './documentLibrarySchema';
import {
  browserDocumentLibraryFindByChecksum,
  browserDocumentLibraryGetDoc,
  browserDocumentLibraryGetPages,
  browserDocumentLibraryGetVersionHistory,
  browserDocumentLibraryListDocs,
  browserDocumentLibraryListMetadataValues,
} from './documentReading';
import * as documentRows from './documentRows';
import { browserDocumentLibrarySearch } from './documentSearch';
import { extractDocumentSearchTerms } from './documentTerms';
import type { LibraryDocument, LibraryDocumentPage } from './libraryDocument';

const page = (pageNumber: number, body: string, more: Partial<LibraryDocumentPage> = {}): LibraryDocumentPage => ({
  pageNumber,
  body,
  ...more,
});
/**
 * One page with something for each kind of search: plain words, a Bible citation, a Strong number
 * and Greek. The topic and the person stand only in the metadata, so a hit on them proves that the
 * analysis was indexed and not just the body.
 */
const richPage = page(1, '은혜에 대하여 말한다. 요 3:16-18 말씀과 G3056 그리고 λόγος θεοῦ 라는 말.', {
  ocrQualityScore: 90,
  metadata: {
    structure: {
      blocks: [
        { type: 'table', blockIndex: 0, text: 't' },
        { type: 'text', blockIndex: 1, text: 'p' },
      ],
    },
    analysis: {
      topics: ['죄'],
      persons: ['바울'],
      bibleReferences: [
        {
          paragraphIndex: 0,
          book: '요한복음',
          chapter: 3,
          verseStart: 16,
          verseEnd: 18,
          raw: '요 3:16-18',
          normalized: '요한복음 3:16-18',
          confidence: 1,
        },
      ],
    },
  },
});
const save = (document: LibraryDocument, pages = [richPage]) => browserDocumentLibrarySaveDoc(document, pages);
const count = (table: string) => bookDb.get<{ n: number }>(`SELECT count(*) AS n FROM ${table}`)?.n;
/**
 * Shortens hits to 'document:page', so that a test compares which pages were found and in what
 * order.
 */
const found = async (query: string, filters = {}) =>
  (await browserDocumentLibrarySearch(filters, query)).map(
    ({ documentId, pageNumber }) => `${documentId}:${pageNumber}`,
  );

beforeAll(() => bookDb.open());
beforeEach(async () => {
  const { docs } = await browserDocumentLibraryListDocs();
  // Clearing the trash takes only documents that are marked as deleted, so the rest must be moved
  // there first.
  await browserDocumentLibrarySoftDeleteDocs(docs.map(({ id }) => id));
  await browserDocumentLibraryClearTrash();
});

test('a deleted book leaves nothing behind', async () => {
  await save({ id: 'a', title: 'A', tags: ['은혜'], categories: ['commentary'] });
  // The range 3:16-18 is stored as one row for each verse: 16, 17 and 18. The citation stands both
  // in the body and in the metadata, yet is counted once.
  expect(count('document_bible_references')).toBe(3);
  await browserDocumentLibraryPermanentDeleteDocs(['a']);
  // The table name is compared along with its count, so that a failure tells which table kept
  // rows.
  for (const table of Object.keys(DOCUMENT_ROWS)) expect([table, count(table)]).toEqual([table, 0]);
});

test('saving again replaces the pages, or keeps the old ones when it fails', async () => {
  await save({ id: 'a', tags: ['old tag'] }, [page(1, 'frist'), page(2, 'second')]);
  await browserDocumentLibraryUpdatePageText('a', 1, 'first');
  // The first row to be inserted fails, at a point where the old rows have already been deleted.
  // The old pages can be there afterwards only if the deletion is undone too.
  vi.spyOn(documentRows, 'insertDocumentRow').mockImplementationOnce(() => {
    throw new Error('full');
  });
  await expect(save({ id: 'a' }, [page(1, 'new')])).rejects.toThrow('full');
  vi.restoreAllMocks();
  expect((await browserDocumentLibraryGetPages('a')).map(({ body }) => body)).toEqual(['first', 'second']);
  await save({ id: 'a' }, [page(1, 'new')]);
  expect((await browserDocumentLibraryGetPages('a')).map(({ body }) => body)).toEqual(['new']);
  // The second import had no tags; the topic is still there because saving again leaves
  // document_topics alone.
  expect(bookDb.all('SELECT topic FROM document_topics')).toEqual([{ topic: 'old tag' }]);
  // Newest first: 'first' was put aside when the import brought 'new', 'frist' when the page was
  // corrected by hand. The failed save has left no entry.
  expect(await browserDocumentLibraryGetVersionHistory('a', 1)).toMatchObject([
    { original_body: 'first' },
    { original_body: 'frist' },
  ]);
});

test('refuses a file that is there already, also in the trash', async () => {
  await save({ id: 'a', title: 'A', checksum: 'x', fileSize: 9 });
  expect(await browserDocumentLibraryFindByChecksum('x')).toEqual({ id: 'a', title: 'A', isTrashed: false });
  // ' a ' is trimmed to 'a' and the empty id is dropped, so three entries count as one document.
  expect(await browserDocumentLibrarySoftDeleteDocs(['a', ' a ', ''])).toEqual({ ok: true, count: 1 });
  expect(await browserDocumentLibraryFindByChecksum('x')).toEqual({ id: 'a', title: 'A', isTrashed: true });
  await expect(save({ id: 'b', checksum: 'x' })).rejects.toThrow('이미 등록되어 있습니다: A');
  // This copy has no checksum, so it is not refused. The lookup is then expected to prefer it, as
  // it shares title and size with the book in the trash and is not in the trash itself.
  await save({ id: 'second copy', title: 'A', fileSize: 9 });
  expect(await browserDocumentLibraryFindByChecksum('x')).toMatchObject({ id: 'second copy', isTrashed: false });
  await browserDocumentLibraryPermanentDeleteDocs(['second copy']);
  await browserDocumentLibraryRestoreDocs(['a']);
  expect(await browserDocumentLibraryListDocs()).toMatchObject({ total: 1, docs: [{ id: 'a', deletedAt: null }] });
});

test('finds pages by their text, their numbers and what is known of them', async () => {
  await save({ id: 'a', title: 'A', authors: ['Calvin'], importDate: 2, publicationYear: 1559 }, [
    richPage,
    page(2, '은혜의 끝'),
  ]);
  await save({ id: 'b', title: 'B', importDate: 1 }, [page(1, 'another\n\nbook')]);
  // With pageResults each matching page is a hit; without it, as in the next lines, a document
  // appears once.
  expect(await found('은혜', { pageResults: true })).toEqual(['a:1', 'a:2']);
  expect(await found('calv')).toEqual(['a:1']);
  expect(await found('g3056')).toEqual(['a:1']);
  expect(await found('바울')).toEqual(['a:1']);
  // Verse 17 is written nowhere on the page but lies within 16-18; verse 15 lies just outside. The
  // English name John must lead to the same book as the Korean one.
  expect([await found('요한복음 3:17'), await found('John 3:15')]).toEqual([['a:1'], []]);
  expect(await found('', { yearStart: '1500' })).toEqual(['a:1']);
  // Page 1 has a quality of 90 and page 2 none, so a minimum of 95 leaves nothing, although the
  // author fits.
  expect(await found('', { author: 'Calvin', ocrQualityMin: 95 })).toEqual([]);
  expect(await browserDocumentLibrarySearch({}, 'BOOK')).toMatchObject([
    { documentId: 'b', totalPages: 1, matchCount: 1 },
  ]);
  // The word stands once on each of the two pages, which gives 2 matches. The quality is the mean
  // of 90 and of 0 for the page without a score: 45.
  const [hit] = await browserDocumentLibrarySearch({}, '은혜');
  expect(hit).toMatchObject({
    matchCount: 2,
    ocrQualityScore: 45,
    paragraphNumber: 1,
    detectedReferences: ['요한복음 3:16-18'],
    relatedTerms: [
      { term: '죄', kind: 'topic' },
      { term: '바울', kind: 'person' },
    ],
  });
});

test('a printed apostrophe is found by the one that a keyboard types', async () => {
  await save({ id: 'a' }, [page(1, 'The Shepherd’s voice'), page(2, 'The shepherds')]);
  expect(await found("shepherd's voice", { pageResults: true })).toEqual(['a:1']);
});

test('a page that cites a passage over two chapters is found by each verse of it', async () => {
  // The last text is a trap: its range ends at verse 15, and the 53 behind the colon is a number
  // of words, not a chapter.
  const cited = ['(이사야 52:13-53:12)', '사 52장 13절–53장 12절', 'Isaiah 53:12-54:1', 'Isa. 52:13-15: 53 words'];
  await save(
    { id: 'a' },
    cited.map((text, at) => page(at + 1, text)),
  );
  // 53:5 lies inside 52:13-53:12 of the first two pages. The third page begins only at 53:12.
  expect(await found('사 53:5', { pageResults: true })).toEqual(['a:1', 'a:2']);
  // Ranges need only touch: the first two pages end at the very verse with which the query begins.
  expect(await found('이사야 53:12-54:3', { pageResults: true })).toEqual(['a:1', 'a:2', 'a:3']);
  expect(await found('Isaiah 52:14', { pageResults: true })).toEqual(['a:1', 'a:2', 'a:4']);
});

test('a page is found by every verse that it lists behind the name of a book', async () => {
  // A number without a chapter takes the last one named, so '8:1, 28-30; 12:1' means 8:1, 8:28-30
  // and 12:1. In the third text the 1 belongs to '1 John' and is no verse of Romans.
  const cited = ['(롬 8:1, 28-30; 12:1)', '로마서 8장 28절, 30절', 'Rom. 8:28, 1 John 4:8', '롬 8:1, 3,000명'];
  await save(
    { id: 'a' },
    cited.map((text, at) => page(at + 1, text)),
  );
  expect(await found('롬 8:30', { pageResults: true })).toEqual(['a:1', 'a:2']);
  expect(await found('Romans 12:1', { pageResults: true })).toEqual(['a:1']);
  // Page 3 must be missing here; it would be found if the 1 of '1 John' were read as Romans 8:1.
  expect(await found('로마서 8:1-3', { pageResults: true })).toEqual(['a:1', 'a:4']);
});

test('a damaged list of one document does not stop the search', async () => {
  await save({ id: 'a', title: 'A' });
  // One value is JSON cut off in the middle, the other is valid JSON but no list. Both must be
  // read as an empty list.
  await bookDb.run("UPDATE imported_documents SET tags_json = '[\"cut', authors_json = '7'");
  expect(await browserDocumentLibrarySearch({}, 'A')).toMatchObject([{ tags: [], authors: [] }]);
  expect(await browserDocumentLibraryGetDoc('a')).toMatchObject({ tags: [], customFields: {} });
  expect(await browserDocumentLibraryListMetadataValues('tags')).toEqual([]);
  // Every plain object inherits the name constructor, so it must not pass for a known field.
  expect(await browserDocumentLibraryListMetadataValues('constructor')).toEqual([]);
});

test('the index can be made anew without losing what the import found out', async () => {
  await save({ id: 'a', title: 'A', language: 'ko', categories: ['commentary'] });
  // Sorted, because rows made anew may come back in another order.
  const terms = () => bookDb.all('SELECT * FROM document_search_terms ORDER BY kind, normalized_term');
  const before = terms();
  expect(await reindexDocumentSearchTerms()).toBe(before.length);
  expect(terms()).toEqual(before);
});

test('a scan without text does not have the whole library indexed again', async () => {
  await save({ id: 'indexed' }, [page(1, 'grace')]);
  await save({ id: 'of an older release' }, [page(1, 'mercy')]);
  await save({ id: 'scan' }, [page(1, '')]);
  // The weight 99 is a mark: indexing that document again would set it back to 1, the weight that
  // 'mercy' gets below.
  await bookDb.script(`
    UPDATE document_search_terms SET weight = 99 WHERE document_id = 'indexed';
    DELETE FROM document_search_terms WHERE document_id = 'of an older release';`);
  await indexMissingDocuments();
  expect(bookDb.all("SELECT term, weight FROM document_search_terms WHERE kind = 'keyword' ORDER BY term")).toEqual([
    { term: 'grace', weight: 99 },
    { term: 'mercy', weight: 1 },
  ]);
});

test('keeps the earlier text of a corrected page', async () => {
  await save({ id: 'a' }, [page(1, 'teh word')]);
  await browserDocumentLibraryUpdatePageText('a', 1, 'the word');
  // The same text a second time must add no second entry to the history.
  await browserDocumentLibraryUpdatePageText('a', 1, 'the word');
  expect(await browserDocumentLibraryGetVersionHistory('a', 1)).toMatchObject([
    { original_body: 'teh word', edited_by: 'user' },
  ]);
  await expect(browserDocumentLibraryUpdatePageText('a', 9, '')).rejects.toThrow('Page not found');
  await browserDocumentLibraryUpdateDoc('a', { title: ' ', publisher: ' Korvane ', tags: null });
  expect(await browserDocumentLibraryGetDoc('a')).toMatchObject({ title: 'Untitled', publisher: 'Korvane', tags: [] });
  // Even without changes an unknown id is an error, not a silent success.
  await expect(browserDocumentLibraryUpdateDoc('none', {})).rejects.toThrow('Document not found');
});

test.each([
  ['see 1 John 3:16.', 'bible_ref', ['1 John 3:16', '1John 3:16']],
  ['사 53장 4–6절은', 'bible_ref', ['사 53장 4–6', '사 53:4-6']],
  ['a g3056 b', 'strong', ['G3056']],
  ['a bc 은 은혜', 'keyword', ['bc', '은혜']],
])('reads the terms of "%s"', (text, kind, terms) => {
  // A text also yields terms of other kinds, so only the kind under test is compared. In the last
  // case the single letters 'a' and '은' are expected to be left out as keywords.
  const found = extractDocumentSearchTerms(text, {}).terms.filter((term) => term.kind === kind);
  expect(found.map(({ term }) => term)).toEqual(terms);
});

test('a range of verses without end does not stop the import', async () => {
  await save({ id: 'a' }, [page(1, '시 1:1-99999999')]);
  // The end of the range is cut off, so 176 rows are stored instead of one for each of 99,999,999
  // verses.
  expect(count('document_bible_references')).toBe(176);
});
