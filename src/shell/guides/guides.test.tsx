import { act, fireEvent, render, renderHook, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import '../../features';
import { announce, onAppEvent } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import { SermonDbTopToggle } from './FoldButton';
import { keepGuideFold } from './folds';
import { fireGuideAction, setScreenGuideContext, subscribeScreenGuides, useScreenGuideAction } from './guideContexts';
import { guideCrumbPath } from './guideCrumbPath';
import { ScreenGuidePanel } from './ScreenGuidePanel';
import { ScreenHead } from './ScreenHead';
import { bibleGuideHint, type GuideContext, type GuideScreen, getScreenGuide } from './screenGuides';

const show = (screenId: GuideScreen) => render(<ScreenGuidePanel screenId={screenId} />, { wrapper: I18nProvider });
const tile = (name: RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });

beforeEach(() => {
  document.documentElement.classList.add('ui-modern');
  vi.stubGlobal('innerWidth', 1280);
  localStorage.clear();
});

test.each<[GuideScreen, string | undefined, string[]]>([
  ['dashboard', undefined, ['Home']],
  ['original', undefined, ['Home', 'Research', 'Original & commentary']],
  ['bible', 'strongs', ['Home', 'Research', 'Bible study', "Strong's codes"]],
  ['bible', 'versions', ['Home', 'Research', 'Bible study']],
])('the trail of %s in the view %s', (id, view, trail) => {
  expect(guideCrumbPath(id, view, 'en')).toEqual(trail);
});

test.each<[GuideContext, string | null, RegExp]>([
  [{}, null, /최근 기록 탭/],
  [{ view: 'other', hasManuscript: true }, null, /최근 기록 탭/],
  [{ view: 'input', busy: true, hasManuscript: true }, null, /분석하는 중/],
  [{ view: 'input' }, 'source', /‘원고 넣기’로/],
  [{ view: 'input', isNarrow: true }, 'source', /‘분석·재구성’에서 ‘문서 가져오기’/],
  [{ view: 'input', hasManuscript: true }, 'analyze', /렌즈를 고르고/],
  [{ view: 'input', hasManuscript: true, hasReport: true }, 'reformat', /고칠 항목/],
])('the analysis of a sermon at %j suggests %s', (context, suggested, next) => {
  const guide = getScreenGuide('sermon-analysis');
  expect(guide.recommend?.(context)).toBe(suggested);
  expect(guide.next(context)?.ko).toMatch(next);
});

test('only the screens of the table have a guide', () => {
  expect(getScreenGuide('constructor')).toBeNull();
});

test('the name in the trail is the title, and figures take the tasks into their row', () => {
  render(<ScreenHead screenId="sermon-db" figures={[{ label: '전체 설교', value: 3 }]} />, { wrapper: I18nProvider });
  expect(screen.getByRole('heading', { name: '설교 자료' }).title).toMatch(/^저장된 설교를/);
  expect(screen.getByText('전체 설교').closest('div')?.textContent).toBe('전체 설교3파일에서 가져오기새 설교 쓰기');
});

test('a guide tells the step that comes next, and knows one for every view', () => {
  expect(bibleGuideHint({ view: 'read' }).en).toBe('Choose a book, chapter and verse to see the passage.');
  expect(bibleGuideHint({ view: 'read', hasPassage: true }).en).toContain('tap a word');
  expect(getScreenGuide('sermon').next({ view: 'unknown' })).toEqual(getScreenGuide('sermon').next({}));
});

test('the home screen suggests a new sermon first, then the one that is being written', () => {
  const visited: unknown[] = [];
  const asked: unknown[] = [];
  const stops = [
    onAppEvent('halvenmoor-guide-nav', ({ tab }) => visited.push(tab)),
    onAppEvent('halvenmoor-guide-action', (detail) => asked.push(detail)),
  ];
  show('dashboard');
  expect(tile(/이어서 쓰기/).disabled).toBe(true);
  fireEvent.click(tile(/새 설교 쓰기.*추천/));
  expect(visited).toEqual(['sermon']);

  const latestTitle = '광야에서 배우는 감사와 그리움이 자라는 자리';
  act(() => setScreenGuideContext('dashboard', { hasSermon: true, latestTitle, latestStatus: 'preparing' }));
  expect(tile(/이어서 쓰기/).textContent).toContain('‘광야에서 배우는 감사와 그리…’ · 원고 단계');
  fireEvent.click(tile(/이어서 쓰기.*추천/));
  expect(asked).toEqual([{ screen: 'dashboard', id: 'continue' }]);
  for (const stop of stops) stop();
});

test('a folded guide stays folded and still says what comes next', () => {
  const first = show('series');
  fireEvent.click(screen.getByRole('button', { name: '안내 접기' }));
  first.unmount();
  show('series');
  expect(screen.queryByRole('group')).toBeNull();
  expect(screen.getByText(/카드에서 진행과 날짜를/)).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: '안내 펼치기' }));
  expect(within(screen.getByRole('group')).getAllByRole('button')).toHaveLength(2);
});

test('phones start with a folded guide', () => {
  vi.stubGlobal('innerWidth', 599);
  show('sermon-db');
  expect(screen.getByRole('button', { name: '안내 펼치기' })).toBeTruthy();
});

test('nothing folds the buttons beside figures away, and one who folded them has them again', () => {
  keepGuideFold('sermon-db', true);
  render(<ScreenHead screenId="sermon-db" figures={[{ label: '전체 설교', value: 3 }]} />, { wrapper: I18nProvider });
  expect(screen.getByRole('button', { name: '새 설교 쓰기' })).toBeTruthy();
  expect(screen.queryByRole('button', { name: /^안내/ })).toBeNull();
});

test('what stands above the saved sermons stays folded, in every window', () => {
  const first = render(<SermonDbTopToggle />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByRole('button', { name: '설교 자료 상단 영역 접기', expanded: true }));
  first.unmount();
  render(<SermonDbTopToggle />, { wrapper: I18nProvider });
  expect(screen.getByRole('button', { name: '설교 자료 상단 영역 펼치기', expanded: false })).toBeTruthy();
  localStorage.setItem('halvenmoor.sermonDb.collapsed.v1', '0');
  fireEvent(window, new StorageEvent('storage'));
  expect(screen.getByRole('button', { name: '설교 자료 상단 영역 접기' })).toBeTruthy();
});

test('only a change is news to the guides', () => {
  const listener = vi.fn();
  const stop = subscribeScreenGuides(listener);
  setScreenGuideContext('ppt', { view: 'create' });
  setScreenGuideContext('ppt', { view: 'create' });
  expect(listener).toHaveBeenCalledTimes(1);
  setScreenGuideContext('ppt', { view: 'export' });
  expect(listener).toHaveBeenCalledTimes(2);
  stop();
});

test('a screen answers only what its own guide asks', () => {
  const answer = vi.fn();
  renderHook(() => useScreenGuideAction('series', answer));
  fireGuideAction('sermon', 'manual');
  announce('halvenmoor-guide-action', { screen: 'series', id: 7 });
  fireGuideAction('series', 'add');
  expect(answer.mock.calls).toEqual([['add']]);
});

test('the classic chrome has neither heads nor guides', () => {
  document.documentElement.classList.remove('ui-modern');
  const { container } = render(<ScreenHead title="시리즈" screenId="series" />, { wrapper: I18nProvider });
  expect(container.innerHTML).toBe('');
});

test('on a phone the help names no key', () => {
  expect(getScreenGuide('help').next({})?.ko).toContain('Ctrl K');
  vi.stubGlobal('innerWidth', 390);
  expect(getScreenGuide('help').next({})?.ko).not.toContain('Ctrl K');
});
