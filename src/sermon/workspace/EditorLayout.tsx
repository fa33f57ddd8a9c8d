/*
 * Lays out the desk for an open sermon: the preparation on one side, the page with manuscript or
 * outline on the other, and grips to resize them. Sizes, the chosen research tab and whether
 * research is shown live in the desk layout store, which the column, the page and the frame each
 * read for themselves. Grips write to that store, and the sizes come back as CSS variables. Which
 * side of the page is shown comes from the outline store instead.
 */
import { type CSSProperties, type UIEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { sermonStudyTexts, sermonTexts } from '../../i18n';
import { useI18n, useTexts, useUiTheme } from '../../platform';
import { NoEnglishBibleNote } from '../../reader/ui';
import { openResearchFullReader, showFromStart } from '../../shell';
import type { SermonSide } from '../documents';
import { SermonManuscriptEditor } from '../editor/SermonManuscriptEditor';
import { useSection } from '../list/sections';
import { useOutlines } from '../open/choices';
import { useOpenSermon, useWorkspace } from '../open/useOpenSermon';
import { ResearchTabPanel, useResearchTabs } from '../study/ResearchTab';
import { ActionBar } from './bars/ActionBar';
import { FocusModeBar } from './bars/FocusModeBar';
import { QuietOutline, QuietSermonHeader, QuietSetupBar } from './bars/QuietChrome';
import { SaveBar } from './bars/SaveBar';
import { SermonStepBar } from './bars/SermonStepBar';
import { ConflictBanner } from './ConflictBanner';
import {
  editorHeightRange,
  narrowestPane,
  setEditorHeight,
  setPaneWidth,
  useDeskLayout,
  widestPane,
} from './deskLayout';
import { Grip } from './Grip';
import { SermonInfo } from './SermonInfo';
import { SermonSetup } from './SermonSetup';
import { StructuredSermonEditor } from './StructuredSermonEditor';
import { useDeskFold, useHasTwoColumns } from './useDeskFold';

function ResearchColumn() {
  const { sermonText } = useTexts(sermonStudyTexts);
  const tabs = useResearchTabs();
  const { researchTab, showsResearch } = useDeskLayout();
  const [isSetupOpen] = useDeskFold('setup');
  const isQuiet = useUiTheme() === 'quiet';
  const { locale } = useI18n();
  const hasTwoColumns = useHasTwoColumns();
  // With two columns the research is in view in any case. With one, it takes turns with the sermon
  // text, which then gets a tab of its own; a research tab sets showsResearch only in that layout.
  const isShown = hasTwoColumns || showsResearch;
  return (
    <div className="hv-desk__side">
      {isQuiet && <QuietSetupBar />}
      {isSetupOpen && <SermonSetup />}
      <NoEnglishBibleNote language={locale} />
      {isQuiet && <QuietOutline />}
      <div className="hvi-seg" role="tablist" aria-label={tabs.map(({ label }) => label).join(', ')}>
        {!hasTwoColumns && (
          <button
            type="button"
            role="tab"
            aria-selected={!showsResearch}
            onClick={() => useDeskLayout.setState({ showsResearch: false })}
          >
            {sermonText}
          </button>
        )}
        {tabs.map(({ id, label }) => (
          <button
            key={id}
            type="button"
            role="tab"
            data-help={id === 'notes' ? undefined : `sermon.${id}`}
            aria-selected={isShown && id === researchTab}
            onClick={() => useDeskLayout.setState({ researchTab: id, showsResearch: !hasTwoColumns })}
          >
            {label}
          </button>
        ))}
      </div>
      {isShown && (
        <section className="hv-notes kv-scroll" id="sermon-research-panel">
          <ResearchTabPanel tab={researchTab} onFullView={() => openResearchFullReader(researchTab)} />
        </section>
      )}
    </div>
  );
}

/** Manuscript and outline share one page: each begins at its top, and comes back to where it was left. */
function usePlaceOfSide(side: SermonSide) {
  const page = useRef<HTMLDivElement>(null);
  // Kept in a ref because scrolling must not render the page anew. Both sides start at 0, their
  // top.
  const places = useRef({ manuscript: 0, fields: 0 });
  const last = useRef(side);
  // A layout effect runs before the browser paints, so the new side doesn't flash at the old
  // side's position. With the manuscript left at 800, the outline opens at 0, and the way back
  // leads to 800 again.
  useLayoutEffect(() => {
    // On the first run the side is unchanged, so the page isn't scrolled on opening.
    if (last.current === side) return;
    last.current = side;
    page.current?.scrollTo(0, places.current[side]);
  }, [side]);
  const onScroll = ({ currentTarget }: UIEvent) => {
    places.current[side] = currentTarget.scrollTop;
  };
  return { page, onScroll };
}

/** The open sermon as a page. */
export function SermonPaper() {
  const { resizeHeight } = useTexts(sermonTexts).editor;
  // Empty until a height has been chosen; the grip then stands at the maximum, and no CSS variable
  // is set.
  const height = useDeskLayout(({ editorHeight }) => editorHeight);
  const isConflicted = useOpenSermon(({ saveStatus }) => saveStatus === 'conflict');
  const workspace = useWorkspace();
  const side = useOutlines((all) => all[workspace].side);
  const isOutline = side === 'fields';
  const { page, onScroll } = usePlaceOfSide(side);
  const [isSetupOpen] = useDeskFold('setup');
  const focusKey = useSection(({ manualFocusKey }) => manualFocusKey);
  const range = editorHeightRange();
  // Built here because it measures the page through its ref, but placed by the save bar below.
  const grip = (
    <Grip
      className="hv-paper__grip hv-desk-wide"
      axis="y"
      label={resizeHeight}
      {...range}
      value={height ?? range.max}
      measure={() => page.current?.offsetHeight}
      onChange={setEditorHeight}
    />
  );
  // The type is widened because CSSProperties doesn't know custom properties.
  const chosenHeight: CSSProperties & Record<string, string> = height ? { '--editor-height': `${height}px` } : {};
  return (
    <section className="hv-paper" id="sermon-manuscript-panel" style={chosenHeight}>
      <header className="hv-line hv-paper__bar hv-paper__head">
        <SermonStepBar />
        <ActionBar />
      </header>
      <FocusModeBar />
      {isConflicted && <ConflictBanner />}
      <div
        ref={page}
        className="hv-paper__scroll kv-scroll"
        data-text-start={!isSetupOpen || undefined}
        onScroll={onScroll}
      >
        <SermonInfo />
        {/* It stays behind the outline, so that a rebuild can be undone. */}
        <div hidden={isOutline}>
          <SermonManuscriptEditor focusKey={focusKey} />
        </div>
        {isOutline && <StructuredSermonEditor />}
      </div>
      <SaveBar grip={grip} />
    </section>
  );
}

/** The preparation beside the page. Key it by the opening of its sermon. */
export function EditorLayout() {
  const { resizeWidth } = useTexts(sermonTexts).editor;
  const { paneWidth, showsResearch } = useDeskLayout();
  const isQuiet = useUiTheme() === 'quiet';
  const desk = useRef<HTMLDivElement>(null);
  // Before the desk exists its width can't be measured, so the window's width serves as a first
  // estimate until the observer reports.
  const [widest, setWidest] = useState(() => widestPane(window.innerWidth));
  useLayoutEffect(showFromStart, []);
  useEffect(() => {
    // A width of 0, as for a desk that isn't displayed, is passed over; otherwise the limit would
    // be worked out from nothing.
    const sizes = new ResizeObserver(
      ([entry]) => entry?.contentRect.width && setWidest(widestPane(Math.floor(entry.contentRect.width))),
    );
    if (desk.current) sizes.observe(desk.current);
    // Ends the observation when the desk goes away, so that no state is set for it afterwards.
    return () => sizes.disconnect();
  }, []);
  // The limit applies to what is shown, not to the stored choice. If 600 was chosen and only 480
  // fits, the pane is 480 wide, and it returns to 600 once there is room.
  const width = Math.min(paneWidth, widest);
  const columns: CSSProperties & Record<string, string> = { '--pane-width': `${width}px` };
  return (
    <>
      {isQuiet && <QuietSermonHeader />}
      <div ref={desk} className="hv-desk" data-research={showsResearch || undefined} style={columns}>
        <ResearchColumn />
        <Grip
          className="hv-desk__grip hv-desk-wide"
          axis="x"
          label={resizeWidth}
          value={width}
          min={narrowestPane()}
          max={widest}
          onChange={setPaneWidth}
        />
        <SermonPaper />
      </div>
    </>
  );
}
