import './PanelResizeHandles.css';
import type { PointerEvent } from 'react';
import { classNames } from './classNames';
import type { PanelResizeHandle } from './useResizablePanel';

const HANDLES: readonly PanelResizeHandle[] = ['n', 's', 'e', 'w', 'nw', 'ne', 'sw', 'se'];

interface PanelResizeHandlesProps {
  onResizePointerDown(handle: PanelResizeHandle, event: PointerEvent): void;
  title: string;
  /** "comfortable" has a larger grip in the lower right corner. */
  variant?: 'default' | 'comfortable';
}

/** Eight invisible handles along the edges of a floating panel. */
export function PanelResizeHandles({ onResizePointerDown, title, variant = 'default' }: PanelResizeHandlesProps) {
  return (
    <div className={classNames('panel-resize-handles', `panel-resize-handles--${variant}`)} data-no-drag="">
      {HANDLES.map((handle) => (
        <div
          key={handle}
          role="separator"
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
