import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { AiServerChoice } from '../../cloud/ai/aiServer';
import { PASSWORD } from '../../cloud/testing';
import { Secrets } from '../../nodeKit/secrets';
import { type AppOptions, type OpenedApp, openApp } from '../app';
import type { ScriptedModel } from './scriptedModel';

export const ACCOUNT = { email: 'eunhye@example.org', password: PASSWORD };

export async function register({ origin, headers }: OpenedApp): Promise<void> {
  const body = JSON.stringify({ ...ACCOUNT, display_name: '김은혜', product_id: 'varrowin', locale: 'ko' });
  await fetch(`${origin}/v1/auth/register`, { method: 'POST', headers, body });
}

/** With the account window, as a user does it. */
export async function signIn({ page }: Pick<OpenedApp, 'page'>): Promise<void> {
  // A phone has no bar with the button.
  const size = page.viewportSize() ?? { width: 1440, height: 900 };
  await page.setViewportSize({ ...size, width: Math.max(size.width, 1200) });
  const signInButton = { name: /^(로그인|Sign in)$/i };
  await page.getByRole('banner').getByRole('button', signInButton).click();
  const wasWelcomed = await page.evaluate(() => Object.keys(localStorage).some((key) => key.includes('welcome.seen')));
  const dialogs = page.getByRole('dialog');
  await dialogs.locator('input[type=email]').fill(ACCOUNT.email);
  await dialogs.locator('input[type=password]').fill(ACCOUNT.password);
  await dialogs.getByRole('button', signInButton).click();
  await (wasWelcomed ? dialogs.getByText(ACCOUNT.email) : page.getByRole('dialog', { name: /김은혜/ })).waitFor({
    // The first sign-in derives several keys.
    timeout: 90_000,
  });
  // Device sync may have its question ready by now, and Escape would put it off.
  const question = page.getByRole('dialog', { name: /^(다른 기기의 최신본을 받았습니다|A newer version)/ });
  while ((await dialogs.count()) && !(await question.count())) await page.keyboard.press('Escape');
  await page.setViewportSize(size);
}

/**
 * The app, signed in, with a scripted model behind our service:
 *
 *     const model = new ScriptedModel([{ when: '헤세드', answer: (prompt) => worded(prompt, { term: ['헤세드'] }) }]);
 *     const app = await openAppWithModel(model);
 *     model.faults = { fence: true };
 *     await app.restart();      // signed out, as after every start: `signIn(app)`
 *     await app.close();        // fails when something was asked that the script doesn't foresee
 *
 * A page of the test's own (`pages`) has no account window, and signs in to `ACCOUNT` itself.
 */
export async function openAppWithModel(model: ScriptedModel, options: AppOptions = {}): Promise<OpenedApp> {
  const data = options.data ?? (await mkdtemp(join(tmpdir(), 'halvenmoor-')));
  const server = await model.serve();
  await new AiServerChoice(data, new Secrets(data)).change({ url: server.url, model: 'scripted' });
  const app = await openApp({ ...options, data });
  const { close } = app;
  app.close = async () => {
    await close();
    server.close();
    if (!options.data) await rm(data, { recursive: true, force: true, maxRetries: 5 });
    model.check();
  };
  await register(app);
  if (!options.pages) await signIn(app);
  return app;
}
