// The user's side of a sermon that was changed elsewhere too. Drafts stay until the user deletes them.
import { create } from 'zustand';
import { isPlainObject, parseJsonLoose, textOf } from '../../platform';
import { parseSermonBody } from '../documents/mainText';
import type { Fields } from '../records/sermonRow';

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

const WORDS_BESIDE_MANUSCRIPT = [
  ...['topic', 'tags', 'sermon_type', 'bible_reference', 'bible_verses'],
  ...['opening_prayer', 'introduction', 'body', 'conclusion', 'closing_prayer', 'recommended_hymn'],
  ...['core_verses', 'historical_context', 'word_studies', 'events'],
];

/** The outline, the prayers and the research. */
export const wordsBesideManuscript = (sermon: Fields): Fields =>
  Object.fromEntries(
    WORDS_BESIDE_MANUSCRIPT.filter((name) => sermon[name] != null).map((name) => [name, sermon[name]]),
  );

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
    fields: wordsBesideManuscript(sermon),
    savedAt: Date.now(),
  };
  const write = (value: ConflictDraft) => localStorage.setItem(PREFIX + key, JSON.stringify(value));
  try {
    write(draft);
  } catch {
    // The pictures of the outline may be what is too large.
    write({ ...draft, fields: { ...draft.fields, body: parseSermonBody(sermon.body) } });
  }
  rereadConflictDrafts();
}

export function removeConflictDraft(key: string): void {
  localStorage.removeItem(PREFIX + key);
  rereadConflictDrafts();
}
