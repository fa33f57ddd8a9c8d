import { type ComponentProps, type KeyboardEvent, useLayoutEffect, useRef } from 'react';

/** Without those of an open popover. */
const controlsOf = (bar: Element) =>
  [...bar.querySelectorAll<HTMLElement>('button:not(:disabled), select:not(:disabled)')].filter(
    (control) => !control.closest('[popover]'),
  );

function moveThrough(event: KeyboardEvent): void {
  const controls = controlsOf(event.currentTarget);
  const at = controls.indexOf(event.target as HTMLElement);
  const to = { ArrowRight: (at + 1) % controls.length, ArrowLeft: at - 1, Home: 0, End: -1 }[event.key];
  if (at < 0 || to === undefined || event.altKey) return;
  event.preventDefault();
  controls.at(to)?.focus();
}

/** One stop for Tab, through which the arrows lead. A text field needs the arrows itself, and is a stop of its own. */
export function Toolbar(props: ComponentProps<'div'>) {
  const bar = useRef<HTMLDivElement>(null);
  const stop = useRef<Element>(undefined);
  function keepOneStop(toolbar: HTMLElement, focused?: Element) {
    const controls = controlsOf(toolbar);
    stop.current = [focused, stop.current].find((each) => controls.some((control) => control === each)) ?? controls[0];
    for (const control of controls) control.tabIndex = control === stop.current ? 0 : -1;
  }
  // Any change can bring controls, or disable the one that was the stop.
  useLayoutEffect(() => keepOneStop(bar.current!));
  return (
    <div
      ref={bar}
      role="toolbar"
      onKeyDown={moveThrough}
      // A control may have the focus from its first moment, before the bar is known.
      onFocus={({ currentTarget, target }) => keepOneStop(currentTarget, target)}
      {...props}
    />
  );
}
