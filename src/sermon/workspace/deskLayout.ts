import { create } from 'zustand';
import { isModernUi, isPlainObject, jsonReader, storedValue } from '../../platform';
import type { ResearchTab } from '../open/researchCards';

export const RESEARCH_PANE_MAX_WIDTH = 520;
const EDITOR_MIN_WIDTH_BESIDE_PANE = 360;
const RESEARCH_PANE_SPLITTER = 8;
const EDITOR_MIN_HEIGHT = 180;

export const narrowestPane = (): number => (isModernUi() ? 300 : 224);

export const widestPane = (layoutWidth: number): number =>
  Math.max(
    narrowestPane(),
    Math.min(RESEARCH_PANE_MAX_WIDTH, layoutWidth - EDITOR_MIN_WIDTH_BESIDE_PANE - RESEARCH_PANE_SPLITTER),
  );

export const editorHeightRange = () => ({
  min: EDITOR_MIN_HEIGHT,
  max: Math.max(EDITOR_MIN_HEIGHT, window.innerHeight - 80),
});

const storedWidth = storedValue({
  key: `halvenmoor.sermonWorkspace.researchPaneWidth.v1${isModernUi() ? '.modern' : ''}`,
  read: (text) =>
    Number(text) >= narrowestPane() && Number(text) <= RESEARCH_PANE_MAX_WIDTH ? Number(text) : undefined,
  fallback: isModernUi() ? 340 : 320,
});

const storedHeight = storedValue<number | null>({
  key: 'halvenmoor_sermon_word_editor_height',
  read: jsonReader((size) =>
    isPlainObject(size) && typeof size.height === 'number' ? Math.max(EDITOR_MIN_HEIGHT, size.height) : undefined,
  ),
  write: (height) => JSON.stringify({ width: 800, height }),
  fallback: null,
});

interface DeskLayout {
  paneWidth: number;
  /** Null: the page takes the window's height. */
  editorHeight: number | null;
  researchTab: ResearchTab;
  /** Where there is room for one column only: it shows the research instead of the manuscript. */
  showsResearch: boolean;
  /** For which opening of a sermon the user unfolded or folded these. */
  info: { opening: number; isOpen: boolean } | null;
  setup: { opening: number; isOpen: boolean } | null;
  isStructureExpanded: boolean;
}

export const useDeskLayout = create<DeskLayout>(() => ({
  paneWidth: storedWidth.get(),
  editorHeight: storedHeight.get(),
  researchTab: 'coreVerses',
  showsResearch: false,
  info: null,
  setup: null,
  isStructureExpanded: false,
}));

export function setPaneWidth(paneWidth: number): void {
  useDeskLayout.setState({ paneWidth });
  storedWidth.set(paneWidth);
}

export function setEditorHeight(editorHeight: number): void {
  useDeskLayout.setState({ editorHeight });
  storedHeight.set(editorHeight);
}

export const scrollToPart = (selector: string): void =>
  void requestAnimationFrame(() =>
    document.querySelector(selector)?.scrollIntoView({ behavior: 'smooth', block: 'nearest' }),
  );
