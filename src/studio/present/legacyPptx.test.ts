import { strFromU8, unzipSync } from 'fflate';
import { expect, test } from 'vitest';
import { item, slideOf } from '../../deck/testing';
import { type LegacySlide, specToLegacySlide } from '../fromSermon/legacySlides';
import { DEFAULT_STUDIO_PREFS } from '../studioPrefs';
import { deckFileName } from './exportStudioDeck';
import { writeLegacyPptx } from './legacyPptx';

const DOT =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
const slide = (more: Partial<LegacySlide>): LegacySlide => ({
  id: 's',
  kind: 'body',
  visual: 'cards',
  heading: '제\u000B목',
  lines: ['하나', '둘', '셋', '넷'],
  notes: '',
  included: true,
  ...more,
});

test('every line is in the file, no control character is, and a missing picture is told', async () => {
  const { bytes, warnings } = await writeLegacyPptx({
    slides: [
      slide({}),
      slide({ included: false }),
      slide({ visual: 'hero', imageId: 'gone' }),
      slide({ visual: 'text', imageId: 'dot', imagePlacement: 'full' }),
    ],
    prefs: DEFAULT_STUDIO_PREFS,
    emptyBlockedMessage: '',
    resolveImageUrl: async (id) => (id === 'dot' ? DOT : ''),
    logoUrl: null,
  });
  const pages = Object.entries(unzipSync(bytes)).flatMap(([name, xml]) =>
    /slides\/slide\d+\.xml$/.test(name) ? strFromU8(xml) : [],
  );
  expect(pages.map((xml) => [xml.includes('넷'), xml.includes('\u000B')])).toEqual(Array(3).fill([true, false]));
  expect(warnings).toEqual([expect.stringContaining('2장')]);
});

test('the labels of a planned slide are in the file, with and without a text', async () => {
  const items = [item('먼저 주신 사랑', '우리가 알기 전에 오셨습니다'), item('누구에게 전합니까?')];
  const { bytes } = await writeLegacyPptx({
    slides: [specToLegacySlide(slideOf('pointPillars', 'pillars', { items }))],
    prefs: DEFAULT_STUDIO_PREFS,
    emptyBlockedMessage: '',
    resolveImageUrl: async () => '',
    logoUrl: null,
  });
  const page = strFromU8(unzipSync(bytes)['ppt/slides/slide1.xml']!);
  for (const { label, text } of items) expect(page).toMatch(new RegExp(`${label.replace('?', '.')}.*${text}`, 's'));
});

test('the file is named after the sermon', () =>
  expect(['요 3:16/17', ''].map(deckFileName)).toEqual(['요 3_16_17.pptx', 'sermon.pptx']));

test('a wide logo and a wide picture keep their proportions', async () => {
  const wide = `data:image/png;base64,${btoa('\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0\x40\0\0\0\x20')}`;
  const { bytes } = await writeLegacyPptx({
    slides: [slide({ visual: 'text', imageId: 'wide', imagePlacement: 'right' })],
    prefs: DEFAULT_STUDIO_PREFS,
    emptyBlockedMessage: '',
    resolveImageUrl: async () => wide,
    logoUrl: wide,
  });
  const pictures = strFromU8(unzipSync(bytes)['ppt/slides/slide1.xml']!).match(/<p:pic>.*?<\/p:pic>/gs) ?? [];
  const shown = pictures.map((xml) => {
    const [left = 0, right = 0] = ['l', 'r'].map((side) => Number(new RegExp(` ${side}="(\\d+)"`).exec(xml)?.[1] ?? 0));
    const [, w, h] = /<a:ext cx="(\d+)" cy="(\d+)"/.exec(xml) ?? [];
    return Number(w) / Number(h) / (1 - (left + right) / 100_000);
  });
  expect(shown).toEqual([expect.closeTo(2, 2), expect.closeTo(2, 2)]);
});
