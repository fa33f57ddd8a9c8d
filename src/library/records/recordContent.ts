import { cleanHtml, escapeHtml, type Fields, HTML_TAG, isPlainObject, type SafeHtml } from '../../platform';
import { normalizeBibleStudyResult } from '../../reader';
import { recordTypeKey } from './recordTypes';
import { parseContentJson } from './storedRecords';

/** What a record holds. Whatever has not the shape of its kind is "text". */
export type RecordContent =
  | { kind: 'dictionary' | 'analysis' | 'comparison' | 'note'; value: Fields }
  | { kind: 'messages'; value: readonly Fields[] }
  | { kind: 'text'; value: unknown };

export const objectsIn = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isPlainObject) : []);

/** A field that a form can show and write back without losing anything. */
const isWritten = (value: unknown) => value == null || typeof value !== 'object';
const hasTexts = (fields: unknown, ...names: string[]): fields is Fields =>
  isPlainObject(fields) && names.every((name) => isWritten(fields[name]));
const isListOf = (value: unknown, isItem: (item: unknown) => boolean) =>
  value == null || (Array.isArray(value) && value.every(isItem));

const isMessage = (item: unknown) => hasTexts(item, 'role', 'content') && ('role' in item || 'content' in item);

const isComparison = ({ results, wordAnalysis }: Fields) =>
  (Array.isArray(results) || Array.isArray(wordAnalysis)) &&
  isListOf(
    results,
    (result) => hasTexts(result, 'version') && isListOf(result.verses, (verse) => hasTexts(verse, 'num', 'text')),
  ) &&
  isListOf(wordAnalysis, (word) =>
    hasTexts(word, 'word', 'original', 'pronunciation', 'root', 'source', 'meaning', 'visualImage'),
  );

/** The notes on the background are joined with headings; nobody should have to edit their tags. */
const withoutTags = (text: string) => text.replace(/<b>(.*?)<\/b><br\/>/g, '**$1**\n');

/** The AI's answer is stored in its own words. The study screen shows it in this shape, and reads corrections from it. */
function asShownInStudy(saved: Fields): Fields {
  const { range, id, ...shown } = normalizeBibleStudyResult(saved);
  const own: Fields = isPlainObject(saved.intentions) ? saved.intentions : shown.intentions;
  const intentions = typeof own.author === 'string' ? { ...own, author: withoutTags(own.author) } : own;
  const illustrations = Array.isArray(saved.illustrations) ? saved.illustrations : shown.illustrations;
  const wordStudies = objectsIn(saved.wordStudies).length ? saved.wordStudies : shown.wordStudies;
  return { ...saved, summary: shown.summary, intentions, illustrations, wordStudies };
}

/** The one reader for views and editor. */
export function readRecordContent({ type, content }: { type: string; content: unknown }): RecordContent {
  const value = parseContentJson(content);
  const key = recordTypeKey(type);
  if (Array.isArray(value) && value.length && value.every(isMessage)) return { kind: 'messages', value };
  if (
    key === 'dictionary' &&
    hasTexts(
      value,
      'term',
      'originalLanguage',
      'pronunciation',
      'definition',
      'etymology',
      'faithAnalysis',
      'significance',
    )
  )
    return { kind: 'dictionary', value };
  // The user's own words on a sermon.
  if (type === 'sermon_research_note' && hasTexts(value, 'text') && value.text) return { kind: 'note', value };
  if (key === 'study' && isPlainObject(value) && isComparison(value)) return { kind: 'comparison', value };
  if (key === 'analyze' && hasTexts(value, 'passageText', 'text')) {
    const analysis = asShownInStudy(value);
    if (hasTexts(analysis.intentions, 'author', 'god', 'application', 'text'))
      return { kind: 'analysis', value: analysis };
  }
  return { kind: 'text', value };
}

export const contentToEditText = (content: unknown): string =>
  typeof content === 'string' ? content : content == null ? '' : JSON.stringify(content);

/** "&amp;" stands for its character also where a model wrote it. */
const escapeText = (text: string): string => escapeHtml(text).replace(/&amp;(#?\w+;)/g, '&$1');

/** "<천로역정>" and "a < b" are text; only what names an element is a tag. Attributes are left out. */
function escapeAllButTags(text: string): string {
  let [html, end] = ['', 0];
  for (const { 0: tag, 1: name, index } of text.matchAll(HTML_TAG)) {
    html += `${escapeText(text.slice(end, index))}<${tag.startsWith('</') ? '/' : ''}${name}>`;
    end = index + tag.length;
  }
  return html + escapeText(text.slice(end));
}

/** Nothing that loads, links or takes input. */
const TEXT_MARKUP = { ALLOWED_TAGS: 'b strong i em u sub sup br p h3 ul ol li'.split(' '), ALLOWED_ATTR: [] };

/** The light markup of a dictionary entry as HTML. */
export const formatAiTextMarkup = (text: string): SafeHtml =>
  cleanHtml(
    escapeAllButTags(text)
      .replace(/\*\*(.+?)\*\*/g, '<strong>$1</strong>')
      .replace(/(?<!\*)\*(?!\*)(.+?)\*(?!\*)/g, '<em>$1</em>')
      .replace(/### (.+)/g, '<h3>$1</h3>'),
    TEXT_MARKUP,
  );
