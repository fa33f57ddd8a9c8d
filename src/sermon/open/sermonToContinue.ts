import type { SermonListItem } from '../../api';
import { textOf } from '../../platform';
import { newestFirst } from '../../storage';
import { manuscriptTextLength } from '../documents';
import { wasPreached } from '../records';

const dayOf = (sermon: SermonListItem) => textOf(sermon.sermon_date);

/**
 * What home and the start page lead back to: the sermon that its preacher wrote in last and, once that is preached, the
 * next one. A manuscript from a file counts from the first change of its text here.
 */
export function sermonToContinue<Sermon extends SermonListItem>(sermons: readonly Sermon[]): Sermon | undefined {
  const own = sermons
    .filter(({ is_imported, is_continued }) => !is_imported || is_continued)
    .sort(newestFirst('updated_at'));
  const written = own.find(({ content_preview }) => manuscriptTextLength(content_preview) > 0);
  if (written && !wasPreached(written)) return written;
  const toCome = own.filter((sermon) => dayOf(sermon) && !wasPreached(sermon));
  return toCome.sort((a, b) => dayOf(a).localeCompare(dayOf(b)))[0] ?? own[0];
}
