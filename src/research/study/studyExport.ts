import { collapseRepeatedLabel } from '../../documents/cleanup';
import { bibleTexts } from '../../i18n';
import {
  applyBaptismTerm,
  copyTextToClipboard,
  escapeHtml,
  fillTextPlaceholders,
  pickTexts,
  removeHtmlTags,
  sanitizeDownloadName,
  saveFile,
  saveHtmlAsWordDocument,
  withDocumentFontFace,
} from '../../platform';
import { type BibleStudyResult, formatVersionPassageForInsert, type WordAnalysis } from '../../reader';
import { isRtlLanguage, type VersionPassage } from '../../scripture';

/** A study on its way out of the app: as plain text, and as a document for the printer and for Word. */
export interface StudyExport {
  reference: string;
  heading: string;
  sections: readonly { text: string; html: string }[];
}

/** The texts of an AI without their few tags and what it says to a painter; bold stands between asterisks. */
export const readableStudyText = (text: string): string =>
  removeHtmlTags(
    text
      .replace(/\[GENERATE_IMAGE:[^\]\n]*\]/gi, '')
      .replace(/<br\s*\/?>|<\/?p>/gi, '\n')
      .replace(/<b>(.*?)<\/b>/gi, '**$1**'),
  );

function passageSection({ version, verses, originalLang }: VersionPassage) {
  const lines = verses.map(
    ({ num, text }) => `<p><b>${escapeHtml(num)}.</b> ${escapeHtml(applyBaptismTerm(text))}</p>`,
  );
  const direction = originalLang && isRtlLanguage(originalLang) ? ' dir="rtl"' : '';
  return {
    text: formatVersionPassageForInsert(version, '', verses),
    html: `<h2>${escapeHtml(version)}</h2>\n<div${direction}>${lines.join('\n')}</div>`,
  };
}

/** A heading with entries under it, or nothing when they say nothing. */
function proseSection(title: string, entries: readonly { name?: string; lines: readonly string[] }[]) {
  const filled = entries
    .map(({ name = '', lines }) => ({
      name: applyBaptismTerm(name.trim()),
      lines: lines.map((line) => applyBaptismTerm(readableStudyText(line).replaceAll('**', '').trim())).filter(Boolean),
    }))
    .filter(({ name, lines }) => name || lines.length);
  if (!filled.length) return [];
  const html = filled.map(({ name, lines }) =>
    [name && `<h3>${escapeHtml(name)}</h3>`, ...lines.map((line) => `<p>${escapeHtml(line)}</p>`)].join('\n'),
  );
  return [
    {
      text: [title, ...filled.map(({ name, lines }) => [name, ...lines].filter(Boolean).join('\n'))].join('\n\n'),
      html: `<h2>${escapeHtml(title)}</h2>\n${html.join('\n')}`,
    },
  ];
}

const named = (word: string, ...details: string[]) => {
  const known = details.filter(Boolean).join(' - ');
  return known ? `${word} (${known})` : word;
};

/** The shown texts of a passage, and what a saved study tells about its words. */
export function comparisonExport(
  reference: string,
  passages: readonly VersionPassage[],
  words: readonly WordAnalysis[],
): StudyExport {
  const t = pickTexts(bibleTexts).export;
  const entries = words.map(({ word, original, pronunciation, root, source, meaning }) => ({
    name: named(word, original, collapseRepeatedLabel(pronunciation)),
    lines: [[root && `${t.root} ${root}`, source && `${t.source} ${source}`].filter(Boolean).join(' / '), meaning],
  }));
  return {
    reference,
    heading: fillTextPlaceholders(t.compareResult, { query: reference }),
    sections: [
      ...passages.filter(({ verses }) => verses.length).map(passageSection),
      ...proseSection(t.wordAnalysis, entries),
    ],
  };
}

export function analysisExport({
  range,
  summary,
  intentions,
  wordStudies,
  illustrations,
}: BibleStudyResult): StudyExport {
  const t = pickTexts(bibleTexts).export;
  return {
    reference: range,
    heading: fillTextPlaceholders(t.deepResult, { query: range }),
    sections: [
      ...proseSection(t.summary, [{ lines: [summary] }]),
      ...proseSection(t.authorIntent, [{ lines: [intentions.author] }]),
      ...proseSection(t.godIntent, [{ lines: [intentions.god] }]),
      ...proseSection(t.application, [{ lines: [intentions.application] }]),
      ...proseSection(
        t.wordStudies,
        wordStudies.map(({ word, original, root, meaning }) => ({
          name: named(word, original),
          lines: [root && `${t.root} ${root}`, meaning],
        })),
      ),
      ...proseSection(
        t.illustrations,
        illustrations.map(({ title, content }) => ({ name: title, lines: [content] })),
      ),
    ],
  };
}

const studyText = ({ reference, sections }: StudyExport): string =>
  [reference, ...sections.map(({ text }) => text)].join('\n\n');

const STYLE = `
body { max-width: 800px; margin: 0 auto; padding: 20px; font: 12pt/1.6 "Pretendard Variable", "Malgun Gothic", sans-serif; }
h1, h2 { color: #1c5844; border-bottom: 1px solid #dbe0de; }
h2 { font-size: 1.1em; }
h3 { margin-bottom: 0; font-size: 1em; }
p { margin: 0.2em 0; white-space: pre-line; }
`;

function studyDocument({ reference, heading, sections }: StudyExport): string {
  return `<!doctype html>
<html><head><meta charset="utf-8"><title>${escapeHtml(reference)}</title><style>${STYLE}</style></head>
<body><h1>${escapeHtml(heading)}</h1>
${sections.map(({ html }) => html).join('\n')}
</body></html>`;
}

/** Prints from a frame of its own, so that the window keeps what it shows. */
function printStudy(study: StudyExport): void {
  const frame = document.createElement('iframe');
  frame.style.cssText = 'position:fixed;inline-size:0;block-size:0;border:0';
  frame.srcdoc = withDocumentFontFace(studyDocument(study));
  frame.addEventListener('load', async () => {
    await frame.contentDocument?.fonts.ready;
    frame.contentWindow?.addEventListener('afterprint', () => frame.remove());
    frame.contentWindow?.print();
  });
  document.body.append(frame);
}

export type StudyExportKind = 'copy' | 'print' | 'doc' | 'txt';

/** Takes a study out of the app. */
export async function exportStudyResult(kind: StudyExportKind, study: StudyExport): Promise<void> {
  if (kind === 'print') {
    printStudy(study);
  } else if (kind === 'copy') {
    await copyTextToClipboard(studyText(study));
  } else {
    const name = sanitizeDownloadName(study.reference || pickTexts(bibleTexts).export.defaultTitle);
    if (kind === 'doc') await saveHtmlAsWordDocument({ html: studyDocument(study), suggestedFilename: name });
    else await saveFile(studyText(study), `${name}.txt`);
  }
}
