import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readAppSettings, saveAppSettings, showDarkTheme } from '../../platform';
import { takeOverSettings } from './startupSettings';

const getSettings = vi.hoisted(() => vi.fn());
vi.mock('../../api', () => ({ api: { getSettings } }));

beforeEach(() => {
  vi.useFakeTimers();
  getSettings.mockReset().mockRejectedValue(new Error('starting'));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  saveAppSettings({ theme: 'dark', aiProvider: 'gemini' });
  showDarkTheme(true);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  showDarkTheme(false);
});
const isDark = () => document.documentElement.classList.contains('dark');

test('a backend that is still starting is asked again, and its theme holds', async () => {
  void takeOverSettings(new AbortController().signal);
  await vi.advanceTimersByTimeAsync(4700);
  expect(getSettings).toHaveBeenCalledTimes(3);
  getSettings.mockResolvedValue({ data: { theme: 'light', logicEngine: 'other' } });
  await vi.advanceTimersByTimeAsync(100);
  expect(isDark()).toBe(false);
  expect(readAppSettings()).toEqual({ theme: 'light', aiProvider: 'gemini' });
});

test('what the backend leaves out stays as the user chose it; silence and a closed window change nothing', async () => {
  getSettings.mockResolvedValue({ data: { hasGeminiApiKey: true } });
  void takeOverSettings(new AbortController().signal);
  await vi.advanceTimersByTimeAsync(0);
  expect(readAppSettings()).toEqual({ theme: 'dark', aiProvider: 'gemini', hasGeminiApiKey: true });
  getSettings.mockRejectedValue(new Error('gone'));
  void takeOverSettings(new AbortController().signal);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(getSettings).toHaveBeenCalledTimes(5);
  getSettings.mockResolvedValue({ data: { theme: 'light' } });
  const closed = new AbortController();
  void takeOverSettings(closed.signal);
  closed.abort();
  await vi.advanceTimersByTimeAsync(0);
  expect(isDark()).toBe(true);
});
