import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { SermonRecord } from '../../api';
import { I18nProvider } from '../../platform/ui';
import { LetteredSectionList } from './LetteredSectionList';

test('an older outline shows each of its lines, and runs none into the next', () => {
  const sub_points = ['A', 'B', 'C', 'D', 'E'].map((letter) => ({
    title: `${letter}. 부르심`,
    minor_points: ['그물을 버려두고', '따르니라'],
    section_content: '말씀',
  }));
  const sermon = { id: 'a', sermon_type: 'multi-point', body: [{ point: 'I. 제자', sub_points }] };
  render(<LetteredSectionList sermon={sermon as unknown as SermonRecord} point={0} />, { wrapper: I18nProvider });
  const [first] = screen.getAllByLabelText<HTMLTextAreaElement>('개요 한 줄');
  expect(first?.value).toBe('그물을 버려두고\n따르니라');
});
