import './PanelResizeHandles.css';
import type { KeyboardEvent, PointerEvent } from 'react';
import { classNames } from './classNames';
import type { PanelResizeHandle } from './useResizablePanel';

const HANDLES: readonly PanelResizeHandle[] = ['n', 's', 'e', 'w', 'nw', 'ne', 'sw', 'se'];

interface PanelResizeHandlesProps {
  onResizePointerDown(handle: PanelResizeHandle, event: PointerEvent): void;
  onResizeKeyDown(event: KeyboardEvent): void;
  title: string;
  /** "comfortable" has a larger grip in the lower right corner. */
  variant?: 'default' | 'comfortable';
}

/** Eight invisible handles along the edges of a floating panel; the lower right one also takes the arrow keys. */
export function PanelResizeHandles({
  onResizePointerDown,
  onResizeKeyDown,
  title,
  variant = 'default',
}: PanelResizeHandlesProps) {
  return (
    <div className={classNames('panel-resize-handles', `panel-resize-handles--${variant}`)} data-no-drag="">
      {HANDLES.map((handle) => (
        <div
          key={handle}
          role={handle === 'se' ? 'button' : 'separator'}
          tabIndex={handle === 'se' ? 0 : undefined}
          onKeyDown={handle === 'se' ? onResizeKeyDown : undefined}
          title={title}
          aria-label={title}
          className={classNames(
            'panel-resize-handle',
            `panel-resize-handle--${handle}`,
            variant === 'comfortable' && handle === 'se' && 'panel-resize-handle--grip',
          )}
          onPointerDown={(event) => onResizePointerDown(handle, event)}
        />
      ))}
    </div>
  );
}
