import { X } from 'lucide-react';
import { useRef } from 'react';
import { studioTexts } from '../../i18n';
import { type GesturePoint, useTexts, verticalSwipeDirection } from '../../platform';
import { IconTool } from '../controls';
import type { SheetMode } from '../session/studioState';
import { pointOf } from './touch';

export function SheetHead({ mode, onMode }: { mode: SheetMode; onMode(mode: SheetMode): void }) {
  const w = useTexts(studioTexts);
  const pressed = useRef<GesturePoint>(null);
  return (
    <div className="hv-pw-sheet-head">
      <button
        type="button"
        aria-label={w.sheetGrab}
        aria-expanded={mode === 'full'}
        onPointerDown={(event) => {
          pressed.current = pointOf(event);
          event.currentTarget.setPointerCapture(event.pointerId);
        }}
        onPointerUp={(event) => {
          const direction = pressed.current && verticalSwipeDirection(pressed.current, pointOf(event));
          if (direction) onMode(direction === 'up' ? 'full' : mode === 'full' ? 'half' : 'closed');
        }}
        onClick={({ detail }) => detail === 0 && onMode(mode === 'full' ? 'half' : 'full')}
      />
      <IconTool icon={X} label={w.sheetClose} onClick={() => onMode('closed')} />
    </div>
  );
}
