import { type Fields, textOf } from '../../platform';
import { normalizeCompletionStatus } from './schedule';
import { without } from './sermonRow';

export interface SermonStatusChange {
  field: 'completion_status' | 'status';
  /** Null in the two entries of a sermon's creation. */
  from: string | null;
  to: string;
  at: string;
}

const STATUS_HISTORY_LIMIT = 50;

const statusOf = (record: Fields, field: SermonStatusChange['field']): string =>
  field === 'status' ? textOf(record.status ?? 'draft') : normalizeCompletionStatus(record.completion_status);

/** The next record with its history. That is always the stored one, whatever history a caller sends. */
export function appendStatusHistory(previous: Fields | null, next: Fields, now: string): Fields {
  const at = (!previous && textOf(next.created_at)) || now;
  const changes = (['completion_status', 'status'] as const)
    .map(
      (field): SermonStatusChange => ({
        field,
        from: previous && statusOf(previous, field),
        to: statusOf(next, field),
        at,
      }),
    )
    .filter(({ from, to }) => from !== to);
  const stored = Array.isArray(previous?.status_history) ? previous.status_history : [];
  const history = [...stored, ...changes].slice(-STATUS_HISTORY_LIMIT);
  return history.length ? { ...next, status_history: history } : without(next, ['status_history']);
}
