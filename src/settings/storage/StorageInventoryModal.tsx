/*
 * Opens a window that loads an inventory of the stored data and hands it to StorageReport. The
 * outer component keeps the last report, the window in the middle loads and tracks errors, and the
 * frame handles moving, resizing and the buttons. Each opening mounts the window anew and so
 * triggers a load.
 */
import './StorageInventoryModal.css';
import { Database, RefreshCw, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { api } from '../../api';
import { dbInfoTexts } from '../../i18n';
import type { StorageInventory } from '../../planner';
import {
  errorMessage,
  getCommonTexts,
  isMobileApp,
  useDraggablePanel,
  useResizablePanel,
  useTexts,
} from '../../platform';
import { Button, FailureNote, ModalFrame, PanelResizeHandles } from '../../platform/ui';
import { StorageReport } from './StorageReport';

interface StorageInventoryModalProps {
  isOpen: boolean;
  onClose(): void;
}

/** Shows where the user's data lies, and how much there is. It changes nothing. */
export function StorageInventoryModal({ isOpen, onClose }: StorageInventoryModalProps) {
  // Held out here because the window is unmounted on closing. When it opens again, the earlier
  // report is visible while the new one loads.
  const [report, setReport] = useState<StorageInventory | null>(null);
  return isOpen && <StorageWindow {...{ report, setReport, onClose }} />;
}

interface StorageWindowProps {
  report: StorageInventory | null;
  setReport(report: StorageInventory): void;
  onClose(): void;
}

function StorageWindow({ report, setReport, onClose }: StorageWindowProps) {
  const t = useTexts(dbInfoTexts);
  // Starts as loading, since the effect below begins a load right after the first render.
  const [state, setState] = useState<{ isLoading: boolean; error?: string }>({ isLoading: true });
  // Number of the latest load. A load whose own number no longer matches has been overtaken and
  // may not write its result.
  const newest = useRef(0);
  async function load() {
    const run = ++newest.current;
    setState({ isLoading: true });
    // Failure is turned into a value here, so the await does not throw and both outcomes pass the
    // same check for an overtaken run.
    const result = await api.getStorageInventory().then(
      ({ data }) => ({ data: data as StorageInventory }),
      (error: unknown) => ({ error: errorMessage(error) || t.error }),
    );
    if (run !== newest.current) return;
    // A failed load leaves the earlier report standing, and the error is shown above it.
    if ('data' in result) setReport(result.data);
    setState({ isLoading: false, error: 'error' in result ? result.error : undefined });
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time the window opens
  useEffect(() => {
    void load();
    // Raising the number on closing makes a load still under way count as overtaken. Without it,
    // an answer arriving late would still replace the report kept by the outer component.
    return () => {
      newest.current++;
    };
  }, []);

  // The words before an error depend on whether there is a report: t.stale if an old one is still
  // shown, t.error if there is none. The large loading line appears only without a report; later
  // loads show just the spinner in the refresh button.
  return (
    <StorageFrame isLoading={state.isLoading} onRefresh={load} onClose={onClose}>
      {state.error && <FailureNote message={`${report ? t.stale : t.error} ${state.error}`} onRetry={load} />}
      {!report && state.isLoading && (
        <p className="hvi-empty" role="status">
          <span className="hvi-spinner" />
          {t.loading}
        </p>
      )}
      {report && <StorageReport report={report} />}
    </StorageFrame>
  );
}

interface StorageFrameProps {
  isLoading: boolean;
  onRefresh(): void;
  onClose(): void;
  children: ReactNode;
}

/**
 * In the mobile app the window is fixed: it gets no position or size, no drag handlers, no tab
 * stop and no resize handles. The hooks run all the same, because their order may not change
 * between renders.
 */
function StorageFrame({ isLoading, onRefresh, onClose, children }: StorageFrameProps) {
  const t = useTexts(dbInfoTexts);
  const isFixed = isMobileApp();
  const head = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLElement | null>(null);
  useEffect(() => {
    // The drag hook needs the dialog element, which ModalFrame renders, so it is found from the
    // head after mounting.
    panel.current = head.current?.closest<HTMLElement>('[role=dialog]') ?? null;
  }, []);
  const { size, panelSizeStyle, onResizePointerDown, onResizeKeyDown } = useResizablePanel({
    storageKey: 'db_info_modal_size',
    defaultWidth: 1024,
    defaultHeight: 720,
    minWidth: 520,
    minHeight: 360,
    // Leaves 16 pixels, which matches the least margin of 8 at the top and at the bottom.
    maxHeight: () => innerHeight - 16,
  });
  // Centred at first: in a viewport of 1440 by 900 a panel of 1024 by 720 starts at 208 and 90. In
  // one only 800 wide the sum gives -112, and the floor of 8 keeps the left edge within reach.
  const { panelStyle, onDragHandleMouseDown, onDragHandleKeyDown } = useDraggablePanel(
    panel,
    'db_info_modal_position',
    () => ({ x: Math.max(8, (innerWidth - size.width) / 2), y: Math.max(8, (innerHeight - size.height) / 2) }),
    { panelSize: size },
  );
  return (
    <ModalFrame
      onClose={onClose}
      className="hvi-dialog hv-storage"
      aria-label={t.title}
      style={isFixed ? undefined : { ...panelStyle, ...panelSizeStyle }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a handle for the pointer and the arrow keys */}
      <div
        ref={head}
        className="hvi-dialog__head"
        tabIndex={isFixed ? undefined : 0}
        onPointerDown={isFixed ? undefined : onDragHandleMouseDown}
        onKeyDown={isFixed ? undefined : onDragHandleKeyDown}
      >
        <Database size={18} aria-hidden />
        <h2 className="hvi-dialog__title" title={t.subtitle}>
          {t.title}
        </h2>
        <Button variant="ghost" size="sm" icon aria-label={t.refresh} disabled={isLoading} onClick={onRefresh}>
          {isLoading ? <span className="hvi-spinner" /> : <RefreshCw size={16} aria-hidden />}
        </Button>
        <Button variant="ghost" size="sm" icon aria-label={getCommonTexts().close} onClick={onClose}>
          <X size={18} aria-hidden />
        </Button>
      </div>
      <div className="hvi-dialog__body hv-storage__body kv-scroll">{children}</div>
      {!isFixed && <PanelResizeHandles {...{ onResizePointerDown, onResizeKeyDown }} title={t.title} />}
    </ModalFrame>
  );
}
