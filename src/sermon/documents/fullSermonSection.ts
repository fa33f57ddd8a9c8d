import { escapeHtml, type Fields, textOf, trimmedTextOf } from '../../platform';
import { cutOut, manuscriptBlocks, markedPassages } from '../text/manuscriptBlocks';
import { joinParagraphs, nonEmptyLines } from '../text/paragraphs';
import { hasMarkup } from '../text/plainText';
import { sectionOpenedBy } from '../text/tags';
import { isOutlineScaffoldOnly } from './scaffolding';

/** For a text from outside: each line keeps its letters. */
export const plainTextToHtml = (text: string): string =>
  nonEmptyLines(text)
    .map((line) => (sectionOpenedBy(line) ? `<h2>${escapeHtml(line)}</h2>` : `<p>${escapeHtml(line)}</p>`))
    .join('');

const asHtml = (content: string) => (hasMarkup(content) ? content : plainTextToHtml(content));

function withMainText(content: string, mainText: string): string {
  if (isOutlineScaffoldOnly(content)) return mainText;
  const isHtml = hasMarkup(content) || hasMarkup(mainText);
  const [old, added] = isHtml ? [asHtml(content), asHtml(mainText)] : [content, mainText];
  const tags = manuscriptBlocks({ content: old }).filter(({ kind }) => kind === 'section');
  const at = tags.findIndex(({ section }) => section === '설교전문');
  const [heading, next] = at < 0 ? [] : tags.slice(at);
  // The section keeps its heading, or its text would count as part of the prayer before it.
  const isTagged = manuscriptBlocks({ content: added }).some(({ kind }) => kind === 'section');
  const head = old.slice(0, isTagged ? heading?.start : heading?.end).trimEnd();
  const parts = [head, added, next ? old.slice(next.start) : ''];
  return isHtml ? parts.join('') : joinParagraphs(parts);
}

/** Puts a new main text in place of the full-sermon section, or after a manuscript that has none. */
export function replaceFullSermonSection(content: string, mainText: string): string {
  if (!mainText.trim()) return content;
  const [passage] = markedPassages(content);
  if (!passage) return withMainText(content, mainText);
  return content.slice(passage.start, passage.end) + asHtml(withMainText(cutOut(content, [passage]), mainText));
}

/** A draft repeats its title under a tag. Where that is still `before`, it becomes the sermon's title of now. */
export function followTitle(sermon: Fields, before: string): string {
  const content = textOf(sermon.content);
  const title = trimmedTextOf(sermon.title);
  const line = manuscriptBlocks(sermon).find(({ kind, text }) => kind === 'title' && text === before.trim());
  if (!line || !title) return content;
  const [old, now] = [before.trim(), title].map((text) => text.replace(/[&<>]/g, escapeHtml));
  const written = content.slice(line.start, line.end).replace(old ?? '', () => now ?? '');
  return content.slice(0, line.start) + written + content.slice(line.end);
}
