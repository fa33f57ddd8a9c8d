import { type CSSProperties, useEffect, useLayoutEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { textBuildSplits } from '../motion/sceneMotion';
import type { ResolveImageUrl } from '../render/imageData';
import { SlideSvg } from '../render/SlideSvg';
import type { ShowDirector } from './ShowDirector';
import { useLagging } from './useLagging';

/** The slide that shows, the one that a transition leaves, and the next one, hidden. */
export function ShowLayers({
  director,
  resolveImageUrl,
}: {
  director: ShowDirector;
  resolveImageUrl: ResolveImageUrl;
}) {
  const { scenes, motion } = director.show;
  const { index, from, played, black, white } = useSyncExternalStore(director.subscribe, director.getState);
  // A key doesn't wait for the slide after the next to be drawn.
  const waiting = useLagging(index + 1);
  const splits = useMemo(() => scenes.map((scene, i) => textBuildSplits(scene, motion[i])), [scenes, motion]);
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => director.direct(box.current!));
  useEffect(() => () => director.dispose(), [director]);

  const { width, height } = scenes[0]!;
  return (
    <div ref={box} className="hv-show__box" data-played={played} style={{ '--ratio': width / height } as CSSProperties}>
      {[...new Set([from, index, waiting])]
        .sort((a, b) => a - b)
        .map(
          (i) =>
            scenes[i] && (
              <div
                key={i}
                className="hv-show__layer"
                data-slide-layer={i}
                aria-hidden={i !== index}
                data-part={i === index ? 'current' : i === from ? 'leaving' : 'waiting'}
              >
                <SlideSvg scene={scenes[i]} resolveImageUrl={resolveImageUrl} splitText={splits[i]} />
              </div>
            ),
        )}
      {(black || white) && <div className="hv-show__blank" data-blank={black ? 'black' : 'white'} />}
    </div>
  );
}
