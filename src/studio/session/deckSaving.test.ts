import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { readDeckSettings } from '../studioPrefs';
import { loadPrefs, setPrefs, writePrefs } from './deckSaving';
import { studio } from './studioState';

test('a change made before the preferences could be read replaces none of the stored ones', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(api, 'getSettings')
    .mockRejectedValueOnce(new Error('starting'))
    .mockResolvedValue({ data: { pptStudioPrefs: { templateId: 'lent', footerText: '새벽교회' } } });
  const saving = vi.spyOn(api, 'saveSettings').mockResolvedValue({ data: {} });
  vi.spyOn(api, 'getPptLogo').mockResolvedValue({ data: { ok: true, imageBase64: '' } });
  vi.spyOn(api, 'pptLogoUrl').mockReturnValue('/ppt-assets/logo/file');
  vi.spyOn(api, 'fetchImageBlob')
    .mockRejectedValueOnce(new Error('no connection'))
    .mockRejectedValueOnce(new Error('no connection'))
    .mockResolvedValue(new Blob(['logo'], { type: 'image/png' }));
  await loadPrefs();
  setPrefs({ theme: 'dark' });
  expect([await writePrefs(), saving.mock.calls, studio().prefsSaveFailed]).toEqual([false, [], true]);

  const whole = { templateId: 'lent', footerText: '새벽교회', theme: 'dark' };
  expect(await writePrefs()).toBe(true);
  expect(saving).toHaveBeenCalledWith({ pptStudioPrefs: expect.objectContaining(whole) });
  expect(studio()).toMatchObject({ prefs: whole, prefsSaveFailed: false });

  const logo = (data: string) => ({ brand: { ...studio().prefs.brand, logo: data } });
  const savingLogo = vi.spyOn(api, 'savePptLogo').mockResolvedValue({ data: { ok: true } });
  setPrefs(logo('data:image/png;base64,BB'));
  await writePrefs();
  expect(savingLogo).toHaveBeenCalledWith('data:image/png;base64,BB');
  // Decks of earlier releases hold no look of their own, and go on showing the one that all had.
  expect(readDeckSettings(undefined, studio().prefs).brand.logo).toBe(`data:image/png;base64,${btoa('logo')}`);
  expect(JSON.stringify(saving.mock.lastCall)).not.toContain('base64');
});
