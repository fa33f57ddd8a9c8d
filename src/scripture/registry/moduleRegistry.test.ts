// @vitest-environment node
import { existsSync } from 'node:fs';
import { expect, it } from 'vitest';
import { getModuleRegistry, getRegistryModule, isBibleModuleCode, listRegistryModules } from './moduleRegistry';

it('lists each module once, by language and name, with true figures', () => {
  const { modules, stats } = getModuleRegistry();
  const order = modules.map(({ language, name }) => `${language} ${name}`);
  expect(order).toEqual(order.toSorted());
  expect(new Set(modules.map(({ code }) => code)).size).toBe(modules.length);
  expect(listRegistryModules()).toHaveLength(modules.length);
  expect(stats).toEqual({ total: 10, bibles: 6, languages: 4 });
});

it('finds a module by its exact code', () => {
  expect(getRegistryModule('easton')?.download_url).toBe('resources/dictionaries/easton.json');
  expect([' easton', 'EASTON', 'constructor', ''].map(getRegistryModule)).toEqual(Array(4).fill(undefined));
});

it.runIf(existsSync('public/bible/.built.json'))('offers as shipped only what ships', () => {
  const shipped = listRegistryModules().filter(({ bundled }) => bundled);
  expect(shipped.filter(({ download_url }) => !existsSync(`public/${download_url}`))).toEqual([]);
});

it.each([
  ['krv', true],
  [' import-ab12 ', true],
  ['asv', true],
  ['easton', false],
  ['nobody', false],
  ['', false],
])('knows whether %j names a Bible', (code, expected) => expect(isBibleModuleCode(code)).toBe(expected));
