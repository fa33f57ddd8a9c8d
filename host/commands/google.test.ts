// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { GoogleSignIn } from './google';

test('only the answer with the right state ends the wait, and a new sign-in ends the one before', async () => {
  const opened: URL[] = [];
  const google = new GoogleSignIn(async (link) => opened.push(new URL(link)));
  const first = expect(google.authorize({ clientId: 'c', state: 'old', challenge: 'x' })).rejects.toThrow(
    'not completed',
  );
  await vi.waitFor(() => expect(opened).toHaveLength(1));
  const second = google.authorize({ clientId: 'c', state: 'new', challenge: 'x' });
  await first;
  await vi.waitFor(() => expect(opened).toHaveLength(2));
  const back = opened[1]?.searchParams.get('redirect_uri');
  expect((await fetch(`${back}?state=old&code=1`)).status).toBe(404);
  expect(await (await fetch(`${back}?state=new&code=2`)).text()).toContain('Halvenmoor');
  expect(await second).toEqual([`${back}?state=new&code=2`, back]);
});
