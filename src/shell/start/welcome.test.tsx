import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { announce } from '../../platform';
import { listenForNewAccount } from './newAccount';
import { WelcomeHost } from './welcome';

test('who signs in before the greeting has loaded is greeted all the same, once', () => {
  const stop = listenForNewAccount();
  announce('halvenmoor-welcome', { name: '김은혜' });
  stop();
  const { unmount } = render(<WelcomeHost />);
  expect(screen.getByRole('dialog').textContent).toContain('김은혜님');
  fireEvent.click(screen.getByRole('button', { name: '시작하기' }));
  unmount();
  render(<WelcomeHost />);
  expect(screen.queryByRole('dialog')).toBeNull();
});
