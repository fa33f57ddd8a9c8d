import { lines, paragraphs } from '../../ai';
import { type Fields, getAppLocale, pickLocaleText, trimmedTextOf } from '../../platform';
import { formatReferenceParts } from '../../scripture/references';
import { useChoices } from '../open/choices';
import { displayReference } from '../open/displayForm';
import { presentSermon } from '../open/openSermon';
import type { Workspace } from '../open/saveQueue';
import { localizeSectionLines, manuscriptBlocks } from '../text';

/** With its prayers and hymns, which a preacher may ask about too. The title and the passage are told apart from it. */
function writtenText(sermon: Fields): string {
  const written = manuscriptBlocks(sermon).filter(({ section }) => section !== '본문' && section !== '제목');
  if (written.every(({ kind }) => kind === 'section')) return '';
  return localizeSectionLines(written.map(({ text }) => text).join('\n\n'));
}

/** The sermon that is open, as the AI needs to know it in a talk: its passage and what is written so far. */
export function openSermonContext(workspace: Workspace): string {
  const titled = (korean: string, english: string, text: string) =>
    text.trim() && lines(pickLocaleText(korean, english), text.trim());
  const sermon = presentSermon(workspace);
  if (!sermon) {
    // One that is still to be written has its passage in the form.
    const { passage } = useChoices.getState();
    return passage && workspace === 'management'
      ? titled('[성경 본문]', '[Passage]', formatReferenceParts(passage, getAppLocale()))
      : '';
  }
  return paragraphs(
    titled('[설교 제목]', '[Sermon title]', trimmedTextOf(sermon.title)),
    titled(
      '[성경 본문]',
      '[Passage]',
      lines(displayReference(sermon, getAppLocale()), trimmedTextOf(sermon.bible_text)),
    ),
    titled(
      '[지금까지 쓴 설교 원고]',
      '[The sermon so far]',
      writtenText(sermon) || trimmedTextOf(sermon.source_manuscript),
    ),
  );
}
