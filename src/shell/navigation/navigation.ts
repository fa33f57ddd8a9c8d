import { create } from 'zustand';
import { announce, isBooksFeatureEnabled, isPhoneShellApp, notify, pickLocaleText } from '../../platform';
import type { PassageReference } from '../../scripture/references';
import { findScreenFeature, hasOverlay } from '../features';
import { isCompactShell } from '../frame/layout';
import { openOverlay } from '../notices/openOverlays';
import {
  pendingOpenSermon,
  pendingOpenSermonArchive,
  pendingSermonPassage,
  pendingSermonSearch,
  type SermonAddress,
} from './handOvers';
import { getNavigationLock, subscribeNavigationLock } from './navigationLock';

/** A saved record or a question that waits for the screen that opens it. */
export interface PendingLoad {
  type: string;
  data: unknown;
}

interface Navigation {
  activeView: string;
  /** Every view shown so far: its screen stays mounted. */
  visitedViews: ReadonlySet<string>;
  /** The tab of the Bible study screen. */
  bibleMode: string;
  pendingLoad: PendingLoad | null;
  /** The Bible study screen was opened from sermon writing. */
  sermonBridge: boolean;
  /** The sermon screen shows its list of saved sermons. */
  sermonHistoryView: boolean;
  /** The part of the sermon screen that is shown; "home" is its start. */
  sermonSection: string;
  /** Every increase sends the sermon screen back to its start. */
  sermonResetKey: number;
  /** The user tried to leave a screen that holds them. */
  lockNoticeShown: boolean;
  /** For the phone's back button, the newest last. */
  backStack: readonly string[];
  bibleModeStack: readonly string[];
}

/** Where the app starts; a page without the home screen starts at the Bible. */
export const homeView = (): string => (findScreenFeature('dashboard') ? 'dashboard' : 'bible');

export const useNavigation = create<Navigation>()(() => ({
  activeView: '',
  visitedViews: new Set(),
  bibleMode: 'read',
  pendingLoad: null,
  sermonBridge: false,
  sermonHistoryView: false,
  sermonSection: 'home',
  sermonResetKey: 0,
  lockNoticeShown: false,
  backStack: [],
  bibleModeStack: [],
}));

const { getState, setState } = useNavigation;

/** The view that the menus mark: the list of saved sermons has an entry of its own, the research tab has none. */
export function navigationId({ activeView, sermonHistoryView }: Navigation): string {
  if (activeView === 'bible-research') return 'bible';
  return activeView === 'sermon' && sermonHistoryView ? 'sermon-db' : activeView;
}

/** Makes a view current without asking the lock; the user's ways lead through `navigate`. */
export function showView(wanted: string, change: Partial<Navigation> = {}): void {
  const view = wanted === 'books' && !isBooksFeatureEnabled() ? 'sermon' : wanted;
  const { activeView, visitedViews, backStack } = getState();
  const left = activeView && activeView !== view && isPhoneShellApp();
  setState({
    activeView: view,
    visitedViews: visitedViews.has(view) ? visitedViews : new Set([...visitedViews, view]),
    backStack: left ? [...backStack, activeView] : backStack,
    ...change,
  });
}

/** Asked before every way out of the current screen; when it holds the user, it says so. */
export function navigationBlocked(): boolean {
  const locked = getNavigationLock();
  if (locked) setState({ lockNoticeShown: true });
  return locked;
}
subscribeNavigationLock((locked) => !locked && setState({ lockNoticeShown: false }));

const SETTINGS_PAGES = new Set(['settings-display', 'settings-data', 'settings-update']);

/** Opens the settings at a category. */
export function openSettings(category?: string): void {
  if (navigationBlocked()) return;
  if (hasOverlay('settings')) openOverlay('settings', category);
  else showView(category ? `settings-${category}` : 'settings');
}

const showSermonStart = () => showView('sermon', { sermonResetKey: getState().sermonResetKey + 1 });

/** The one way by which menus, screens and events change the view. */
export function navigate(target: string): void {
  if (navigationBlocked()) return;
  if (target === 'notices' && hasOverlay('notices')) {
    openOverlay('notices');
  } else if (target === 'settings' || target === 'mobile-menu-settings') {
    if (isCompactShell()) showView('mobile-menu-settings');
    else openSettings();
  } else if (SETTINGS_PAGES.has(target) && !isCompactShell()) {
    openSettings(target.slice('settings-'.length));
  } else if (target === 'sermon-db' || target === 'sermon') {
    if (target === 'sermon-db') pendingOpenSermonArchive.set(true);
    const { activeView, sermonBridge, sermonSection } = getState();
    // Who left the sermon on the desk for its slides or its passage goes back to it.
    const isErrand = activeView === 'ppt' || (activeView === 'bible' && sermonBridge);
    if (target === 'sermon' && isErrand && ['manual', 'ai'].includes(sermonSection)) showView('sermon');
    else showSermonStart();
  } else {
    showView(target);
  }
}

/** Shows the start of the sermon screen; what is begun there begins with the passage. */
export function writeSermonOn(passage: PassageReference): void {
  if (navigationBlocked()) return;
  pendingSermonPassage.set(passage);
  showSermonStart();
}

const BIBLE_MODE_VIEWS = new Map([
  ['versions', 'bible-versions'],
  ['import', 'bible-import'],
  ['research', 'bible-research'],
]);

/** What the Bible study screen shows for a view: one of its resource pages, or the tab chosen last. */
export const bibleModeOf = ({ activeView, bibleMode }: Navigation): string =>
  [...BIBLE_MODE_VIEWS].find(([, view]) => view === activeView)?.[0] ?? bibleMode;

export function navigateBibleMode(mode: string): void {
  if (navigationBlocked()) return;
  const page = BIBLE_MODE_VIEWS.get(mode);
  if (page) {
    showView(page);
    return;
  }
  const { bibleMode, bibleModeStack } = getState();
  const left = mode !== bibleMode && isPhoneShellApp();
  showView('bible', { bibleMode: mode, bibleModeStack: left ? [...bibleModeStack, bibleMode] : bibleModeStack });
}

// A screen that is only now being mounted needs a moment before it hears events.
const LISTENING_MS = { openSermon: 200, search: 120 };

export function openSermonFromDashboard(sermon: SermonAddress): void {
  if (navigationBlocked()) return;
  pendingOpenSermon.set(sermon);
  showView(sermon.workspace === 'analysis' ? 'sermon-analysis' : 'sermon');
  setTimeout(() => announce('halvenmoor-open-sermon', sermon), LISTENING_MS.openSermon);
}

/** Tells whether the list of sermons took the words over. */
export function searchSermonsFromShell(text: string): boolean {
  const query = text.trim();
  if (!query || navigationBlocked()) return false;
  pendingSermonSearch.set(query);
  showView('sermon');
  setTimeout(() => announce('halvenmoor:sermon-search', query), LISTENING_MS.search);
  return true;
}

const RECORD_VIEWS = new Map([
  ['study', 'bible'],
  ['analyze', 'bible'],
  ['bible_analyze', 'bible'],
  ['bible_chat', 'bible'],
  ['dictionary', 'dictionary'],
  ['dictionary_chat', 'dictionary'],
]);

/** Opens a saved record in the screen that made it. */
export function openRecord(type: string, data: unknown): void {
  if (navigationBlocked()) return;
  const view = type === 'workspace' && isBooksFeatureEnabled() ? 'books' : RECORD_VIEWS.get(type);
  if (view) {
    showView(view, { pendingLoad: { type, data } });
    return;
  }
  notify({
    title: pickLocaleText('작업실 연동', 'Open in workspace'),
    message: pickLocaleText(
      '이 기록은 작업실에서 이어 열 수 없습니다.',
      'This record cannot be reopened in a workspace.',
    ),
    type: 'info',
  });
}

/** What waits for this screen; it calls `finishPendingLoad` once it has taken it. */
export function usePendingLoad(types: readonly string[]): unknown {
  const pending = useNavigation((state) => state.pendingLoad);
  return pending && types.includes(pending.type) ? (pending.data ?? pending) : null;
}
export const finishPendingLoad = (): void => setState({ pendingLoad: null });

export const reportSermonSection = (sermonSection: string): void => setState({ sermonSection });
