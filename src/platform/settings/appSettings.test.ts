import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../events';
import { getImageModel, getTextModel, readAppSettings, saveAppSettings, setTextModel } from './appSettings';

test('changes single fields of the settings and survives a damaged record', () => {
  saveAppSettings({ theme: 'dark', appLocale: 'ko' });
  saveAppSettings({ appLocale: 'en' });
  expect(readAppSettings()).toEqual({ theme: 'dark', appLocale: 'en' });
  for (const damaged of ['{"theme"', '[1]', 'null']) {
    localStorage.setItem('halvenmoor.app_settings.v1', damaged);
    expect(readAppSettings()).toBeNull();
  }
});

test('keeps the chosen text model on this device and in the settings', () => {
  expect([getTextModel(), getImageModel()]).toEqual(['gemini-3.7-flash', 'gemini-3.1-flash-image']);
  saveAppSettings({ logicEngine: 'models/gemini-x' });
  expect(getTextModel()).toBe('gemini-x');

  const heard = vi.fn();
  const stop = onAppEvent('halvenmoor-engine-changed', (engines) => heard(engines));
  setTextModel(' models/abc ');
  expect(getTextModel()).toBe('abc');
  expect(heard).toHaveBeenCalledExactlyOnceWith({ logicEngine: 'abc', visualEngine: '' });

  // Forgetting the device's choice leaves the settings as they are.
  saveAppSettings({ logicEngine: 'from-settings' });
  setTextModel('');
  expect(getTextModel()).toBe('from-settings');
  expect(heard).toHaveBeenCalledOnce();
  stop();
});
