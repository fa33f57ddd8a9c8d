import { expect, test } from 'vitest';
import { navigate, showView, useNavigation, writeSermonOn } from './navigation';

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
