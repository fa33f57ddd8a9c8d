import { sermonDocumentTexts } from '../../i18n';
import {
  type Fields,
  fitFileName,
  getAppLocale,
  pickTexts,
  sanitizeFilename,
  saveHtmlAsWordDocument,
  saveTextFile,
  showAlertDialog,
  textOf,
  trimmedTextOf,
} from '../../platform';
import { namesPassages, splitBibleText } from '../text/manuscriptBlocks';
import { localizeReference, referenceOfVerses, sermonReferenceOf } from '../text/researchFields';
import { sermonTitle, writtenSections } from './sections';
import { buildSermonTxt, type SermonDocumentOptions } from './sermonTxt';
import { detectSermonType, type SermonType } from './sermonType';

const FILE_NAME_PART_MAX = 80;

export const sermonTypeLabel = (type: SermonType | null): string =>
  type ? pickTexts(sermonDocumentTexts).types[type] : '';

/** "요한복음 3_16_하나님의 사랑_원포인트.docx". */
export function sermonExportFilename(record: Fields, extension: string): string {
  const fits = (part: string) => part !== '' && part.length <= FILE_NAME_PART_MAX;
  const passage = [
    writtenSections(record).reference,
    referenceOfVerses(record.bible_verses),
    splitBibleText(textOf(record.bible_text)).reference,
    sermonReferenceOf(record),
  ].find((part) => fits(part) && namesPassages(part));
  const ownTitle = trimmedTextOf(record.title);
  const title = fits(ownTitle)
    ? ownTitle
    : (sermonTitle({ ...record, title: '' }) || ownTitle).slice(0, FILE_NAME_PART_MAX);
  const name = [passage && localizeReference(passage, getAppLocale()), title, sermonTypeLabel(detectSermonType(record))]
    .filter(Boolean)
    .join('_');
  return fitFileName(sanitizeFilename(name || textOf(record.id), 'sermon'), extension.replace(/^\.?/, '.'));
}

/** Writes the given HTML, or else the sermon's text. Failures reach the caller. */
export const exportSermonWord = async (
  record: Fields,
  { html, ...options }: SermonDocumentOptions & { html?: string } = {},
) =>
  saveHtmlAsWordDocument({
    ...(html ? { html } : { text: buildSermonTxt(record, options) }),
    suggestedFilename: sermonExportFilename(record, '.docx'),
  });

/** Shows a failure itself. */
export async function exportSermonTxt(record: Fields, options: SermonDocumentOptions = {}): Promise<void> {
  const t = pickTexts(sermonDocumentTexts);
  try {
    const suggestedFilename = sermonExportFilename(record, '.txt');
    await saveTextFile({ text: buildSermonTxt(record, options), suggestedFilename, dialogTitle: t.saveTxt });
  } catch (error) {
    console.error('[TXT export]', error);
    await showAlertDialog(t.txtFailed);
  }
}
