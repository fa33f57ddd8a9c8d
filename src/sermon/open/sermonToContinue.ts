import type { SermonListItem } from '../../api';
import { newestFirst } from '../../storage';
import { manuscriptTextLength } from '../documents';

/**
 * What home and the start page lead back to: the sermon that its preacher wrote in last. A manuscript from a file counts
 * from the first change of its text here.
 */
export function sermonToContinue<Sermon extends SermonListItem>(sermons: readonly Sermon[]): Sermon | undefined {
  const own = sermons
    .filter(({ is_imported, is_continued }) => !is_imported || is_continued)
    .sort(newestFirst('updated_at'));
  const written = own.find(({ content_preview }) => manuscriptTextLength(content_preview) > 0);
  const [newest] = own;
  // After Sunday it is the next sermon, begun with its passage. One that is only planned has none.
  const isDone = written?.completion_status === 'preached';
  return isDone && newest?.bible_reference ? newest : (written ?? newest);
}
