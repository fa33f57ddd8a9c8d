/*
 * Draws the selected slide as an interactive stage, with the paging, play and show buttons
 * underneath. Clicks, double clicks and touch gestures arrive as client coordinates, are turned
 * into scene points and end as commands on the open deck. Picking, text editing and the floating
 * toolbar all hang on one condition: the slide is included and its effects aren't running.
 * Playback starts from the play button or from a changed play token in the deck state, and the
 * player's state decides the button's label and how the SVG splits its text.
 */
import { ChevronLeft, ChevronRight, Maximize2, Play, Presentation, SlidersHorizontal } from 'lucide-react';
import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react';
import type { Point } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Hint, IconTool, Tool } from '../controls';
import { boxToPercent, clientToScenePoint, elementListEntryLabel, hitTestNode } from '../edit/targeting';
import { ElementToolbar, toolbarFitsOnStage } from '../look/ElementToolbar';
import { Toolbar } from '../look/Toolbar';
import { launchShow } from '../session/deckCommands';
import { editTextInPlace, pickElement } from '../session/elementCommands';
import type { Selection } from '../session/scenes';
import { moveSelection } from '../session/slideCommands';
import { useDeck, useDeckPictures, useOpenDeck } from '../session/useDeck';
import { InlineTextEditor, percentStyle } from './InlineTextEditor';
import { playTitle, useStageMotionPlayer } from './stageMotionPlayer';
import { pointOf, useTouchGestures } from './touch';

/**
 * Keys are the player's states and values are keys in the studio texts, so a new player state
 * needs an entry here.
 */
const PLAY_LABELS = { idle: 'playSlide', playing: 'playingSlide', done: 'replaySlide' } as const;

/** Beside its element, and never beyond the slide's edges. */
function FloatingToolbar({ selection }: { selection: Selection }) {
  const w = useTexts(studioTexts);
  const { scene, slide, node } = selection;
  if (!node || !toolbarFitsOnStage(node, slide)) return null;
  const { left, top, width, height } = boxToPercent(scene, node.box);
  // The element's centre picks the side: left 10 and width 20 give 20, so the bar is laid out from
  // the left; left 70 gives 80, so it is laid out from the right.
  const onLeft = left + width / 2 < 50;
  // With more than 14% of the slide above the element, the bar sits 6px over it: top 40 becomes a
  // bottom of 60% + 6px. Otherwise it goes underneath, and the cap of 88 holds it up for tall
  // elements: top 5 and height 90 give 95, cut to 88.
  const style: CSSProperties = {
    ...(top > 14 ? { bottom: `calc(${100 - top}% + 6px)` } : { top: `calc(${Math.min(top + height, 88)}% + 6px)` }),
    flexDirection: onLeft ? 'row' : 'row-reverse',
  };
  // The empty span is a spacer that pushes the bar to the element's near edge, and row-reverse
  // makes it count from the right. An element that sticks out over the slide's edge would give a
  // negative width, hence the floor of 0.
  return (
    <div className="hv-pw-selrow" style={style}>
      <span style={{ width: `${Math.max(0, onLeft ? left : 100 - left - width)}%` }} />
      <Toolbar className="hv-pw-selbar" aria-label={w.selBarLabel} data-testid="ppt-selbar">
        <ElementToolbar variant="bar" selection={{ ...selection, node }} />
      </Toolbar>
    </div>
  );
}

export function SlideStage({ selection, narrow }: { selection: Selection; narrow: boolean }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { slide, scene, plan, index, node } = selection;
  const { total, isTyping, playToken } = useDeck(({ deck, typing, playToken }) => ({
    total: deck.slides.length,
    isTyping: typing !== null,
    playToken,
  }));
  const resolveImageUrl = useDeckPictures();
  const view = useRef<HTMLDivElement>(null);
  const player = useStageMotionPlayer(scene, plan, view);
  // Starts at the current token, so mounting the stage doesn't replay a request made earlier.
  const [seenToken, setSeenToken] = useState(playToken);
  // There is no dependency list, so this runs after each render, and the token comparison is what
  // keeps it from looping. The play function comes from the same render as the new token, so it
  // starts the plan now on show.
  useLayoutEffect(() => {
    if (playToken === seenToken) return;
    setSeenToken(playToken);
    player.play();
  });
  const canPick = slide.included && player.state !== 'playing';

  // Null stands for a stage that can't be picked from as well as for a point without an element.
  // The ref is set by then, because the callers are event handlers of the drawn stage.
  function keyAt(client: Point): string | null {
    const point = canPick && clientToScenePoint(scene, view.current!.getBoundingClientRect(), client);
    return (point && hitTestNode(scene, point)?.key) || null;
  }
  // Text under the point is edited in place; when editTextInPlace gives a falsy result, the viewer
  // opens instead. An excluded slide does neither.
  function openAt(point: Point) {
    if (slide.included && !editTextInPlace(open, keyAt(point))) launchShow(open, 'viewer');
  }
  // Some of these handlers run in the capture phase, so they can stop the browser's follow-up
  // clicks before onClick and onDoubleClick on the same element see them.
  const touch = useTouchGestures({
    onDoubleTap: openAt,
    onSwipe: (direction) => moveSelection(open, direction === 'next' ? 1 : -1),
    onLongPress(point) {
      const key = keyAt(point);
      if (!key) return;
      pickElement(open, key);
      open.setState({ arrangeOpen: true });
    },
  });

  // The text editor and the floating toolbar take turns through isTyping, and both go away during
  // playback. The editor is keyed by element, so another text element gets a fresh one, and
  // finishing hands the focus back to the stage so that it receives keys again.
  return (
    <section className="hv-pw-stage" aria-label={w.stageLabel}>
      <div className="hv-pw-frame" data-excluded={!slide.included || undefined}>
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the studio's own keys step through its elements */}
        <div
          ref={view}
          className="hv-pw-slide"
          role="application"
          aria-label={w.stageKeys}
          data-testid="ppt-stage"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: as above
          tabIndex={0}
          onClick={(event) => canPick && pickElement(open, keyAt(pointOf(event)))}
          onDoubleClick={(event) => openAt(pointOf(event))}
          {...touch}
        >
          <SlideSvg key={slide.id} scene={scene} resolveImageUrl={resolveImageUrl} splitText={player.split} />
          {canPick && (
            <div className="hv-pw-hit" data-testid="ppt-motion-hit" aria-hidden>
              {node && <span style={percentStyle(scene, node.box)} />}
            </div>
          )}
        </div>
        {canPick && isTyping && node?.kind === 'text' && (
          <InlineTextEditor key={node.key} {...{ selection, node, narrow }} onDone={() => view.current?.focus()} />
        )}
        {canPick && !isTyping && <FloatingToolbar selection={selection} />}
      </div>
      <span className="hvi-sr" aria-live="polite">
        {node && elementListEntryLabel(node)}
      </span>
      {!slide.included && <Hint role="status">{w.excludedNote}</Hint>}
      <div className="hv-line">
        <IconTool
          icon={ChevronLeft}
          label={w.prevSlide}
          disabled={index === 0}
          onClick={() => moveSelection(open, -1)}
        />
        <span className="hv-num" aria-live="polite">
          {index + 1} / {total}
        </span>
        <IconTool
          icon={ChevronRight}
          label={w.nextSlide}
          disabled={index === total - 1}
          onClick={() => moveSelection(open, 1)}
        />
        <span className="hv-end" />
        {narrow && (
          <Tool
            icon={SlidersHorizontal}
            data-testid="ppt-sheet-open"
            aria-haspopup="dialog"
            onClick={() => open.setState({ sheet: 'half' })}
          >
            {w.sheetOpen}
          </Tool>
        )}
        <IconTool
          icon={Play}
          captioned={!narrow}
          label={w[PLAY_LABELS[player.state]]}
          title={w[playTitle(plan)]}
          data-testid="ppt-play-slide"
          disabled={!canPick || !plan?.steps.length}
          onClick={player.play}
        />
        <IconTool
          icon={Presentation}
          captioned={!narrow}
          label={w.previewThis}
          title={w.previewThisTitle}
          data-testid="ppt-preview-slide"
          disabled={!slide.included}
          onClick={() => launchShow(open, 'preview')}
        />
        <IconTool
          icon={Maximize2}
          captioned={!narrow}
          label={w.viewLarge}
          title={w.viewLargeTitle}
          disabled={!slide.included}
          onClick={() => launchShow(open, 'viewer')}
        />
      </div>
      <Hint>{w.stageHint}</Hint>
    </section>
  );
}
