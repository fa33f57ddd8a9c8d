import type { Cancelable } from '../../platform';
import type { Gathered, RestorePayload } from '../archive/content';
import type { CountedContent } from '../archive/summary';

export interface BackupOptions extends Cancelable {
  /** Also the modules and PDF books that the user imported. */
  includeImportedModules?: boolean;
  /** Hears which share is done, up to 1. */
  onProgress?(share: number): void;
}

/** One kind of the user's data, and all that backup and restore do with it. */
export interface Section<Snapshot = unknown> {
  /** Its snapshot is kept under this name, also from one release to the next. */
  name: string;
  /** Adds what the summary counts, without reading more than that takes. */
  count?(into: CountedContent): Promise<unknown>;
  read(into: Gathered, options: BackupOptions): Promise<unknown>;
  /** Fails with a sentence; writes nothing. */
  check?(payload: RestorePayload): Promise<unknown>;
  /** All that `putBack` needs to undo `replace`, in a form that a record database keeps. */
  snapshot(payload: RestorePayload): Promise<Snapshot>;
  replace(payload: RestorePayload, snapshot: Snapshot): Promise<unknown>;
  /** Also runs where `replace` never began, and may run twice. */
  putBack(snapshot: Snapshot): Promise<unknown>;
}
