import { canRegenerateSermon, regenerateSermon } from '../../drafting/generation';
import { isPlainAnalysedManuscript, rebuildAgain } from '../../drafting/manuscriptTools';
import { useOpenSermon, useWorkspace } from '../../open/useOpenSermon';

/** Whether the open sermon stands on a page with an editor, as all do but the manuscripts that are only analysed. */
export function useIsPaper(): boolean {
  const workspace = useWorkspace();
  return useOpenSermon(({ sermon }) => workspace === 'management' || !isPlainAnalysedManuscript(sermon)) ?? false;
}

/** Lets the AI write the open sermon anew; null where it has nothing to write it from. */
export function useRewrite(): (() => Promise<void>) | null {
  const isAnalysis = useWorkspace() === 'analysis';
  const isPaper = useIsPaper();
  const canRewrite = useOpenSermon(({ sermon }) => canRegenerateSermon(sermon));
  return isPaper && canRewrite ? (isAnalysis ? rebuildAgain : regenerateSermon) : null;
}
