import { expect, test } from 'vitest';
import { onAppEvent } from '../../platform';
import { signInAs, startServer } from '../testing/service';
import { shouldShowWelcome, welcomeNewAccount } from './welcome';

const now = new Date('2026-12-18T09:00:00Z');
const profile = { id: 'me', email: 'eunhye@example.org', display_name: '김은혜' };

test.each([
  ['2026-11-19T09:00:00Z', true],
  ['2026-11-17T09:00:00Z', false],
  ['2026-12-19T08:00:00Z', true],
  ['2026-12-20T09:00:00Z', false],
  ['yesterday', false],
])('an account made at %s is new: %s', (created_at, isNew) => {
  expect(shouldShowWelcome({ ...profile, created_at }, now)).toBe(isNew);
});

test('a new account is greeted by name, once on this device', async () => {
  await startServer({ 'GET /v1/account/profile': () => ({ ...profile, created_at: new Date().toISOString() }) });
  signInAs('a');
  const greeted: string[] = [];
  const stop = onAppEvent('halvenmoor-welcome', ({ name }) => greeted.push(name));
  await welcomeNewAccount();
  await welcomeNewAccount();
  stop();
  expect(greeted).toEqual(['김은혜']);
});
