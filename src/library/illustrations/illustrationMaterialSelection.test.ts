import { beforeEach, expect, test, vi } from 'vitest';
import * as picks from '.';

const item = (position: number) =>
  picks.makeIllustrationSelectionItem({ category: 'story', title: '탕자' }, position, '이야기');

beforeEach(() => sessionStorage.clear());

test('picks of one kind and title are told apart by their place, and each change is announced', () => {
  const heard = vi.fn();
  const stop = picks.subscribeIllustrationSelection(heard);
  for (const position of [0, 1, 0]) picks.toggleIllustrationSelection(item(position));
  expect(picks.getIllustrationSelection()).toEqual([item(1)]);
  stop();
  picks.clearIllustrationSelection();
  expect(heard).toHaveBeenCalledTimes(3);
  expect(picks.isIllustrationSelected(item(1).id)).toBe(false);
});

test('picks under the older key move over; a damaged value is no pick', () => {
  sessionStorage.setItem(picks.ILLUSTRATION_SELECTION_LEGACY_KEY, JSON.stringify([item(2)]));
  expect(picks.isIllustrationSelected('story::탕자::2')).toBe(true);
  expect(sessionStorage.getItem(picks.ILLUSTRATION_SELECTION_LEGACY_KEY)).toBeNull();
  sessionStorage.setItem(picks.ILLUSTRATION_SELECTION_STORAGE_KEY, '{');
  expect(picks.getIllustrationSelection()).toEqual([]);
});
