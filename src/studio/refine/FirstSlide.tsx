import './refine.css';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import type { SlideScene } from '../../deck';
import { SlideSvg } from '../../deck/ui';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Hint, IconButton } from '../controls';
import { resolveImageUrl } from '../session/pictures';

/** Stands where the stage will show the same slide, while the others are being made. */
export function FirstSlide({ scene }: { scene: SlideScene }) {
  const w = useTexts(studioTexts);
  return (
    <>
      <div className="hv-pw-tools" />
      <div className="hv-pw-refine">
        <section className="hv-pw-stage" aria-label={w.stageLabel}>
          <div className="hv-pw-frame">
            <div className="hv-pw-slide">
              <SlideSvg scene={scene} resolveImageUrl={resolveImageUrl} />
            </div>
          </div>
          <div className="hv-line">
            <IconButton icon={ChevronLeft} label={w.prevSlide} disabled />
            <span className="hv-num">1</span>
            <IconButton icon={ChevronRight} label={w.nextSlide} disabled />
          </div>
          <Hint role="status">{w.opening}</Hint>
        </section>
      </div>
    </>
  );
}
