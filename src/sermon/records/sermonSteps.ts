/*
 * Turns a sermon's Bible reference, character count and completion status into the state and shown
 * value of three steps, each judged apart from the others.
 */
import { trimmedTextOf } from '../../platform';

export interface SermonStepStatus {
  id: 'text' | 'manuscript' | 'review';
  state: 'todo' | 'partial' | 'done';
  value: string;
}

const REVIEW_DONE_STATUSES = ['completed', 'done', 'reviewed', 'finished', 'preached', '완료', '검토완료'];
/**
 * From 300 characters the manuscript is done, from 1 to 299 it is partial, and at 0 it is still to
 * do.
 */
const MANUSCRIPT_DONE_CHARS = 300;

const stateOf = (isBegun: boolean, isDone: boolean) => (isDone ? 'done' : isBegun ? 'partial' : 'todo');

interface Progress {
  bibleReference?: unknown;
  /** How much of the manuscript the preacher has written. */
  characters?: number;
  completionStatus?: unknown;
}

/** The three steps of the workspace's step bar. */
export function sermonStepStatus({ bibleReference, characters = 0, completionStatus }: Progress): SermonStepStatus[] {
  const reference = trimmedTextOf(bibleReference);
  // Lowercased to match the list above: Preached counts as done, while a status outside the list,
  // such as preparing, is only partial.
  const status = trimmedTextOf(completionStatus).toLowerCase();
  return [
    { id: 'text', state: reference ? 'done' : 'todo', value: reference },
    {
      id: 'manuscript',
      state: stateOf(characters > 0, characters >= MANUSCRIPT_DONE_CHARS),
      value: characters.toLocaleString('en-US'),
    },
    { id: 'review', state: stateOf(status !== '', REVIEW_DONE_STATUSES.includes(status)), value: status },
  ];
}
