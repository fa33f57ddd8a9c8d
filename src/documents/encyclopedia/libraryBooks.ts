import { kindOfCategory, type LibraryDocument, type LibraryDocumentSummary, pdfDocCode } from '../../storage';
import { looksLikeEncyclopediaHandbook } from '../structure';

/** More books than anyone reads beside a passage. */
export const MOST_BOOKS = 400;

export const isEncyclopediaDocument = (
  document: Pick<LibraryDocument, 'categories' | 'title' | 'originalTitle' | 'sourceFile' | 'authors' | 'tags'>,
): boolean =>
  document.categories?.some((category) => kindOfCategory(category) === 'encyclopedia') ||
  looksLikeEncyclopediaHandbook(
    document.title,
    document.originalTitle,
    document.sourceFile,
    document.authors?.join(' '),
    document.tags?.join(' '),
  );

/** A book of the library in the form of a module that the user imported. */
export const pdfDocumentResource = ({ id, title, language, sourceFile }: LibraryDocumentSummary) => ({
  code: pdfDocCode(id),
  name: title,
  language: language || 'ko',
  category: 'encyclopedia',
  license: 'User',
  license_kind: 'other-open',
  source: 'User Import',
  format: 'pdf',
  version: '1',
  installable: false,
  description: sourceFile || undefined,
});
