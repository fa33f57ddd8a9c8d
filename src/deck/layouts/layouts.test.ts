import { expect, test } from 'vitest';
import type { LayoutId, SlideIntent } from '../model/slideSpec';
import { iconNodeData, iconSvgMarkup, itemIcon, SLIDE_ICON_NAMES } from '../scene/icons';
import { iconForTopic } from '../scene/topicIcons';
import { deckOf, item, sceneOf, slideOf, wordsOn } from '../testing/slides';
import { TEMPLATE_IDS } from '../themes/catalogue';
import { layoutCandidatesForIntent, nextLayoutForIntent, pickDeckLayouts } from './choice';
import { verseSlideReference } from './items';
import { chunkTextBySentences, splitIntoBalancedGroups, splitSlideSentences } from './splitText';

test('offers the layouts that take the items, and those with a rule only for known content', () => {
  const figures = (...values: string[]) => ({ heading: '', notes: '', items: values.map((value) => item('수', '', value)) });
  expect(layoutCandidatesForIntent('number', 2)).toEqual(['bigNumber']);
  expect(layoutCandidatesForIntent('number', 2, figures('12명', '1,030 명'))).toEqual(['bigNumber', 'numberBars', 'statCallout']);
  expect(layoutCandidatesForIntent('number', 2, figures('12명', '30%'))).toEqual(['bigNumber', 'statCallout']);
  expect(layoutCandidatesForIntent('application', 3)).toEqual(['checklist', 'cardsRow', 'iconGrid', 'bulletsText']);
  expect(layoutCandidatesForIntent('verse', 5)).toEqual(['bulletsText']);
  expect(nextLayoutForIntent('verse', 2, 'verseExplainSplit')).toBe('verseQuote');
});

test.each([
  [{}, 'iconGrid'],
  [{ sourceKind: 'body' }, 'cardsRow'],
  [{ hint: 'cardsRow' }, 'cardsRow'],
  [{ hint: 'cycleRing' }, 'iconGrid'],
  [{ locked: 'qaStack' as const }, 'qaStack'],
])('the third summary in a row, with %j, gets %s', (more, third) => expect(pickDeckLayouts(Array(3).fill({ intent: 'summary', itemCount: 3, ...more }))[2]).toBe(third));

test('a passage of many verses looks alike throughout', () =>
  expect(pickDeckLayouts(Array(4).fill({ intent: 'verse', itemCount: 2, sourceKind: 'verse' }))).toEqual(Array(4).fill('verseQuote')));

test.each([
  ['“왜 우느냐?” 하고 물으십니다. “주님, 모릅니다.” 그가 답했습니다.', ['“왜 우느냐?” 하고 물으십니다.', '“주님, 모릅니다.”', '그가 답했습니다.']],
  ['2026. 12. 27. 주일입니다. 3.1 운동입니다.', ['2026. 12. 27. 주일입니다.', '3.1 운동입니다.']],
  [
    'St. Mark and C. S. Lewis (Matt. 6:19) agree. “Why?” he asked. It is I. Come.',
    ['St. Mark and C. S. Lewis (Matt. 6:19) agree.', '“Why?” he asked.', 'It is I.', 'Come.'],
  ],
  ['Moses went up Mt. Sinai. Then he waited.', ['Moses went up Mt. Sinai.', 'Then he waited.']],
  ['1. 믿음이 먼저입니다. 2. 소망은 믿음에서 자랍니다.', ['1. 믿음이 먼저입니다.', '2. 소망은 믿음에서 자랍니다.']],
  ['“All things work for good.” (Romans 8:28) Hold on to that.', ['“All things work for good.” (Romans 8:28)', 'Hold on to that.']],
  ['Where do you look? (vv. 1-2) Up.', ['Where do you look? (vv. 1-2)', 'Up.']],
  ['도움이 어디서 옵니까? (1-2절) 주님입니다.', ['도움이 어디서 옵니까? (1-2절)', '주님입니다.']],
  ['세 가지입니다. (1) 아침에 기도합니다. (2) 이웃을 만납니다.', ['세 가지입니다.', '(1) 아침에 기도합니다.', '(2) 이웃을 만납니다.']],
  ['He left. (He was 25. Nobody knew.) She stayed.', ['He left.', '(He was 25.', 'Nobody knew.)', 'She stayed.']],
])('the sentences of %s', (text, sentences) => expect(splitSlideSentences(text)).toEqual(sentences));

test.each([
  // As even as they can be, and a sentence is whole up to 1.6 times the length.
  ['One two. Three four! Five six. Seven eight.', 15, ['One two. Three four!', 'Five six. Seven eight.']],
  ['Blessed are the poor in spirit, for theirs is the kingdom.', 20, ['Blessed are the poor in spirit, for theirs is the kingdom.']],
  // A longer one ends with a clause: at a colon before a comma, at a comma before a conjunction.
  [
    'Any word that is true is food: how much more the Word, who gave life to us all!',
    20,
    ['Any word that is true is food:', 'how much more the Word, who gave life to us all!'],
  ],
  [
    'He who made the heavens and the earth came down to us and he walked our roads with dusty feet.',
    25,
    ['He who made the heavens and the earth came down to us', 'and he walked our roads with dusty feet.'],
  ],
  [
    '아들에게 쫓겨 맨발로 산을 오르던 날도 있었지만 그 모든 날에 목자가 함께 계셨습니다.',
    25,
    ['아들에게 쫓겨 맨발로 산을 오르던 날도 있었지만', '그 모든 날에 목자가 함께 계셨습니다.'],
  ],
  // Chinese, and an address.
  ['耶稣说我就是道路真理生命。若不借着我，没有人能到父那里去。', 14, ['耶稣说我就是道路真理生命。', '若不借着我，没有人能到父那里去。']],
  ['https://example.org/sermons/2026/advent', 10, ['https://example.org/', 'sermons/2026/advent']],
  // The last resort.
  ['one two three four five six seven eight nine ten', 10, ['one two three four five', 'six seven eight nine ten']],
])('%s in chunks of %i', (text, length, chunks) => expect(chunkTextBySentences(text, length)).toEqual(chunks));

test('divides lists evenly', () => {
  expect(splitIntoBalancedGroups([1, 2, 3, 4, 5, 6, 7], 3)).toEqual([
    [1, 2, 3],
    [4, 5],
    [6, 7],
  ]);
});

test.each([
  ['이어서 읽기: 요한복음 3:16-21', [18, 19, 20], '요한복음 3:18-20'],
  ['요한복음 3:16~21', [18], '요한복음 3:18'],
  ['요한복음 3:16-17', ['16 말씀\n17'], '요한복음 3:16-17'],
  ['시편 23-24', [1, 2], '시편 23-24'],
  ['요한계시록 14:1-5', ['144,000명이 하는'], '요한계시록 14:1-5'],
  ['요한복음 3:16, 18-20', [16, 18], '요한복음 3:16, 18-20'],
  ['요한복음 3:16-4:2', [16], '요한복음 3:16-4:2'],
])('%s with the verses %j is called %s', (reference, verses, expected) =>
  expect(verseSlideReference({ heading: '', notes: '', reference, items: verses.map((verse) => item('', `${verse} 말씀`)) })).toBe(expected),
);

// Users' styles and animations are stored under these keys.
test.each<[LayoutId, SlideIntent, number, string]>([
  ['questionHero', 'question', 2, 'layout.deco.0 layout.deco.1 0.number 0.title 0.deco statement.main 0.deco.2 1.card 1.body'],
  ['verseExplainSplit', 'verseExplain', 2, 'heading 0.card scripture.body scripture.ref 0.body'],
  ['contrastTwoCol', 'contrast', 2, 'heading 0.card 0.title 0.body 1.card 1.title 1.body 1.deco 2.title'],
  ['qaStack', 'qa', 2, 'heading 0.deco 0.title 1.title 1.deco 2.title 2.body 2.deco 3.title 4.title 4.deco 5.title 5.body'],
  ['pointDetail', 'pointDetail', 3, 'heading heading.rule statement.main 0.card 0.title 0.body 0.deco 1.icon 1.title 1.body'],
  ['flowArrows', 'flow', 2, 'heading 0.deco 0.title 1.card 1.number 1.body 1.deco 2.title 3.card 3.number 3.body'],
])('%s keeps its keys', (layout, intent, count, keys) => {
  const deck = deckOf('classic', { showSlideNumber: false });
  const plain = { ...deck, theme: { ...deck.theme, style: { motif: 'none', numberShape: 'circle' } } } as const;
  const scene = sceneOf(slideOf(layout, intent, { reference: '시편 23', items: Array(count).fill(item('이름', '내용')) }), plain);
  expect(scene.nodes.map(({ key }) => key?.replace('items.', '')).join(' ')).toBe(keys);
});

test.each<[LayoutId, SlideIntent]>([
  ['stepsChevron', 'steps'],
  ['flowArrows', 'flow'],
])("the names of %s stay clear of the arrows' notches", (layout, intent) => {
  const steps = slideOf(layout, intent, { items: Array(4).fill(item('Repentance', 'Turn')) });
  // With a logo the family leaves the slide to the generic layout.
  const { nodes } = sceneOf(steps, deckOf('minimal', { showLogo: true }, { hasLogo: true }));
  const arrows = nodes.flatMap((node) => (node.kind === 'rect' && node.shape === 'chevron' ? [node.box] : []));
  const names = nodes.filter((node) => node.kind === 'text' && node.paragraphs[0] === 'Repentance').slice(1);
  expect(arrows).toHaveLength(3);
  expect(names.map(({ box }, i) => box.x > arrows[i]!.x + arrows[i]!.h / 2)).toEqual([true, true, true]);
});

test.each([
  [['핵심 4', '핵심 5'], '04 05'],
  [['핵심 99', '핵심 100'], '99 100'],
  [['먼저', '핵심 5'], '01 02'],
])('cards called %j are numbered %s', (labels, numbers) => {
  const cards = slideOf('cardsRow', 'summary', { items: labels.map((label) => item(label, '내용')) });
  // On a badge, and as a large figure on paper.
  for (const template of ['classic', 'minimal']) {
    const { nodes } = sceneOf(cards, template);
    const figures = nodes.flatMap((node) => (node.kind === 'text' && /^items.*number$/.test(node.key ?? '') ? [node] : []));
    expect(figures.flatMap(({ lines }) => lines).join(' ')).toBe(numbers);
    expect(figures.some(({ overflow }) => overflow)).toBe(false);
  }
});

test('a cover shows its subtitle in every template', () => {
  const cover = slideOf('titleCenter', 'title', { subheading: '끝까지 사랑하시니라', items: [item('', '요한복음 13:1')] });
  expect(TEMPLATE_IDS.filter((id) => !wordsOn(sceneOf(cover, id)).join(' ').includes('끝까지 사랑하시니라'))).toEqual([]);
});

test("a point also shows what the user adds to the plan's items", () => {
  const items = [item('', '열쇠 문장', 'key'), item('적용', '실천', 'apply'), item('', '덧붙인 글')];
  const point = slideOf('pointDetail', 'pointDetail', { items });
  expect(TEMPLATE_IDS.filter((id) => !wordsOn(sceneOf(point, id)).join(' ').includes('덧붙인 글'))).toEqual([]);
});

test("beside a picture a point's title stays clear of the dots below it", () => {
  const picture = { imageId: 'p', imagePlacement: 'right' } as const;
  const content = { heading: '하나님은 우리의 모든 필요를 아시고 채우십니다', items: [item('둘째 대지', '', '2/3')] };
  const divider = slideOf('pointDivider', 'divider', content, picture);
  expect(TEMPLATE_IDS.filter((id) => sceneOf(divider, id).warnings.some(({ code }) => code === 'overflow'))).toEqual([]);
});

test('every icon can be drawn, and no other name', () => {
  expect(SLIDE_ICON_NAMES.filter((name) => iconNodeData(name).length)).toHaveLength(156);
  expect(iconSvgMarkup('heart', 'FF0000')).toMatch(/^<svg xmlns=.* stroke="#FF0000".*><path d="[^"]+"\/><\/svg>$/);
  expect([itemIcon({ icon: 'constructor' }, { defaultIcon: 'star' }), itemIcon({}, { defaultIcon: 'star' })]).toEqual([undefined, 'star']);
  expect([iconForTopic('찬양과 기도'), iconForTopic('Prayer')]).toEqual(['hand-heart', undefined]);
});
