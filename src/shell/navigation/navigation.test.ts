import { expect, test } from 'vitest';
import { pressBack } from '../phone/phoneBack';
import {
  navigate,
  navigateBibleMode,
  openPassage,
  openRecord,
  showView,
  useNavigation,
  writeSermonOn,
} from './navigation';

test.each([
  ['ppt', 'manual', true],
  ['ppt', 'database', false],
  ['dashboard', 'manual', false],
  ['bible', 'manual', false],
])('from %s, with the sermon screen at "%s", the menu leads back to the desk: %s', (view, sermonSection, isBack) => {
  for (const menu of [null, 'mobile-menu-sermon']) {
    useNavigation.setState({ sermonSection, sermonResetKey: 0, sermonBridge: false });
    showView(view);
    if (menu) navigate(menu);
    navigate('sermon');
    expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: isBack ? 0 : 1 });
  }
});

test('whoever looked up the passage of the sermon on the desk goes back to it, unless they begin another', () => {
  useNavigation.setState({ sermonSection: 'manual', sermonResetKey: 0 });
  showView('bible', { sermonBridge: true });
  navigate('sermon');
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 0 });
  showView('bible', { sermonBridge: true });
  writeSermonOn({ book: '창세기', chapter: 1, startVerse: 1, endVerse: 3 });
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 1 });
});

test.each([
  ['the menu', () => navigate('bible')],
  ['the palette', () => navigateBibleMode('deep')],
  ['the library', () => openRecord('study', {})],
])('who comes to the Bible by %s after such a look-up begins at the start page', (_, comeToBible) => {
  useNavigation.setState({ sermonSection: 'manual', sermonResetKey: 0 });
  openPassage({ query: '요 3:16', fromSermon: true });
  navigate('sermon');
  expect(useNavigation.getState().sermonResetKey).toBe(0);
  comeToBible();
  navigate('sermon');
  expect(useNavigation.getState().sermonResetKey).toBe(1);
});

test("the phone's back button leads to the look-up as it was left", () => {
  useNavigation.setState({ sermonSection: 'manual', sermonResetKey: 0 });
  openPassage({ query: '요 3:16', fromSermon: true });
  navigate('dictionary');
  useNavigation.setState({ backStack: ['bible'] });
  pressBack();
  navigate('sermon');
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 0 });
});
