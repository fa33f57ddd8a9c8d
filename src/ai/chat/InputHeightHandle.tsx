import { type KeyboardEvent, type PointerEvent, type RefObject, useRef } from 'react';
import { aiChatTexts } from '../../i18n';
import { storedValue, useTexts } from '../../platform';

const MIN_INPUT_HEIGHT = 44;
const KEY_STEPS: Readonly<Record<string, number>> = { ArrowUp: 24, ArrowDown: -24 };

export const storedInputHeight = (key: string) =>
  storedValue<number | null>({
    key,
    read: (text) => (Number.isFinite(Number(text)) && Number(text) >= MIN_INPUT_HEIGHT ? Number(text) : undefined),
    fallback: null,
  });

interface HandleProps {
  field: RefObject<HTMLElement | null>;
  height: number | null;
  storageKey: string;
  onChange(height: number): void;
}

/** Makes the question box higher or lower. */
export function InputHeightHandle({ field, height, storageKey, onChange }: HandleProps) {
  const t = useTexts(aiChatTexts);
  /** Where the box's lower edge would be if the pointer stood on its upper one. */
  const base = useRef<number | null>(null);
  const shownHeight = () => field.current?.offsetHeight ?? MIN_INPUT_HEIGHT;
  const store = () => height !== null && storedInputHeight(storageKey).set(height);

  function resize(wanted: number) {
    const room = field.current?.closest('.hv-chat')?.clientHeight || window.innerHeight;
    onChange(Math.round(Math.max(MIN_INPUT_HEIGHT, Math.min(wanted, room * 0.7))));
  }
  function grab({ currentTarget, pointerId, clientY }: PointerEvent) {
    currentTarget.setPointerCapture(pointerId);
    base.current = clientY + shownHeight();
  }
  function release() {
    base.current = null;
    store();
  }
  function step(event: KeyboardEvent) {
    const by = KEY_STEPS[event.key];
    if (!by) return;
    event.preventDefault();
    resize(shownHeight() + by);
  }

  return (
    <hr
      className="hv-chat__handle"
      tabIndex={0}
      aria-label={t.resize}
      aria-valuenow={height ?? MIN_INPUT_HEIGHT}
      title={t.resizeHint}
      onPointerDown={grab}
      onPointerMove={({ clientY }) => base.current !== null && resize(base.current - clientY)}
      onLostPointerCapture={release}
      onKeyDown={step}
      onKeyUp={store}
    />
  );
}
