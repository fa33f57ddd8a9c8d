import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { SermonCategoryManager } from './SermonCategoryManager';
import { CATEGORY_OPERATIONS } from './sermonList';

test.each([
  ['주일예배', '같은 이름의 분류가 이미 있습니다.'],
  ['가'.repeat(51), '분류 이름은 50자까지 쓸 수 있습니다.'],
])('the name "%s" is refused with a reason, and stays to be changed', async (name, reason) => {
  const { management } = CATEGORY_OPERATIONS;
  const data = [{ id: 'a', name: '주일예배', priority: 0, created_at: '', sermon_count: 0 }];
  vi.spyOn(management, 'list').mockResolvedValue({ data } as never);
  const add = vi.spyOn(management, 'add');
  const told = vi.fn();
  vi.stubGlobal('alert', told);
  render(<SermonCategoryManager onClose={() => {}} />, { wrapper: I18nProvider });
  await screen.findByText('주일예배');
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: '새 분류 이름' });
  fireEvent.change(field, { target: { value: name } });
  fireEvent.click(screen.getByRole('button', { name: '추가' }));
  expect([told.mock.calls, field.value]).toEqual([[[reason]], name]);
  expect(add).not.toHaveBeenCalled();
});
