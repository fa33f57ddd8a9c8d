import { expect, onTestFinished, test } from 'vitest';
import { baseDeckMotion, composeDeckScenes, contrastRatio, DEFAULT_MOTION_SETTINGS, type TextNode } from '../../deck';
import { deckOf, item, sceneOf, slideOf, textAt } from '../../deck/testing';
import { fakeServer } from '../../platform/testing';
import { canEditVerses } from '../../reader';
import { writeSermonWritingBiblePreference } from '../../scripture';
import { fixContrastColor } from '../look/colors';
import {
  patchElementEffect,
  resetElementEffect,
  setElementEffect,
  sliderToSpeed,
  speedToSlider,
} from '../motion/motionEdits';
import {
  collectSlideVerseGroups,
  correctionOfLine,
  passageOfVerse,
  readVerseOfLine,
  replaceSlideVerseLine,
  verseLinesOfText,
} from '../refine/verseFix';
import { applyBulkEdit, bulkElements, commonFontSize } from './bulkEdit';
import { iconSlotForKey, resizePatch, setElementStyle } from './elementStyles';
import { applyItemOperation } from './itemList';
import { arrangeSlideElement, canArrange } from './layering';
import { applyTextSlotEdit, resolveTextSlot } from './textSlots';

const cards = slideOf(
  'cardsRow',
  'summary',
  { heading: '믿음의 길', items: [item('하나', '가'), item('둘', '나'), item('셋', '다')] },
  { id: 's' },
);
const still = baseDeckMotion(DEFAULT_MOTION_SETTINGS);
const shows = (key: string, text: string) =>
  ({ ...textAt(sceneOf(cards, 'classic'), 'heading'), key, paragraphs: [text] }) as TextNode;

test.each([
  [{ kind: 'move', from: 0, to: 2 }, '나다가', 'items.2.body'],
  [{ kind: 'insert', at: -5 }, '가나다', 'items.1.body'],
  [{ kind: 'remove', at: 0 }, '나다', undefined],
  [{ kind: 'remove', at: 5 }, '가나다', 'items.0.body'],
] as const)('styles and effects follow their item: %o', (operation, texts, key) => {
  const moving = setElementEffect(still, { slideId: 's', key: 'items.0.body' }, 'off');
  const { slide, motion } = applyItemOperation(
    setElementStyle(cards, 'items.0.body', { bold: false }),
    moving,
    operation,
  );
  expect([
    slide.content.items.map(({ text }) => text).join(''),
    Object.keys(slide.styles ?? {})[0],
    Object.keys(motion?.slides.s?.effects ?? {})[0],
  ]).toEqual([texts, key, key]);
});

test('a style that says nothing any more leaves no trace', () =>
  expect(
    setElementStyle(
      setElementStyle(cards, 'heading', { sizeStep: 1 }, { role: 'heading', textHash: '00000000' }),
      'heading',
      { sizeStep: 0 },
    ),
  ).toStrictEqual(cards));

test('an element finds its text past empty items and through an ellipsis, but not among twins', () => {
  const content = { ...cards.content, items: [item(''), item('믿음의 길', '가'), item('둘', '나')] };
  expect(resolveTextSlot(shows('items.1.body', '나'), content)?.path).toEqual({ field: 'itemText', index: 2 });
  expect(resolveTextSlot(shows('heading', '믿음의…'), content)).toMatchObject({
    original: '믿음의 길',
    processed: true,
  });
  expect([
    resolveTextSlot(shows('label', '믿음의 길'), content),
    resolveTextSlot(shows('items.1.number', '나'), content),
  ]).toEqual([null, null]);
  const verse = item('', '16 하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니');
  const quoting = { ...cards.content, items: [verse, item('', '이처럼 사랑하사')] };
  expect(resolveTextSlot(shows('items.0.body', '이처럼 사랑하사'), quoting)?.path).toEqual({
    field: 'itemText',
    index: 1,
  });
  expect(iconSlotForKey('items.1.icon', 'star', content)?.index).toBe(2);
  expect(applyTextSlotEdit(content, { field: 'heading' }, '두 \n 줄').heading).toBe('두 줄');
});

test('what is brought to the front is drawn there', () => {
  const { nodes } = sceneOf(arrangeSlideElement(cards, sceneOf(cards, 'classic').nodes, 'heading', 'front'), 'classic');
  expect([canArrange(nodes, 'heading', 'forward'), canArrange(nodes, 'heading', 'back')]).toEqual([false, true]);
});

test('a bulk edit moves each size from its own, on the chosen slides only', () => {
  const slides = [20, 24, 30].map((sizePt) => ({ ...setElementStyle(cards, 'heading', { sizePt }), id: `s${sizePt}` }));
  const titles = bulkElements(slides, composeDeckScenes(slides, deckOf('classic')), { slideIds: ['s20', 's24'] }).get(
    'title',
  )!;
  expect(commonFontSize(titles)).toBeNull();
  expect(
    applyBulkEdit(slides, titles, { kind: 'size', delta: 1 }).map(({ styles, edited }) => [
      styles?.heading?.sizePt,
      edited,
    ]),
  ).toEqual([
    [21, true],
    [25, true],
    [30, undefined],
  ]);
});

test('the size buttons also move a size that was chosen in points, each within its limits', () =>
  expect([
    resizePatch(undefined, 1),
    resizePatch({ sizeStep: 2 }, 1),
    resizePatch({ sizePt: 40 }, 1),
    resizePatch({ sizePt: 40 }, -1),
    resizePatch({ sizePt: 6 }, -1),
  ]).toEqual([{ sizeStep: 1 }, null, { sizePt: 44 }, { sizePt: 36 }, null]));

test('an effect is patched over the automatic one, within its limits', () => {
  const target = { slideId: 's', key: 'heading' };
  const patched = patchElementEffect(
    setElementEffect(still, target, 'off'),
    target,
    { effect: 'entr.fade', variant: 'l' },
    { dur: 90, delay: -1, variant: undefined },
  );
  expect(patched.slides).toStrictEqual({ s: { effects: { heading: { effect: 'entr.fade', dur: 59.99, delay: 0 } } } });
  expect(resetElementEffect(patched, target)).toEqual(still);
  expect(setElementEffect(still, { ...target, key: '__proto__' }, 'off')).toBe(still);
  expect([speedToSlider(2), sliderToSpeed(0.05), sliderToSpeed(0.25)]).toEqual([-1, 1, 0.841]);
});

test('a pale colour keeps its hue and darkens just enough', () => {
  const fixed = fixContrastColor('FF8080', 'FFFFFF');
  expect(fixed).toMatch(/^[D-F].0000$/);
  expect(contrastRatio(fixed, 'FFFFFF')).toBeCloseTo(4.6, 0.7);
  expect(fixContrastColor('1D4ED8', 'FFFFFF')).toBe('1D4ED8');
});

test('a verse line is replaced only while it reads as the Bible did', () => {
  const verse = slideOf('verseQuote', 'verse', {
    heading: '이어서 읽기: 요한복음 3:16-18',
    items: [item('', '머리말\n3:016 옛 글')],
  });
  const [{ ref, lines } = { ref: '', lines: [] }] = collectSlideVerseGroups(verse);
  expect([ref, lines.map(({ key }) => key)]).toEqual(['요한복음 3:16-18', ['3:16']]);
  const replace = (oldLine: string) =>
    replaceSlideVerseLine(verse.content, { line: lines[0]!, oldLine, newLine: '16 새 글' });
  expect([replace('3:016 옛 글').content.items[0]!.text, replace('16 다른 글').status]).toEqual([
    '머리말\n16 새 글',
    'skipped-edited',
  ]);
});

test('verses can be corrected where their Bible takes it', () => {
  onTestFinished(() => void writeSermonWritingBiblePreference(null, 'en'));
  expect([canEditVerses('ko'), canEditVerses('en')]).toEqual([true, false]);
  for (const [code, source, isOffered] of [
    ['kjv', 'bundled', false],
    ['web', 'user-module', true],
  ] as const) {
    writeSermonWritingBiblePreference({ id: code, code, title: code, language: 'en', source }, 'en');
    expect(canEditVerses('en')).toBe(isOffered);
  }
});

test.each([
  ['시편 23편', '2', '시편', 23],
  ['요 3:16; 롬 5:8', '8', '로마서', 5],
  ['마 5-7장', '6:9', '마태복음', 5],
])('of %s, verse %s is found', (reference, verse, book, chapter) =>
  expect(passageOfVerse(reference, verse)).toMatchObject({ book, chapter }),
);

test('the verse to correct is the one whose words stand on the slide, also when an earlier chapter has its number', async () => {
  const chapter = (number: number, ...texts: string[]) => ({
    chapter: number,
    verses: texts.map((text, at) => ({ verse: at + 1, text })),
  });
  fakeServer({
    './bible/krv/bible.json': () => ({
      books: { 요한복음: [chapter(3, '니고데모라 하는 사람이', '그가 밤에'), chapter(4, '예수의 제자를 삼고')] },
    }),
  });
  const placeOf = async (reference: string, line: string) => {
    const found = await readVerseOfLine(reference, verseLinesOfText(line, 0)[0]!, 'ko');
    return typeof found === 'string' ? found : [found.dialog.place.chapter, found.dialog.place.verse, found.oldLine];
  };
  expect(await placeOf('요한복음 3:2-4:1', '1 예수의 제자를 삼고')).toEqual([4, 1, '1 예수의 제자를 삼고']);
  expect(await placeOf('요한복음 3:1-4:1', '1 예수의 제자를')).toEqual([4, 1, '1 예수의 제자를 삼고']);
  expect(await placeOf('요한복음 3:1-4:1', '1 니고데모라 하는 사람이')).toEqual([3, 1, '1 니고데모라 하는 사람이']);
  expect(await placeOf('요한복음 3:1-4:1', '1 내가 고친 글')).toBe('unreadable');
});

test('of a verse that goes on on the next slide, only the part that stands here is corrected', () => {
  const [line] = verseLinesOfText('3 사랑하는 자들아 내가', 0);
  const oldLine = '3 사랑하는 자들아 내가 우리의 구원을';
  const corrected = (newLine: string) => correctionOfLine({ line: line!, oldLine, newLine });
  expect(corrected('3 사랑하는 이들아 내가 우리의 구원을')).toMatchObject({
    oldLine: '3 사랑하는 자들아 내가',
    newLine: '3 사랑하는 이들아 내가',
  });
  expect(corrected('3 사랑하는 자들아 내가 우리의 구원에')).toBeNull();
});
