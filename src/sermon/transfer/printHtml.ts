import { sermonTransferTexts } from '../../i18n';
import { escapeHtml, type Fields, getAppLocale, pickTexts, textOf } from '../../platform';
import { buildManuscriptPreviewHtml, MANUSCRIPT_PREVIEW_STYLES, type SermonSide } from '../documents';
import { topicInLanguage } from '../documents/topic';
import { localizeSectionTags } from '../editor/sectionTags';
import { displayReference } from '../open/displayForm';
import { otherPassageOf, type ResearchCard, researchCards, STUDY_TABS } from '../open/researchCards';
import { cleanHymnTitle, hymnShortLabel, localizeReference, parseHymnList, withRemark } from '../text';
import { readMainPoints } from '../text/jsonFields';
import { decodeBasicEntities } from '../text/plainText';

const STYLES = `
@page { size: A4 portrait; margin: 2cm; }
* { print-color-adjust: exact; }
body { box-sizing: border-box; max-width: 21cm; margin: 0 auto; padding: 20px; background: #fff; color: #000; font-family: "Pretendard Variable", Pretendard, "Malgun Gothic", "맑은 고딕", "Apple SD Gothic Neo", "Noto Sans KR", sans-serif; font-size: 11pt; line-height: 1.6; word-break: keep-all; overflow-wrap: break-word; }
@media print { body { padding-bottom: 0; } }
h1 { font-size: 20pt; font-weight: bold; text-align: center; }
h2 { margin-top: 30px; border-bottom: 1px solid #ccc; color: #1F4E78; font-size: 14pt; font-weight: bold; }
h3 { font-size: 12pt; font-weight: bold; }
p { margin: 0 0 12px; text-align: justify; }
.subtitle { color: #333; font-size: 12pt; text-align: center; }
.bible-text { margin-bottom: 30px; color: #365F91; font-size: 11pt; font-style: italic; text-align: center; }
.illustration-img { margin: 20px 0; text-align: center; }
.illustration-img img { max-width: 80%; border: 1px solid #ddd; border-radius: 8px; box-shadow: 0 2px 8px #0002; }
.research-title { margin: 16px 0 4px; color: #1F4E78; font-weight: bold; break-after: avoid; }
.research-detail { margin-left: 15px; }
.divider { break-before: page; margin: 40px 0; padding-top: 40px; border-top: 1px dashed #ccc; color: #1F4E78; font-size: 18pt; font-weight: bold; text-align: center; }
${MANUSCRIPT_PREVIEW_STYLES}`;

const block = (className: string, html: string) => html && `<div class="${className}">${html}</div>`;
const labelled = (label: string, text: string) =>
  text && (label ? `<strong>${escapeHtml(label)}:</strong> ` : '') + escapeHtml(text).replaceAll('\n', '<br>');
function cardHtml({ title, aside, quote, parts }: ResearchCard): string {
  const name = escapeHtml(withRemark(quote ?? title, localizeReference(aside, getAppLocale())));
  const details = parts.flatMap(({ label, paragraphs }) =>
    paragraphs.map((text, index) => block('research-detail', labelled(index ? '' : label, text))),
  );
  return block('research-title', name) + details.join('');
}

/** The one document that printing, Word and PDF start from. */
export function buildSermonPrintHtml(
  sermon: Fields,
  { includeIllustrationImages = true, side }: { includeIllustrationImages?: boolean; side?: SermonSide } = {},
): string {
  const t = pickTexts(sermonTransferTexts).print;
  const locale = getAppLocale();
  const title = escapeHtml(textOf(sermon.title) || t.untitled);
  const pictures = includeIllustrationImages
    ? readMainPoints(sermon)
        .map((point) => textOf(point.illustration_image))
        .filter(Boolean)
    : [];
  // The passage stands at the top already: its verses don't stand in for key verses here.
  const reference = displayReference(sermon, locale);
  const manuscript = localizeSectionTags(
    buildManuscriptPreviewHtml(sermon, side, [textOf(sermon.title), displayReference(sermon, 'ko')]),
    locale,
  );
  // Those that the manuscript sings already are not told twice.
  const sung = decodeBasicEntities(manuscript);
  const hymns = parseHymnList(sermon.recommended_hymn)
    .filter(({ title }) => title && !sung.includes(cleanHymnTitle(title)))
    .map((hymn, index) => ({
      title: `${index + 1}. ${textOf(hymn.title)}`,
      aside: hymnShortLabel(hymn, locale),
      parts: [{ label: t.reason, paragraphs: [textOf(hymn.reason)] }],
    }));
  const appendix = [
    ...STUDY_TABS.map((tab) => ({
      heading: withRemark(t[tab], localizeReference(otherPassageOf(sermon, tab), locale)),
      cards: researchCards(sermon, tab),
    })),
    { heading: t.hymns, cards: hymns },
  ]
    .filter(({ cards }) => cards.length)
    .map(({ heading, cards }) => `<h2>${escapeHtml(heading)}</h2>${cards.map(cardHtml).join('')}`)
    .join('');
  // It may say no more than its passage.
  const topic = topicInLanguage(textOf(sermon.topic), locale);
  const body = [
    `<h1>${title}</h1>`,
    topic !== `[${reference}]` && block('subtitle', labelled(t.topic, topic)),
    // A passage that was picked names itself, with its Bible.
    !manuscript.includes(`${escapeHtml(reference)} (`) && block('bible-text', labelled(t.passage, reference)),
    manuscript,
    ...pictures.map((source) => block('illustration-img', `<img src="${escapeHtml(source)}" alt="">`)),
    appendix && block('divider', escapeHtml(t.appendix)) + appendix,
  ];
  return `<!doctype html><html lang="${locale}"><head><meta charset="UTF-8"><title>${title}</title><style>${STYLES}</style></head><body>${body.filter(Boolean).join('')}</body></html>`;
}
