import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useModalLayer } from '../../platform';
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

test('who comes to a screen by a dialog goes on there, not at what had the focus before', async () => {
  document.body.innerHTML = '<button>메뉴</button><div class="app-tab-panel"></div>';
  document.querySelector('button')?.focus();
  showView('dashboard');
  renderHook(() => useOwnPlace(useNavigation((state) => state.activeView)));
  const dialog = renderHook(() => useModalLayer(() => {}));
  document.querySelector('button')?.blur();
  act(() => showView('schedule'));
  dialog.unmount();
  await vi.waitFor(() => expect(document.activeElement?.className).toBe('app-tab-panel'));
});
