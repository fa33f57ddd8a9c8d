import './refine.css';
import { useDeferredValue, useEffect } from 'react';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { BulkEditBar } from '../look/BulkEditBar';
import { MergeReview } from '../refresh/MergeReview';
import { commitTyping } from '../session/elementCommands';
import { useOpenDeck, useSelection } from '../session/useDeck';
import { SlideInspector } from './SlideInspector';
import { SlideRail } from './SlideRail';
import { SlideStage } from './SlideStage';

export function RefinePane({ narrow }: { narrow: boolean }) {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const selection = useSelection();
  // The stage comes first: the rail of a long deck takes longer than its one slide.
  const isStageShown = useDeferredValue(true, false);
  useEffect(() => () => commitTyping(open), [open]);
  return (
    <>
      <MergeReview />
      {!selection && <p className="hv-pw-empty">{w.noSlides}</p>}
      {selection && <BulkEditBar />}
      {selection && (
        <div className="hv-pw-refine" data-testid="ppt-refine">
          {isStageShown && <SlideRail narrow={narrow} />}
          <SlideStage selection={selection} narrow={narrow} />
          <SlideInspector selection={selection} narrow={narrow} />
        </div>
      )}
    </>
  );
}
