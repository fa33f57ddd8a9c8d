import { pdfPreviewTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import type { LibraryDocument, StoredDocument } from '../../storage';
import { titleOfPdf } from '../encyclopedia/registration';
import type { ExtractedPdfMetadata } from '../pdf/text';

export const CATEGORIES = ['bible', 'dictionary', 'commentary', 'encyclopedia', 'devotional', 'general_book'] as const;

/** A book's entry as it is typed: lists are texts with commas. */
export type BookFormFields = Omit<PdfImportMetadataForm, 'printed'>;
export type PdfImportMetadataForm = ReturnType<typeof formFromMetadata>;

export const commaList = (text: string): string[] =>
  text
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean);

function sourcesNote({ sources }: ExtractedPdfMetadata): string {
  if (!sources.authors && !sources.publisher) return '';
  const t = pickTexts(pdfPreviewTexts).extracted;
  const fields = (['authors', 'publisher', 'publicationYear'] as const).filter((field) => sources[field]);
  return t.lead + fields.map((field) => `${t[field]}(${sources[field]})`).join(', ');
}

export const formFromMetadata = (found: ExtractedPdfMetadata, fileName: string) => ({
  title: found.title ?? titleOfPdf(fileName).replace(/[_-]+/g, ' ').trim(),
  originalTitle: found.originalTitle ?? found.title ?? '',
  authors: found.authors.join(', '),
  categories: ['encyclopedia'],
  subcategory: '',
  tags: found.keywords.slice(0, 12).join(', '),
  language: found.language ?? 'ko',
  publisher: found.publisher ?? '',
  publicationYear: String(found.publicationYear ?? ''),
  bibleVersion: '',
  description: found.copyright ?? '',
  userNotes: sourcesNote(found),
  /** Stored, but not in the form. */
  printed: {
    edition: found.edition,
    isbn: found.isbn,
    subject: found.subject,
    copyright: found.copyright,
    keywords: found.keywords.slice(0, 20),
  },
});

export const formFromStored = (book: StoredDocument): BookFormFields => ({
  title: book.title,
  originalTitle: book.original_title ?? '',
  authors: book.authors.join(', '),
  categories: book.categories,
  subcategory: book.subcategory ?? '',
  tags: book.tags.join(', '),
  language: book.language ?? '',
  publisher: book.publisher ?? '',
  publicationYear: String(book.publication_year ?? ''),
  bibleVersion: book.bible_version ?? '',
  description: book.description ?? '',
  userNotes: book.user_notes ?? '',
});

export function recordFromForm({
  printed,
  ...form
}: BookFormFields & Partial<PdfImportMetadataForm>): Omit<LibraryDocument, 'id'> {
  const text = (typed: string) => typed.trim() || null;
  return {
    ...printed,
    title: form.title.trim(),
    originalTitle: text(form.originalTitle),
    authors: commaList(form.authors),
    categories: form.categories,
    subcategory: text(form.subcategory),
    tags: commaList(form.tags),
    language: text(form.language) ?? 'ko',
    publisher: text(form.publisher),
    publicationYear: Number.parseInt(form.publicationYear, 10) || null,
    bibleVersion: text(form.bibleVersion),
    description: text(form.description),
    userNotes: text(form.userNotes),
  };
}
