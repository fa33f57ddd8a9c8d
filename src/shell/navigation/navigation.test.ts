import { expect, test } from 'vitest';
import { navigate, showView, useNavigation, writeSermonOn } from './navigation';

test.each([
  ['ppt', 'manual', true],
  ['ppt', 'database', false],
  ['dashboard', 'manual', false],
  ['bible', 'manual', true],
  ['bible-research', 'ai', true],
  ['bible', 'home', false],
])('from %s, with the sermon screen at "%s", the menu leads back to the desk: %s', (view, sermonSection, isBack) => {
  for (const menu of [null, 'mobile-menu-sermon']) {
    useNavigation.setState({ sermonSection, sermonResetKey: 0 });
    showView(view);
    if (menu) navigate(menu);
    navigate('sermon');
    expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: isBack ? 0 : 1 });
  }
});

test('whoever begins a sermon on the passage that they read leaves the one on the desk', () => {
  useNavigation.setState({ activeView: 'bible', sermonSection: 'manual', sermonResetKey: 0 });
  writeSermonOn({ book: '창세기', chapter: 1, startVerse: 1, endVerse: 3 });
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 1 });
});
