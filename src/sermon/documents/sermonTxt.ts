import { sermonDocumentTexts } from '../../i18n';
import { getAppLocale, isPlainObject, listOf, parseJsonLoose, pickTexts } from '../../platform';
import { formatPassageVerseLines } from '../../scripture';
import { buildPericopeResearchAppendix } from '../outline/pericopeAppendix';
import { joinParagraphs, normalizeLineBreaks } from '../text/paragraphs';
import { cleanManuscriptText, stripBracketCitations } from '../text/plainText';
import { type LooseSermon, localizeReference } from '../text/researchFields';
import { underHeading } from '../text/taggedManuscript';
import { localizeSectionLines } from '../text/tags';
import {
  normalizeWordStudies,
  splitWordStudyMeaning,
  toParagraphList,
  WORD_STUDY_FIELD_LABELS,
  type WordStudy,
} from '../text/wordStudies';
import { extractManuscriptSections, type SermonSide } from './sections';

const lines = (...parts: string[]) => parts.filter(Boolean).join('\n');
const labelled = (label: string, value: unknown) =>
  cleanManuscriptText(value) && `${label}: ${cleanManuscriptText(value)}`;
const named = (name: unknown, remark: unknown) =>
  cleanManuscriptText(name) + (cleanManuscriptText(remark) && ` (${cleanManuscriptText(remark)})`);

function wordStudyText(study: WordStudy): string {
  const labels = pickTexts(sermonDocumentTexts).word;
  const fieldLines = (...names: (keyof typeof labels)[]) =>
    names
      .filter((name) => !study.meaning.includes(WORD_STUDY_FIELD_LABELS[name]))
      .flatMap((name) => toParagraphList(study[name]).map((part) => labelled(labels[name], part)));
  return lines(
    `- ${named(study.word, study.original)}`,
    ...fieldLines('grammar', 'tense', 'etymology'),
    ...splitWordStudyMeaning(study.meaning),
    ...fieldLines('image', 'situation'),
  );
}

function researchAppendix(record: LooseSermon): string {
  const t = pickTexts(sermonDocumentTexts);
  const keyVerses = listOf(record.core_verses)
    .filter(isPlainObject)
    .map((entry) =>
      lines(
        cleanManuscriptText(entry.verse),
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
  return underHeading(
    t.appendix,
    joinParagraphs([
      underHeading(t.coreVerseResearch, joinParagraphs(keyVerses)),
      underHeading(t.eventBackground, joinParagraphs(background)),
      underHeading(t.wordStudy, joinParagraphs(normalizeWordStudies(record.word_studies).map(wordStudyText))),
    ]),
  );
}

export interface SermonDocumentOptions {
  includeBibleFullText?: boolean;
  side?: SermonSide;
}

/** The whole sermon with its research as one plain text, labelled in the user's language. */
export function buildSermonTxt(
  record: LooseSermon,
  { includeBibleFullText = true, side }: SermonDocumentOptions = {},
): string {
  const t = pickTexts(sermonDocumentTexts);
  const sections = extractManuscriptSections(record, side);
  const headed = (heading: string, text: string) => text && `${heading}\n${text}`;
  const events = parseJsonLoose(record.events);
  const project = isPlainObject(events) && events.pellisand_project;
  const text = joinParagraphs([
    lines(
      labelled(t.passage, localizeReference(sections.reference, getAppLocale())),
      labelled(t.title, sections.title),
    ),
    includeBibleFullText && headed(t.scripture, formatPassageVerseLines(sections.bible)),
    headed(t.openingPrayer, sections.openingPrayer),
    underHeading('[설교전문]', stripBracketCitations(sections.sermonMain)),
    headed(t.closingPrayer, sections.closingPrayer),
    underHeading(t.hymns, sections.hymns),
    researchAppendix(record),
    isPlainObject(project) && buildPericopeResearchAppendix(project, getAppLocale()),
  ]);
  return `${normalizeLineBreaks(localizeSectionLines(text))}\n`;
}
