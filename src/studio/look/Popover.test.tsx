/*
 * Checks where the keyboard focus ends up after a popover menu has run an action. A small list of
 * slides offers two actions in its menu, one that reorders the list and one that opens a dialog,
 * and the test runs both from the same button.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { ArrowDown, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { Dialog } from '../../platform/ui';
import { PopoverMenu } from './Popover';

function Slides() {
  const [names, setNames] = useState(['첫째', '둘째']);
  const [isOpen, setIsOpen] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  // The first action swaps the keyed items, so React moves existing elements in the page instead
  // of creating new ones.
  const items = [
    { label: '뒤로 옮기기', icon: ArrowDown, run: () => setNames(['둘째', '첫째']) },
    { label: '삭제', icon: Trash2, run: () => setIsAsking(true) },
  ];
  return (
    <ol>
      {isAsking && (
        <Dialog title="삭제할까요?" onClose={() => setIsAsking(false)}>
          내용
        </Dialog>
      )}
      {names.map((name) => (
        <li key={name}>
          <button type="button" onClick={() => setIsOpen(true)}>
            {name}
          </button>
          {isOpen && name === '첫째' && (
            <PopoverMenu label="메뉴" at={{ x: 0, y: 0 }} items={items} onClose={() => setIsOpen(false)} />
          )}
        </li>
      ))}
    </ol>
  );
}

test('the focus stays with a slide that its menu moves, and returns to it from a question', async () => {
  render(<Slides />);
  const button = screen.getByRole('button', { name: '첫째' });
  async function choose(name: string) {
    // A simulated click does not move the focus, and the menu takes the element focused at its
    // first render as its opener.
    button.focus();
    fireEvent.click(button);
    // The awaited act also lets the microtask run in which the popover restores a lost focus.
    await act(async () => fireEvent.click(screen.getByRole('menuitem', { name })));
  }
  await choose('뒤로 옮기기');
  // Proves that the move took place, so that the focus check below means something.
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual(['둘째', '첫째']);
  expect(document.activeElement).toBe(button);
  await choose('삭제');
  fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  expect(document.activeElement).toBe(button);
});
