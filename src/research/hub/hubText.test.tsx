import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { useResearchHubText } from './hubText';

test.each([
  ['ko', '읽기'],
  ['en', 'Read'],
])('a phrase that further languages look up is itself in %s', (locale, text) => {
  localStorage.setItem('halvenmoor_app_locale', locale);
  const { result } = renderHook(useResearchHubText, { wrapper: I18nProvider });
  expect(result.current.kx('읽기', 'Read')).toBe(text);
});
