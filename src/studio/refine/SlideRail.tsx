import {
  Copy,
  Ellipsis,
  Eye,
  EyeOff,
  LayoutTemplate,
  MoveDown,
  MoveLeft,
  MoveRight,
  MoveUp,
  Play,
  Trash2,
  TriangleAlert,
} from 'lucide-react';
import { type DragEvent, type KeyboardEvent, type MouseEvent, memo, useEffect, useState } from 'react';
import { type Point, summarizeWarnings } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { studioTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { ChangedDot, IconTool, Tool } from '../controls';
import { cycleSlideLayout } from '../edit/slideList';
import { PopoverMenu } from '../look/Popover';
import { slideMotionOf } from '../motion/motionEdits';
import { TransitionChip } from '../motion/TransitionChip';
import { editSlide } from '../session/openDeck';
import type { ShownSlide } from '../session/scenes';
import {
  duplicate,
  includeSlides,
  moveSelection,
  moveSlideBy,
  playSlide,
  removeSlides,
  reorder,
  selectAllSlides,
  selectSlide,
  slidesMeantBy,
} from '../session/slideCommands';
import type { OpenDeck } from '../session/studioState';
import { useDeck, useDeckPictures, useDeckView, useOpenDeck } from '../session/useDeck';
import { useInView } from '../useInView';
import { multiAfterClick } from './selection';
import { playTitle } from './stageMotionPlayer';
import { useTouchGestures } from './touch';

const DRAG_TYPE = 'application/x-halvenmoor-slide';
const EDGE_PX = 48;
const AIR_PX = 8;
const NONE_CHOSEN = { multi: [], multiAnchor: null };

function SlideMenu({ id, at, narrow, onClose }: { id: string; at: Point; narrow: boolean; onClose(): void }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const slides = useDeck(({ deck }) => deck.slides);
  const included = slides.find((slide) => slide.id === id)?.included;
  return (
    <PopoverMenu
      label={w.railMenu}
      at={at}
      onClose={onClose}
      items={[
        { label: w.duplicate, icon: Copy, run: () => duplicate(open, id) },
        {
          label: included ? w.exclude : w.include,
          icon: included ? EyeOff : Eye,
          run: () => includeSlides(open, slidesMeantBy(open, id), !included),
        },
        {
          label: w.moveEarlier,
          icon: narrow ? MoveLeft : MoveUp,
          testId: 'ppt-move-earlier',
          disabled: slides[0]?.id === id,
          run: () => moveSlideBy(open, id, -1),
        },
        {
          label: w.moveLater,
          icon: narrow ? MoveRight : MoveDown,
          testId: 'ppt-move-later',
          disabled: slides.at(-1)?.id === id,
          run: () => moveSlideBy(open, id, 1),
        },
        {
          label: w.otherLayout,
          title: w.otherLayoutTitle,
          icon: LayoutTemplate,
          run: () => editSlide(open, id, cycleSlideLayout),
        },
        { label: w.remove, icon: Trash2, risk: true, run: () => removeSlides(open, slidesMeantBy(open, id)) },
      ]}
    />
  );
}

interface ControlsProps {
  id: string;
  name: string;
  included: boolean;
  current: boolean;
  openMenu(at: Point): void;
}

/** Drawn once their slide comes into sight: each motion plan is made when it is read. */
function SlideControls({ id, name, included, current, openMenu }: ControlsProps) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { shown, motion } = useDeckView();
  const plan = shown.find(({ slide }) => slide.id === id)?.plan;
  const tabIndex = current ? 0 : -1;
  return (
    <>
      <TransitionChip
        slideId={id}
        excluded={!included}
        muted={motion.intensity === 'none'}
        current={plan?.transition}
        own={slideMotionOf(motion, id)?.transition}
        tabIndex={tabIndex}
      />
      <IconTool
        icon={Play}
        className="hv-end"
        label={`${w.playSlide}: ${name}`}
        title={w[playTitle(plan)]}
        data-testid="ppt-rail-play"
        tabIndex={tabIndex}
        disabled={!plan?.steps.length}
        onClick={() => playSlide(open, id)}
      />
      <IconTool
        icon={Ellipsis}
        label={w.railMenu}
        aria-haspopup="menu"
        tabIndex={tabIndex}
        onClick={({ currentTarget }) => {
          const { left, bottom } = currentTarget.getBoundingClientRect();
          openMenu({ x: left, y: bottom });
        }}
      />
    </>
  );
}

/** How far something lies outside its frame, to either side, with a little air. */
const overhang = (start: number, end: number, frameStart: number, frameEnd: number) =>
  Math.min(0, start - AIR_PX - frameStart) || Math.max(0, end + AIR_PX - frameEnd);

/** Moves the rail alone. On a narrow page it lies below the slide, which would scroll out of sight with the page. */
function showInRail(item: HTMLLIElement): void {
  const list = item.parentElement as HTMLElement;
  const frame = list.getBoundingClientRect();
  const { left, right, top, bottom } = item.getBoundingClientRect();
  list.scrollLeft += overhang(left, right, frame.left, frame.right);
  list.scrollTop += overhang(top, bottom, frame.top, frame.bottom);
}

interface RailItemProps extends Pick<ShownSlide, 'slide' | 'scene'> {
  number: number;
  current: boolean;
  chosen: boolean;
  narrow: boolean;
}

const RailItem = memo(function RailItem({ slide, scene, number, current, chosen, narrow }: RailItemProps) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { id, included } = slide;
  const resolveImageUrl = useDeckPictures();
  const [ref, inView] = useInView<HTMLLIElement>();
  const [wasInView, setWasInView] = useState(false);
  if (inView && !wasInView) setWasInView(true);
  const [menuAt, setMenuAt] = useState<Point | null>(null);
  const [isTarget, setIsTarget] = useState(false);
  useEffect(() => {
    if (current && number && ref.current) showInRail(ref.current);
  }, [current, number, ref]);

  function openMenu(at: Point) {
    selectSlide(open, id);
    setMenuAt(at);
  }
  function choose(event: MouseEvent) {
    const several = multiAfterClick(open.getState(), id, event);
    if (!several) selectSlide(open, id);
    open.setState(several ?? NONE_CHOSEN);
  }
  const touch = useTouchGestures({
    onLongPress(start) {
      const { selecting, multi } = open.getState();
      if (selecting) openMenu(start);
      else open.setState({ selecting: true, multi: [...new Set([...multi, id])], multiAnchor: id });
    },
  });
  const name = fill(w.slideN, { n: number });
  return (
    <li
      ref={ref}
      data-slide-id={id}
      data-excluded={!included || undefined}
      data-target={isTarget || undefined}
      onDragOver={(event) => {
        if (!event.dataTransfer.types.includes(DRAG_TYPE)) return;
        event.preventDefault();
        setIsTarget(true);
      }}
      onDragLeave={() => setIsTarget(false)}
      onDrop={(event) => {
        event.preventDefault();
        setIsTarget(false);
        reorder(open, event.dataTransfer.getData(DRAG_TYPE), id);
      }}
    >
      <button
        type="button"
        className="hv-pw-thumb"
        aria-current={current || undefined}
        aria-pressed={chosen}
        tabIndex={current ? 0 : -1}
        draggable={!narrow}
        onDragStart={({ dataTransfer }) => dataTransfer.setData(DRAG_TYPE, id)}
        onClick={choose}
        onContextMenu={(event) => {
          event.preventDefault();
          openMenu({ x: event.clientX, y: event.clientY });
        }}
        {...touch}
      >
        <span className="hvi-sr">{`${name}: ${slide.content.heading}`}</span>
        <b>
          <span aria-hidden>{number}</span>
          <ChangedDot on={slide.edited} label={w.editedDot} />
        </b>
        <span className="hv-pw-slide" aria-hidden>
          {inView && <SlideSvg scene={scene} resolveImageUrl={resolveImageUrl} />}
        </span>
        {!included && <span className="hvi-badge">{w.excludedBadge}</span>}
        {included && scene.warnings.length > 0 && (
          <span className="hvi-badge hvi-badge--warn" title={summarizeWarnings(scene.warnings)}>
            <TriangleAlert size={12} aria-hidden />
            {scene.warnings.length}
          </span>
        )}
      </button>
      <div className="hv-line">
        {(wasInView || current) && <SlideControls {...{ id, name, included, current, openMenu }} />}
      </div>
      {menuAt && <SlideMenu id={id} at={menuAt} narrow={narrow} onClose={() => setMenuAt(null)} />}
    </li>
  );
});

function scrollAtEdges({ currentTarget: list, clientY }: DragEvent<HTMLElement>): void {
  const { top, bottom } = list.getBoundingClientRect();
  list.scrollTop += Math.max(0, clientY - bottom + EDGE_PX) - Math.max(0, top + EDGE_PX - clientY);
}

const STEPS: Partial<Record<string, -1 | 1>> = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 };

/** A long deck is one stop for Tab: the arrows go from slide to slide. */
function moveWithSlides(open: OpenDeck, event: KeyboardEvent<HTMLElement>): void {
  const step = STEPS[event.key];
  if (!step || !(event.target as Element).matches('.hv-pw-thumb')) return;
  event.preventDefault();
  moveSelection(open, step);
  const { slideId } = open.getState();
  const items = [...event.currentTarget.querySelectorAll<HTMLElement>('[data-slide-id]')];
  items
    .find((item) => item.dataset.slideId === slideId)
    ?.querySelector('button')
    ?.focus();
}

export function SlideRail({ narrow }: { narrow: boolean }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const { shown } = useDeckView();
  const { slideId, multi, selecting } = useDeck(({ slideId, multi, selecting }) => ({ slideId, multi, selecting }));
  return (
    <nav className="hv-pw-rail" aria-label={w.railLabel} data-testid="ppt-rail">
      <div className="hv-pw-wrap" data-testid="ppt-rail-selbar">
        <span>{multi.length ? fill(w.selCount, { n: multi.length }) : narrow ? w.selHintTouch : w.selHint}</span>
        <Tool className="hv-end" disabled={multi.length === shown.length} onClick={() => selectAllSlides(open)}>
          {w.selectAll}
        </Tool>
        {multi.length > 0 && <Tool onClick={() => open.setState(NONE_CHOSEN)}>{w.selectClear}</Tool>}
        {selecting && (
          <Tool variant="primary" onClick={() => open.setState({ selecting: false })}>
            {w.selectDone}
          </Tool>
        )}
      </div>
      <ol className="kv-scroll" onDragOver={scrollAtEdges} onKeyDown={(event) => moveWithSlides(open, event)}>
        {shown.map(({ slide, scene }, at) => (
          <RailItem
            key={slide.id}
            slide={slide}
            scene={scene}
            number={at + 1}
            current={slide.id === slideId}
            chosen={multi.includes(slide.id)}
            narrow={narrow}
          />
        ))}
      </ol>
    </nav>
  );
}
