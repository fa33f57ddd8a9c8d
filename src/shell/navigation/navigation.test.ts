import { expect, test } from 'vitest';
import { navigate, useNavigation, writeSermonOn } from './navigation';

test.each([
  ['ppt', 'manual', true],
  ['ppt', 'database', false],
  ['dashboard', 'manual', false],
  ['bible', 'manual', false],
])(
  'from %s, with the sermon screen at "%s", the menu leads back to the desk: %s',
  (activeView, sermonSection, isBack) => {
    useNavigation.setState({ activeView, sermonSection, sermonResetKey: 0, sermonBridge: false });
    navigate('sermon');
    expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: isBack ? 0 : 1 });
  },
);

test('whoever looked up the passage of the sermon on the desk goes back to it, unless they begin another', () => {
  const reading = { activeView: 'bible', sermonBridge: true, sermonSection: 'manual', sermonResetKey: 0 };
  useNavigation.setState(reading);
  navigate('sermon');
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 0 });
  useNavigation.setState(reading);
  writeSermonOn({ book: '창세기', chapter: 1, startVerse: 1, endVerse: 3 });
  expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: 1 });
});
