import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { SermonRecord } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { MainPointCard } from './MainPointCard';

test.each([
  ['II. 대지', '대지'],
  ['II. 믿음', ''],
])('a press on the title "%s" selects "%s", so that typing keeps its numeral', (point, selected) => {
  const sermon = { id: 'a', sermon_type: 'multi-point', body: [{}, { point }] } as unknown as SermonRecord;
  render(<MainPointCard sermon={sermon} point={{ point }} index={1} />, { wrapper: I18nProvider });
  const field = screen.getByLabelText<HTMLInputElement>('2대지 제목');
  fireEvent.click(field);
  expect(field.value.slice(field.selectionStart ?? 0, field.selectionEnd ?? 0)).toBe(selected);
});
