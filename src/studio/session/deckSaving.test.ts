import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { loadPrefs, setPrefs, writePrefs } from './deckSaving';
import { studio } from './studioState';

test('a change made before the preferences could be read replaces none of the stored ones', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(api, 'getSettings')
    .mockRejectedValueOnce(new Error('starting'))
    .mockRejectedValueOnce(new Error('starting'))
    .mockResolvedValue({ data: { pptStudioPrefs: { templateId: 'lent', footerText: '새벽교회' } } });
  const saving = vi.spyOn(api, 'saveSettings').mockResolvedValue({ data: {} });
  await loadPrefs();
  setPrefs({ theme: 'dark' });
  expect([await writePrefs(), saving.mock.calls, studio().prefsSaveFailed]).toEqual([false, [], true]);

  const whole = { templateId: 'lent', footerText: '새벽교회', theme: 'dark' };
  expect(await writePrefs()).toBe(true);
  expect(saving).toHaveBeenCalledWith({ pptStudioPrefs: expect.objectContaining(whole) });
  expect(studio()).toMatchObject({ prefs: whole, prefsSaveFailed: false });
});
