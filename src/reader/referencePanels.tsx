import type { ReferenceMode, ReferenceResources } from './useReferenceResources';

export interface ReferencePanelsProps {
  /** Null while only the passage is shown. Always keep the panels mounted: what was searched stays. */
  mode: ReferenceMode | null;
  /** The passage as the reader shows it. */
  reference: string;
  /** From `useReferenceResources`, which the reader calls: its tabs ask whether anything is chosen. */
  resources: ReferenceResources;
  /** The list that is open to choose from. */
  picker: ReferenceMode | null;
  onPickerChange(picker: ReferenceMode | null): void;
}

/** Commentaries, dictionaries and encyclopedias beside the passage: place it after `.hv-reader` inside `.hv-study`. */
export function ReferencePanels({ mode }: ReferencePanelsProps) {
  return mode && <aside className="hv-side kv-scroll" />;
}
