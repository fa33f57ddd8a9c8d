import { expect, test } from 'vitest';
import '../../features';
import { findScreenFeature } from '../features';
import { primaryScreens, SCREEN_REGISTRY } from './screenRegistry';

test('each screen has a place of its own in every menu, and those of the main menu can be shown', () => {
  const screens = SCREEN_REGISTRY.all();
  const places = screens.flatMap(({ order, rail, quiet, phone }) => [
    `order ${order}`,
    typeof rail === 'number' ? `rail ${rail}` : [],
    quiet ? `quiet ${quiet.at}` : [],
    phone ? `${phone.page} ${phone.at}` : [],
  ]);
  expect(places.flat().filter((place, index, all) => all.indexOf(place) !== index)).toEqual([]);
  expect(primaryScreens().map(({ id }) => id)).toEqual(
    'dashboard sermon bible sermon-db dictionary library bible-import ppt schedule'.split(' '),
  );
  for (const { id } of primaryScreens()) if (id !== 'sermon-db') expect(findScreenFeature(id)).toBeTruthy();
});
