import { Sparkles } from 'lucide-react';
import { bigIdeaTexts, methodStudyTexts, pericopeTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { SermonType } from '../documents';
import { openResearchWindow, useMethodResearch } from '../drafting/researchWindows';

const METHOD_OF = { 'one-point': 'ostrel', 'multi-point': 'pellisand' } as const;

interface ResearchButtonsProps {
  type: SermonType;
  disabled?: boolean;
  /** The saved studies are listed beside it already. */
  withoutSaved?: boolean;
}

/** The ways to the research that a sermon of this type begins with. */
export function ResearchButtons({ type, disabled, withoutSaved }: ResearchButtonsProps) {
  const { savedResearch } = useTexts(methodStudyTexts);
  const method = METHOD_OF[type];
  const { research } = { ostrel: useTexts(bigIdeaTexts), pellisand: useTexts(pericopeTexts) }[method];
  return (
    <>
      <Button variant="ghost" size="sm" disabled={disabled} onClick={() => openResearchWindow(method)}>
        <Sparkles size={15} aria-hidden />
        {research}
      </Button>
      {!withoutSaved && (
        <button type="button" className="hv-pick hv-end" onClick={() => useMethodResearch.setState({ panel: method })}>
          {savedResearch}
        </button>
      )}
    </>
  );
}
