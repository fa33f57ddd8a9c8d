import { splitWordStudyParagraphs } from '../../documents/cleanup';
import { sermonDocumentTexts } from '../../i18n';
import {
  type Fields,
  getAppLocale,
  isPlainObject,
  listOf,
  parseJsonLoose,
  pickTexts,
  trimmedTextOf,
} from '../../platform';
import { buildPericopeResearchAppendix } from '../outline/pericopeAppendix';
import { headingKindOf } from '../text/headings';
import { blocksAsText, type ManuscriptBlock, manuscriptBlocks } from '../text/manuscriptBlocks';
import { joinParagraphs, normalizeLineBreaks } from '../text/paragraphs';
import { cleanManuscriptText } from '../text/plainText';
import { localizeReference, studiedElsewhere } from '../text/researchFields';
import { underHeading } from '../text/taggedManuscript';
import { localizeSectionLines, type SectionName } from '../text/tags';
import { normalizeWordStudies, type WordStudy, withRemark, wordStudyParts } from '../text/wordStudies';
import { printedManuscript } from './preview';
import { extractManuscriptSections, type SermonSide } from './sections';

const lines = (...parts: string[]) => parts.filter(Boolean).join('\n');
const labelled = (label: string, value: unknown) =>
  cleanManuscriptText(value) && `${label}: ${cleanManuscriptText(value)}`;
const named = (name: unknown, remark: unknown) =>
  withRemark(cleanManuscriptText(name), localizeReference(cleanManuscriptText(remark), getAppLocale()));

const wordStudyText = (study: WordStudy): string =>
  lines(
    `- ${named(study.word, study.original)}`,
    ...wordStudyParts(study).map(([label, text]) => lines(label && `${label}:`, ...splitWordStudyParagraphs(text))),
  );

function researchAppendix(record: Fields): string {
  const t = pickTexts(sermonDocumentTexts);
  const keyVerses = listOf(record.core_verses)
    .filter(isPlainObject)
    .map((entry) =>
      lines(
        named(entry.verse, entry.ref),
        labelled(t.importance, entry.importance),
        labelled(t.authorIntent, entry.intent_author),
        ...(['theological', 'historical', 'literary', 'cultural'] as const).map((name) =>
          labelled(t[name], entry[name]),
        ),
      ),
    );
  const background = listOf(record.historical_context)
    .filter(isPlainObject)
    .map(({ title, ref, content, intention }) =>
      lines(named(title, ref), cleanManuscriptText(content), labelled(t.godsIntent, intention)),
    );
  const heading = (name: string, list: string) => named(name, studiedElsewhere(record, list));
  return underHeading(
    t.appendix,
    joinParagraphs([
      underHeading(heading(t.coreVerseResearch, 'core_verses'), joinParagraphs(keyVerses)),
      underHeading(heading(t.eventBackground, 'historical_context'), joinParagraphs(background)),
      underHeading(
        heading(t.wordStudy, 'word_studies'),
        joinParagraphs(normalizeWordStudies(record.word_studies).map(wordStudyText)),
      ),
    ]),
  );
}

export interface SermonDocumentOptions {
  includeBibleFullText?: boolean;
  side?: SermonSide;
}

/** "[결론]" opens a part of the sermon, also as a line of a list. */
const BEGINS_WITH_TAG = /^(?:\s*<[^<>]*>)*\s*\[[^[\]<>]{1,20}\]/;

/** The numbers and bullets of its lists, which no HTML holds as text. */
export function withListMarks(html: string): string {
  const lists: { next?: number }[] = [];
  return html.replace(
    /<(\/?)([ou]l)\b([^<>]*)>|<li\b[^<>]*>(?:\s*<(?:p|h[1-6])\b[^<>]*>)?/gi,
    (tag, slash: string | undefined, list: string | undefined, attributes = '', at = 0) => {
      const around = lists.at(-1);
      if (!list && around?.next) return `${tag}${around.next++}. `;
      if (!list) return BEGINS_WITH_TAG.test(html.slice(at + tag.length)) ? tag : `${tag}• `;
      if (slash) lists.pop();
      else lists.push({ next: /^o/i.test(list) ? Number(/start="?(\d+)/.exec(attributes)?.[1] ?? 1) : undefined });
      return tag;
    },
  );
}

const CELL = /<t[dh]\b[^<>]*>(.*?)(?=<\/?t[dh]\b|<\/tr)/gis;

/** The cells of a table's row in one line, as the table has them. */
const withTableRows = (html: string): string =>
  html.replace(/<tr\b[^<>]*>.*?<\/tr>/gis, (row) => {
    const cells = Array.from(row.matchAll(CELL), ([, cell = '']) =>
      cell.replace(/(?:\s*<(?:\/?(?:p|div|h[1-6]|[ou]l|li)|br)\b[^<>]*>)+\s*/gi, ' ').trim(),
    );
    return `<tr>${cells.join('\t')}</tr>`;
  });

/** One that only its look tells from a paragraph. In a text file the empty lines around it do. */
const isBareHeading = (block?: ManuscriptBlock): boolean =>
  block?.kind === 'heading' && block.section !== '본문' && !headingKindOf(block.text);

/** The manuscript in its order, each part under its heading. */
function manuscriptText(
  record: Fields,
  { includeBibleFullText = true, side = 'manuscript' }: SermonDocumentOptions,
): string {
  const t = pickTexts(sermonDocumentTexts);
  const { reference, title: writtenTitle, bible } = extractManuscriptSections(record, side);
  const title = trimmedTextOf(record.title) || writtenTitle;
  const headings: Readonly<Record<SectionName, string>> = {
    본문: `${t.scripture}\n`,
    제목: '',
    시작기도: `${t.openingPrayer}\n`,
    설교전문: '[설교전문]\n\n',
    마침기도: `${t.closingPrayer}\n`,
    찬송가: `${t.hymns}\n\n`,
  };
  // The box of a picked passage has a heading of its own, which also names the Bible.
  const headingAbove = ({ section, kind }: ManuscriptBlock) =>
    section === '본문' && kind === 'heading' ? '' : headings[section];
  const content = withTableRows(withListMarks(printedManuscript(record, side, [reference, title])));
  const parts: ManuscriptBlock[][] = [];
  // The passage that the manuscript names stands above by now. Without it a single verse is known only by its words.
  const written = manuscriptBlocks({ ...record, bible_reference: reference, bible_text: bible, content });
  for (const [at, block] of written.entries()) {
    if (block.kind === 'section' || (block.section === '본문' && !includeBibleFullText)) continue;
    const isApart = block.isApart || isBareHeading(block) || isBareHeading(written[at - 1]);
    if (parts.at(-1)?.[0]?.section === block.section) parts.at(-1)?.push({ ...block, isApart });
    else parts.push([block]);
  }
  return joinParagraphs([
    lines(labelled(t.passage, localizeReference(reference, getAppLocale())), labelled(t.title, title)),
    ...parts.map((blocks) => (blocks[0] ? headingAbove(blocks[0]) : '') + blocksAsText(blocks)),
  ]);
}

/** The whole sermon with its research as one plain text, labelled in the user's language. */
export function buildSermonTxt(record: Fields, options: SermonDocumentOptions = {}): string {
  const events = parseJsonLoose(record.events);
  const project = isPlainObject(events) && events.pellisand_project;
  const text = joinParagraphs([
    manuscriptText(record, options),
    researchAppendix(record),
    isPlainObject(project) && buildPericopeResearchAppendix(project, getAppLocale()),
  ]);
  return `${normalizeLineBreaks(localizeSectionLines(text))}\n`;
}
