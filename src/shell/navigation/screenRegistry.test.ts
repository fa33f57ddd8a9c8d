import { expect, test } from 'vitest';
import { SCREEN_REGISTRY, screenDescription } from './screenRegistry';

test.each(['ko', 'en'])('every screen of the menus tells in %s what it is for', (locale) => {
  expect(SCREEN_REGISTRY.filter(({ id }) => !screenDescription(id, locale))).toEqual([]);
});
