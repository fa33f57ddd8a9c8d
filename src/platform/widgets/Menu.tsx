import './Menu.css';
import { ChevronDown, Ellipsis, Info } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { Button, type ButtonProps } from './Button';
import { classNames } from './classNames';
import { moveWithArrows } from './listKeys';

/** What opens below a button, until a press elsewhere or Escape. */
function usePopup() {
  const [open, setOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  const id = useId();
  useEffect(() => {
    if (!open) return;
    box.current?.querySelector<HTMLElement>('[role="menuitem"]:not(:disabled), [role="dialog"]')?.focus();
    const listeners = new AbortController();
    const closeOutside = ({ target }: Event) =>
      target instanceof Node && !box.current?.contains(target) && setOpen(false);
    // The focus may also be taken away, and the keys with it.
    for (const type of ['pointerdown', 'focusin']) document.addEventListener(type, closeOutside, listeners);
    return () => listeners.abort();
  }, [open]);
  const focusButton = () => box.current?.querySelector('button')?.focus();
  const leaveWith = (keys: readonly string[], event: KeyboardEvent) => {
    if (!keys.includes(event.key)) return;
    // Escape is used up: a dialog around the menu stays open. Tab goes on from the button.
    if (event.key === 'Escape') event.preventDefault();
    setOpen(false);
    focusButton();
  };
  const button = {
    'aria-expanded': open,
    'aria-controls': id,
    // A double click opens it too.
    onClick: ({ detail }: MouseEvent) => setOpen(!open || detail > 1),
  };
  return { open, box, id, button, focusButton, leaveWith, close: () => setOpen(false) };
}

interface MenuButtonProps extends Pick<ButtonProps, 'size' | 'disabled' | 'className'> {
  name: string;
  /** Three dots, unless the name is shown. */
  icon?: ReactNode;
  showName?: boolean;
  /** `MenuItem`s, with an `hr` between groups. */
  children: ReactNode;
}

/** A button that opens a short list of actions. */
export function MenuButton({ name, icon, showName, size, disabled, className, children }: MenuButtonProps) {
  const popup = usePopup();
  return (
    <div ref={popup.box} className={classNames('hv-menu', className)}>
      <Button
        variant="ghost"
        {...{ size, disabled }}
        {...(!showName && { icon: true, 'aria-label': name, title: name })}
        aria-haspopup="menu"
        {...popup.button}
      >
        {icon ?? (!showName && <Ellipsis size={16} aria-hidden />)}
        {showName && name}
        {showName && <ChevronDown size={13} aria-hidden />}
      </Button>
      {popup.open && (
        <div
          className="hv-menu__list"
          role="menu"
          tabIndex={-1}
          id={popup.id}
          onKeyDown={(event) => {
            moveWithArrows(event);
            popup.leaveWith(['Escape', 'Tab'], event);
          }}
          // Before the chosen action: a dialog that it opens gives the focus back to the button.
          onClickCapture={popup.focusButton}
          // After it: an item that is gone by then hears no click.
          onClick={popup.close}
        >
          {children}
        </div>
      )}
    </div>
  );
}

interface MenuItemProps {
  onSelect(): void;
  icon?: ReactNode;
  /** It deletes something. */
  risk?: boolean;
  disabled?: boolean;
  children: ReactNode;
}

export const MenuItem = ({ onSelect, icon, risk, disabled, children }: MenuItemProps) => (
  <button
    type="button"
    role="menuitem"
    className={classNames('hv-menu__item', risk && 'hv-risk')}
    disabled={disabled}
    onClick={onSelect}
  >
    {icon}
    {children}
  </button>
);

interface PanelButtonProps {
  name: string;
  /** What the button shows, and how. */
  button: Pick<ButtonProps, 'size' | 'icon' | 'aria-label' | 'title' | 'children'>;
  className?: string;
  panelClassName?: string;
  children: ReactNode;
}

/** A button that opens a small panel, for what isn't a list of actions. */
export function PanelButton({ name, button, className, panelClassName, children }: PanelButtonProps) {
  const popup = usePopup();
  return (
    <div ref={popup.box} className={classNames('hv-menu', className)}>
      <Button variant="ghost" aria-haspopup="dialog" {...button} {...popup.button} />
      {popup.open && (
        <div
          className={classNames('hv-menu__list', panelClassName)}
          role="dialog"
          aria-label={name}
          tabIndex={-1}
          id={popup.id}
          onKeyDown={(event) => popup.leaveWith(['Escape'], event)}
        >
          {children}
        </div>
      )}
    </div>
  );
}

/** The one ⓘ of a screen, behind which its longer help waits. */
export function InfoButton({ name, ...rest }: Pick<PanelButtonProps, 'name' | 'className' | 'children'>) {
  const face = (
    <>
      <Info size={16} aria-hidden />
      <span className="hv-info__name">{name}</span>
    </>
  );
  return <PanelButton name={name} button={{ size: 'sm', children: face }} panelClassName="hv-about" {...rest} />;
}
