import { expect, test } from 'vitest';
import { deviceMirrorOf, isIntervalTooShort, readSettingsFields, settingsRecordOf } from './settingsFields';

test('exactly the fields of this build are sent, and none that was read is lost or invented', () => {
  const values = readSettingsFields({ aiProvider: 'ollama', baptismTerm: '침례', appLocale: 'en' }, true);
  const record = settingsRecordOf(values);
  expect(Object.keys(record)).toEqual([
    'theme',
    'logicEngine',
    'visualEngine',
    'baptismTerm',
    'providerConfigs',
    'appLocale',
    'autoBackupIntervalMinutes',
    'autoTrashPurgeEnabled',
  ]);
  expect(record).toMatchObject({
    baptismTerm: '침례',
    appLocale: 'en',
    providerConfigs: {
      ollama: { baseUrl: 'http://127.0.0.1:11434', chatModel: 'qwen3:8b', embedModel: 'bge-m3' },
      openai: { baseUrl: '', chatModel: 'gpt-4o', embedModel: 'text-embedding-3-small' },
    },
  });
  expect(deviceMirrorOf(values)).toMatchObject({ aiProvider: 'gemini' });
  expect(deviceMirrorOf(readSettingsFields({ aiProvider: 'openai' }, false)).aiProvider).toBe('openai');
});

test.each([
  [0, 0, false],
  [30, 30, false],
  [90, 90, false],
  [2.5, 2, false],
  [0.5, 0, true],
])('a backup every %s minutes is written as %s', (stored, written, isTooShort) => {
  const values = readSettingsFields({ autoBackupIntervalMinutes: stored }, false);
  expect(settingsRecordOf(values).autoBackupIntervalMinutes).toBe(written);
  expect(isIntervalTooShort(values.autoBackupIntervalMinutes)).toBe(isTooShort);
});
