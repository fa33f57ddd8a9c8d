import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { BibleChapterVersePicker } from './BibleChapterVersePicker';

test('a book is typed with the space after its number, and what follows a press is a number of its own', () => {
  render(<BibleChapterVersePicker passage={null} step="book" anchor="--a" onChoose={() => {}} onClose={() => {}} />, {
    wrapper: I18nProvider,
  });
  const cell = () => document.activeElement as HTMLElement;
  // As in a browser, where a button is pressed by Enter and the space.
  function type(keys: string) {
    for (const key of keys) {
      const isPress = fireEvent.keyDown(cell(), { key: key === '\n' ? 'Enter' : key }) && /\s/.test(key);
      if (isPress) fireEvent.click(cell());
    }
  }
  type('1 t');
  expect(cell().textContent).toBe('데살로니가전서');
  type('\n4\n13');
  expect(cell().textContent).toBe('13');
  screen.getByRole('heading', { name: /데살로니가전서 4장/ });
});
