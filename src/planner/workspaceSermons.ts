import { api, type SermonListItem } from '../api';
import { inBackground } from '../platform';
import { openSermonFromDashboard, type SermonAddress } from '../shell';

/** A listed sermon that knows where it is kept. One without the mark is a written one. */
export type WorkspaceSermon = SermonListItem & { __workspace?: SermonAddress['workspace'] };

export const inWorkspace = (sermons: unknown, __workspace: SermonAddress['workspace']): WorkspaceSermon[] =>
  Array.isArray(sermons) ? sermons.map((sermon) => ({ ...sermon, __workspace })) : [];

export async function loadBothWorkspaces(): Promise<WorkspaceSermon[]> {
  const [own, analysed] = await Promise.all([api.getSermons(), api.getAnalysisSermons()]);
  return [...inWorkspace(own.data, 'management'), ...inWorkspace(analysed.data, 'analysis')];
}

export const sermonKey = (sermon: WorkspaceSermon): string => `${sermon.__workspace ?? 'management'}:${sermon.id}`;

export function openSermon({ __workspace: workspace = 'management', id }: WorkspaceSermon): void {
  openSermonFromDashboard({ workspace, id: String(id) });
  inBackground('sermon view', () => api.logSermonView(String(id), workspace));
}
