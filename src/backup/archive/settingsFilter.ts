// Which keys of the settings store travel, and what is taken out of them on the way.
import { isOwnSetting, isPlainObject } from '../../platform';
import { parsedJson, type SettingValues } from './content';

export const SETTINGS_PREFIXES = ['halvenmoor.', 'olvex_'];
export const EXTRA_SETTINGS_PREFIXES = ['halvenmoor_', 'halvenmoor-', 'kv_', 'hv.'];

export const beginsWithOne = (key: string, prefixes: readonly string[]) => prefixes.some((it) => key.startsWith(it));

export function isSensitiveSettingKey(name: string): boolean {
  const words = name
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^a-z\d]+/);
  const joined = words.join('');
  if (joined === 'tokencount' || joined === 'tokenusage') return false;
  return (
    /((access|refresh|id|session|oauth)token|sessionid)$/.test(joined) ||
    /(api|gemini|openai|access|private|recovery|refresh|session)key|keyring/.test(joined) ||
    words.some((word) => /^((secret|password|credential)s?|auth(orization)?|token)$/.test(word))
  );
}

export function stripSensitiveFields(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(stripSensitiveFields);
  if (!isPlainObject(value)) return value;
  const holdsSettings = (name: string) => /^(settings|(provider)?config)$/i.test(name);
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name]) => !['__proto__', 'constructor', 'prototype'].includes(name) && !isSensitiveSettingKey(name))
      .map(([name, field]) => [
        name,
        typeof field === 'string' && holdsSettings(name) ? sanitizeSettingValue(field) : stripSensitiveFields(field),
      ]),
  );
}

export function sanitizeSettingValue(text: string): string {
  const value = /^\s*[[{]/.test(text) ? parsedJson(text) : undefined;
  return value === undefined ? text : JSON.stringify(stripSensitiveFields(value));
}

/** Of these settings, what may leave or enter a device. Sorted, so that equal content gives equal text. */
export const travellingSettings = (settings: SettingValues, prefixes: readonly string[]): SettingValues =>
  Object.fromEntries(
    Object.keys(settings)
      .filter((key) => beginsWithOne(key, prefixes) && isOwnSetting(key) && !isSensitiveSettingKey(key))
      .sort()
      .map((key) => [key, sanitizeSettingValue(settings[key] ?? '')]),
  );

export const collectBackupSettings = (prefixes = SETTINGS_PREFIXES): SettingValues =>
  travellingSettings(
    Object.fromEntries(Object.keys(localStorage).map((key) => [key, localStorage.getItem(key) ?? ''])),
    prefixes,
  );
