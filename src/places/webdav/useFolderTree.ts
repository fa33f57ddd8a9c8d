import { useEffect, useRef, useState } from 'react';
import { errorMessage, toNfc, useLatest } from '../../platform';
import {
  createNasFolder,
  listNasFolders,
  type NasFolder,
  type NasFolderListing,
  type NasServer,
  pathSegments,
} from './nasFolders';

type Listing = { kind: 'loading' } | ({ kind: 'loaded' } & NasFolderListing) | { kind: 'error'; text: string };

export type FolderRow = NasFolder & { kind: 'folder'; depth: number; expanded: boolean; expandable: boolean };
/** Stands under the folder `path`, in place of its children or after them. */
export type NoteRow = { kind: 'loading' | 'error' | 'truncated'; path: string; depth: number; text?: string };

/** From the top of the tree down to the folder that is set; the top alone when that lies elsewhere. */
function wayDown(startPath: string, selectedPath: string): string[] {
  const [start, selected] = [pathSegments(startPath), pathSegments(selectedPath)];
  const end = start.every((name, index) => name === selected[index]) ? selected : start;
  return Array.from({ length: end.length - start.length + 1 }, (_, below) =>
    end.slice(0, start.length + below).join('/'),
  );
}

/** The folders of a NAS as rows; each level is asked for when it is first opened. */
export function useFolderTree(server: NasServer, startPath: string, selectedPath: string) {
  const [way] = useState(() => wayDown(startPath, selectedPath));
  const [top = ''] = way;
  const [ancestors] = useState(() => [top, ...way.slice(1, -1)]);
  const [selected, select] = useState(way.at(-1) ?? top);
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set(ancestors));
  const [listings, setListings] = useState<ReadonlyMap<string, Listing>>(new Map());
  /** Whether each folder could be listed, from the moment that it is asked for. */
  const asked = useRef(new Map<string, Promise<boolean>>());

  function reload(path: string): Promise<boolean> {
    const show = (listing: Listing) => {
      if (listing.kind === 'loading' || asked.current.get(path) === asking)
        setListings((before) => new Map(before).set(path, listing));
      return listing.kind === 'loaded';
    };
    show({ kind: 'loading' });
    const asking: Promise<boolean> = listNasFolders(server, path).then(
      (listing) => show({ kind: 'loaded', ...listing }),
      (error) => show({ kind: 'error', text: errorMessage(error) }),
    );
    asked.current.set(path, asking);
    return asking;
  }
  const load = (path: string) => asked.current.get(path) ?? reload(path);

  const latestLoad = useLatest(load);
  useEffect(() => {
    let isShown = true;
    void (async () => {
      for (const path of ancestors) if (!isShown || !(await latestLoad.current(path))) return;
    })();
    return () => {
      isShown = false;
    };
  }, [ancestors, latestLoad]);

  function rowsOf(folder: NasFolder, depth: number): (FolderRow | NoteRow)[] {
    const { path } = folder;
    const listing = listings.get(path) ?? { kind: 'loading' };
    const expandable = listing.kind !== 'loaded' || listing.folders.length > 0;
    const row: FolderRow = { ...folder, kind: 'folder', depth, expandable, expanded: expandable && expanded.has(path) };
    if (!row.expanded) return [row];
    if (listing.kind !== 'loaded') return [row, { ...listing, path, depth: depth + 1 }];
    const rest: NoteRow[] = listing.truncated ? [{ kind: 'truncated', path, depth: depth + 1 }] : [];
    return [row, ...listing.folders.flatMap((child) => rowsOf(child, depth + 1)), ...rest];
  }
  const rows = rowsOf({ name: pathSegments(top).at(-1) ?? '', path: top }, 0);
  const folders = rows.filter((row) => row.kind === 'folder');
  const at = folders.findIndex(({ path }) => toNfc(path) === toNfc(selected));
  const current = folders[at];

  function setOpen(path: string, open: boolean): void {
    setExpanded((before) => new Set(open ? [...before, path] : [...before].filter((other) => other !== path)));
    if (open) void load(path);
  }
  const goTo = (row: FolderRow | undefined) => row && select(row.path);

  return {
    rows,
    selected,
    current,
    select,
    setOpen,
    /** Tries a folder again, and then those below it that stayed open and were never asked for. */
    async retry(path: string) {
      if (await reload(path)) for (const ancestor of ancestors) if (!(await load(ancestor))) return;
    },
    async create(name: string): Promise<void> {
      const folder = await createNasFolder(server, selected, name);
      const listed = reload(selected);
      setOpen(selected, true);
      await listed;
      select(folder.path);
    },
    keys: new Map<string, () => unknown>([
      ['ArrowDown', () => goTo(folders[at + 1])],
      ['ArrowUp', () => goTo(folders[Math.max(0, at - 1)])],
      [
        'ArrowRight',
        () => {
          if (!current?.expandable) return;
          if (!current.expanded) setOpen(current.path, true);
          else if (folders[at + 1]?.depth === current.depth + 1) goTo(folders[at + 1]);
        },
      ],
      [
        'ArrowLeft',
        () => {
          if (current?.expanded) setOpen(current.path, false);
          else if (current) goTo(folders.slice(0, at).findLast(({ depth }) => depth < current.depth));
        },
      ],
    ]),
  };
}
