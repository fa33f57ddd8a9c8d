import { crc32, inflateSync } from 'node:zlib';
import { afterEach, expect, test, vi } from 'vitest';
import { findLayout } from '../layouts/registry';
import { isAnimatable } from '../model/slideScene';
import { Drawing, nodeIdSequence } from '../scene/primitives';
import type { SceneNode, TextNode } from '../scene/sceneNode';
import { deckOf, item, sceneOf, slideOf, textAt, wordsOn } from '../testing/slides';
import { normalizeBrandKit } from '../themes/brandKit';
import { composeDeckScenes } from './composeDeck';
import { paperTexturePng } from './decor/paperTexture';
import { scrimGradientPng } from './decor/scrim';
import { assignLayoutElementKeys } from './elementKeys';
import { checkSceneLayout } from './layoutChecks';

afterEach(() => vi.restoreAllMocks());

const statement = slideOf('statementHero', 'statement', { items: [item('', '은혜로 삽니다')] });
const keysOf = (...given: Parameters<typeof sceneOf>) => sceneOf(...given).nodes.map(({ key }) => key);

test('a layout that cannot take the items, or that breaks, gives way and loses none', () => {
  const four = ['가', '나', '다', '라'].map((text) => item('', text));
  expect(wordsOn(sceneOf(slideOf('quoteCard', 'quote', { items: [...four, item(' ')] }), 'classic'))).toEqual(
    expect.arrayContaining(['• 가', '• 라']),
  );
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(findLayout('statementHero')!, 'build').mockImplementation(() => JSON.parse('{'));
  expect(wordsOn(sceneOf(statement, 'classic'))).toContain('은혜로 삽니다');
});

test('the ornament gives way to text that needs its room', () => {
  const hasSymbol = (words: number) =>
    keysOf(slideOf('bulletsText', 'prayer', { items: [item('', '기도합니다 '.repeat(words))] }), 'classic').includes(
      'decor.symbol.0',
    );
  expect([hasSymbol(5), hasSymbol(60)]).toEqual([true, false]);
});

test("the logo stands above the content, in the version for its ground; the church's picture and name are where the kit says", () => {
  const brand = {
    ...normalizeBrandKit({ enabled: true, churchName: '교회', background: { image: 'titleSection' } }),
    hasLogoDark: true,
    hasBackgroundImage: true,
  };
  const deck = deckOf('youth', { showLogo: true }, { brand, hasLogo: true });
  const logoOn = (spec: typeof statement) =>
    sceneOf(spec, deck).nodes.findLast((node) => node.role !== 'chrome' || node.kind === 'image');
  expect(logoOn({ ...statement, layout: 'bigIdeaHero' })).toMatchObject({ imageId: '__logo_dark__' });
  expect(logoOn(statement)).toMatchObject({ imageId: '__logo__' });
  expect(keysOf(slideOf('titleCenter', 'title', {}), deck)).toEqual([
    'background.image',
    'background.scrim',
    'layout.deco.0',
    'heading',
    'chrome.logo',
    'chrome.church',
  ]);
  expect(keysOf(statement, deck).slice(-3)).toEqual(['chrome.footerRule', 'chrome.footer', 'chrome.number']);
});

test.each([
  ['a dark logo on a dark slide', '1D3557', 'dark', true],
  ['a dark logo on a light slide', '1D3557', 'light', false],
  ['a light logo on a dark slide', 'F5E6C8', 'dark', false],
  ['a picture with its own ground', undefined, 'dark', false],
] as const)('%s, the only one there is', (_, logoInk, theme, hasPlate) => {
  const keys = keysOf(statement, deckOf('classic', { showLogo: true, theme }, { hasLogo: true, logoInk }));
  expect(keys.includes('chrome.logoPlate')).toBe(hasPlate);
});

test('a deck composes again only what changed or moved', () => {
  const deck = deckOf('classic', { slideSize: '16x9' });
  const [a, b] = [statement, slideOf('checklist', 'checklist', { items: [item('가'), item('나')] }, { id: 'b' })];
  const before = composeDeckScenes([a, b], deck);
  const after = composeDeckScenes([{ ...a, content: { ...a.content, heading: '새 제목' } }, b], deck);
  expect(after[1]).toBe(before[1]);
  expect(after[0]).toMatchObject({ title: '새 제목', width: 10 });
  expect(textAt(composeDeckScenes([b], deck)[0]!, 'chrome.number')?.lines).toEqual(['1']);
  expect(before.map(isAnimatable)).toEqual([false, true]);
});

test('a slide that only fits in compact form gets it, unless checks are off', () => {
  const full = slideOf('bulletsText', 'summary', { items: Array(7).fill(item('', '가나다라 '.repeat(12))) });
  const codes = (qaEnabled: boolean) =>
    composeDeckScenes([full], deckOf('classic', { qaEnabled }))[0]?.warnings.map(({ code }) => code);
  expect([codes(true), codes(false)]).toEqual([[], ['overflow']]);
});

test('the checks find each kind of fault', () => {
  const deck = deckOf('hanjimuk');
  const scene = sceneOf(statement, deck);
  const text = { ...textAt(scene, 'statement.main')!, box: { x: 1, y: 1, w: 9, h: 1 } };
  const found = (...changes: (Partial<TextNode> | SceneNode)[]) =>
    checkSceneLayout(
      { ...scene, nodes: changes.map((change) => ({ ...text, ...change }) as SceneNode) },
      deck.theme,
    ).map(({ code }) => code);
  const card = new Drawing(nodeIdSequence('c')).rect([1, 1, 9, 5], { role: 'container', fill: 'FFFFFF' });
  expect(found({})).toEqual([]);
  expect(found({ overflow: true, wordBreak: true, fontSize: 18, box: { ...text.box, x: 0.3 } })).toEqual([
    'overflow',
    'wordBreak',
    'small',
    'margin',
  ]);
  expect(found({ ...card, fill: { color: text.color } }, { key: 'items.0.body' })).toEqual(['contrast', 'sparse']);
  expect(found(card, {})).toEqual([]);
  // Reads on the bare background, but not on the paper's darkest fleck.
  expect(found({ color: '858585' })).toEqual(['contrast']);
  expect(found({}, { box: { ...text.box, y: 1.9 } })).toEqual(['overlap']);
  expect(found({}, { box: { ...text.box, y: 1.9985 } })).toEqual([]);
});

test("keys are unique, and a builder's own come first", () => {
  const d = new Drawing(nodeIdSequence('k'));
  for (const key of [undefined, 'layout.deco.0', 'a b', 'a_b', 'a_b.2']) d.rect([0, 0, 1, 1], { key });
  expect(assignLayoutElementKeys(d.nodes).map(({ key }) => key)).toEqual([
    'layout.deco.0.2',
    'layout.deco.0',
    'a_b',
    'a_b.2',
    'a_b.2.2',
  ]);
});

test('the veil and the paper are sound PNG files', () => {
  const pixelsOf = (file: Uint8Array) => {
    const png = Buffer.from(file);
    const at = png.indexOf('IDAT');
    const end = at + 4 + png.readUInt32BE(at - 4);
    expect(png.readUInt32BE(end)).toBe(crc32(png.subarray(at, end)));
    return [...inflateSync(png.subarray(at + 4, end))];
  };
  const veil = pixelsOf(scrimGradientPng('30261B', 0.66, 0.9));
  expect([veil.slice(0, 5), veil.slice(-5)]).toEqual([
    [0, 48, 38, 27, 168],
    [0, 48, 38, 27, 230],
  ]);
  expect(pixelsOf(paperTexturePng('F4EFE3', 'medium'))).toHaveLength(256 * 129);
});
