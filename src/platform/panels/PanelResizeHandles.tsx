import './PanelResizeHandles.css';
import type { KeyboardEvent, PointerEvent } from 'react';
import { classNames } from '../widgets/classNames';
import type { PanelResizeHandle } from './useResizablePanel';

const EDGES: readonly PanelResizeHandle[] = ['n', 's', 'e', 'w', 'nw', 'ne', 'sw'];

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
  const handleProps = (handle: PanelResizeHandle) => ({
    title,
    className: `panel-resize-handle panel-resize-handle--${handle}`,
    onPointerDown: (event: PointerEvent) => onResizePointerDown(handle, event),
  });
  return (
    <div className={classNames('panel-resize-handles', `panel-resize-handles--${variant}`)} data-no-drag="">
      {EDGES.map((handle) => (
        <div key={handle} role="separator" aria-label={title} {...handleProps(handle)} />
      ))}
      <button type="button" aria-label={title} onKeyDown={onResizeKeyDown} {...handleProps('se')} />
    </div>
  );
}
