import { act, fireEvent, render, screen } from '@testing-library/react';
import { ArrowDown } from 'lucide-react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { ActionMenu } from './Popover';

function Slides() {
  const [names, setNames] = useState(['첫째', '둘째']);
  const [isOpen, setIsOpen] = useState(false);
  const items = [{ label: '뒤로 옮기기', icon: ArrowDown, run: () => setNames(['둘째', '첫째']) }];
  return (
    <ol>
      {names.map((name) => (
        <li key={name}>
          <button type="button" onClick={() => setIsOpen(true)}>
            {name}
          </button>
          {isOpen && name === '첫째' && (
            <ActionMenu label="메뉴" at={{ x: 0, y: 0 }} items={items} onClose={() => setIsOpen(false)} />
          )}
        </li>
      ))}
    </ol>
  );
}

test('the focus stays with a slide that its menu moves', async () => {
  render(<Slides />);
  const button = screen.getByRole('button', { name: '첫째' });
  button.focus();
  fireEvent.click(button);
  await act(async () => fireEvent.click(screen.getByRole('menuitem')));
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual(['둘째', '첫째']);
  expect(document.activeElement).toBe(button);
});
