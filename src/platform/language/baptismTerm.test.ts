import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../events';
import { applyBaptismTerm, baptismSearchVariants, getBaptismView, setBaptismView } from './baptismTerm';

test.each([
  ['{"baptismTerm":"침례"}', 'paedo', 'credo'],
  ['{"baptismTerm":"세례"}', 'credo', 'paedo'],
  ['{}', 'credo', 'credo'],
  [null, 'other', 'paedo'],
  ['not JSON', 'credo', 'paedo'],
])('settings %s and the older key %s mean %s', (settings, older, view) => {
  if (settings) localStorage.setItem('halvenmoor.app_settings.v1', settings);
  localStorage.setItem('olvex_baptism_view', older);
  expect(getBaptismView()).toBe(view);
});

test('a new view is stored and announced', () => {
  const heard = vi.fn();
  const stop = onAppEvent('baptism-view-changed', (view) => heard(view));
  setBaptismView('credo');
  stop();
  expect(heard).toHaveBeenCalledWith('credo');
  expect(getBaptismView()).toBe('credo');
});

test.each([
  ['세례(침례)를 받았다', '침례를 받았다', '세례를 받았다'],
  ['침례 ( 세례 )', '침례', '세례'],
  ['세 례와 洗禮', '침례와 침례', '세 례와 洗禮'],
  ['침례 요한', '침례 요한', '침례 요한'],
  ['', '', ''],
])('rewrites "%s"', (text, credo, paedo) => {
  expect(applyBaptismTerm(text, 'credo')).toBe(credo);
  expect(applyBaptismTerm(text, 'paedo')).toBe(paedo);
});

test('a search with the chosen word also finds the other', () => {
  expect(baptismSearchVariants(' 침례 요한 ', 'credo')).toEqual(['침례 요한', '세례 요한']);
  expect(baptismSearchVariants('침례 요한', 'paedo')).toEqual(['침례 요한']);
  expect(baptismSearchVariants(' ', 'paedo')).toEqual([]);
});
