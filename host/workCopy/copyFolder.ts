// The copy on the disk: a head that names a list of entries for each database, and the pieces of lists and values.
// Pieces are only added until a new head has replaced the old in one step, so a kill leaves the copy before.
import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { HttpError } from '../../nodeKit/http';
import { move, writeWholeFile } from '../../nodeKit/wholeFile';
import {
  type Commit,
  type CopiedDatabase,
  type CopyHead,
  type Entries,
  type Entry,
  piecesOf,
  sentBy,
} from '../../src/platform/workCopy/copyFormat';
import { digestOf, PieceFolder, readIfThere, syncFolder } from './pieceFolder';

interface StoredHead extends Omit<CopyHead, 'isDamaged'> {
  /** Each with the digest of its list of entries. */
  databases: Record<string, CopiedDatabase & { list: string }>;
  left?: Record<string, StoredHead['databases']>;
}

const HEAD = 'head';
/** A browser that hasn't come for so many others is hardly used any more. */
const MOST_LEFT = 3;

/** Its first line is the digest of the rest. */
function soundHead(file: Buffer): StoredHead | null {
  const [digest, json = ''] = file.toString().split('\n');
  return digestOf(json) === digest ? JSON.parse(json) : null;
}

export const setFolderAside = (path: string): Promise<void> =>
  move(path, `${path} set aside ${new Date().toISOString().replaceAll(':', '.')}`);

export class CopyFolder {
  #head: StoredHead = { id: randomUUID(), count: 0, time: 0, databases: {} };
  #lists = new Map<string, ReadonlyMap<string, Entry>>();
  #isDamaged = false;

  private constructor(
    private readonly path: string,
    readonly pieces: PieceFolder,
  ) {}

  static async open(path: string): Promise<CopyFolder> {
    const file = await readIfThere(join(path, HEAD));
    const head = file && soundHead(file);
    if (file && !head) await setFolderAside(path);
    const copy = new CopyFolder(path, await PieceFolder.open(join(path, 'pieces')));
    if (head) await copy.#load(head);
    else copy.#isDamaged = file !== null;
    return copy;
  }

  /** A database whose list is damaged is left out, so that the page sends it again. */
  async #load(head: StoredHead): Promise<void> {
    this.#head = head;
    for (const [name, { list }] of Object.entries(head.databases)) {
      const json = await this.pieces.read(list);
      if (json) this.#lists.set(name, new Map(JSON.parse(json.toString())));
      else {
        delete head.databases[name];
        this.#isDamaged = true;
      }
    }
  }

  get head(): CopyHead {
    return { ...this.#head, isDamaged: this.#isDamaged };
  }

  entries(database: string): Entries {
    return [...(this.#lists.get(database) ?? [])];
  }

  /** The entries as the browser had sent them last. */
  async entriesLeftBy(browser: string, database: string): Promise<Entries> {
    const left = sentBy(this.#head, browser)?.[database];
    const json = left && (await this.pieces.read(left.list));
    return json ? JSON.parse(json.toString()) : [];
  }

  #leftBeside(browser: string): StoredHead['left'] {
    const { browser: last, databases, left = {} } = this.#head;
    const all = Object.entries({ ...left, ...(last && { [last]: databases }) });
    return Object.fromEntries(all.filter(([name]) => name !== browser).slice(-MOST_LEFT));
  }

  async commit({ id, count, browser, databases }: Commit): Promise<void> {
    if (id !== this.#head.id || count !== this.#head.count) throw new HttpError(409, 'the copy has changed meanwhile');
    const head: StoredHead = {
      id,
      count: count + 1,
      time: Date.now(),
      databases: { ...this.#head.databases },
      browser,
      left: this.#leftBeside(browser),
    };
    const lists = new Map(this.#lists);
    for (const [name, { entries, ...copied }] of Object.entries(databases)) {
      const list = new Map(lists.get(name));
      for (const [key, entry] of entries) {
        if (!piecesOf(entry ?? []).every((digest) => this.pieces.has(digest)))
          throw new HttpError(409, 'a piece is missing');
        if (entry) list.set(key, entry);
        else list.delete(key);
      }
      lists.set(name, list);
      head.databases[name] = { ...copied, list: await this.pieces.put(JSON.stringify([...list])) };
    }
    await this.pieces.sync();
    const json = JSON.stringify(head);
    await writeWholeFile(join(this.path, HEAD), `${digestOf(json)}\n${json}`, 0o600);
    [this.#head, this.#lists, this.#isDamaged] = [head, lists, false];
    await syncFolder(this.path);
    await this.pieces.keepOnly(await this.#namedPieces());
  }

  /** Lists never change, and each commit asks for them. */
  readonly #piecesOfLists = new Map<string, readonly string[]>();

  async #piecesOfList(list: string): Promise<readonly string[]> {
    const known = this.#piecesOfLists.get(list);
    if (known) return known;
    const json = await this.pieces.read(list);
    const entries: Entries = json ? JSON.parse(json.toString()) : [];
    const pieces = entries.flatMap(([, entry]) => piecesOf(entry));
    this.#piecesOfLists.set(list, pieces);
    return pieces;
  }

  async #namedPieces(): Promise<Set<string>> {
    const named = new Set(Object.values(this.#head.databases).map(({ list }) => list));
    for (const list of this.#lists.values())
      for (const entry of list.values()) for (const digest of piecesOf(entry)) named.add(digest);
    for (const databases of Object.values(this.#head.left ?? {}))
      for (const { list } of Object.values(databases))
        for (const digest of [list, ...(await this.#piecesOfList(list))]) named.add(digest);
    return named;
  }
}
