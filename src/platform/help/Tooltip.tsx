import './Tooltip.css';
import { type ReactElement, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { isMobileApp } from '../runtime/deviceLayout';
import { classNames } from '../widgets/classNames';
import { placeTooltip, type TooltipSide } from './placeTooltip';

/** Symbols alone explain nothing. */
function cleanTooltipText(text: string): string {
  const visible = text.replace(/[\u200B-\u200D\u2060\uFEFF]/g, '').trim();
  return /[\p{L}\p{N}]/u.test(visible) ? visible : '';
}

interface TooltipProps {
  text: string;
  /** The side to stand on when there is room. */
  position?: TooltipSide;
  /** The one control that it explains. */
  children: ReactElement;
}

/** A short text beside a control while the pointer rests on it or the keyboard has reached it. */
export function Tooltip({ text, position = 'top', children }: TooltipProps) {
  const anchor = useRef<HTMLSpanElement>(null);
  const [state, setState] = useState<'hidden' | 'shown' | 'leaving'>('hidden');
  const shownText = cleanTooltipText(text);
  const show = () => setState(isMobileApp() ? 'hidden' : 'shown');
  const hide = () => setState((before) => (before === 'shown' ? 'leaving' : before));
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only watches the control inside
    <span
      ref={anchor}
      data-tooltip-wrap="true"
      onPointerEnter={show}
      onPointerLeave={hide}
      onFocus={(event) => event.target.matches(':focus-visible') && show()}
      onBlur={hide}
      onKeyDown={(event) => event.key === 'Escape' && hide()}
    >
      {children}
      {shownText && state !== 'hidden' && (
        <TooltipBubble
          key={shownText}
          text={shownText}
          anchor={anchor}
          position={position}
          leaving={state === 'leaving'}
          onGone={() => setState('hidden')}
        />
      )}
    </span>
  );
}

interface TooltipBubbleProps {
  text: string;
  anchor: RefObject<HTMLElement | null>;
  position: TooltipSide;
  leaving: boolean;
  onGone(): void;
}

function TooltipBubble({ text, anchor, position, leaving, onGone }: TooltipBubbleProps) {
  const bubble = useRef<HTMLDivElement>(null);
  const [{ pos, ...place }, setPlace] = useState({ top: 0, left: 0, pos: position });

  useLayoutEffect(() => {
    const update = () => {
      if (!anchor.current || !bubble.current) return;
      const { offsetWidth, offsetHeight } = bubble.current;
      setPlace(placeTooltip(anchor.current.getBoundingClientRect(), offsetWidth, offsetHeight, position));
    };
    update();
    const listening = new AbortController();
    for (const event of ['scroll', 'resize']) {
      window.addEventListener(event, update, { capture: true, signal: listening.signal });
    }
    return () => listening.abort();
  }, [anchor, position]);

  return createPortal(
    <div
      ref={bubble}
      role="tooltip"
      className={classNames('tooltip-base', leaving && 'is-leaving')}
      style={place}
      onAnimationEnd={() => leaving && onGone()}
    >
      {text}
      <span className={`tooltip-arrow-${pos}`} />
    </div>,
    document.body,
  );
}
