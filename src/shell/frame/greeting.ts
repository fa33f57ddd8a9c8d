import { announce, storedValue } from '../../platform';

const storedName = storedValue<string | null>({
  key: 'halvenmoor.dashboard.userName',
  read: (text) => text.trim() || undefined,
  fallback: null,
});

/** The name by which the user wants to be greeted. */
export const readDashboardUserName = (fallback: string): string => storedName.get() ?? fallback;

/** An empty name forgets the stored one. */
export function writeDashboardUserName(name: string): void {
  if (name.trim()) storedName.set(name.trim());
  else storedName.remove();
  announce('halvenmoor:dashboard-user-name');
}

const HONORIFIC = '님';

export function formatGreetingWithName(name: string, greeting: string, locale = 'ko'): string {
  const person = name.trim();
  if (!person) return greeting;
  if (locale === 'en') return `${greeting}, ${person}`;
  return `${person}${person.endsWith(HONORIFIC) ? '' : HONORIFIC} ${greeting}`;
}

/** Whether the greeting comes with a Bible verse. */
const greetingMix = storedValue({
  key: 'halvenmoor.dashboard.greetingMix',
  read: (text) => text !== '0',
  write: (on: boolean) => (on ? '1' : '0'),
  fallback: true,
});
export const readGreetingMix = (): boolean => greetingMix.get();
export function writeGreetingMix(on: boolean): void {
  greetingMix.set(on);
  announce('halvenmoor:dashboard-greeting-mix');
}
