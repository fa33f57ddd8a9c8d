// The user's side of a sermon that was changed elsewhere too. Drafts stay until the user deletes them.
import { create } from 'zustand';
import type { SermonRecord } from '../../api';
import { announce, type Fields, isPlainObject, parseJsonLoose, textOf } from '../../platform';
import { without } from '../records/sermonRow';

export interface ConflictDraft {
  key: string;
  id: string;
  title: string;
  category: string | null;
  content: string;
  bibleText?: string;
  /** Drafts of older releases have none. */
  fields?: Fields;
  savedAt: number;
}

/** They belong to one row and its day: a copy gets its own. */
const OF_THE_ROW = [
  ...['id', 'created_at', 'updated_at', 'deleted_at', 'status', 'status_history', 'completion_status'],
  ...['sermon_date', 'scheduled_time', 'scheduled_end_time', 'service_type', 'recurrence_rule', 'instead_of'],
  ...['reminder_enabled', 'reminder_minutes', 'series_id', 'series_order'],
];

/** The outline, the prayers, the research and whatever else was worked out for a sermon. */
export const fieldsBesideManuscript = (sermon: Fields): Fields =>
  without(sermon, ['title', 'category', 'content', 'bible_text', ...OF_THE_ROW]);

/** A sermon of its own, for a draft that the settings store has no room for. */
export function asOwnSermon(id: string, sermon: Fields): SermonRecord {
  const now = new Date().toISOString();
  return {
    ...without(sermon, OF_THE_ROW),
    id,
    title: textOf(sermon.title),
    topic: textOf(sermon.topic),
    content: textOf(sermon.content),
    status: 'draft',
    created_at: now,
    updated_at: now,
    deleted_at: null,
  };
}

const PREFIX = 'halvenmoor.sermon-conflict.v1:';

const isDraft = (value: unknown, key: string): value is ConflictDraft =>
  isPlainObject(value) &&
  value.key === key &&
  value.id !== '' &&
  [value.id, value.title, value.content].every((text) => typeof text === 'string') &&
  (value.bibleText === undefined || typeof value.bibleText === 'string') &&
  (value.fields === undefined || isPlainObject(value.fields)) &&
  (value.category === null || typeof value.category === 'string') &&
  Number.isFinite(value.savedAt);

/** Newest first. */
export function listConflictDrafts(): ConflictDraft[] {
  const drafts: ConflictDraft[] = [];
  try {
    for (const name of Object.keys(localStorage).filter((key) => key.startsWith(PREFIX))) {
      const value = parseJsonLoose(localStorage.getItem(name));
      if (isDraft(value, name.slice(PREFIX.length))) drafts.push(value);
    }
  } catch (error) {
    console.warn('[conflict drafts]', error);
  }
  return drafts.sort((a, b) => b.savedAt - a.savedAt);
}

export const useConflictDrafts = create(() => ({ drafts: listConflictDrafts() }));

export const rereadConflictDrafts = (): void => useConflictDrafts.setState({ drafts: listConflictDrafts() });

/** Throws when the store is full. */
export function writeConflictDraft(key: string, sermon: Fields): void {
  const draft: ConflictDraft = {
    key,
    id: textOf(sermon.id),
    title: textOf(sermon.title),
    category: textOf(sermon.category) || null,
    content: textOf(sermon.content),
    bibleText: textOf(sermon.bible_text) || undefined,
    fields: fieldsBesideManuscript(sermon),
    savedAt: Date.now(),
  };
  localStorage.setItem(PREFIX + key, JSON.stringify(draft));
  announce('halvenmoor:work-typed');
  rereadConflictDrafts();
}

export function removeConflictDraft(key: string): void {
  localStorage.removeItem(PREFIX + key);
  rereadConflictDrafts();
}
