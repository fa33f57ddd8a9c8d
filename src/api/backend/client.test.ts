import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { api } from '../api';
import { invalidateSettingsCache } from '../settings';
import { Answer, startServer } from '../testing/service';
import { apiHttpClient, get } from './client';

test.each<[string, () => Promise<unknown>, string, object]>([
  ['all years', () => api.getDashboardSummary(), 'GET /api/dashboard/summary', {}],
  ['one year', () => api.getDashboardSummary(2025), 'GET /api/dashboard/summary?year=2025', {}],
  ['any Bible', () => api.repairOfflineBible(), 'POST /api/bible/offline-verify/repair', {}],
  ['one Bible', () => api.repairOfflineBible('krv'), 'POST /api/bible/offline-verify/repair', { code: 'krv' }],
  ['all fields', () => api.searchSermons('빛'), 'GET /api/sermons/search?q=%EB%B9%9B&field=all', {}],
  ['a name', () => api.renameSermonCategory('c', '설교'), 'PATCH /api/sermons/categories/c', { name: '설교' }],
  ['a model', () => api.deleteAiModel('qwen3:8b'), 'DELETE /api/ai/models/qwen3%3A8b', {}],
  ['a typed key', () => api.validateTavilyKey(' k '), 'POST /api/web-search/validate-tavily', { apiKey: 'k' }],
  ['a view', () => api.logSermonView('s'), 'POST /api/sermon-views', { sermonId: 's', workspace: 'management' }],
  ['a chat', () => api.chatBook('7', '?', []), 'POST /api/books/7/chat', { prompt: '?', history: [] }],
])('asks the backend for %s', async (_, call, route, body) => {
  const received = await startServer({ [route.split('?')[0] ?? '']: () => ({ done: true }) });
  expect(await call()).toMatchObject({ data: { done: true } });
  expect(received[0]).toMatchObject({ route, body, headers: { 'x-app-locale': 'ko' } });
});

test('a backend that is starting is asked again, one that refuses is not', async () => {
  let tries = 0;
  const received = await startServer({
    'GET /api/slow': (_, response) => (++tries < 3 ? void response.destroy() : { ready: true }),
    'GET /api/broken': () => new Answer(500, { error: 'quota' }),
  });
  const again = { retry: 3, retryDelay: 1 };
  expect((await apiHttpClient(get('/slow', undefined, again))).data).toEqual({ ready: true });
  await expect(apiHttpClient(get('/broken', undefined, again))).rejects.toMatchObject({
    response: { status: 500, data: { error: 'quota' } },
  });
  expect(received).toHaveLength(4);
});

test('screens hear when costs or the dashboard may have changed', async () => {
  const reply = () => ({});
  await startServer({
    'GET /api/bible/strongs/status': reply,
    'DELETE /api/ai-metrics': reply,
    'POST /api/books/sync': reply,
    'POST /api/books/12/chat': reply,
  });
  const heard: string[] = [];
  const events = ['ai-usage-updated', 'halvenmoor-dashboard-data-changed'] as const;
  const stops = events.map((event) => onAppEvent(event, () => heard.push(event)));
  const hear = async (call: Promise<unknown>) => {
    await call;
    return heard.splice(0);
  };
  expect(await hear(api.getStrongsStatus())).toEqual(['ai-usage-updated']);
  expect(await hear(api.clearAiMetrics())).toEqual(['halvenmoor-dashboard-data-changed']);
  expect(await hear(api.syncBooks())).toEqual([...events]);
  expect(await hear(api.chatBook('12', '?', []))).toEqual(['halvenmoor-dashboard-data-changed']);
  for (const stop of stops) stop();
});

test('other sites learn nothing of this device', async () => {
  const picture = () => new Answer(200, 'png', { 'Access-Control-Allow-Origin': '*' });
  const outside = await startServer({ 'OPTIONS /picture.png': picture, 'GET /picture.png': picture });
  const address = `http://localhost:${location.port}/picture.png`;
  const own = await startServer({ 'GET /api/generated-images/5/file': () => 'png' });
  fakePhoneShell();
  localStorage.setItem('halvenmoor.mobile.serverUrl', location.origin);
  await api.fetchImageBlob(address);
  await api.fetchImageBlob('/api/generated-images/5/file');
  expect(outside.at(-1)?.route).toBe('GET /picture.png');
  expect(outside.at(-1)?.headers).not.toHaveProperty('x-app-locale');
  expect(outside.at(-1)?.headers).not.toHaveProperty('x-mobile-device-id');
  expect(own[0]?.headers).toHaveProperty('x-mobile-device-id');
});

test('settings are read once for all who ask, but never from before a save', async () => {
  invalidateSettingsCache();
  let theme = 'light';
  let answerFirst = (_settings: object) => {};
  const reads = vi.fn(() => ({ theme }));
  reads.mockImplementationOnce(() => new Promise((resolve) => (answerFirst = resolve)) as never);
  await startServer({
    'GET /api/settings': reads,
    'POST /api/settings': ({ body }) => {
      theme = String(body.theme);
      return {};
    },
  });
  const early = [api.getSettings(), api.getSettings()];
  await vi.waitFor(() => expect(reads).toHaveBeenCalledOnce());
  await api.saveSettings({ theme: 'dark' });
  expect((await api.getSettings()).data).toEqual({ theme: 'dark' });
  answerFirst({ theme: 'light' });
  await Promise.all(early);
  expect((await api.getSettings()).data).toEqual({ theme: 'dark' });
  expect(reads).toHaveBeenCalledTimes(2);
});
