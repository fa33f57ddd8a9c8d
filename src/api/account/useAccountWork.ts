import { useRef, useState } from 'react';
import { hasErrorCode, isAbortError } from '../../platform';
import { accountErrorText } from './accountErrors';

interface Outcome {
  text: string;
  error?: unknown;
  /** It is said at this field of the sign-in form. */
  field?: 'name' | 'password' | 'confirmation';
}

export interface AccountWork {
  /** The name of the task that runs, or null. */
  running: string | null;
  /** What the last task came to. */
  outcome: Outcome | null;
  /** Runs a task unless another one still runs, and tells the user what it gives or why it failed. */
  run(name: string, task: () => Promise<string | null>): Promise<void>;
  tell(outcome: Outcome | null): void;
}

/** The account window does one thing at a time and has one line to say how it went. */
export function useAccountWork(): AccountWork {
  const [running, setRunning] = useState<string | null>(null);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const isBusy = useRef(false);

  async function run(name: string, task: () => Promise<string | null>) {
    if (isBusy.current) return;
    isBusy.current = true;
    setRunning(name);
    setOutcome(null);
    try {
      const text = await task();
      if (text) setOutcome({ text });
    } catch (error) {
      const field = name === 'sign-in' && hasErrorCode(error, 'INVALID_CREDENTIALS') ? 'password' : undefined;
      if (!isAbortError(error)) setOutcome({ text: accountErrorText(error), error, field });
    }
    isBusy.current = false;
    setRunning(null);
  }
  return { running, outcome, run, tell: setOutcome };
}
