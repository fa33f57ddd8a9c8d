import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { I18nProvider } from '../../platform/ui';
import ImageStudioPanel from './ImageStudioPanel';

test('a new picture takes the place of a kept one only', async () => {
  let drawn = 0;
  vi.spyOn(api, 'generateImage').mockImplementation(async () => {
    const imageBase64 = `data:image/png;base64,${'A'.repeat(++drawn * 4)}`;
    return { data: { images: [imageBase64], imageBase64 } } as never;
  });
  const keeping = vi.spyOn(api, 'saveGeneratedImage').mockResolvedValue({ data: {} } as never);
  render(<ImageStudioPanel view="image-studio" active={false} />, { wrapper: I18nProvider });
  const keepButtons = () => screen.queryAllByRole('button', { name: '자료 보관함에 저장' });
  async function draw(prompt: string) {
    fireEvent.change(screen.getByLabelText('이미지 설명'), { target: { value: prompt } });
    fireEvent.click(screen.getByRole('button', { name: '이미지 만들기' }));
    await screen.findByRole('button', { name: '이미지 만들기' });
  }
  await draw('갈릴리 호수');
  await draw('겨자씨');
  expect(keepButtons()).toHaveLength(2);
  fireEvent.click(keepButtons()[1] as HTMLElement);
  await screen.findByText('자료 보관함에 저장했습니다.');
  expect(keeping).toHaveBeenCalledWith(expect.objectContaining({ prompt: '갈릴리 호수' }));
  await draw('포도나무');
  expect([keepButtons().length, screen.queryByText('자료 보관함에 저장했습니다.')]).toEqual([2, null]);
});
