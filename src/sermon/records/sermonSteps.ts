import { collapseSpaces, removeHtmlTags, textOf, trimmedTextOf } from '../../platform';

export interface SermonStepStatus {
  id: 'text' | 'manuscript' | 'review';
  state: 'todo' | 'partial' | 'done';
  value: string;
}

const REVIEW_DONE_STATUSES = ['completed', 'done', 'reviewed', 'finished', 'preached', '완료', '검토완료'];
export const MANUSCRIPT_DONE_CHARS = 300;

export const manuscriptTextLength = (html: unknown): number =>
  collapseSpaces(removeHtmlTags(textOf(html).replace(/<!--.*?-->/gs, ' '), ' ').replaceAll('&nbsp;', ' ')).length;

const stateOf = (isBegun: boolean, isDone: boolean) => (isDone ? 'done' : isBegun ? 'partial' : 'todo');

interface Progress {
  bibleReference?: unknown;
  manuscriptHtml?: unknown;
  completionStatus?: unknown;
}

/** The three steps of the workspace's step bar. */
export function sermonStepStatus({ bibleReference, manuscriptHtml, completionStatus }: Progress): SermonStepStatus[] {
  const reference = trimmedTextOf(bibleReference);
  const length = manuscriptTextLength(manuscriptHtml);
  const status = trimmedTextOf(completionStatus).toLowerCase();
  return [
    { id: 'text', state: reference ? 'done' : 'todo', value: reference },
    {
      id: 'manuscript',
      state: stateOf(length > 0, length >= MANUSCRIPT_DONE_CHARS),
      value: length.toLocaleString('en-US'),
    },
    { id: 'review', state: stateOf(status !== '', REVIEW_DONE_STATUSES.includes(status)), value: status },
  ];
}
