// @vitest-environment happy-dom
import { act, cleanup, render, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { item, sceneOf, slideOf, textAt } from '../testing/slides';
import { placeLines } from '../text/textLines';
import { SlideSvg } from './SlideSvg';

afterEach(cleanup);

const verse = slideOf('verseQuote', 'verse', {
  items: [item('', '3 내 영혼을 소생시키시고 자기 이름을 위하여 의의 길로 인도하시는도다'), item('', '4 내가')],
});
const scene = sceneOf(verse, 'classic');

test('marks elements, paragraphs and words for motion, and hangs verses beside their numbers', () => {
  const { container } = render(
    <SlideSvg scene={scene} resolveImageUrl={() => null} splitText={{ 'scripture.body': 'word' }} />,
  );
  const lines = [...container.querySelectorAll('[data-key="scripture.body"] text > tspan')];
  expect(container.querySelector('svg')?.getAttribute('aria-label')).toBe('제목');
  expect(lines.map((line) => line.getAttribute('data-para')).join('')).toMatch(/^00+1$/);
  expect(lines[0]?.firstChild?.textContent).toBe('03');
  expect(lines[1]?.getAttribute('x')).toBe(lines[0]?.children[1]?.getAttribute('x'));
  expect([...container.querySelectorAll('[data-u]')].at(-1)?.getAttribute('data-u')).toBe('11');
});

test('stretches all lines but the last of a paragraph, and centres a lone letter', () => {
  const node = { ...textAt(scene, 'heading')!, paragraphs: ['가 나 다', '라'], lines: ['가 나', '다', '라'] };
  const placed = (align: 'justify' | 'distribute') =>
    placeLines({ ...node, align }).map((line) => (line.stretchTo ? 'stretched' : line.centred ? 'centred' : 'plain'));
  expect([placed('justify'), placed('distribute')]).toEqual([
    ['stretched', 'plain', 'plain'],
    ['stretched', 'centred', 'centred'],
  ]);
});

test('a picture that arrives late never replaces a newer one', async () => {
  let arrive = (_url: string) => {};
  const slow = new Promise<string>((resolve) => {
    arrive = resolve;
  });
  const slide = (imageId: string) => (
    <SlideSvg
      scene={sceneOf({ ...verse, imageId }, 'classic')}
      resolveImageUrl={(id) => (id === 'old' ? slow : 'new.png')}
    />
  );
  const { container, rerender } = render(slide('old'));
  rerender(slide('new'));
  await waitFor(() => expect(container.querySelector('image')).not.toBeNull());
  await act(async () => arrive('old.png'));
  expect(container.querySelector('image')?.getAttribute('href')).toMatch(/^new\.png/);
});
