import { canRegenerateSermon, regenerateSermon } from '../../drafting/generation';
import { isPlainAnalysedManuscript, rebuildAgain } from '../../drafting/manuscriptTools';
import { useOpenSermon, useWorkspace } from '../../open/useOpenSermon';

/** Lets the AI write the open sermon anew; null where it has nothing to write it from. */
export function useRewrite(): (() => Promise<void>) | null {
  const isAnalysis = useWorkspace() === 'analysis';
  const canRewrite = useOpenSermon(
    ({ sermon }) => canRegenerateSermon(sermon) && !(isAnalysis && isPlainAnalysedManuscript(sermon)),
  );
  return canRewrite ? (isAnalysis ? rebuildAgain : regenerateSermon) : null;
}
