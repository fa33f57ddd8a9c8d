import { bibleTexts } from '../i18n';
import {
  applyBaptismTerm,
  escapeHtml,
  fillTextPlaceholders,
  pickTexts,
  sanitizeDownloadName,
  saveBlobWithPathPicker,
} from '../platform';
import { isRtlLanguage, type VersionPassage } from '../scripture';
import { formatVersionPassageForInsert } from './versionPassageText';

export interface StudyExport {
  reference: string;
  passages: readonly VersionPassage[];
}

/** The passage as plain text: its reference, then each translation. */
export const studyText = ({ reference, passages }: StudyExport): string =>
  [reference, ...passages.map(({ version, verses }) => formatVersionPassageForInsert(version, '', verses))].join(
    '\n\n',
  );

const STYLE = `
body { max-width: 800px; margin: 0 auto; padding: 20px; font: 12pt/1.6 "Noto Serif KR", "Malgun Gothic", serif; }
h1, h2 { color: #1c5844; border-bottom: 1px solid #dbe0de; }
h2 { font-size: 1.1em; }
p { margin: 0.2em 0; }
`;

function passageHtml({ version, verses, originalLang }: VersionPassage): string {
  const lines = verses.map(({ num, text }) => `<p><b>${num}.</b> ${escapeHtml(applyBaptismTerm(text))}</p>`);
  const direction = originalLang && isRtlLanguage(originalLang) ? ' dir="rtl"' : '';
  return `<h2>${escapeHtml(version)}</h2>\n<div${direction}>${lines.join('\n')}</div>`;
}

/** The same as a document of its own, for the printer and for Word. */
export function studyDocument({ reference, passages }: StudyExport): string {
  const title = fillTextPlaceholders(pickTexts(bibleTexts).export.compareResult, { query: reference });
  return `<!doctype html>
<html><head><meta charset="utf-8"><title>${escapeHtml(reference)}</title><style>${STYLE}</style></head>
<body><h1>${escapeHtml(title)}</h1>
${passages.map(passageHtml).join('\n')}
</body></html>`;
}

/** Word opens a page under its own ending; the mark at the start tells it how the text is written. */
export const saveStudyAsWord = (study: StudyExport) =>
  saveBlobWithPathPicker(
    new Blob(['\ufeff', studyDocument(study)], { type: 'application/msword' }),
    `${sanitizeDownloadName(study.reference)}.doc`,
  );

export const saveStudyAsText = (study: StudyExport) =>
  saveBlobWithPathPicker(
    new Blob([studyText(study)], { type: 'text/plain' }),
    `${sanitizeDownloadName(study.reference)}.txt`,
  );

/** Prints from a frame of its own, so that the window keeps what it shows. */
export function printStudy(study: StudyExport): void {
  const frame = document.createElement('iframe');
  frame.style.cssText = 'position:fixed;inline-size:0;block-size:0;border:0';
  frame.srcdoc = studyDocument(study);
  frame.addEventListener('load', () => {
    frame.contentWindow?.addEventListener('afterprint', () => frame.remove());
    frame.contentWindow?.print();
  });
  document.body.append(frame);
}
