/*
 * Turns a compact table of slide transitions into catalogue entries that carry their own XML.
 * Small helpers write variants as pairs of a name and an attribute string, `ROWS` groups the
 * transitions by tier, and `expand` makes one entry for each variant. This happens once, when the
 * module loads. The entries keep the table's order, and the lookup relies on it: where an id has
 * no unnamed variant, its first entry is the default.
 */
import { type TransitionCatalog, type TransitionEntry, type TransitionTier, variantKey } from './lookup';

/**
 * A row without variants yields one unnamed entry with no attributes, and a row without flags gets
 * an empty object. Reordering a variant list can change what an unknown variant falls back to.
 */
type Row = [
  id: string,
  korean: string,
  english: string,
  group: TransitionEntry['group'],
  repro: TransitionEntry['repro'],
  variants?: Variant[],
  flags?: TransitionEntry['flags'],
];
/** Its name, and the attributes that differ from the file format's defaults. */
type Variant = readonly [name: string, attributes: string];

/**
 * The entry's key is then the bare id, and lookup prefers it to the other variants wherever it
 * stands in the list.
 */
const BARE: Variant = ['', ''];
/**
 * The `usual` value keeps its name but gets no attribute. `by('spokes', ['1', '4'], '4')` gives
 * the names 1 and 4, with `spokes="1"` for the first and an empty string for the second.
 */
const by = (attribute: string, values: string[], usual = ''): Variant[] =>
  values.map((value) => [value, value === usual ? '' : `${attribute}="${value}"`]);
/**
 * Unless `usual` is given, the first direction is the one written without an attribute. `dir('d l
 * r u', 'l')` lists `d` first, so lookup falls back to it, yet leaves out the attribute for `l`.
 */
const dir = (values: string, usual = values.split(' ')[0]) => by('dir', values.split(' '), usual);
const flag = (name: string): Variant => [name, `${name}="1"`];
/** Every inner variant under each outer one; `named` says in which order their names are joined. */
const cross = (outer: Variant[], inner: Variant[], named: 'outerFirst' | 'innerFirst'): Variant[] =>
  outer.flatMap((a) =>
    inner.map((b): Variant => {
      // Names and attributes are swapped together. For glitter, pattern `hexagon` outside and
      // direction `r` inside give the name `r.hexagon` and the attributes `dir="r"
      // pattern="hexagon"`. Empty parts are dropped before joining, so no stray dot or space
      // remains.
      const pair = named === 'outerFirst' ? [a, b] : [b, a];
      return [
        pair
          .map(([name]) => name)
          .filter(Boolean)
          .join('.'),
        pair
          .map(([, attributes]) => attributes)
          .filter(Boolean)
          .join(' '),
      ];
    }),
  );

const [SIDES, ALL_SIDES, AXES] = [dir('l u r d'), dir('l u r d lu ru ld rd'), dir('horz vert')];
/**
 * The empty `usual` matches neither value, so `dir="l"` is written out here, while `SIDES` leaves
 * it out.
 */
const LEFT_RIGHT = dir('l r', '');
const MIRRORED = [BARE, flag('invX')];
/**
 * This order changes where the entries stand in the catalogue, not the default: the bare id still
 * finds the unmirrored entry, because that one has no variant name.
 */
const MIRRORED_FIRST = [flag('invX'), BARE];
const [THREE_D, PARTICLES] = [{ threeD: true }, { particle: true }];
/**
 * The four calls share the id `prism`, so the variant name has to keep their keys apart: `prism:u`
 * is the cube, `prism:u.isContent` the rotation. The bare id finds the cube's `l`, the first of
 * them in the table.
 */
const prism = (korean: string, english: string, kind: Variant): Row => [
  'prism',
  korean,
  english,
  'dynamic',
  'similar',
  cross([kind], SIDES, 'innerFirst'),
  THREE_D,
];
/**
 * Crossing with one unnamed outer variant puts `prst` into each variant without touching its name.
 * With `MIRRORED`, `drape` gives an unnamed entry with `prst="drape"` and an `invX` entry with
 * `prst="drape" invX="1"`.
 */
const preset = (name: string, korean: string, english: string, variants = [BARE]): Row => [
  `p15.${name}`,
  korean,
  english,
  'exciting',
  'similar',
  cross([['', `prst="${name}"`]], variants, 'outerFirst'),
  { ...PARTICLES, ...THREE_D },
];

// biome-ignore format: reads as a table
const ROWS: Record<TransitionTier, Row[]> = {
  base: [
    ['none', '없음', 'None', 'subtle', 'same'],
    ['cut', '자르기', 'Cut', 'subtle', 'same', [BARE, flag('thruBlk')]],
    ['random', '임의', 'Random', 'exciting', 'fallback'],
    ['blinds', '블라인드', 'Blinds', 'exciting', 'same', AXES],
    ['checker', '바둑판 무늬', 'Checkerboard', 'exciting', 'similar', AXES],
    ['cover', '덮기', 'Cover', 'subtle', 'same', ALL_SIDES],
    ['dissolve', '디졸브', 'Dissolve', 'exciting', 'similar'],
    ['fade', '밝기 변화', 'Fade', 'subtle', 'same', [flag('thruBlk'), BARE]],
    ['pull', '당기기', 'Uncover', 'subtle', 'same', ALL_SIDES],
    ['randomBar', '임의 막대', 'Random Bars', 'subtle', 'similar', AXES],
    ['strips', '대각선 닦아내기', 'Strips', 'exciting', 'similar', dir('lu ru ld rd')],
    ['wipe', '닦아내기', 'Wipe', 'subtle', 'same', SIDES],
    ['zoom', '상자', 'Box', 'subtle', 'same', dir('out in')],
    ['split', '나누기', 'Split', 'subtle', 'same', cross(by('orient', ['horz', 'vert'], 'horz'), dir('out in'), 'outerFirst')],
    ['circle', '도형: 원', 'Shape: Circle', 'subtle', 'same'],
    ['diamond', '도형: 다이아몬드', 'Shape: Diamond', 'subtle', 'same'],
    ['comb', '빗살', 'Comb', 'exciting', 'similar', AXES],
    ['newsflash', '뉴스 속보', 'Newsflash', 'exciting', 'similar'],
    ['plus', '도형: 더하기', 'Shape: Plus', 'subtle', 'same'],
    ['push', '밀어내기', 'Push', 'subtle', 'same', dir('d l r u', 'l')],
    ['wedge', '시계: 쐐기', 'Clock: Wedge', 'subtle', 'similar'],
    ['wheel', '시계: 바퀴', 'Clock: Wheel', 'subtle', 'similar', by('spokes', ['1', '2', '3', '4', '8'], '4')],
  ],
  p14: [
    ['wheelReverse', '시계 반대 방향', 'Clock: Counterclockwise', 'subtle', 'similar', by('spokes', ['1'])],
    ['vortex', '소용돌이', 'Vortex', 'exciting', 'similar', SIDES, PARTICLES],
    ['ripple', '물결', 'Ripple', 'exciting', 'similar', dir('center ru lu ld rd'), PARTICLES],
    ['glitter', '반짝이', 'Glitter', 'exciting', 'similar', cross(by('pattern', ['diamond', 'hexagon'], 'diamond'), dir('r d l u', 'l'), 'innerFirst'), PARTICLES],
    ['gallery', '갤러리', 'Gallery', 'dynamic', 'similar', LEFT_RIGHT, THREE_D],
    ['conveyor', '컨베이어', 'Conveyor', 'dynamic', 'similar', LEFT_RIGHT, THREE_D],
    ['doors', '문', 'Doors', 'dynamic', 'similar', dir('vert horz', 'horz'), THREE_D],
    ['window', '창', 'Window', 'dynamic', 'similar', dir('vert horz', 'horz'), THREE_D],
    ['warp', '확대/축소', 'Zoom', 'dynamic', 'similar', dir('in out', 'out'), THREE_D],
    ['flythrough', '날기', 'Fly Through', 'dynamic', 'similar', cross([BARE, flag('hasBounce')], dir('in out'), 'innerFirst'), THREE_D],
    ['reveal', '나타내기', 'Reveal', 'subtle', 'same', cross([BARE, flag('thruBlk')], dir('l r'), 'outerFirst')],
    ['honeycomb', '벌집', 'Honeycomb', 'exciting', 'similar', [BARE], PARTICLES],
    ['ferris', '대관람차', 'Ferris Wheel', 'dynamic', 'similar', LEFT_RIGHT, THREE_D],
    ['switch', '전환', 'Switch', 'exciting', 'similar', LEFT_RIGHT, THREE_D],
    ['flip', '대칭 이동', 'Flip', 'exciting', 'similar', LEFT_RIGHT, THREE_D],
    ['flash', '플래시', 'Flash', 'subtle', 'similar', [BARE], { flash: true }],
    ['shred', '분쇄', 'Shred', 'exciting', 'similar', cross(by('pattern', ['strips', 'rectangle'], 'strips'), dir('in out'), 'outerFirst'), PARTICLES],
    prism('큐브', 'Cube', BARE),
    prism('회전', 'Rotate', flag('isContent')),
    prism('상자', 'Box', flag('isInverted')),
    prism('궤도', 'Orbit', ['isContent.isInverted', 'isContent="1" isInverted="1"']),
    ['pan', '이동', 'Pan', 'dynamic', 'same', SIDES],
  ],
  p15: [
    preset('fallOver', '넘어지기', 'Fall Over', MIRRORED),
    preset('drape', '휘감기', 'Drape', MIRRORED),
    preset('curtains', '커튼', 'Curtains'),
    preset('wind', '바람', 'Wind', MIRRORED_FIRST),
    preset('prestige', '명성', 'Prestige'),
    preset('fracture', '균열', 'Fracture'),
    preset('crush', '구겨짐', 'Crush'),
    preset('peelOff', '벗기기', 'Peel Off', MIRRORED),
    preset('pageCurlSingle', '페이지 말기(한쪽)', 'Page Curl (single)', MIRRORED),
    preset('pageCurlDouble', '페이지 말기(양쪽)', 'Page Curl (double)', MIRRORED),
    preset('airplane', '비행기', 'Airplane', MIRRORED_FIRST),
    preset('origami', '종이 접기', 'Origami', MIRRORED_FIRST),
  ],
  p159: [['morph', '모핑', 'Morph', 'subtle', 'approx', by('option', ['byObject', 'byWord', 'byChar'])]],
};

const expand = (
  tier: TransitionTier,
  [id, ko, en, group, repro, variants = [BARE], flags = {}]: Row,
): TransitionEntry[] =>
  variants.map(([variant, attributes]) => {
    // The p15 rows share one element and differ in its `prst` attribute; elsewhere the id itself
    // is the element's name.
    const element = `${tier === 'base' ? 'p' : tier}:${tier === 'p15' ? 'prstTrans' : id}`;
    // `none` has an empty body. For the others the space is added together with the attributes:
    // push gives `<p:push dir="d"/>` for `d` and `<p:push/>` for `l`.
    const body = id === 'none' ? '' : `<${element}${attributes && ` ${attributes}`}/>`;
    // Spreading an empty name adds no `variant` field. Base entries serve as their own fallback,
    // while the other tiers fall back to a plain fade.
    return {
      key: variantKey(id, variant),
      id,
      ...(variant && { variant }),
      tier,
      body,
      fallback: tier === 'base' ? body : '<p:fade/>',
      group,
      name: { ko, en },
      flags,
      repro,
    };
  });

const namespace = (release: string) => `http://schemas.microsoft.com/office/powerpoint/${release}/main`;

/**
 * The keys of `ns` are the prefixes that `expand` writes into the bodies, so the two must stay in
 * step.
 */
export const TRANSITION_CATALOG: TransitionCatalog = {
  ns: { p14: namespace('2010'), p15: namespace('2012'), p159: namespace('2015/09') },
  transitions: Object.entries(ROWS).flatMap(([tier, rows]) =>
    rows.flatMap((row) => expand(tier as TransitionTier, row)),
  ),
};
