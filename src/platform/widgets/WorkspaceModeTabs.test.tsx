import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { WorkspaceModeTabs } from './WorkspaceModeTabs';

const tabs = ['읽기', '연구', '기록'].map((label) => ({ id: label, label, icon: null }));
const change = vi.fn();
const show = (activeId: string) =>
  render(<WorkspaceModeTabs tiles tabs={tabs} activeId={activeId} onChange={change} />);
const press = (key: string) => fireEvent.keyDown(document.activeElement ?? document.body, { key });

beforeEach(() => document.documentElement.classList.add('ui-modern'));

test('arrows move the focus around the tabs, and only a click selects', () => {
  show('읽기');
  screen.getByRole('tab', { name: '읽기' }).focus();
  const visited = ['ArrowLeft', 'ArrowRight', 'ArrowRight', 'End', 'Home', 'a'].map((key) => {
    press(key);
    return document.activeElement?.textContent;
  });
  expect(visited).toEqual(['기록', '읽기', '연구', '기록', '읽기', '읽기']);
  expect(change).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('tab', { name: '연구' }));
  expect(change).toHaveBeenCalledWith('연구');
});

test('without an active tab the first one can be reached by keyboard', () => {
  show('');
  expect(screen.getAllByRole('tab').map((tab) => tab.tabIndex)).toEqual([0, -1, -1]);
});
