/*
 * Checks what becomes of a user's changes when slides are composed again: styles on elements,
 * larger letters, fonts, stacking order and splitting. Small builders make a slide spec, `sceneOf`
 * turns it into a scene, and `textOf` picks one text node out of it by key. Most of the tests set
 * a styled slide beside its plain twin, so that they depend on differences rather than on exact
 * measures.
 */
import { expect, test } from 'vitest';
import { type ElementStyle, nodeAnchor } from '../model/elementStyle';
import { attachSlideBases } from '../model/slideBases';
import { findSceneNode } from '../motion/sceneMotion';
import type { TextNode } from '../scene/sceneNode';
import { deckOf, item, sceneOf, slideOf } from '../testing/slides';
import { restoreNodeOrder, unmatchedStyleKeys } from './elementStyles';
import { checkSceneLayout, countHardWarnings } from './layoutChecks';
import { composeDeckDrafts } from './retries';

/**
 * Long enough to wrap in a card, which the tests on hanging lines, shrinking and splitting need.
 */
const LONG = '그가 나를 푸른 초장에 누이시며 쉴만한 물 가으로 인도하시는도다 내 영혼을 소생시키시고 자기 이름을 위하여';
const cards = (styles?: Record<string, ElementStyle>, texts = ['초장', '물가']) =>
  slideOf('cardsRow', 'summary', { items: texts.map((text) => item('라벨', text)) }, { styles });
const verses = (styles?: Record<string, ElementStyle>) =>
  slideOf('verseQuote', 'verse', { items: [item('', `2 ${LONG}`)] }, { styles });
/**
 * The cast takes for granted that the key exists and belongs to a text.
 */
const textOf = (spec: ReturnType<typeof cards>, key: string, deck = deckOf('classic')) =>
  findSceneNode(sceneOf(spec, deck), key) as TextNode;

test('a style follows its text to another key, stays when the text is edited, and is reported when neither is left', () => {
  // The anchor comes from the unstyled slide and so remembers the first card's text. The second
  // style has no anchor and names a key that two cards don't produce.
  const styles = {
    'items.0.body': { color: 'FF0000', anchor: nodeAnchor(textOf(cards(), 'items.0.body')) },
    'items.7.body': { bold: true },
  };
  expect(textOf(cards(styles, ['물가', '초장']), 'items.1.body').color).toBe('FF0000');
  // Neither card holds the remembered text any more, so the style falls back on its key, where the
  // role still agrees.
  expect(textOf(cards(styles, ['풀밭', '물가']), 'items.0.body').color).toBe('FF0000');
  expect(unmatchedStyleKeys(sceneOf(cards(styles), 'classic'), styles)).toEqual(['items.7.body']);
});

test('a larger verse is wrapped again with its number, keeps its size and is flagged', () => {
  const [plain, large] = [undefined, { 'scripture.body': { sizePt: 90 } }].map((styles) =>
    textOf(verses(styles), 'scripture.body'),
  );
  expect(large).toMatchObject({ fontSize: 90, overflow: true });
  expect(large!.lines.length).toBeGreaterThan(plain!.lines.length);
  // The first run of the first line is the one with the verse number, which must not grow with the
  // body.
  expect(large!.spans![0]![0]).toEqual(plain!.spans![0]![0]);
  // Runs and lines are two views of the same text, so wrapping has to cut both at the same places.
  expect(large!.spans!.map((runs) => runs.map(({ text }) => text).join(''))).toEqual(large!.lines);
  expect(textOf(verses({ 'scripture.body': { align: 'center' } }), 'scripture.body').verse).toBeUndefined();
});

test.each([1, 2, 3])('%i paragraphs with room around them take larger letters', (count) => {
  const texts = ['예수님도 이 배에 계신다', '바람이 그친다', '함께 건너간다'].slice(0, count);
  const scene = sceneOf(
    slideOf(
      'textRows',
      'summary',
      { items: texts.map((text) => item('', text)) },
      { styles: { 'items.0.body': { sizeStep: 2 } } },
    ),
    'classic',
  );
  // Warnings gathered while composing and those of a separate check of the finished layout both
  // have to be free of hard ones.
  expect(countHardWarnings(scene.warnings)).toBe(0);
  expect(countHardWarnings(checkSceneLayout(scene, deckOf('classic').theme))).toBe(0);
});

test("a list hangs by its marker, and a wider face of the deck's shrinks what would no longer fit", () => {
  const { hang, fontSize } = textOf(
    cards({ 'items.0.body': { hangIndent: 'auto', align: 'left' } }, [`1. ${LONG}`, '물가']),
    'items.0.body',
  );
  // The indent is 1.5 times the letter size, turned from points into inches: 24 pt would give 0.5.
  expect(hang?.w[1]).toBeCloseTo((1.5 * fontSize) / 72, 2);
  expect(hang?.cont.slice(0, 2)).toEqual([false, true]);
  // A bullet in the text is enough to make it hang without a style, and an explicit 0 turns that
  // off.
  const list = [`• ${LONG}`, '물가'];
  expect(textOf(cards(undefined, list), 'items.0.body').hang).toBeDefined();
  expect(textOf(cards({ 'items.0.body': { hangIndent: 0 } }, list), 'items.0.body').hang).toBeUndefined();
  const wide = textOf(
    cards(undefined, [LONG, LONG]),
    'items.0.body',
    deckOf('classic', {}, { deckFonts: { body: { face: 'Wide', factor: 1.5 } } }),
  );
  expect(wide).toMatchObject({ fontFace: 'Wide', overflow: false });
  expect(wide.fontSize).toBeLessThan(textOf(cards(undefined, [LONG, LONG]), 'items.0.body').fontSize);
});

test('what is brought to the front stays under the footer, and motion still gets the order of building', () => {
  // 999 is far above any position in the slide, yet the footer has to remain last.
  const [plain, raised] = [undefined, { heading: { z: 999 } }].map((styles) => sceneOf(cards(styles), 'classic'));
  expect(raised!.nodes.findLast(({ role }) => role !== 'chrome')?.key).toBe('heading');
  expect(raised!.nodes.at(-1)?.role).toBe('chrome');
  expect(restoreNodeOrder(raised!).nodes).toEqual(plain!.nodes);
});

test('an overfull slide is split until it fits, under free ids, and notes written by hand stay so', () => {
  const [generated] = attachSlideBases([
    cards(
      { 'items.3.body': { bold: true } },
      [1, 2, 3, 4].map((n) => `${n} ${`${LONG}. `.repeat(9)}`),
    ),
  ]);
  // The notes now differ from those the base was made with, which marks them as written by hand.
  const full = { ...generated!, content: { ...generated!.content, notes: '손으로 쓴 메모' } };
  // The second slide already owns `s.3`, so the split has to skip that id. It comes last in the
  // result and is sliced off here.
  const parts = composeDeckDrafts([full, { ...cards(), id: 's.3' }], deckOf('classic')).slice(0, -1);
  expect(parts.map(({ id }) => id)).toEqual(['s', ...[2, 4, 5, 6, 7, 8, 9].map((n) => `s.${n}`)]);
  // Parts made by dividing the cards are counted, and a part that carries on a card's text is
  // marked as a continuation of its count.
  expect([parts[0], parts[1], parts[4]].map((part) => part?.content.heading)).toEqual([
    '제목 (1/2)',
    '제목 (1/2) (계속)',
    '제목 (2/2)',
  ]);
  expect(countHardWarnings(parts.flatMap(({ qa }) => qa!.warnings))).toBe(0);
  // The bold fourth card is spread over the last two parts. It is the first item in both, so its
  // style moves from `items.3` to `items.0`.
  expect(parts.map(({ styles }) => Object.keys(styles ?? {}))).toEqual([
    [],
    [],
    [],
    [],
    [],
    [],
    ['items.0.body'],
    ['items.0.body'],
  ]);
  // The base's hash must survive the split, or the handwritten notes could no longer be told from
  // generated ones.
  expect(new Set(parts.map(({ base }) => base?.notesHash))).toEqual(new Set([generated!.base!.notesHash]));
  const untitled = { ...full, content: { ...full.content, heading: '' } };
  expect(new Set(composeDeckDrafts([untitled], deckOf('classic')).map(({ content }) => content.heading))).toEqual(
    new Set(['']),
  );
});

test('cards stay cards when one says less than its neighbours, and a settled slide is left alone', () => {
  const uneven = cards(undefined, [LONG, '물가', LONG]);
  expect(composeDeckDrafts([uneven], deckOf('classic'))).toMatchObject([{ layout: 'cardsRow', qa: { warnings: [] } }]);
  const crowded = cards(undefined, Array(4).fill(LONG.repeat(3)));
  // The slide is handed in as already settled too, so it comes back unsplit although its text is
  // crowded.
  expect(composeDeckDrafts([crowded], deckOf('classic'), [crowded])).toEqual([crowded]);
});
