import { expect, onTestFinished, test, vi } from 'vitest';
import { fakePage } from '../../platform/testing';
import { keepRoomForText } from './room';

test('tells a keyboard over the page from a window that is low', async () => {
  const touch = vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(5);
  onTestFinished(() => touch.mockRestore());
  onTestFinished(keepRoomForText());
  const field = document.body.appendChild(document.createElement('textarea'));
  onTestFinished(() => field.remove());
  const marks = (width: number, height: number) => {
    fakePage({ width, height });
    return [...document.documentElement.classList].filter((name) => name.startsWith('is-')).toSorted();
  };
  expect(marks(390, 844)).toEqual([]);
  field.focus();
  expect(marks(390, 780)).toEqual([]);
  expect(marks(390, 500)).toEqual(['is-keyboard-open']);
  // Turned with the keyboard open, closed, and turned back.
  expect(marks(844, 190)).toEqual(['is-keyboard-open', 'is-low']);
  expect(marks(844, 390)).toEqual(['is-low']);
  // Not turned, but another window.
  expect(marks(844, 190)).toEqual(['is-keyboard-open', 'is-low']);
  expect(marks(640, 360)).toEqual(['is-low']);
  expect(marks(390, 844)).toEqual([]);
  expect(marks(390, 500)).toEqual(['is-keyboard-open']);
  field.blur();
  // Not before the tap that did it has ended.
  expect(document.documentElement.className).toContain('is-keyboard-open');
  await expect.poll(() => document.documentElement.className).not.toContain('is-keyboard-open');
  expect(marks(390, 500)).toEqual([]);
  expect(marks(390, 844)).toEqual([]);
});

test('the line that was read comes back after a turn, but not while a browser hides its bars from who scrolls on', async () => {
  const touch = vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(5);
  onTestFinished(() => touch.mockRestore());
  fakePage({ width: 320, height: 480 });
  onTestFinished(keepRoomForText());
  const panel = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => panel.remove());
  panel.className = 'app-tab-panel';
  const line = panel.appendChild(document.createElement('p'));
  vi.stubGlobal('scrollTo', () => {});
  document.elementFromPoint = () => line;
  onTestFinished(() => void Reflect.deleteProperty(document, 'elementFromPoint'));
  document.dispatchEvent(new Event('scrollend'));
  line.getBoundingClientRect = () => new DOMRect(0, -900, 300, 20);
  const comesBack = vi.spyOn(line, 'scrollIntoView');
  for (const [width, height, times] of [
    [320, 540, 0],
    [320, 480, 0],
    [540, 320, 0],
    [320, 540, 1],
  ] as const) {
    fakePage({ width, height });
    await new Promise(requestAnimationFrame);
    expect(comesBack).toHaveBeenCalledTimes(times);
  }
});
