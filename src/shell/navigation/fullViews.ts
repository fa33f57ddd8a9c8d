import { create } from 'zustand';
import { type StoredValue, storedValue } from '../../platform';

/** Two ways to have nothing but a text on the screen. The phone's back button and Escape leave them. */

interface FontSizes {
  smallest: number;
  largest: number;
}

const RESEARCH_SIZES: FontSizes = { smallest: 14, largest: 30 };
const SERMON_SIZES: FontSizes = { smallest: 14, largest: 28 };

const fitting = (size: number, { smallest, largest }: FontSizes) =>
  Math.min(largest, Math.max(smallest, Math.round(size)));

const storedSize = (key: string, sizes: FontSizes): StoredValue<number | null> =>
  storedValue<number | null>({
    key,
    read: (text) => (text.trim() && Number.isFinite(Number(text)) ? fitting(Number(text), sizes) : undefined),
    fallback: null,
  });

const root = () => document.documentElement;

/** Calls `leave` on an Escape that nothing on the screen has used. */
function leaveOnEscape(leave: () => void): () => void {
  const listener = (event: KeyboardEvent) => {
    if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return;
    if (document.querySelector('[aria-modal="true"]:not([data-research-full-reader]), [role="menu"]')) return;
    event.preventDefault();
    leave();
  };
  window.addEventListener('keydown', listener);
  return () => window.removeEventListener('keydown', listener);
}
const ignoreEscape = () => {};

// ---- the research full reader

const researchSize = storedSize('hv.researchFullFontSize', RESEARCH_SIZES);

export const useResearchFullReader = create<{ open: boolean; tab: string; fontSize: number }>()(() => ({
  open: false,
  tab: 'coreVerses',
  fontSize: researchSize.get() ?? 18,
}));
let stopResearchEscape = ignoreEscape;

export function openResearchFullReader(tab: string): void {
  if (!useResearchFullReader.getState().open) stopResearchEscape = leaveOnEscape(closeResearchFullReader);
  root().dataset.researchFull = 'true';
  useResearchFullReader.setState({ open: true, tab });
}

/** False when it wasn't open. */
export function closeResearchFullReader(): boolean {
  if (!useResearchFullReader.getState().open) return false;
  stopResearchEscape();
  delete root().dataset.researchFull;
  useResearchFullReader.setState({ open: false });
  return true;
}

export const setResearchFullTab = (tab: string): void => useResearchFullReader.setState({ tab });
export function setResearchFullFontSize(size: number): void {
  const fontSize = fitting(size, RESEARCH_SIZES);
  researchSize.set(fontSize);
  useResearchFullReader.setState({ fontSize });
}

// ---- the sermon's focus mode

const sermonSize = storedSize('hv.sermonFocusFontSize', SERMON_SIZES);

export const useSermonFocus = create<{ active: boolean; fontSize: number }>()(() => ({
  active: false,
  fontSize: sermonSize.get() ?? 18,
}));
let stopSermonEscape = ignoreEscape;

const showSermonSize = () =>
  root().style.setProperty('--sermon-focus-font-size', `${useSermonFocus.getState().fontSize}px`);

/** A user who hasn't chosen a size starts with the one in which the manuscript is written. */
export function setSermonFocusActive(active: boolean): void {
  if (active === useSermonFocus.getState().active) return;
  stopSermonEscape();
  stopSermonEscape = active ? leaveOnEscape(exitSermonFocus) : ignoreEscape;
  const manuscript = document.querySelector('.hv-editor .hv-manuscript');
  if (active && manuscript && sermonSize.get() === null) {
    const editorSize = Number.parseFloat(getComputedStyle(manuscript).fontSize);
    useSermonFocus.setState({ fontSize: fitting(editorSize, SERMON_SIZES) });
  }
  useSermonFocus.setState({ active });
  if (active) root().dataset.sermonFocus = 'true';
  else delete root().dataset.sermonFocus;
  showSermonSize();
}

/** False when it wasn't on. */
export function exitSermonFocus(): boolean {
  const { active } = useSermonFocus.getState();
  setSermonFocusActive(false);
  return active;
}

export function setSermonFocusFontSize(size: number): void {
  const fontSize = fitting(size, SERMON_SIZES);
  sermonSize.set(fontSize);
  useSermonFocus.setState({ fontSize });
  showSermonSize();
}
