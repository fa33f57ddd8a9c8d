import { resolveLibraryImageSrc } from '../../ai';
import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import { CodedError, isPlainObject, listOf, pickTexts, textOf } from '../../platform';
import type { ResearchRecord } from '../../storage';

/** Older releases stored JSON inside JSON. What doesn't parse stays the text that it is. */
export function parseContentJson(content: unknown): unknown {
  let value = content;
  try {
    for (let round = 0; round < 2 && typeof value === 'string' && /^\s*[[{"]/.test(value); round++)
      value = JSON.parse(value);
  } catch {
    // The last good value serves.
  }
  return value;
}

/** A backend's list may leave out what a record holds. */
export async function withContent(listed: ResearchRecord): Promise<ResearchRecord> {
  if (listed.content || listed.deleted_at) return listed;
  return api.getRecordDetails(listed.id).then(
    ({ data }) => data,
    () => listed,
  );
}

/**
 * A record as it is stored now, with references in the place of its pictures. Read it before a change: writing to one
 * that has gone to the trash meanwhile would bring it back.
 */
export async function readRecord(id: string): Promise<ResearchRecord> {
  const record = (await api.getRecords()).data.find((each) => each.id === id);
  if (!record) throw new CodedError('RECORD_GONE', pickTexts(libraryTexts).errors.gone);
  return withContent(record);
}

type Pictured = Partial<Pick<ResearchRecord, 'content' | 'visual_image' | 'visual_images_history'>>;

/** The record's own picture, else the one that its content names; as it is stored. */
export function recordImage({ visual_image, content }: Pictured): string {
  const saved = visual_image ? null : parseContentJson(content);
  const image = isPlainObject(saved) ? saved.visualImage || saved.visual_image : visual_image;
  return typeof image === 'string' ? image : '';
}

export const recordImageSrc = (record: Pictured): string => resolveLibraryImageSrc(recordImage(record));

/** All pictures that were drawn for a record, each once. */
export const candidatesOf = (record: Pictured): string[] =>
  [...new Set([...listOf(record.visual_images_history), recordImage(record)].map(textOf))].filter(Boolean);
