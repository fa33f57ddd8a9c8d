import { unmatchedStyleKeys } from '../../deck';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, showConfirmDialog, useTexts } from '../../platform';
import { Hint, optionsOf, Tabs, Tool } from '../controls';
import { clearElementStyles } from '../edit/elementStyles';
import { nodeLabel, roleLabel } from '../edit/targeting';
import { ElementToolbar } from '../look/ElementToolbar';
import { MotionEditorStrip } from '../motion/MotionEditorStrip';
import { editSlide } from '../session/openDeck';
import type { Selection } from '../session/scenes';
import { setStudio, useStudio } from '../session/studioState';
import { useDeck, useOpenDeck } from '../session/useDeck';
import { ElementList } from './ElementList';
import { InspectorContentPane } from './InspectorContentPane';
import { SheetHead } from './SheetHead';
import { SlidePictures } from './SlidePictures';

function LookPane({ selection }: { selection: Selection }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { slide, scene, node } = selection;
  const unmatched = unmatchedStyleKeys(scene, slide.styles);
  async function clean() {
    const question = {
      title: w.unmatchedConfirmTitle,
      message: w.unmatchedConfirm,
      confirmLabel: w.unmatchedClean,
      cancelLabel: w.cancel,
    };
    if (await showConfirmDialog(question)) editSlide(open, slide.id, (now) => clearElementStyles(now, unmatched));
  }
  return (
    <>
      <ElementList selection={selection} />
      {node ? (
        <>
          <h2>
            {w.lookSelected}: {nodeLabel(node)}
          </h2>
          <Hint>
            {w.lookRole}: {roleLabel(node)}
          </Hint>
          <ElementToolbar variant="tab" selection={{ ...selection, node }} />
        </>
      ) : (
        <Hint>{w.lookNoSelection}</Hint>
      )}
      {unmatched.length > 0 && (
        <div data-testid="ppt-unmatched">
          <h2>{fill(w.unmatchedNote, { n: unmatched.length })}</h2>
          <Hint>{w.unmatchedHint}</Hint>
          <Tool variant="secondary" onClick={clean}>
            {w.unmatchedClean}
          </Tool>
        </div>
      )}
    </>
  );
}

const PANES = { content: InspectorContentPane, look: LookPane, motion: MotionEditorStrip };

export function SlideInspector({ selection, narrow }: { selection: Selection; narrow: boolean }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const tab = useStudio(({ inspectorTab }) => inspectorTab);
  const sheet = useDeck((state) => state.sheet);
  const Pane = PANES[tab];
  if (narrow && sheet === 'closed') return null;
  return (
    <aside className="hv-pw-inspector" aria-label={w.inspectorLabel} data-sheet={narrow ? sheet : undefined}>
      {narrow && <SheetHead mode={sheet} onMode={(mode) => open.setState({ sheet: mode })} />}
      <Tabs
        label={w.inspectorLabel}
        idPrefix="hv-pw-insp-"
        value={tab}
        options={optionsOf(w.inspectorTabs)}
        onChange={(inspectorTab) => setStudio({ inspectorTab })}
      />
      <div
        id="hv-pw-insp-panel"
        className="kv-scroll"
        role="tabpanel"
        aria-labelledby={`hv-pw-insp-${tab}`}
        data-testid={`ppt-inspector-${tab}`}
      >
        <Pane key={selection.slide.id} selection={selection} />
        {tab === 'content' && <SlidePictures slide={selection.slide} />}
      </div>
    </aside>
  );
}
