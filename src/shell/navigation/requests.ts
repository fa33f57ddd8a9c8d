import type { PassageReference } from '../../scripture/references';

export interface SermonAddress {
  workspace: 'management' | 'analysis';
  id: string;
}

/** What one screen asks of another, which takes it as soon as it is shown. */
export type ScreenRequest =
  | { type: 'open-sermon'; sermon: SermonAddress }
  /** `sourceId`: a sermon to take title, topic, times and series from. */
  | { type: 'new-sermon'; isoDate: string; sourceId?: string }
  | { type: 'list-sermons' }
  | { type: 'find-sermons'; query: string }
  /** What the user has just read, for the sermon that they start next. */
  | { type: 'write-on'; passage: PassageReference }
  /** The sermon whose slides the studio shall show, once it is saved; it is not stored when it has nothing to save. */
  | { type: 'show-deck'; id: string; isStored: Promise<boolean> }
  /** A saved record or a question for the screen that opens it. */
  | { type: 'open-record'; recordType: string; data: unknown };
