import { expect, test } from 'vitest';
import { navigate, useNavigation } from './navigation';

test.each([
  ['ppt', 'manual', true],
  ['ppt', 'database', false],
  ['dashboard', 'manual', false],
])(
  'from %s, with the sermon screen at "%s", the menu leads back to the desk: %s',
  (activeView, sermonSection, isBack) => {
    useNavigation.setState({ activeView, sermonSection, sermonResetKey: 0 });
    navigate('sermon');
    expect(useNavigation.getState()).toMatchObject({ activeView: 'sermon', sermonResetKey: isBack ? 0 : 1 });
  },
);
