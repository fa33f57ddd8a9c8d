// From a manuscript's text to its HTML: headings, paragraphs, verse lines, hymn rows and illustration boxes.
import { escapeHtml, pickLocaleText } from '../../platform';
import {
  isVerseBlock,
  normalizeVerseLineBreaks,
  renderBibleVerseLineHtml,
  renderBibleVerseLinesHtml,
  standsBetweenVerses,
  verseLineAt,
} from '../../scripture';
import { normalizeSermonMainText } from '../text/aiRepair';
import { type HeadingKind, headingKindOf, startsManuscriptBlock } from '../text/headings';
import { hymnTextToRowsHtml } from '../text/hymns';
import { nonEmptyLines } from '../text/paragraphs';
import { contentAsText, hasMarkup } from '../text/plainText';
import { breakManuscriptStructure, paragraphizeTaggedManuscript } from '../text/taggedManuscript';
import { ANY_TAG, ILLUSTRATION_MARKER, STORED_TAG, sectionOpenedBy, withoutIllustrationMarker } from '../text/tags';

/** A longer line is prose, however it begins. */
const LONGEST_HEADING = 240;

const ELEMENTS: Readonly<Record<HeadingKind | 'tag' | 'prose', readonly [name: string, attributes: string]>> = {
  tag: ['h2', 'class="sermon-tag-heading" style="border-left:none;padding-left:0;margin-left:0;"'],
  point: ['h3', 'class="sermon-point-heading"'],
  numberedPoint: ['h3', 'class="sermon-point-heading sermon-point-heading--green"'],
  section: ['h3', 'class="sermon-section-heading"'],
  subheading: ['h4', 'class="sermon-subheading"'],
  item: ['p', 'class="sermon-numbered-item"'],
  prose: ['p', 'class="sermon-body-paragraph"'],
};

const TAG_WITH_TEXT = new RegExp(String.raw`^(${STORED_TAG})\s*(\S.*)$`, 's');
const ENDS_HYMNS = new RegExp(String.raw`^(?:${ANY_TAG}|\[(?:예화|Illustration)\])`, 'i');
const ANNOUNCES_ILLUSTRATION = /^(?:\[예화\]|\[Illustration\]|예화:?|Illustration:)$/i;

/** One block for each line; a line that is too long gives several. */
export const splitManuscriptBlocks = (text: string): string[] =>
  nonEmptyLines(
    paragraphizeTaggedManuscript(normalizeVerseLineBreaks(breakManuscriptStructure(text), startsManuscriptBlock)),
  );

/** A block is read with its neighbours, which tell "1 Peter, an apostle" from the book. */
function blockHtml(blocks: readonly string[], at: number): string {
  const block = blocks[at] ?? '';
  const [, tag, rest] = TAG_WITH_TEXT.exec(block) ?? [];
  if (tag && rest) return renderManuscriptBlockHtml(tag) + renderManuscriptBlockHtml(rest);
  if (isVerseBlock(block)) return renderBibleVerseLinesHtml(block);
  const verse = /^\(?\d+\)?\.\s/.test(block) ? null : verseLineAt(blocks, at);
  if (verse && (!verse.label || standsBetweenVerses(blocks, at, verse)))
    return renderBibleVerseLineHtml(verse.verseNum, verse.text, { label: verse.label });
  const kind = sectionOpenedBy(block) ? 'tag' : headingKindOf(block);
  const [name, attributes] = ELEMENTS[kind && (kind === 'item' || block.length <= LONGEST_HEADING) ? kind : 'prose'];
  return block && `<${name} ${attributes}>${escapeHtml(block)}</${name}>`;
}

export const renderManuscriptBlockHtml = (block: string): string => blockHtml([block.trim()], 0);

export function renderIllustrationBoxHtml(
  text: string,
  label: string = pickLocaleText(ILLUSTRATION_MARKER, '[Illustration]'),
): string {
  const story = renderManuscriptText(withoutIllustrationMarker(text));
  const heading = `<p class="sermon-illustration-label"><strong>${escapeHtml(label)}</strong></p>`;
  return story && `<div class="sermon-illustration-box">${heading}${story}</div>`;
}

export function renderManuscriptBlocksHtml(given: readonly string[]): string {
  const blocks = given.map((block) => block.trim()).filter(Boolean);
  let html = '';
  for (let at = 0; at < blocks.length; at++) {
    const [block = '', next] = [blocks[at], blocks[at + 1]];
    if (ANNOUNCES_ILLUSTRATION.test(block)) {
      const hasStory = next && !ENDS_HYMNS.test(next) && !ANNOUNCES_ILLUSTRATION.test(next);
      html += hasStory ? renderIllustrationBoxHtml(next) : blockHtml(blocks, at);
      if (hasStory) at++;
    } else if (withoutIllustrationMarker(block) !== block) {
      html += renderIllustrationBoxHtml(block) || blockHtml(blocks, at);
    } else {
      html += blockHtml(blocks, at);
    }
    if (block !== '[찬송가]') continue;
    const hymns: string[] = [];
    while (at + 1 < blocks.length && !ENDS_HYMNS.test(blocks[at + 1] ?? '')) hymns.push(blocks[++at] ?? '');
    html += hymnTextToRowsHtml(hymns.join('\n'));
  }
  return html;
}

/** For a text whose markup is off already: every "<" in it is a word of the preacher's. */
export const renderManuscriptText = (text: string): string => renderManuscriptBlocksHtml(splitManuscriptBlocks(text));

/** HTML comes back as it is, unless `force` asks to render its text anew. */
export const renderManuscriptHtml = (text: string, { force = false } = {}): string =>
  hasMarkup(text) && !force ? text : renderManuscriptText(normalizeSermonMainText(contentAsText(text)));
