import './show.css';
import { ChevronLeft, ChevronRight, RotateCcw, X } from 'lucide-react';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { inBackground, useModalLayer, wait } from '../../platform';
import { Button } from '../../platform/ui';
import { clamp } from '../model/fields';
import { allEnded, playSceneAnimations } from '../motion/play/stepPlayer';
import { prefersReducedMotion, textBuildSplits } from '../motion/sceneMotion';
import { SlideSvg } from '../render/SlideSvg';
import { noPicture, type PlayerProps, preparePlayer } from './preparePlayer';
import { showTexts } from './showTexts';

const PREVIEW_HOLD_MS = 500;
const STEPS: Record<string, number> = { ArrowLeft: -1, PageUp: -1, ArrowRight: 1, PageDown: 1 };

/** Plays the motion of one slide at a time, without waiting for clicks. */
export function PptSlidePreviewPlayer({
  scenes,
  motion,
  startIndex = 0,
  resolveImageUrl = noPicture,
  reduceMotion,
  locale = 'ko',
  onClose,
}: PlayerProps) {
  const t = showTexts(locale === 'ko');
  const last = Math.max(0, scenes.length - 1);
  const [wanted, setWanted] = useState(startIndex);
  const index = clamp(wanted, 0, last);
  const [scene, plan] = [scenes[index], motion[index]];
  const splitText = useMemo(() => textBuildSplits(scene, plan), [scene, plan]);
  const [isDone, setDone] = useState(false);
  const [replays, setReplays] = useState(0);
  const stage = useRef<HTMLDivElement>(null);
  const panel = useModalLayer<HTMLDivElement>(onClose);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each replay starts it again
  useEffect(() => {
    setDone(!scene || !plan);
    if (!scene || !plan) return;
    const playing = new AbortController();
    let animations: Animation[] = [];
    const stop = () => {
      playing.abort();
      for (const animation of animations) animation.cancel();
    };
    inBackground('motion preview', async () => {
      try {
        const lib = await preparePlayer([scene]);
        if (playing.signal.aborted || !lib || !stage.current) return;
        animations = playSceneAnimations(stage.current, plan, {
          scene,
          lib,
          reduceMotion: prefersReducedMotion(reduceMotion),
        });
        await allEnded(animations);
        await wait(PREVIEW_HOLD_MS, playing);
      } finally {
        if (!playing.signal.aborted) setDone(true);
        stop();
      }
    });
    return stop;
  }, [scene, plan, reduceMotion, replays]);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    event.stopPropagation();
    setWanted(clamp(index + step, 0, last));
  });
  useEffect(() => {
    addEventListener('keydown', onKeyDown, true);
    return () => removeEventListener('keydown', onKeyDown, true);
  }, []);

  if (!scene) return null;
  return createPortal(
    <div
      className="hv-motion-preview"
      onPointerDown={({ target, currentTarget }) => target === currentTarget && onClose()}
    >
      <div ref={panel} role="dialog" aria-modal aria-label={t.previewLabel} tabIndex={-1}>
        <div ref={stage} className="hv-motion-preview__stage">
          <SlideSvg key={index} scene={scene} resolveImageUrl={resolveImageUrl} splitText={splitText} />
        </div>
        <div className="hv-motion-preview__bar">
          <Button
            variant="ghost"
            aria-label={t.previewPrevLabel}
            disabled={!index}
            onClick={() => setWanted(index - 1)}
          >
            <ChevronLeft size={16} /> {t.previewPrev}
          </Button>
          <span aria-live="polite">{`${index + 1} / ${scenes.length}`}</span>
          <Button
            variant="ghost"
            aria-label={t.previewNextLabel}
            disabled={index === last}
            onClick={() => setWanted(index + 1)}
          >
            {t.previewNext} <ChevronRight size={16} />
          </Button>
          <Button variant="ghost" disabled={!isDone} onClick={() => setReplays(replays + 1)}>
            <RotateCcw size={16} /> {t.previewReplay}
          </Button>
          <Button variant="ghost" onClick={onClose}>
            <X size={16} /> {t.close}
          </Button>
        </div>
      </div>
    </div>,
    document.body,
  );
}

export default PptSlidePreviewPlayer;
