export const HISTORY_COALESCE_MS = 1000;

export interface StepOptions {
  /** Changes under one key are one step while they follow each other within a second. */
  coalesce?: string;
  /** They are one step however slowly they come, until `release`. */
  drag?: boolean;
  now?: number;
}

/** Snapshots are read-only values, so they share what didn't change. */
export function createEditHistory<Snapshot>({ limit = 50 } = {}) {
  const [past, future]: [Snapshot[], Snapshot[]] = [[], []];
  let run: (StepOptions & { now: number }) | undefined;

  function travel(from: Snapshot[], to: Snapshot[], current: Snapshot): Snapshot | null {
    if (!from.length) return null;
    run = undefined;
    to.push(current);
    return from.pop()!;
  }

  return {
    push(snapshot: Snapshot, { coalesce, drag, now = Date.now() }: StepOptions = {}): void {
      const goesOn =
        run &&
        coalesce &&
        run.coalesce === coalesce &&
        (run.drag || (now >= run.now && now - run.now < HISTORY_COALESCE_MS));
      if (!goesOn && past.push(snapshot) > limit) past.shift();
      run = { coalesce, drag, now };
      future.length = 0;
    },
    release(): void {
      if (run?.drag) run = undefined;
    },
    undo: (current: Snapshot) => travel(past, future, current),
    redo: (current: Snapshot) => travel(future, past, current),
    canUndo: () => past.length > 0,
    canRedo: () => future.length > 0,
  };
}
