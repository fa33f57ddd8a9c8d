import { render, screen, within } from '@testing-library/react';
import { BookOpen } from 'lucide-react';
import { expect, test, vi } from 'vitest';
import { Breadcrumbs } from './Breadcrumbs';
import { StepList } from './StepList';
import { resolveStepStates } from './steps';
import { Tile } from './Tile';

test.each([
  { done: ['a'], current: 'a', warn: [], states: ['done', 'current', 'todo'] },
  { done: [], current: 'c', warn: ['a'], states: ['warn', 'todo', 'current'] },
  { done: ['a', 'b'], current: undefined, warn: ['c'], states: ['done', 'done', 'warn'] },
])('one open step is the current one: $states', ({ done, current, warn, states }) => {
  expect(resolveStepStates(['a', 'b', 'c'], done, current, warn)).toEqual(states);
});

test('a tile is a button only when it does something', () => {
  const props = { icon: BookOpen, title: '본문 연구', hint: '성경을 읽습니다', badge: { text: '새 기능' } };
  const { rerender } = render(<Tile {...props} recommended onClick={vi.fn()} />);
  expect(screen.getByRole('button', { name: /본문 연구.*추천/ })).toBeTruthy();
  rerender(<Tile {...props} />);
  expect(screen.getByRole('heading', { name: '본문 연구' })).toBeTruthy();
});

test('a list of steps marks the current one and offers its action there', () => {
  const steps = [
    { id: 'passage', title: '본문', state: 'done' as const },
    { id: 'draft', title: '원고', state: 'current' as const },
  ];
  const { container, rerender } = render(
    <StepList steps={steps} title="" ariaLabel="진행" action={{ label: '이어서 쓰기', onClick: vi.fn() }} />,
  );
  const [, draft] = within(screen.getByRole('list', { name: '진행' })).getAllByRole('listitem');
  expect(draft?.getAttribute('aria-current')).toBe('step');
  expect(within(draft as HTMLElement).getByRole('button', { name: '이어서 쓰기' })).toBeTruthy();
  expect(screen.getByText('2단계 중 1 완료')).toBeTruthy();
  rerender(<StepList steps={[]} />);
  expect(container.innerHTML).toBe('');
});

test('the last step of a trail is the page itself, never a button', () => {
  render(
    <Breadcrumbs
      items={[
        { label: '홈', onClick: vi.fn() },
        { label: '설교', onClick: vi.fn() },
      ]}
    />,
  );
  const trail = within(screen.getByRole('navigation', { name: '현재 위치' }));
  expect(trail.getAllByRole('button').map((button) => button.textContent)).toEqual(['홈']);
  expect(trail.getByText('설교').getAttribute('aria-current')).toBe('page');
});
