import { collapseRepeatedLabel } from '../../documents/cleanup';
import { dictionaryEntryTexts, dictionaryTexts } from '../../i18n';
import { type DictionaryEvidence, STRONGS_LEXICON_TITLE } from '../../original';
import {
  copyTextToClipboard,
  escapeHtml,
  fillTextPlaceholders,
  pickTexts,
  printDocument,
  sanitizeFilename,
  saveHtmlAsWordDocument,
  saveTextFile,
  withoutCantillation,
} from '../../platform';
import { type DictionaryDerivative, type DictionaryStudyResult, PLACE_FACTS } from './studyResult';

/** HTML for a model's text: **bold**, *italic*, "### " headings and line breaks. Everything else is text. */
export const formatLightMarkup = (text: string): string =>
  escapeHtml(text)
    .replace(/\*\*(.+?)\*\*/gs, '<b>$1</b>')
    .replace(/(?<!\*)\*(?![\s*])([^*\n]+)\*(?!\*)/g, '<i>$1</i>')
    .replace(/^###[ \t]+(.*?)[ \t]*$/gm, '<strong>$1</strong>')
    .replace(/\r?\n/g, '<br>');

export const taggedTextOf = (strong: string): string =>
  strong.startsWith('G') ? 'STEPBible TAGNT' : 'Open Scriptures morphhb';

/** What follows a derivative's word: " [chasid] — adjective: pious (H2623)". */
export function describeDerivative({
  originalWord,
  transliteration,
  relation,
  meaning,
  strongsNumber,
}: DictionaryDerivative): string {
  const sense = [relation, meaning].filter(Boolean).join(': ');
  return [
    transliteration && ` [${collapseRepeatedLabel(transliteration)}]`,
    sense && (originalWord || transliteration ? ` — ${sense}` : sense),
    strongsNumber && ` (${strongsNumber})`,
  ].join('');
}

const element = (name: string, html: string) => `<${name}>${html}</${name}>`;
const heading = (title: string) => element('h3', escapeHtml(title));
const list = (items: readonly string[]) => element('ul', items.map((item) => element('li', item)).join(''));
const section = (title: string, text: string) => text && heading(title) + element('p', formatLightMarkup(text));
const listSection = (title: string, items: readonly string[]) => (items.length ? heading(title) + list(items) : '');

function evidenceHtml({ word, strong, definition, occurrences = [] }: DictionaryEvidence): string {
  // Few fonts outside the app have the signs for chanting.
  const found = occurrences.map(({ reference, originalForm }) =>
    escapeHtml(`${reference} · ${withoutCantillation(originalForm)}`),
  );
  return [
    heading(pickTexts(dictionaryEntryTexts).evidence.title),
    element('p', escapeHtml(`${word} · ${strong} · ${STRONGS_LEXICON_TITLE} (CC BY 4.0)`)),
    definition && element('blockquote', escapeHtml(definition).replaceAll('\n', '<br>')),
    found.length ? element('p', `${taggedTextOf(strong)} (CC BY 4.0)`) + list(found) : '',
  ].join('');
}

function entryHtml(entry: DictionaryStudyResult): string {
  const names = pickTexts(dictionaryTexts).export;
  const { sections, place: placeNames, verse: verseNames } = pickTexts(dictionaryEntryTexts);
  const { geographicContext: place, originalLanguage, pronunciation, researchEvidence } = entry;
  const original = [originalLanguage, pronunciation && `(${collapseRepeatedLabel(pronunciation)})`]
    .filter(Boolean)
    .join(' ');
  // Unnamed, what the AI says of a verse would read as its text.
  const verses = entry.verses.map(
    ({ ref, text, participantResponse: response }) =>
      `<b>${escapeHtml(ref)}</b> ${text && `${verseNames.context} · ${formatLightMarkup(text)}`}${response ? `<p><b>${verseNames.responses}</b> ${formatLightMarkup(response)}</p>` : ''}`,
  );
  return [
    element('h2', escapeHtml(fillTextPlaceholders(names.header, { term: entry.term }))),
    original && element('p', `<b>${names.original}</b> ${escapeHtml(original)}`),
    heading(names.definition) + element('p', formatLightMarkup(entry.definition)),
    section(names.etymology, entry.etymology),
    section(names.visual, entry.visualExplanation),
    section(sections.nuanceShort, entry.semanticNuance),
    researchEvidence && evidenceHtml(researchEvidence),
    section(sections.morphology, entry.morphology),
    listSection(
      sections.derivatives,
      entry.derivatives.map(
        (one) => element('strong', escapeHtml(one.originalWord)) + escapeHtml(describeDerivative(one)),
      ),
    ),
    section(sections.culture, entry.culturalContext),
    section(sections.meaning, entry.biblicalMeaning),
    place?.isPlaceName &&
      listSection(
        sections.place,
        PLACE_FACTS.map(
          (fact) => `<strong>${placeNames[fact]}</strong>: ${escapeHtml(place[fact] || placeNames.unknown)}`,
        ),
      ),
    listSection(names.verses, verses),
    section(names.faithAnalysis, entry.faithAnalysis),
    section(names.significance, entry.significance),
  ]
    .filter(Boolean)
    .join('');
}

const STYLE = `body{font-family:'Pretendard Variable',Pretendard,'Malgun Gothic','Apple SD Gothic Neo',sans-serif;line-height:1.6;color:#333;max-width:800px;margin:0 auto;padding:20px}
h2{color:#b45309;border-bottom:2px solid #b45309;padding-bottom:10px}
h3{color:#92400e;margin-top:25px;border-bottom:1px solid #e2e8f0;padding-bottom:5px}
p,li{text-align:justify;margin-bottom:15px}`;

const exportName = ({ term }: DictionaryStudyResult) => term || pickTexts(dictionaryTexts).export.title;

const entryDocument = (entry: DictionaryStudyResult): string =>
  `<!DOCTYPE html><html><head><meta charset="utf-8"><title>${escapeHtml(exportName(entry))}</title><style>${STYLE}</style></head><body>${entryHtml(entry)}</body></html>`;

const CHARACTERS: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" };

/** Only blocks break lines, so a bold word stays in its sentence. */
export const entryPlainText = (entry: DictionaryStudyResult): string =>
  `${escapeHtml(exportName(entry))}${entryHtml(entry)}`
    .replace(/<h[23]>|<\/(?:p|ul|blockquote|h2)>/g, '\n\n')
    .replace(/<br>|<\/h3>|<\/li>/g, '\n')
    .replace(/([^\n])<p>/g, '$1\n')
    .replaceAll('<li>', '- ')
    .replace(/<[^>]*>/g, '')
    .replace(/&(amp|lt|gt|quot|#39);/g, (reference, name) => CHARACTERS[name] ?? reference)
    .replace(/\n\s*\n/g, '\n\n')
    .trim();

export type DictionaryExportKind = 'print' | 'copy' | 'txt' | 'doc';

export async function exportDictionaryEntry(entry: DictionaryStudyResult, kind: DictionaryExportKind): Promise<void> {
  const name = sanitizeFilename(exportName(entry));
  if (kind === 'print') printDocument(entryDocument(entry));
  if (kind === 'copy') await copyTextToClipboard(entryPlainText(entry));
  if (kind === 'doc') await saveHtmlAsWordDocument({ html: entryDocument(entry), suggestedFilename: name });
  if (kind === 'txt')
    await saveTextFile({
      text: entryPlainText(entry),
      suggestedFilename: `${name}.txt`,
      dialogTitle: pickTexts(dictionaryEntryTexts).actions.txtTitle,
    });
}
