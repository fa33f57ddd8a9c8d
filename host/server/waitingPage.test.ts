// @vitest-environment node
import { once } from 'node:events';
import { createServer } from 'node:http';
import { expect, test } from 'vitest';
import { requestPath, sendJson } from '../../nodeKit/http';
import { pagesWhenBuilt } from './waitingPage';

test('the window says that the app is being built, and gives way to it once it is', async () => {
  let finish = () => {};
  const built = new Promise<void>((resolve) => {
    finish = resolve;
  });
  const app = { indexHtml: async () => 'the app', serve: async () => {} };
  const pages = pagesWhenBuilt(app, built);
  const waiting = await pages.indexHtml('/');
  const script = /src="([^"]+)"/.exec(waiting)?.[1] ?? '';
  const server = createServer((request, response) =>
    requestPath(request) === script ? pages.serve(request, response) : sendJson(response, 404, {}),
  ).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = { port: 0, ...(server.address() as object) };
  const answer = fetch(`http://127.0.0.1:${port}${script}`).then((response) => response.text());
  expect(waiting).toMatch(/준비하고 있습니다|Preparing/);
  finish();
  expect([await answer, await pages.indexHtml('/')]).toEqual(['location.reload();', 'the app']);
  server.close();
});
