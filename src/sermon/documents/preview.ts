import { type SafeHtml, textOf } from '../../platform';
import { contentAsText, stripEmbeddedImages } from '../text/plainText';
import type { LooseSermon } from '../text/researchFields';
import { underHeading } from '../text/taggedManuscript';
import { hasSectionTags } from '../text/tags';
import { renderManuscriptBlockHtml, renderManuscriptText } from './manuscriptHtml';
import { cutOut, endOfHeadLines, isHeadSection, sectionHeadings, takePassageBoxes } from './passageRanges';
import { isScaffoldText } from './scaffolding';
import { buildPreviewManuscriptText, extractManuscriptSections, readManuscript, type SermonSide } from './sections';
import { cleanManuscriptHtml, convertVerseParagraphsToLines, manuscriptNeedsRerender } from './storedHtml';

/** Without the passage and the title, which a document prints by itself, and without a heading that ends the text. */
function withoutHead(html: string): string {
  const headings = sectionHeadings(html);
  const isSermonTagged = headings.some(({ name }) => name === '시작기도' || name === '설교전문');
  const spans = headings.flatMap((heading, at) => {
    const next = headings[at + 1]?.start;
    if (isHeadSection(heading))
      return { start: heading.start, end: (isSermonTagged && next) || endOfHeadLines(html, heading) };
    const isEmpty = /^\[[^\]]*\]$/.test(contentAsText(html.slice(heading.start, next)));
    return isEmpty ? heading : [];
  });
  return cutOut(html, spans);
}

/** The preacher's own HTML, with those prayers and hymns of the fields that it doesn't have. */
function formattedPreview(record: LooseSermon): string {
  const content = textOf(record.content);
  const written = readManuscript(record);
  if (manuscriptNeedsRerender(content) || isScaffoldText(written.sermonMain)) return '';
  const html = convertVerseParagraphsToLines(stripEmbeddedImages(takePassageBoxes(content).rest));
  const text = contentAsText(html).replace(/\s+/g, '');
  const { openingPrayer, closingPrayer, hymns } = extractManuscriptSections(record);
  const unlessWritten = (tag: string, words: string, isWritten: boolean) =>
    isWritten ? '' : renderManuscriptText(underHeading(tag, words));
  const compact = (words: string) => words.replace(/\s+/g, '');
  return [
    unlessWritten(
      '[시작기도]',
      openingPrayer,
      written.openingPrayer !== undefined || text.startsWith(compact(openingPrayer)),
    ),
    hasSectionTags(text) ? withoutHead(html) : renderManuscriptBlockHtml('[설교전문]') + html,
    unlessWritten(
      '[마침기도]',
      closingPrayer,
      written.closingPrayer !== undefined || text.endsWith(compact(closingPrayer)),
    ),
    unlessWritten('[찬송가]', hymns, written.hymns !== ''),
  ].join('');
}

/** Prayers, sermon and hymns as they are shown, printed and written to Word, with `MANUSCRIPT_PREVIEW_STYLES`. */
export function buildManuscriptPreviewHtml(record: LooseSermon, side: SermonSide = 'manuscript'): SafeHtml {
  const html =
    (side === 'manuscript' && formattedPreview(record)) ||
    renderManuscriptText(buildPreviewManuscriptText(record, side));
  return cleanManuscriptHtml(html && `<div class="sermon-manuscript-preview">${html}</div>`);
}
