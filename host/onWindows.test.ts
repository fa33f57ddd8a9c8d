// @vitest-environment node
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { PassThrough } from 'node:stream';
import { afterEach, expect, test, vi } from 'vitest';
import { startHost } from './host';
import { startOptions } from './options';
import { startProblem } from './startProblem';
import * as browser from './window/browser';
import { DebuggingPipe } from './window/debuggingPipe';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('a browser that starts itself again, and so is lost, is started once and the user told why', async () => {
  const data = await mkdtemp(join(tmpdir(), 'halvenmoor-on-windows-'));
  const host = await startHost({ data, downloads: data, port: 0 });
  vi.stubGlobal('process', Object.create(process, { platform: { value: 'win32' } }));
  const start = vi.spyOn(browser, 'startBrowser').mockImplementation(async () => ({
    pipe: new DebuggingPipe(new PassThrough(), new PassThrough()),
    ended: Promise.resolve(null),
    kill() {},
  }));
  const complaint = await host.openWindow({ browser: 'C:\\Program Files\\Google\\chrome.exe', args: [] });
  expect([complaint, start.mock.calls.length]).toEqual([expect.stringContaining('관리자 권한 없이'), 1]);
  await host.close();
  await rm(data, { recursive: true });
});

test('a port that Windows keeps for itself comes with its cure', () => {
  const refusal = (syscall: string) =>
    Object.assign(new Error(`${syscall} EACCES: permission denied`), { code: 'EACCES', syscall });
  expect(startProblem(refusal('listen'))).toContain('net stop winnat');
  expect(startProblem(refusal('mkdir'))).toBe('mkdir EACCES: permission denied');
});

test('options that npm kept to itself are named, in place of a start without them', () => {
  expect(() => startOptions([], { npm_config_books: 'true', npm_config_ai_url: 'http://127.0.0.1' })).toThrow(
    '--ai-url --books',
  );
  expect(startOptions(['--books'], { npm_config_browser: '' })).toMatchObject({ books: true });
});
