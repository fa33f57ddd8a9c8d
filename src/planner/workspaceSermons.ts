import { api, type SermonListItem } from '../api';
import { inBackground, madeOnceFor } from '../platform';
import { openSermonFromDashboard, type SermonAddress } from '../shell';

/** A listed sermon that knows where it is kept. One without the mark is a written one. */
export type WorkspaceSermon = SermonListItem & { __workspace?: SermonAddress['workspace'] };

export const inWorkspace = (sermons: unknown, __workspace: SermonAddress['workspace']): WorkspaceSermon[] =>
  Array.isArray(sermons) ? sermons.map((sermon) => ({ ...sermon, __workspace })) : [];

const joined = madeOnceFor((own: unknown, analysed: unknown): readonly WorkspaceSermon[] => [
  ...inWorkspace(own, 'management'),
  ...inWorkspace(analysed, 'analysis'),
]);

/** The same list until a sermon changes. */
export async function loadBothWorkspaces(): Promise<readonly WorkspaceSermon[]> {
  const [own, analysed] = await Promise.all([api.getSermons(), api.getAnalysisSermons()]);
  return joined(own.data, analysed.data);
}

export const sermonKey = (sermon: WorkspaceSermon): string => `${sermon.__workspace ?? 'management'}:${sermon.id}`;

export function openSermon({ __workspace: workspace = 'management', id }: WorkspaceSermon): void {
  openSermonFromDashboard({ workspace, id: String(id) });
  inBackground('sermon view', () => api.logSermonView(String(id), workspace));
}
