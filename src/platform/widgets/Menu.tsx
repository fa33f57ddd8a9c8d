import './Menu.css';
import { type KeyboardEvent, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { Button, type ButtonProps } from './Button';
import { moveWithArrows } from './listKeys';

interface MenuButtonProps extends Pick<ButtonProps, 'size' | 'disabled'> {
  name: string;
  icon: ReactNode;
  /** `MenuItem`s. */
  children: ReactNode;
}

/** A button that opens a short list of actions. */
export function MenuButton({ name, icon, size, disabled, children }: MenuButtonProps) {
  const [open, setOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const menuId = useId();
  useEffect(() => {
    if (!open) return;
    list.current?.querySelector<HTMLElement>('[role="menuitem"]')?.focus();
    const listeners = new AbortController();
    const closeOutside = ({ target }: Event) =>
      target instanceof Node && !box.current?.contains(target) && setOpen(false);
    document.addEventListener('pointerdown', closeOutside, listeners);
    return () => listeners.abort();
  }, [open]);
  const focusButton = () => box.current?.querySelector('button')?.focus();
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    moveWithArrows(event);
    if (event.key !== 'Escape' && event.key !== 'Tab') return;
    // Escape is used up: a dialog around the menu stays open. Tab goes on from the button.
    if (event.key === 'Escape') event.preventDefault();
    setOpen(false);
    focusButton();
  };
  return (
    <div ref={box} className="hv-menu">
      <Button
        variant="ghost"
        icon
        {...{ size, disabled }}
        aria-label={name}
        title={name}
        aria-haspopup="menu"
        aria-expanded={open}
        aria-controls={menuId}
        onClick={() => setOpen(!open)}
      >
        {icon}
      </Button>
      {open && (
        <div
          ref={list}
          className="hv-menu__list"
          role="menu"
          tabIndex={-1}
          id={menuId}
          onKeyDown={onKeyDown}
          // Before the chosen action: a dialog that it opens gives the focus back to the button.
          onClickCapture={focusButton}
          // After it: an item that is gone by then hears no click.
          onClick={() => setOpen(false)}
        >
          {children}
        </div>
      )}
    </div>
  );
}

export const MenuItem = ({ onSelect, children }: { onSelect(): void; children: ReactNode }) => (
  <button type="button" role="menuitem" className="hv-menu__item" onClick={onSelect}>
    {children}
  </button>
);
