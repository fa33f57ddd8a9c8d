// From a manuscript's text to its HTML: headings, paragraphs, verse lines, hymn rows and illustration boxes.
import { escapeHtml, type Fields, textOf } from '../../platform';
import { renderBibleVerseLineHtml, VERSE_LINE_CLASS } from '../../scripture';
import { headingKindOf } from '../text/headings';
import { isReasonLine } from '../text/hymns';
import { blocksOfText, type ManuscriptBlock, manuscriptBlocks } from '../text/manuscriptBlocks';
import { hasMarkup } from '../text/plainText';
import { buildTaggedManuscript } from '../text/taggedManuscript';
import { extractManuscriptSections } from './sections';

const HEADING_CLASSES = { 1: 'sermon-section-heading', 2: 'sermon-point-heading', 3: 'sermon-subheading' } as const;

const element = (name: string, attributes: string, text: string) =>
  `<${name} ${attributes}>${escapeHtml(text)}</${name}>`;

function verseHtml(line: string): string {
  const [, number, words = ''] = /^\(?(\d{1,3}(?::\d{1,3})?)\)?\.?\s*(\S.*)$/s.exec(line) ?? [];
  if (!number) return element('p', `class="${VERSE_LINE_CLASS}"`, line);
  return renderBibleVerseLineHtml(number, words, { label: number.includes(':') ? number : undefined });
}

function blockHtml({ kind, level = 1, text }: ManuscriptBlock): string {
  if (kind === 'verse') return verseHtml(text);
  if (kind === 'section')
    return element('h2', 'class="sermon-tag-heading" style="border-left:none;padding-left:0;margin-left:0;"', text);
  if (kind === 'heading') {
    const isGreen = headingKindOf(text) === 'numberedPoint';
    return element(
      level < 3 ? 'h3' : 'h4',
      `class="${HEADING_CLASSES[level]}${isGreen ? ' sermon-point-heading--green' : ''}"`,
      text,
    );
  }
  return element('p', `class="${kind === 'item' ? 'sermon-numbered-item' : 'sermon-body-paragraph'}"`, text);
}

const hymnLine = (text: string) =>
  `<span class="sermon-hymn-row__${isReasonLine(text) ? 'reason' : 'title'}">${escapeHtml(text)}</span>`;

const isProse = ({ kind }: ManuscriptBlock) => kind === 'paragraph' || kind === 'item';

/** Where a story ends its point, it is all that stands there; elsewhere only one paragraph surely belongs to it. */
function storyAt(blocks: readonly ManuscriptBlock[], start: number, endsPoint: boolean): ManuscriptBlock[] {
  const after = endsPoint ? blocks.findIndex((block, at) => at >= start && !isProse(block)) : start + 1;
  return blocks.slice(start, after < 0 ? undefined : after).filter(isProse);
}

function renderBlocks(blocks: readonly ManuscriptBlock[], storiesEndPoints = false): string {
  let html = '';
  for (let at = 0; at < blocks.length; at++) {
    const [block, next] = [blocks[at], blocks[at + 1]];
    if (!block) continue;
    if (block.kind === 'hymn') {
      const hasReason = next?.kind === 'hymn' && !isReasonLine(block.text) && isReasonLine(next.text);
      html += `<p class="sermon-hymn-row">${hymnLine(block.text)}${hasReason ? hymnLine(next.text) : ''}</p>`;
      if (hasReason) at++;
    } else if (block.kind === 'illustration') {
      const label = `<p class="sermon-illustration-label"><strong>${escapeHtml(block.text)}</strong></p>`;
      const story = storyAt(blocks, at + 1, storiesEndPoints);
      html += story.length
        ? `<div class="sermon-illustration-box">${label}${story.map(blockHtml).join('')}</div>`
        : label;
      at += story.length;
    } else html += blockHtml(block);
  }
  return html;
}

/** For a text whose markup is off already: every "<" in it is a word. The sermon helps to know the passage. */
export const renderManuscriptText = (text: string, sermon: Fields = {}): string =>
  renderBlocks(blocksOfText(text, sermon));

/** For a manuscript that was put together from the fields of an answer, where each story ends its point. */
export const renderGeneratedManuscript = (text: string, sermon: Fields): string =>
  renderBlocks(blocksOfText(text, sermon), true);

/** The `content` as it is edited. HTML stays as it is, and each line of a text becomes a block. */
export function renderSermonContentHtml(sermon: Fields): string {
  const content = textOf(sermon.content);
  return hasMarkup(content) ? content : renderBlocks(manuscriptBlocks(sermon));
}

/** The manuscript written anew from the fields. */
export function rebuildManuscript(sermon: Fields): string {
  const sections = extractManuscriptSections(sermon, 'fields');
  const { reference, bible, openingPrayer, sermonMain, closingPrayer } = sections;
  const isEmpty = !(reference || bible || openingPrayer || sermonMain || closingPrayer);
  return isEmpty ? textOf(sermon.content) : renderManuscriptText(buildTaggedManuscript(sections), sermon);
}
