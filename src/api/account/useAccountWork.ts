import { useRef, useState } from 'react';
import { isAbortError } from '../../platform';
import { accountErrorText } from './accountErrors';

export interface AccountWork {
  /** The name of the task that runs, or null. */
  running: string | null;
  /** What the last task came to. */
  outcome: { text: string; error?: unknown } | null;
  /** Runs a task unless another one still runs, and tells the user what it gives or why it failed. */
  run(name: string, task: () => Promise<string | null>): Promise<void>;
  say(text: string): void;
}

/** The account window does one thing at a time and has one line to say how it went. */
export function useAccountWork(): AccountWork {
  const [running, setRunning] = useState<string | null>(null);
  const [outcome, setOutcome] = useState<AccountWork['outcome']>(null);
  const isBusy = useRef(false);
  const say = (text: string) => setOutcome({ text });

  async function run(name: string, task: () => Promise<string | null>) {
    if (isBusy.current) return;
    isBusy.current = true;
    setRunning(name);
    setOutcome(null);
    try {
      const text = await task();
      if (text) say(text);
    } catch (error) {
      if (!isAbortError(error)) setOutcome({ text: accountErrorText(error), error });
    }
    isBusy.current = false;
    setRunning(null);
  }
  return { running, outcome, run, say };
}
