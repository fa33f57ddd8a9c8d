import { createContext, useContext } from 'react';
import { useShallow } from 'zustand/react/shallow';
import type { SermonRecord } from '../../api';
import { type OpenSermonView, useOpenSermons } from './openSermon';
import type { Workspace } from './saveQueue';

export const WorkspaceContext = createContext<Workspace>('management');

export const useWorkspace = (): Workspace => useContext(WorkspaceContext);

/** Something of the open sermon; undefined while none is open. */
export function useOpenSermon<T>(select: (open: OpenSermonView) => T): T | undefined {
  const workspace = useWorkspace();
  return useOpenSermons((all) => (all[workspace] ? select(all[workspace]) : undefined));
}

/** The open sermon without its manuscript, so that typing draws nothing anew. */
export function useSermonFields(): SermonRecord | null {
  const workspace = useWorkspace();
  return useOpenSermons(useShallow((all) => all[workspace] && { ...all[workspace].sermon, content: '' }));
}
