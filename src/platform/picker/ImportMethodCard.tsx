import './picker.css';
import { Link2, Upload } from 'lucide-react';
import { type DragEvent, type ReactNode, useDeferredValue, useEffect, useState } from 'react';
import { importPickerTexts } from '../../i18n';
import { announce, notify } from '../events';
import { useTexts } from '../language/useI18n';
import { collectDroppedFiles } from './droppedFiles';
import { staysInside } from './ImportTilePicker';

interface ImportMethodCardProps {
  /** With the method's number, such as "방법 2". */
  methodLabel: string;
  title: string;
  subtitle?: string;
  description: string;
  integrationTarget?: string;
  steps?: readonly string[];
  tone?: 'indigo' | 'amber' | 'emerald' | 'rose' | 'violet';
  icon?: ReactNode;
  children?: ReactNode;
  renderBody?(): ReactNode;
  /** Without it, a drop is announced as "kv:import-method-drop". */
  onFilesDropped?(files: File[]): unknown;
  selected?: boolean;
  onSelect?(): void;
  dropLabel?: string;
}

/** One way to import. The whole card takes drops. */
export function ImportMethodCard({
  methodLabel,
  title,
  subtitle,
  description,
  integrationTarget,
  steps,
  tone,
  icon,
  children,
  renderBody,
  onFilesDropped,
  selected = false,
  onSelect,
  dropLabel,
}: ImportMethodCardProps) {
  const t = useTexts(importPickerTexts);
  const [isOver, setIsOver] = useState(false);
  // The card opens first, however heavy its body is.
  const isBodyReady = useDeferredValue(selected);
  useEffect(() => {
    const listeners = new AbortController();
    for (const type of ['dragend', 'drop'])
      window.addEventListener(type, () => setIsOver(false), { capture: true, signal: listeners.signal });
    return () => listeners.abort();
  }, []);

  function onDragOver(event: DragEvent) {
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    setIsOver(true);
  }
  async function onDrop(event: DragEvent) {
    event.preventDefault();
    event.stopPropagation();
    const files = await collectDroppedFiles(event.dataTransfer).catch(() =>
      notify({ type: 'error', message: t.folderUnreadable }),
    );
    if (!files?.length) return;
    if (onFilesDropped) await onFilesDropped(files);
    else announce('kv:import-method-drop', { methodLabel, files });
  }

  return (
    <section
      className="hv-card hv-method"
      aria-label={methodLabel}
      data-tone={tone}
      data-selected={selected || undefined}
      onDragEnter={onDragOver}
      onDragOver={onDragOver}
      onDragLeave={(event) => staysInside(event) || setIsOver(false)}
      onDrop={onDrop}
    >
      <button
        type="button"
        className="hv-method__head"
        aria-expanded={selected}
        data-tooltip={selected ? undefined : description}
        onClick={onSelect}
      >
        <span className="hv-method__label">{methodLabel}</span>
        <b className="hv-line">
          {icon}
          {title}
        </b>
        <span className="hvi-hint">{subtitle}</span>
      </button>
      {selected && (
        <div className="hv-method__body">
          <p className="hvi-hint">{description}</p>
          <div className="hv-method__facts hvi-hint">
            {steps && (
              <ol aria-label={t.workflow}>
                {steps.map((step) => (
                  <li key={step}>{step}</li>
                ))}
              </ol>
            )}
            {integrationTarget && (
              <span className="hv-line">
                <Link2 size={14} aria-hidden /> {integrationTarget}
              </span>
            )}
          </div>
          {isBodyReady ? (renderBody?.() ?? children) : <span className="hvi-spinner" aria-hidden />}
        </div>
      )}
      {isOver && (
        <div className="hv-method__drop">
          <Upload size={22} aria-hidden /> {dropLabel ?? t.dropOnCard}
        </div>
      )}
    </section>
  );
}
