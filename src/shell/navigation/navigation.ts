import { create } from 'zustand';
import { isBooksFeatureEnabled, isPhoneShellApp, notify, pickLocaleText } from '../../platform';
import type { PassageReference } from '../../scripture/references';
import { findScreenFeature, hasOverlay } from '../features';
import { isCompactShell } from '../frame/layout';
import { openOverlay } from '../notices/openOverlays';
import { getNavigationLock, subscribeNavigationLock } from './navigationLock';
import type { ScreenRequest, SermonAddress } from './requests';

interface Navigation {
  activeView: string;
  /** The view in front, or the one from which the user went into the phone's menu. */
  lastScreen: string;
  /** Every view shown so far: its screen stays mounted. */
  visitedViews: ReadonlySet<string>;
  /** The tab of the Bible study screen. */
  bibleMode: string;
  /** Waits for the screen that is shown next. */
  request: ScreenRequest | null;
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

/** How the pages of the phone's menu begin. */
export const PHONE_PAGE = 'mobile-menu-';

/** Where the app starts; a page without the home screen starts at the Bible. */
export const homeView = (): string => (findScreenFeature('dashboard') ? 'dashboard' : 'bible');

export const useNavigation = create<Navigation>()(() => ({
  activeView: '',
  lastScreen: '',
  visitedViews: new Set(),
  bibleMode: 'read',
  request: null,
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
  const { activeView, lastScreen, visitedViews, backStack } = getState();
  const left = activeView && activeView !== view && isPhoneShellApp();
  setState({
    activeView: view,
    lastScreen: view.startsWith(PHONE_PAGE) ? lastScreen : view,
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

const showSermonStart = (request: ScreenRequest | null = null) =>
  showView('sermon', { sermonResetKey: getState().sermonResetKey + 1, request });

/** The one way by which menus, screens and events change the view. */
export function navigate(target: string): void {
  if (navigationBlocked()) return;
  if ((target === 'notices' || target === 'account') && hasOverlay(target)) {
    openOverlay(target);
  } else if (target === 'settings' || target === 'mobile-menu-settings') {
    if (isCompactShell()) showView('mobile-menu-settings');
    else openSettings();
  } else if (SETTINGS_PAGES.has(target) && !isCompactShell()) {
    openSettings(target.slice('settings-'.length));
  } else if (target === 'sermon-db' || target === 'sermon') {
    const { lastScreen, sermonBridge, sermonSection } = getState();
    // Who left the sermon on the desk for its slides or its passage goes back to it.
    const isErrand = lastScreen.startsWith('ppt') || (lastScreen === 'bible' && sermonBridge);
    if (target === 'sermon' && isErrand && ['manual', 'ai'].includes(sermonSection)) showView('sermon');
    else showSermonStart(target === 'sermon-db' ? { type: 'list-sermons' } : null);
  } else {
    showView(target);
  }
}

/** Shows the start of the sermon screen; what is begun there begins with the passage. */
export function writeSermonOn(passage: PassageReference): void {
  if (!navigationBlocked()) showSermonStart({ type: 'write-on', passage });
}

export function writeSermonOnDate(isoDate: string, sourceId?: string): void {
  if (!navigationBlocked()) showSermonStart({ type: 'new-sermon', isoDate, sourceId });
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

export function openSermonFromDashboard(sermon: SermonAddress): void {
  if (navigationBlocked()) return;
  const view = sermon.workspace === 'analysis' ? 'sermon-analysis' : 'sermon';
  showView(view, { request: { type: 'open-sermon', sermon } });
}

/** Tells whether the list of sermons took the words over. */
export function searchSermonsFromShell(text: string): boolean {
  const query = text.trim();
  if (!query || navigationBlocked()) return false;
  showView('sermon', { request: { type: 'find-sermons', query } });
  return true;
}

/** Shows a passage on the Bible study screen. */
export function openPassage(passage: { query?: unknown; fromSermon?: boolean; viewMode?: string }): void {
  const query = String(passage.query ?? '').trim();
  if (!query || navigationBlocked()) return;
  const data = { type: 'study', query, viewMode: passage.viewMode ?? 'read' };
  const request: ScreenRequest = { type: 'open-record', recordType: 'study', data };
  showView('bible', { sermonBridge: Boolean(passage.fromSermon), request });
}

export function openAccount(): void {
  if (hasOverlay('account')) openOverlay('account', 'sign-in');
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
    showView(view, { request: { type: 'open-record', recordType: type, data } });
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

/** Gives a screen what waits for it, once. */
export function takeRequest<Type extends ScreenRequest['type']>(
  ...types: readonly Type[]
): Extract<ScreenRequest, { type: Type }> | null {
  const { request } = getState();
  if (!request || !(types as readonly string[]).includes(request.type)) return null;
  setState({ request: null });
  return request as Extract<ScreenRequest, { type: Type }>;
}

/** What waits for this screen; it calls `finishPendingLoad` once it has taken it. */
export function usePendingLoad(types: readonly string[]): unknown {
  const request = useNavigation((state) => state.request);
  return request?.type === 'open-record' && types.includes(request.recordType) ? (request.data ?? request) : null;
}
export const finishPendingLoad = (): void => void takeRequest('open-record');

/** The sermon screen tells which part of it is shown, and whether that is the list of saved sermons. */
export const reportSermonSection = (sermonSection: string, sermonHistoryView: boolean): void =>
  setState({ sermonSection, sermonHistoryView });
