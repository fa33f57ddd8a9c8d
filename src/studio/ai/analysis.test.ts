/*
 * Checks the steps between an AI analysis and the finished slides, and the merging of shortened
 * texts, without a request to the AI. The helpers build a small Korean sermon on one passage, and
 * each test changes only the part it is about. Expected orders of intents and headings are written
 * out, so a change in tiers or wording shows up here.
 */
import { expect, test } from 'vitest';
import { type AnalysisPoint, normalizeSlideContent, type SermonAnalysis, TEMPLATE_IDS } from '../../deck';
import { item, slideOf } from '../../deck/testing';
import { DEFAULT_STUDIO_PREFS } from '../studioPrefs';
import { PASSAGE } from '../testing/sermons';
import { withShortenedTexts } from './aiPlanning';
import { type AnalysisSlideContext, buildTieredSlideSpecs } from './analysisSlides';
import { densitySlideRange } from './density';
import { IMAGE_STYLE_BY_TEMPLATE, withTemplateImageStyle } from './imageStyles';
import { findNumberCallouts } from './numberCallouts';
import { checkPointCoverage, countPointMarkers } from './pointCoverage';
import { findClosingPrayer, groupVerseLines, pointVerse } from './sermonTexts';

/**
 * The verse is the second line of the passage, which the tests find as PASSAGE[1], and source 1
 * points to the first paragraph, counted from one.
 */
const point = (title: string): AnalysisPoint => ({
  title,
  oneLine: `${title}입니다`,
  verseRef: '요한복음 3:17',
  explain: '풀이',
  illustration: '이야기',
  application: '',
  keyword: '순종',
  source: [1],
});
/**
 * The big idea contains "3년" so that a number slide appears, and two actions are the fewest that
 * make a checklist. The empty decision call and contrast leave their slides out.
 */
const analysisOf = (titles: string[], sermonType: SermonAnalysis['sermonType'] = 'multi-point'): SermonAnalysis => ({
  sermonType,
  typeSource: 'given',
  bigIdea: '사랑은 3년 동안 기다립니다.',
  bigIdeaShort: '사랑',
  centralQuestion: '왜?',
  keyVerseRefs: [],
  points: titles.map(point),
  contrast: [],
  questions: [],
  actions: ['전합니다', '돕습니다'],
  decisionCall: '',
  quotes: [],
  emphasis: [],
});
const context: AnalysisSlideContext = {
  locale: 'ko',
  title: '제목',
  reference: '요한복음 3:16-18',
  bibleLines: PASSAGE,
  paragraphs: ['원고의 첫 문단'],
  density: 'normal',
  include: DEFAULT_STUDIO_PREFS.include,
};
const specsOf = (analysis: SermonAnalysis, more: Partial<AnalysisSlideContext> = {}) =>
  buildTieredSlideSpecs(analysis, { ...context, ...more });

// With one point the question opens and the big idea comes near the end; its point details are of
// a lower tier and are absent from the short deck.
test.each([
  ['multi-point', 'short', 'title verse bigIdea pillars pointDetail pointDetail pointDetail checklist'],
  [
    'multi-point',
    'normal',
    'title verse bigIdea question number pillars divider pointDetail divider pointDetail divider pointDetail recap checklist',
  ],
  ['one-point', 'short', 'title verse question number flow recap bigIdea checklist'],
] as const)('a %s sermon, %s', (type, density, intents) =>
  expect(
    specsOf(analysisOf(['가', '나', '다'], type), { density })
      .map(({ intent }) => intent)
      .join(' '),
  ).toBe(intents),
);

test('a point has its own verse and notes, and says its title once', () => {
  const detail = (more = {}) =>
    specsOf(analysisOf(['적용', '나']), more).find(({ intent }) => intent === 'pointDetail')?.content;
  // "적용" is a generic title, so the keyword "순종" replaces it. The divider already shows that word,
  // and the detail slide therefore says only which point it is.
  expect(detail()).toMatchObject({
    heading: '첫째 대지',
    items: [{ value: 'key' }, { text: PASSAGE[1] }],
    pointTotal: 2,
  });
  // Without the outline there is no divider, so the full heading with ordinal and title stays.
  expect(detail({ include: { ...context.include, outline: false } })).toMatchObject({
    heading: '첫째 · 순종',
    notes: '원고의 첫 문단',
  });
  // The English ordinal ends in a full stop and is joined by a space instead of a dot in the
  // middle.
  expect(detail({ include: { ...context.include, outline: false }, locale: 'en' })?.heading).toBe('1. 순종');
});

test('a point that the AI gives a verse without its chapter shows that verse', () => {
  const [first] = analysisOf(['가']).points;
  const shown = (verseRef: string) =>
    specsOf({ ...analysisOf([]), points: [{ ...first!, verseRef }] }).find(({ intent }) => intent === 'pointDetail');
  // The first two get book and chapter, the third only the book, and the last is complete already.
  for (const verseRef of ['17절', 'v. 17', '3:17', '요한복음 3:17'])
    expect(shown(verseRef)?.content.items).toContainEqual(
      expect.objectContaining({ label: '요한복음 3:17', text: PASSAGE[1] }),
    );
  // Verse 1 may be of either chapter, or of either passage.
  for (const reference of ['요한복음 3:35-4:2', '마태복음 5:1-2; 누가복음 6:1']) {
    // Where the chapter is ambiguous the reference stays as the AI gave it.
    const slides = specsOf({ ...analysisOf([]), points: [{ ...first!, verseRef: '1절' }] }, { reference });
    expect(slides.find(({ intent }) => intent === 'pointDetail')?.content.reference).toBe('1절');
  }
});

// The digit in "요한1서" belongs to the name of the book and must not be read as a chapter, and a
// range such as "5-7장" names no single chapter.
test.each([
  ['시편 23편', '1절', '시편 23:1'],
  ['시편 23편', '23:1', '시편 23:1'],
  ['Psalm 23', 'v. 1', 'Psalm 23:1'],
  ['요한1서 4:7-12', '4:8', '요한1서 4:8'],
  ['마 5-7장', '1절', '1절'],
])('in a sermon on %s "%s" is %s', (reference, verseRef, shown) => {
  const [first] = analysisOf(['가']).points;
  const slides = specsOf({ ...analysisOf([]), points: [{ ...first!, verseRef }] }, { reference });
  expect(slides.find(({ intent }) => intent === 'pointDetail')?.content.reference).toBe(shown);
});

test("the number of the AI's big idea is shown, also where the sermon has none of its own", () => {
  // The analysis is spread over the context, so its sentence with "3년" wins over the empty big
  // idea given here.
  const plan: Partial<AnalysisSlideContext> & object = { ...context, ...{ bigIdea: '' } };
  const number = specsOf(analysisOf(['가']), plan).find(({ intent }) => intent === 'number');
  expect(number?.content.items).toMatchObject([{ text: '사랑은 3년 동안 기다립니다.' }]);
});

test('too many points lose their dividers, and nothing that a restart would drop is set', () => {
  // Eight points would need eight dividers.
  const specs = specsOf(analysisOf([...'가나다라마바사아']));
  expect(specs.filter(({ intent }) => intent === 'divider')).toEqual([]);
  // Normalizing must change nothing, or a deck would look different after it is stored and opened
  // again.
  for (const { content } of specs) expect(normalizeSlideContent(content)).toEqual(content);
  expect([densitySlideRange(true, 'normal', 12), densitySlideRange(true, 'detailed', 60)]).toEqual([
    [11, 14],
    [24, 30],
  ]);
});

// Years of the calendar, fractions, dates and verse references are numbers too, but none of them
// is worth a callout.
test.each([
  ['3년 동안', ['3년']],
  ['2024년에', []],
  ['3분의 1', []],
  ['3월 1일', []],
  ['1,200명이 2.5%', ['1,200명', '2.5%']],
  ['3:16번', []],
])('numbers in %s', (text, found) => expect(findNumberCallouts(text)).toEqual(found));

test('verses and the closing prayer', () => {
  // Four short lines are split evenly, two to a slide.
  expect(groupVerseLines(['1 가', '2 나', '3 다', '4 라']).map(({ length }) => length)).toEqual([2, 2]);
  // The label names what is shown, not what was asked for: three of the four lines, hence 3:1-3
  // rather than 3:1-9.
  expect(pointVerse('요 3:1-9절', ['1 가', '2 나', '3 다', '4 라']).label).toBe('요 3:1-3');
  const overTwoChapters = [
    pointVerse('이사야 52:13-53:12', ['52:13 가', '52:14 나', '52:15 다', '53:1 라']),
    pointVerse('창세기 1:31-2:3', ['1:31 가', '2:1 나', '2:2 다', '2:3 라']),
  ];
  // Three lines again. The first range ends before its chapter does, so the label needs no second
  // chapter; the other runs into chapter 2.
  expect(overTwoChapters.map(({ label }) => label)).toEqual(['이사야 52:13-15', '창세기 1:31-2:2']);
  // The prayer begins inside the second paragraph, so "이제" before it is cut off, and the sources
  // count paragraphs from one.
  expect(findClosingPrayer(['설교', '이제 함께 기도하겠습니다.', '주님, 도우소서.', '아멘.'])).toEqual({
    text: '함께 기도하겠습니다. 주님, 도우소서. 아멘.',
    source: [2, 3, 4],
  });
  // A closing amen alone is not a prayer.
  expect(findClosingPrayer(['설교', '아멘.'])).toBeUndefined();
  // Given the prayer's text, it is found even where no sentence announces it.
  for (const prayer of [
    ['주님, 도우소서.', '예수님의 이름으로 기도합니다. 아멘.'],
    ['Lord, help us.', 'Amen.'],
  ])
    expect(findClosingPrayer(['설교', ...prayer], prayer.join('\n'))).toEqual({
      text: prayer.join(' '),
      source: [2, 3],
    });
});

test('reworded points count as found, each for one line of the outline', () => {
  const analysis = analysisOf(['믿음의 시작', '믿음의 큰 시험', '약속의 성취']);
  const missing = (structure: string[], manuscript = '') =>
    checkPointCoverage(analysis, { structure, manuscript }).missing;
  // "믿음의 시험" is found in "믿음의 큰 시험". The third line shares only "믿음의" with points that are already
  // taken, so it counts as missing.
  expect(missing(['1. 믿음의 시작 — 창 12장', '2. 믿음의 시험', '3. 믿음의 완성'])).toEqual(['3. 믿음의 완성']);
  // Without an outline the markers in the manuscript are counted. 13 doesn't continue the row 1 to
  // 4, so four points are expected and the analysis has three.
  expect(missing([], '1. 가\n2. 나\n3. 다\n4. 라\n13. 마')).toEqual(['4번째 대지']);
  expect(missing([], '첫 번째, 가\n두 번째로 나\n세 번째는, 다\n네번째 라')).toEqual(['4번째 대지']);
  // "First of all" is a figure of speech and not the start of a list.
  expect(['첫째, 가\n둘째로 나\n셋째 다', 'Firstly, a\nSecond point b', 'First of all'].map(countPointMarkers)).toEqual(
    [3, 2, 0],
  );
});

test('shortening leaves what was edited meanwhile, and finds what was moved', () => {
  const [a = '', b = ''] = ['가', '나'].map((letter) => letter.repeat(120));
  const slide = (...texts: string[]) => [
    slideOf('cardsRow', 'summary', { items: texts.map((text) => item('', text)) }),
  ];
  // The second text was sent at index 1 and now stands at 0, where it gets its own answer "나". The
  // first is gone, replaced by the user's text, so only one change is counted.
  const { slides, count } = withShortenedTexts(slide(b, '내가 고친 글'), slide(a, b), slide('가', '나'));
  expect([count, slides[0]!.content.items.map(({ text }) => text)]).toEqual([1, ['나', '내가 고친 글']]);
});

test('every template has a style of picture', () => {
  // Sorted, because only the set of names matters and not its order.
  expect(Object.keys(IMAGE_STYLE_BY_TEMPLATE).toSorted()).toEqual(TEMPLATE_IDS.toSorted());
  // The full stop gives way to a comma before the style is added.
  expect(
    ['a harbour.', 'a'.repeat(380)].map((prompt) => withTemplateImageStyle(prompt, 'classic').slice(0, 22)),
  ).toEqual(['a harbour, clean soft ', 'a'.repeat(22)]);
});
