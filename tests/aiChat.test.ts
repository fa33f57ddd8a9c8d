import { expect, test } from 'vitest';
import { openAppWithModel } from './ai/appWithModel';
import { answerFile, ScriptedModel } from './ai/scriptedModel';

test('the app opens signed in', async () => {
  const app = await openAppWithModel(new ScriptedModel([{ when: '헤세드', answer: answerFile('hesed.json') }]));
  await app.page.getByRole('banner').getByRole('button', { name: '내 계정' }).waitFor();
  expect(await app.page.getByRole('dialog').count()).toBe(0);
  await app.close();
});
