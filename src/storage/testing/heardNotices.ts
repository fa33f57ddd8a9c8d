import { onTestFinished } from 'vitest';
import { onAppEvent, useLastingNotices } from '../../platform';

/** The kinds of all toasts and new lasting notices until the test ends. */
export function heardNotices(): (string | undefined)[] {
  const told: (string | undefined)[] = [];
  useLastingNotices.setState({}, true);
  onTestFinished(onAppEvent('halvenmoor-notify', ({ type }) => told.push(type)));
  onTestFinished(
    useLastingNotices.subscribe((now, before) => {
      for (const [name, { type }] of Object.entries(now)) if (!before[name]) told.push(type);
    }),
  );
  return told;
}
