import './refine.css';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import type { ComponentProps } from 'react';
import { SlideSvg } from '../../deck/ui';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Hint, IconTool } from '../controls';

/** Stands where the stage will show the same slide, while the others are being made. */
export function FirstSlide(picture: ComponentProps<typeof SlideSvg>) {
  const w = useTexts(studioTexts);
  return (
    <>
      <div className="hv-pw-tools" />
      <div className="hv-pw-refine">
        <section className="hv-pw-stage" aria-label={w.stageLabel}>
          <div className="hv-pw-frame">
            <div className="hv-pw-slide">
              <SlideSvg {...picture} />
            </div>
          </div>
          <div className="hv-line">
            <IconTool icon={ChevronLeft} label={w.prevSlide} disabled />
            <span className="hv-num">1</span>
            <IconTool icon={ChevronRight} label={w.nextSlide} disabled />
          </div>
          <Hint role="status">{w.opening}</Hint>
        </section>
      </div>
    </>
  );
}
