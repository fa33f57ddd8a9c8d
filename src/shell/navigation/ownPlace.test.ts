import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { showView, useNavigation } from './navigation';
import { useOwnPlace } from './ownPlace';

test('a screen begins at its top and comes back to where it was left', () => {
  showView('dashboard');
  renderHook(() => useOwnPlace(useNavigation((state) => state.activeView)));
  const placeOn = (view: string) => {
    act(() => showView(view));
    return scrollY;
  };
  scrollTo(0, 700);
  expect(placeOn('schedule')).toBe(0);
  scrollTo(0, 50);
  expect(placeOn('dashboard')).toBe(700);
  expect(placeOn('schedule')).toBe(50);
  expect(placeOn('help')).toBe(0);
});
