import { act, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { Dialog } from '../dialogs/Dialog';
import { MenuButton, MenuItem } from './Menu';

function Renaming() {
  const [renaming, setRenaming] = useState(false);
  return (
    <>
      <MenuButton name="더 보기" icon="…">
        <MenuItem onSelect={() => setRenaming(true)}>이름 바꾸기</MenuItem>
      </MenuButton>
      {renaming && (
        <Dialog title="이름 바꾸기" onClose={() => setRenaming(false)}>
          내용
        </Dialog>
      )}
    </>
  );
}

test('the focus returns to the menu, also through the dialog that it opened', () => {
  render(<Renaming />);
  const button = screen.getByRole('button', { name: '더 보기' });
  fireEvent.click(button);
  const item = screen.getByRole('menuitem');
  expect(document.activeElement).toBe(item);
  fireEvent.click(item);
  expect(screen.queryByRole('menu')).toBeNull();
  fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  expect(document.activeElement).toBe(button);
});

test('Tab leaves no open menu behind', () => {
  render(<Renaming />);
  fireEvent.click(screen.getByRole('button', { name: '더 보기' }));
  const goesOn = fireEvent.keyDown(screen.getByRole('menuitem'), { key: 'Tab' });
  expect([goesOn, screen.queryByRole('menu')]).toEqual([true, null]);
});

test('a menu closes when the focus is taken elsewhere, where Escape would not reach it', () => {
  render(
    <>
      <Renaming />
      <textarea />
    </>,
  );
  fireEvent.click(screen.getByRole('button', { name: '더 보기' }));
  act(() => screen.getByRole('textbox').focus());
  expect(screen.queryByRole('menu')).toBeNull();
});

test('Escape closes a menu, not the dialog around it', () => {
  const onClose = vi.fn();
  render(
    <Dialog title="설교" onClose={onClose}>
      <MenuButton name="더 보기" icon="…">
        <MenuItem onSelect={() => {}}>복사</MenuItem>
      </MenuButton>
    </Dialog>,
  );
  fireEvent.click(screen.getByRole('button', { name: '더 보기' }));
  fireEvent.keyDown(screen.getByRole('menuitem'), { key: 'Escape' });
  expect(screen.queryByRole('menu')).toBeNull();
  expect(onClose).not.toHaveBeenCalled();
});
