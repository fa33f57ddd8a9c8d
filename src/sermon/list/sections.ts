// Which part of the sermon screen is shown, and the ways from one to the next.
import { create } from 'zustand';
import { isPhoneShellApp } from '../../platform';
import { getNavigationLock, navigate, type SermonAddress, showFromStart, takeRequest } from '../../shell';
import { useChoices } from '../open/choices';
import {
  closeOpenSermon,
  createSermonOnDate,
  openFullSermon,
  openNewSermon,
  recallLastSermon,
} from '../open/lifeCycle';
import { openSermonOf } from '../open/openSermon';
import { endPassingSearch, searchList } from './listSearch';

export const HUB_SECTIONS = ['home', 'manual', 'ai', 'import', 'database', 'analysis'] as const;

export type HubSection = (typeof HUB_SECTIONS)[number];

export type WorkspaceView = 'editor' | 'form' | 'chat' | 'history' | 'import' | 'none';

const FIRST_VIEWS: Record<HubSection, WorkspaceView> = {
  home: 'none',
  manual: 'editor',
  ai: 'form',
  import: 'import',
  database: 'history',
  analysis: 'none',
};

interface Section {
  section: HubSection;
  view: WorkspaceView;
  /** The section that is on its way, while a sermon is still read or saved for it. */
  next: HubSection | null;
  /** Each new number puts the cursor into the manuscript. */
  manualFocusKey: number;
  /** For the phone's back button. */
  earlier: readonly Earlier[];
}

interface Earlier {
  section: HubSection;
  /** The stored sermon that was written there. */
  sermonId?: string;
}

export const useSection = create<Section>(() => ({
  section: 'home',
  view: 'none',
  next: null,
  manualFocusKey: 1,
  earlier: [],
}));

function writtenSermonId(): string | undefined {
  const sermon = useSection.getState().section === 'manual' ? openSermonOf('management') : undefined;
  return sermon?.isStored ? sermon.id : undefined;
}

function enter(section: HubSection, sermonId?: string): void {
  // It has a screen of its own.
  if (section === 'analysis') {
    navigate('sermon-analysis');
    return;
  }
  useSection.setState(({ section: left, manualFocusKey, earlier }) => ({
    section,
    view: FIRST_VIEWS[section],
    manualFocusKey: manualFocusKey + 1,
    earlier: isPhoneShellApp() && left !== section ? [...earlier, { section: left, sermonId }] : earlier,
  }));
  showFromStart();
}

let lastMove = 0;

/** Enters the section once `prepare` has agreed, unless the user has gone elsewhere meanwhile, which `isWanted` tells. */
async function moveTo(
  section: HubSection,
  prepare: (isWanted: () => boolean) => Promise<boolean> | boolean,
): Promise<boolean> {
  if (getNavigationLock()) return false;
  const move = ++lastMove;
  const isWanted = () => move === lastMove;
  const sermonId = writtenSermonId();
  useSection.setState({ next: section });
  try {
    const isEntered = (await prepare(isWanted)) && isWanted();
    if (isEntered) enter(section, sermonId);
    return isEntered;
  } finally {
    if (isWanted()) useSection.setState({ next: null });
  }
}

/** Writing by hand and with the AI share the open sermon; every other section saves and closes it. */
export const goToSection = (section: HubSection): Promise<boolean> =>
  moveTo(section, async (isWanted) => {
    if (section === 'manual' || section === 'ai') return true;
    // Read before the start page shows, so that nothing moves there, and before the sermon closes: without one the desk
    // would lay out another.
    if (section === 'home') await recallLastSermon().catch((error) => console.warn('[last sermon]', error));
    return isWanted() && closeOpenSermon();
  });

export const showSermon = ({ id, workspace }: SermonAddress): Promise<boolean> =>
  moveTo(workspace === 'analysis' ? 'analysis' : 'manual', (isWanted) => openFullSermon(id, workspace, isWanted));

export const showNewSermonOn = (isoDate: string, sourceId?: string): Promise<boolean> =>
  moveTo('manual', (isWanted) => createSermonOnDate(isoDate, sourceId, isWanted));

/** Nothing is asked: the sermon that was open is saved. */
export function startNewSermon(): Promise<boolean> {
  const isDrafting = useSection.getState().section === 'ai';
  return moveTo(isDrafting ? 'ai' : 'manual', async (isWanted) => {
    const isStarted = await (isDrafting ? closeOpenSermon() : openNewSermon({}, isWanted));
    if (isStarted) useChoices.setState({ aiTopic: '', passage: null, isPassageWaiting: false, day: {} });
    return isStarted;
  });
}

/** Does what another screen asked of this one. Null when nothing waits. */
export function takeHandOver(): Promise<boolean> | null {
  const request = takeRequest('open-sermon', 'new-sermon', 'find-sermons', 'list-sermons', 'write-on');
  switch (request?.type) {
    case 'open-sermon':
      return showSermon(request.sermon);
    case 'new-sermon':
      return showNewSermonOn(request.isoDate, request.sourceId);
    case 'find-sermons':
      searchList(request.query);
      return goToSection('database');
    case 'list-sermons':
      endPassingSearch();
      return goToSection('database');
    case 'write-on':
      useChoices.setState({ passage: request.passage, isPassageWaiting: true });
      return null;
    default:
      return null;
  }
}

/** Every entry from the menu shows the start page, unless a hand-over asks for something else. */
export async function resetHub(): Promise<void> {
  await (takeHandOver() ?? goToSection('home'));
  useSection.setState({ earlier: [] });
}

/** False when the shell has to step back itself. */
export function backToLastSection(): boolean {
  const { earlier } = useSection.getState();
  const last = earlier.at(-1);
  if (last) {
    const { section, sermonId } = last;
    const goBack = sermonId ? showSermon({ id: sermonId, workspace: 'management' }) : goToSection(section);
    // A sermon that was deleted meanwhile must not stand in the way for good.
    void goBack.then((isBack) => (isBack || sermonId) && useSection.setState({ earlier: earlier.slice(0, -1) }));
  }
  return getNavigationLock() || last !== undefined;
}
