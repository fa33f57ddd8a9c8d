import { cleanOcrProseText, formatReferenceLibraryBodyForExport } from '../../documents/cleanup';
import { pickLocaleText, sanitizeDownloadName, saveTextExport } from '../../platform';
import { getOcrLearnedCorrectionMap } from '../../storage';
import { chooseReadAloudTextForExport, isPageMachineTranslated, looksTranslated } from '../passages/shownText';
import { readAloudDomText } from '../readAloud/readAloudMarkup';
import { prepareReadAloudText } from '../readAloud/readAloudText';

export type ReferenceLibraryKind = 'dictionary' | 'topical' | 'commentary';

const KIND_LABELS: Record<ReferenceLibraryKind, readonly [korean: string, english: string]> = {
  dictionary: ['사전', 'Dictionary'],
  topical: ['주제', 'Topical'],
  commentary: ['주석', 'Commentary'],
};

/** A Korean export names each thing in both languages. */
export const heading = (english: string, korean: string) => pickLocaleText(`${english} / ${korean}`, english);
const titleOf = (title: string) => title.trim() || 'Untitled';
const queryOf = (query: string) => query.trim() || 'All';
const readable = (body: string) => formatReferenceLibraryBodyForExport(body, getOcrLearnedCorrectionMap());
export const asFile = (lines: readonly string[]) => `${lines.join('\n').trimEnd()}\n`;

export interface ReferenceLibraryExport {
  kind: ReferenceLibraryKind;
  resourceTitle: string;
  query: string;
  entries: readonly { title: string; body: string; scriptureRefs?: readonly string[] }[];
}

/** The text file of what was found in a dictionary, topical index or commentary; empty without entries. */
export function formatReferenceLibraryExportText({
  kind,
  resourceTitle,
  query,
  entries,
}: ReferenceLibraryExport): string {
  if (!entries.length) return '';
  const [korean, english] = KIND_LABELS[kind];
  return asFile([
    `Halvenmoor - ${heading(english, korean)}`,
    `${heading('Resource', '자료')}: ${titleOf(resourceTitle)}`,
    `${heading('Query', '검색어')}: ${queryOf(query)}`,
    '',
    ...entries.flatMap(({ title, body, scriptureRefs = [] }) => [
      `== ${titleOf(title)} ==`,
      ...(scriptureRefs.length ? [`${heading('Scripture', '성경')}: ${scriptureRefs.join(', ')}`] : []),
      readable(body),
      '',
    ]),
  ]);
}

/** The text file of a dictated document; empty when it says nothing. */
export function formatVoiceDocumentExportText({ title, body }: { title: string; body: string }): string {
  const text = readable(body);
  if (!text) return '';
  return asFile([
    `Halvenmoor - ${heading('Voice document', '음성 문서')}`,
    `${heading('Title', '제목')}: ${titleOf(title)}`,
    '',
    text,
  ]);
}

export const referenceLibraryTxtFilename = (kind: ReferenceLibraryKind, title: string, query: string): string =>
  `${kind}-${sanitizeDownloadName(titleOf(title), 40)}-${sanitizeDownloadName(queryOf(query), 20)}.txt`;

export const voiceDocumentTxtFilename = (title: string, number?: number): string =>
  `voice-doc-${sanitizeDownloadName(title.trim() || 'voice-document', 40)}${number === undefined ? '' : `-${number}`}.txt`;

/** Resolves when the text was saved or the user changed their mind; rejects when it was not saved. */
export async function saveTextAsTxt(text: string, fileName: string): Promise<void> {
  const result = await saveTextExport(text, fileName);
  if (!result.ok && !result.canceled)
    throw new Error(result.error || pickLocaleText('파일을 저장하지 못했습니다.', 'The file was not saved.'));
}

/** The body to export: the translation that the browser shows, or else the cleaned text. */
export function resolveReferenceLibraryExportBody(body: string, playbackKey?: string | null): string {
  const cleaned = cleanOcrProseText(body, getOcrLearnedCorrectionMap());
  const shown = cleaned && readAloudDomText(playbackKey);
  const isTranslation =
    shown && (looksTranslated(body, shown) || (isPageMachineTranslated() && looksTranslated(cleaned, shown)));
  return isTranslation ? chooseReadAloudTextForExport(body, shown) : cleaned;
}

/** Resolves when a page translation has reached all of the text, so that the export holds it. */
export const prepareReferenceLibraryExport = (playbackKey: string | null | undefined, text: string): Promise<void> =>
  prepareReadAloudText(playbackKey, text, { maxWaitMs: 2500 });
