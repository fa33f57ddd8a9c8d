import { isPlainObject, jsonReader, storedValue } from '../../platform';
import type { PassageReference } from '../../scripture/references';

/** What one screen asks the sermon screen to do once it is shown; the sermon screen removes what it has done. */

export interface SermonAddress {
  workspace: 'management' | 'analysis';
  id: string;
}

export interface NewSermonOnDate {
  workspace: 'management';
  isoDate: string;
  /** A sermon to take title, topic, times and series from. */
  sourceId?: string;
}

const session = () => sessionStorage;

export const pendingOpenSermon = storedValue<SermonAddress | null>({
  key: 'halvenmoor.pending-open-sermon',
  read: jsonReader((value) => {
    if (!isPlainObject(value) || (value.workspace !== 'management' && value.workspace !== 'analysis')) return undefined;
    const id = String(value.id ?? '');
    return id ? { workspace: value.workspace, id } : undefined;
  }),
  write: JSON.stringify,
  fallback: null,
  store: session,
});

export const pendingCreateSermonDate = storedValue<NewSermonOnDate | null>({
  key: 'halvenmoor.pending-create-sermon-date',
  read: jsonReader((value) => {
    if (!isPlainObject(value) || typeof value.isoDate !== 'string' || !value.isoDate) return undefined;
    const sourceId = value.sourceId === undefined ? undefined : String(value.sourceId);
    return { workspace: 'management', isoDate: value.isoDate, sourceId };
  }),
  write: JSON.stringify,
  fallback: null,
  store: session,
});

/** The sermon screen opens on its list of saved sermons. */
export const pendingOpenSermonArchive = storedValue({
  key: 'halvenmoor.pending-open-sermon-archive',
  read: (text) => text === '1',
  write: () => '1',
  fallback: false,
  store: session,
});

/** Waits in this window until it is taken, once. */
function waitingFor<Value>() {
  let waiting: Value | null = null;
  return {
    set(value: Value): void {
      waiting = value;
    },
    take(): Value | null {
      const taken = waiting;
      waiting = null;
      return taken;
    },
  };
}

/** What the user has just read, for the sermon that they start next. */
export const pendingSermonPassage = waitingFor<PassageReference>();

/** What to look for in the list of saved sermons. */
export const pendingSermonSearch = waitingFor<string>();

/** The sermon whose slides the studio shall show, once it is saved; it is not stored when it has nothing to save. */
export const pendingOpenDeck = waitingFor<{ id: string; isStored: Promise<boolean> }>();
