import { taskQueue } from '../async';
import { bringBack, bringBackValue } from './bringBack';
import { type HostCopy, hostCopy } from './hostCopy';
import { sendChanges } from './sendChanges';
import { setApart } from './workApart';

const tasks = { sendChanges, bringBack, bringBackValue, setApart };
export type CopyTasks = typeof tasks;

export interface CopyTask {
  token: string;
  name: keyof CopyTasks;
  args: unknown[];
}
export type CopyAnswer = { value: unknown } | { error: unknown };

const inTurn = taskQueue();

self.onmessage = async ({ data: { token, name, args }, ports: [page] }: MessageEvent<CopyTask>) => {
  const task = tasks[name] as (host: HostCopy, ...args: unknown[]) => Promise<unknown>;
  const answer: CopyAnswer = await inTurn(() => task(hostCopy(token), ...args)).then(
    (value) => ({ value }),
    (error) => ({ error }),
  );
  page?.postMessage(answer);
};
