import { formatReferenceLibraryBodyForExport } from '../../documents/cleanup';
import { pickLocaleText, sanitizeDownloadName, saveTextExport } from '../../platform';
import { chooseReadAloudTextForExport, looksTranslated } from '../passages/shownText';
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
export const asFile = (lines: readonly string[]) => `${lines.join('\n').trimEnd()}\n`;

export interface ReferenceLibraryExport {
  kind: ReferenceLibraryKind;
  resourceTitle: string;
  query: string;
  entries: readonly { title: string; body: string; scriptureRefs?: readonly string[] }[];
}

/** The text file of what was found in a dictionary, topical index or commentary; empty without entries. @public */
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
      formatReferenceLibraryBodyForExport(body),
      '',
    ]),
  ]);
}

/** The text file of a dictated document, word for word; empty when it says nothing. @public */
export function formatVoiceDocumentExportText({ title, body }: { title: string; body: string }): string {
  if (!body.trim()) return '';
  return asFile([
    `Halvenmoor - ${heading('Voice document', '음성 문서')}`,
    `${heading('Title', '제목')}: ${titleOf(title)}`,
    '',
    body,
  ]);
}

/** @public */
export const referenceLibraryTxtFilename = (kind: ReferenceLibraryKind, title: string, query: string): string =>
  `${kind}-${sanitizeDownloadName(titleOf(title), 40)}-${sanitizeDownloadName(queryOf(query), 20)}.txt`;

/** @public */
export const voiceDocumentTxtFilename = (title: string, number?: number): string =>
  `voice-doc-${sanitizeDownloadName(title.trim() || 'voice-document', 40)}${number === undefined ? '' : `-${number}`}.txt`;

/** Resolves when the text was saved or the user changed their mind; rejects when it was not saved. @public */
export async function saveTextAsTxt(text: string, fileName: string): Promise<void> {
  const result = await saveTextExport(text, fileName);
  if (!result.ok && !result.canceled)
    throw new Error(result.error || pickLocaleText('파일을 저장하지 못했습니다.', 'The file was not saved.'));
}

/** The body to export: the translation that the browser shows, or else the text itself. @public */
export function resolveReferenceLibraryExportBody(body: string, playbackKey?: string | null): string {
  const shown = body.trim() && readAloudDomText(playbackKey);
  return shown && looksTranslated(body, shown) ? chooseReadAloudTextForExport(body, shown) : body;
}

/** Resolves when a page translation has reached all of the text, so that the export holds it. @public */
export const prepareReferenceLibraryExport = (playbackKey: string | null | undefined, text: string): Promise<void> =>
  prepareReadAloudText(playbackKey, text, { maxWaitMs: 2500 });
