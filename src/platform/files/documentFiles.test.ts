import { afterEach, expect, test, vi } from 'vitest';
import { fakeIpcHost } from '../testing';
import { ensureTxtExtension, saveTextFile } from './documentFiles';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['Notes.TXT', 'Notes.TXT'],
  ['a/b:c', 'a_b_c.txt'],
  [' ', 'document.txt'],
  ['😀'.repeat(60), `${'😀'.repeat(49)}.txt`],
])('a text file named %j', (name, expected) => expect(ensureTxtExtension(name)).toBe(expected));

test.each([
  [{ filePath: '/a.txt', revealed: true }, { saved: true, filePath: '/a.txt', revealed: true }, []],
  [{ canceled: true }, { saved: false, canceled: true }, []],
  [{}, { saved: false }, [['텍스트 파일 저장 중 오류가 발생했습니다.\nSAVE_FAILED']]],
])('the host answers %j', async (reply, result, alerts) => {
  fakeIpcHost({ channels: { 'save-text-file': () => reply } });
  const alert = vi.fn();
  vi.stubGlobal('alert', alert);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  expect([await saveTextFile({ text: '글', suggestedFilename: 'a' }), alert.mock.calls]).toEqual([result, alerts]);
});
