import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fakePage } from '../testing';
import { placeTooltip } from './placeTooltip';
import { Tooltip } from './Tooltip';

const rect = (left: number, top: number, width = 100, height = 30) => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

test.each([
  ['above', rect(400, 300), 'top', { left: 350, top: 248, pos: 'top' }],
  ['below a control at the upper edge', rect(400, 10), 'top', { left: 350, top: 52, pos: 'bottom' }],
  ['beside', rect(400, 300), 'right', { left: 512, top: 295, pos: 'right' }],
  ['inside the window at its left edge', rect(0, 300), 'top', { left: 8, top: 248, pos: 'top' }],
  ['on the largest side when it fits nowhere', rect(0, 0, 900, 580), 'top', { left: 792, top: 270, pos: 'right' }],
] as const)('a bubble stands %s', (_, anchor, preferred, place) => {
  fakePage({ width: 1000, height: 600 });
  expect(placeTooltip(anchor, 200, 40, preferred)).toEqual(place);
});

test.each([
  { text: '본문을 새로 고칩니다', width: 1440, shown: true },
  { text: '\u200B–', width: 1440, shown: false },
  { text: '본문을 새로 고칩니다', width: 390, shown: false },
])('"$text" at $width pixels is shown: $shown', async ({ text, width, shown }) => {
  fakePage({ width });
  render(
    <Tooltip text={text}>
      <button type="button">새로 고침</button>
    </Tooltip>,
  );
  await act(async () => void fireEvent.pointerEnter(screen.getByRole('button')));
  expect(screen.queryByRole('tooltip') !== null).toBe(shown);
});
