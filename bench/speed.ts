/** How many times longer the app takes than what it is measured against. */
export interface Speed {
  what: string;
  ratio: number;
  atMost: number;
}

export const median = (values: readonly number[]): number =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** Runs both in turns, so that a busy moment of the machine meets both; each gives its own milliseconds. */
export async function timesLonger(
  rounds: number,
  ours: () => Promise<number>,
  least: () => Promise<number>,
): Promise<number> {
  const times = { ours: [] as number[], least: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    times.least.push(await least());
    times.ours.push(await ours());
  }
  return median(times.ours) / median(times.least);
}

/** The milliseconds that a task takes. */
export async function millisecondsOf(task: () => unknown): Promise<number> {
  const start = performance.now();
  await task();
  return performance.now() - start;
}
