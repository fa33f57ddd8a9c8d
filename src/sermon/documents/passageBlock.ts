// The workspace can hide the Bible passage while the user writes. Here it is taken out, and put back on saving.
import { CodedError, escapeHtml, isPlainObject, listOf, textOf } from '../../platform';
import { joinParagraphs, nonEmptyLines } from '../text/paragraphs';
import type { LooseSermon } from '../text/researchFields';
import { ANY_TAG } from '../text/tags';
import {
  cutOut,
  endOfNextLine,
  findPassageRanges,
  findUnbalancedPassageMarker,
  isHtmlContent,
  markedBlocks,
  PASSAGE_END,
  PASSAGE_START,
  paragraphsBetween,
  sectionHeadings,
} from './passageRanges';
import { isOutlineScaffoldOnly } from './scaffolding';

export class PassageMarkerError extends CodedError {
  override name = 'PassageMarkerError';
  constructor() {
    super('PASSAGE_MARKER', 'The saved Bible passage has incomplete section markers');
  }
}

function requireBalancedMarkers(content: string): void {
  if (findUnbalancedPassageMarker(content) !== undefined) throw new PassageMarkerError();
}

export function stripPassageFromContent(stored: string, bibleText = '', partial = false): string {
  const content = stored.slice(0, findUnbalancedPassageMarker(stored));
  const isText = !isHtmlContent(content);
  return findPassageRanges(content, bibleText, partial)
    .reduceRight((rest, { start, end, afterTitle }) => {
      const gap = isText && afterTitle && rest[end] === '[' ? '\n\n' : '';
      return rest.slice(0, start) + gap + rest.slice(end);
    }, content)
    .trim();
}

/** What an editor or a list shows of a record or a list item. */
export function visibleManuscript(record: LooseSermon, showStoredContent = false, useSourceManuscript = false): string {
  if (showStoredContent) return textOf(record.content_preview) || textOf(record.content);
  const whole = (useSourceManuscript && record.source_manuscript) || record.content;
  const isPartial = typeof whole !== 'string';
  return stripPassageFromContent(
    textOf(isPartial ? record.content_preview : whole),
    textOf(record.bible_text),
    isPartial,
  );
}

const ONLY_A_TAG = new RegExp(`^${ANY_TAG}$`, 'i');
const paragraph = (line: string) => `<p>${escapeHtml(line)}</p>`;

export const plainTextToHtml = (text: string): string =>
  nonEmptyLines(text)
    .map((line) => (ONLY_A_TAG.test(line) ? `<h2>${line}</h2>` : paragraph(line)))
    .join('');

const asHtml = (content: string) => (isHtmlContent(content) ? content : plainTextToHtml(content));

function endOfTitle(content: string): number | undefined {
  const headings = sectionHeadings(content);
  const at = headings.findIndex(({ name }) => name === '제목');
  const [title, next] = at < 0 ? [] : headings.slice(at);
  if (!title) return undefined;
  if (!isHtmlContent(content)) return endOfNextLine(content.slice(0, next?.start), title);
  return next?.start ?? paragraphsBetween(content, title.end)[0]?.end ?? title.end;
}

/** The edited content with the stored content's passage, after the title or in front. */
export function reinsertPassage(stored: string, edited: string, bibleText = ''): string {
  requireBalancedMarkers(stored);
  const ranges = findPassageRanges(stored, bibleText);
  if (!ranges.length) return edited;
  const isHtml = isHtmlContent(stored) || isHtmlContent(edited);
  const content = isHtml ? asHtml(edited) : edited;
  const missing = ranges
    .map(({ start, end, afterTitle }) => {
      const text = stored.slice(start, end).trim();
      const isWrapped = isHtml && !isHtmlContent(text) && !markedBlocks(text).length;
      return {
        afterTitle,
        text: isWrapped ? PASSAGE_START + nonEmptyLines(text).map(paragraph).join('') + PASSAGE_END : text,
      };
    })
    .filter(({ text }) => !content.includes(text));

  const at = endOfTitle(content);
  const join = (parts: readonly string[]) => parts.filter(Boolean).join(isHtml ? '' : '\n\n');
  const placed = (isAfterTitle: boolean) =>
    join(missing.filter(({ afterTitle }) => (afterTitle && at !== undefined) === isAfterTitle).map(({ text }) => text));
  if (at === undefined || !placed(true)) return join([placed(false), content]);
  const [head, tail] = [join([placed(false), content.slice(0, at), placed(true)]), content.slice(at)];
  return /^\s/.test(tail) ? head + tail : join([head, tail]);
}

export interface HiddenPassage {
  /** The record as it is stored. */
  original: LooseSermon;
  /** What the editor was given. */
  visibleContent: string;
}

export interface PassageOverrides {
  fields?: LooseSermon;
  /** The HTML of a new passage, or empty for none. */
  passage?: string;
}

/** The record to save. Throws `PassageMarkerError` when the stored markers don't pair. */
export function restoreHiddenPassage<Sermon extends LooseSermon>(
  edited: Sermon,
  { original, visibleContent }: HiddenPassage,
  { fields = {}, passage }: PassageOverrides = {},
): Sermon {
  if (!edited.id || edited.id !== original.id) return edited;
  const record: Record<string, unknown> = { ...edited };
  const put = (name: string, value: unknown) => {
    if (value === undefined) delete record[name];
    else record[name] = value;
  };
  for (const name of ['bible_text', 'bible_verses', 'core_verses'])
    put(name, (name in fields ? fields : original)[name]);

  const { content } = edited;
  if (typeof content !== 'string') return record as Sermon;
  const [stored, bibleText, isUnchanged] = [
    textOf(original.content),
    textOf(original.bible_text),
    content === visibleContent,
  ];
  if (passage === undefined) {
    put('content', isUnchanged ? original.content : reinsertPassage(stored, content, bibleText));
  } else {
    requireBalancedMarkers(stored);
    const rest = stripPassageFromContent(isUnchanged ? stored : content, bibleText);
    put('content', passage ? passage + asHtml(rest) : rest);
  }
  return record as Sermon;
}

/** A copy without the words of the Bible; their references stay. */
export function stripBibleTextFromRecord<Sermon extends LooseSermon>(record: Sermon): Sermon {
  const blanked = (items: unknown, blank: (item: LooseSermon) => object) =>
    listOf(items).map((item) => (isPlainObject(item) ? { ...item, ...blank(item) } : item));
  return {
    ...record,
    bible_text: '',
    bible_verses: blanked(record.bible_verses, () => ({ text: '' })),
    core_verses: blanked(record.core_verses, (item) => ('text' in item ? { verse: '', text: '' } : { verse: '' })),
    ...(typeof record.content === 'string' && {
      content: stripPassageFromContent(record.content, textOf(record.bible_text)),
    }),
  };
}

function withMainText(content: string, mainText: string): string {
  if (isOutlineScaffoldOnly(content)) return mainText;
  const isHtml = isHtmlContent(content) || isHtmlContent(mainText);
  const [old, added] = isHtml ? [asHtml(content), asHtml(mainText)] : [content, mainText];
  const headings = sectionHeadings(old);
  const at = headings.findIndex(({ name }) => name === '설교전문');
  const [heading, next] = at < 0 ? [] : headings.slice(at);
  // The section keeps its heading, or its text would count as part of the prayer before it.
  const head = old.slice(0, added.includes('[설교전문]') ? heading?.start : heading?.end).trimEnd();
  const parts = [head, added, next ? old.slice(next.start) : ''];
  return isHtml ? parts.join('') : joinParagraphs(parts);
}

/** Puts a new main text in place of the full-sermon section, or after a manuscript that has none. */
export function replaceFullSermonSection(content: string, mainText: string): string {
  if (!mainText.trim()) return content;
  const [block] = markedBlocks(content);
  if (!block) return withMainText(content, mainText);
  return content.slice(block.start, block.end) + asHtml(withMainText(cutOut(content, [block]), mainText));
}
