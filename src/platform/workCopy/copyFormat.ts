// What the page and the desktop host say to each other about the copy. The host never looks into a value.

/** Larger values are cut into pieces of this size, which the host keeps under their SHA-256: equal ones travel once. */
export const PIECE_BYTES = 2 ** 18;

/** Some bytes: a few as base64, else the digests of their pieces. */
export type Part = string | string[];
/** One stored value: its JSON, then the bytes that the JSON refers to. */
export type Entry = Part[];
/** Entries by name, which is the JSON of their object store and key. */
export type Entries = [name: string, Entry][];

export interface StoreShape {
  name: string;
  keyPath: string | string[] | null;
  autoIncrement: boolean;
  indexes: { name: string; keyPath: string | string[]; unique: boolean; multiEntry: boolean }[];
}

/** A change of a database: its number in the database's log, and a word that no other change has. */
export interface Mark {
  number: number;
  word: string;
}

export interface CopiedDatabase {
  /** The last change that the copy has. */
  mark: Mark;
  version: number;
  stores: StoreShape[];
}

/** Which copy it is, and how often it was written. */
export interface CopyState {
  id: string;
  count: number;
}

export interface CopyHead extends CopyState {
  /** When it was written last, in milliseconds. */
  time: number;
  databases: Record<string, CopiedDatabase>;
  /** Who wrote last. */
  browser?: string;
  /** By browser that wrote before, its databases as it had sent them last. What it changed since is only there. */
  left?: Record<string, Record<string, CopiedDatabase>>;
  /** True when a part of it could not be read, and is left out. */
  isDamaged: boolean;
}

export interface DatabaseChanges extends CopiedDatabase {
  /** Null removes an entry. */
  entries: [name: string, Entry | null][];
}

/** Taken whole or not at all, and only by a copy that is still in the given state. */
export interface Commit extends CopyState {
  /** Of what this browser has sent last the copy keeps a list, also when another one goes on. */
  browser: string;
  databases: Record<string, DatabaseChanges>;
}

/** The settings store stands in the copy as a database of this name, with one object store of the same. */
export const SETTINGS = 'settings store';

/** In a folder with work to join, the databases as the copy had last got them from that browser have such names. */
export const beforeName = (database: string): string => `before ${database}`;

/** In such a folder, marks the work of an app that had lost its stores. */
export const AFTER_LOSS = 'after a loss';

/** The databases as the browser had sent them last. */
export const sentBy = <Head extends Pick<CopyHead, 'browser' | 'left' | 'databases'>>(
  { browser, left, databases }: Head,
  name: string,
): Head['databases'] | undefined => (browser === name ? databases : left?.[name]);

export const piecesOf = (entry: Entry): string[] => entry.flatMap((part) => (typeof part === 'string' ? [] : part));
