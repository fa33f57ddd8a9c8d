import { expect, test } from 'vitest';
import { buildSermonMainText } from '../documents';
import {
  readBigIdeaFields,
  readPericopeFields,
  updateBigIdeaFields,
  updatePericopeFields,
  withMethodFields,
} from '../open/methodFields';
import { outlineLineFromText } from './mainPoints';
import { normalizePericopeProject } from './methodProjects';
import { normalizeBigIdeaPoint, onePointBodyText } from './onePointBody';
import { removeRepeatedLead } from './onePointRepair';
import { splitOnePointSections } from './onePointText';
import { normalizePericopePoint, pericopePointText, splitPericopePoints, splitPericopeSections } from './pericope';
import { buildPericopeResearchAppendix, fillMovesFromBody, pericopeSermonMoves } from './pericopeAppendix';
import { formatPointReference, trailingPointReference } from './pointReferences';

const long = (word: string) => `${word}의 말씀입니다. ${`${word} `.repeat(40)}입니다.`;
const written = (count: number) => Array.from({ length: count }, (_, at) => ({ section_content: long(`글${at}`) }));

test('a manuscript is read into its sections without losing what stands around the headings', () => {
  expect(splitOnePointSections('인사\n본론\nA. Hook: 질문\nB.Big Idea\n사랑\n결론적으로 은혜\n결론\n끝')).toEqual({
    intro: '인사',
    hook: '질문',
    bigIdea: '사랑\n결론적으로 은혜',
    conclusion: '끝',
  });
  for (const sentence of ['결론 부분에서 다시 보겠습니다.', '결론: 사랑은 먼저 줍니다.'])
    expect(splitOnePointSections(`A. Hook\n질문\n${sentence}\n결론\n끝`)).toEqual({
      hook: `질문\n${sentence}`,
      conclusion: '끝',
    });
  expect(splitOnePointSections('A. Hook\n질문\n결론 사랑하는 여러분')).toMatchObject({ conclusion: '사랑하는 여러분' });
  expect(splitOnePointSections('Introduction:\nhi\nA. Hook\nwhy\nConclusion (3 min)\nbye')).toEqual({
    intro: 'hi',
    hook: 'why',
    conclusion: 'bye',
  });
});

test('sections of a few words are sections too', () => {
  const manuscriptFallback = 'A. Hook\n하나\nB. Big Idea\n둘\nC. Explanation\n셋';
  const texts = (main_content?: string) =>
    normalizeBigIdeaPoint({ main_content }, { manuscriptFallback }).sub_points.map((sub) => sub.section_content);
  expect(texts()).toEqual(['하나', '둘', '셋', '', '', '']);
  expect(texts(manuscriptFallback.replace('둘', '다른'))).toEqual(['하나', '다른', '셋', '', '', '']);
});

test.each(['In Rom. 8:28 Paul promises good.', 'Dr. King had a dream.'])('"%s" is a whole outline line', (sentence) =>
  expect(outlineLineFromText(`${sentence} We wait for it.`)).toBe(sentence),
);

test('only the repeat is taken out of a section', () => {
  const lead = `${long('처음')} 여기까지.`;
  expect(removeRepeatedLead(lead, `앞. ${long('처음').replaceAll(' ', '\n')} 다른 뒤.`)).toBe('앞.\n\n다른 뒤.');
  expect(removeRepeatedLead('짧은 말', '짧은 말 그대로')).toBe('짧은 말 그대로');
  const idea = `${'하나님의 사랑 '.repeat(12)}입니다.`;
  const again = `기억할 것은 이것입니다: ${idea} 다음 말.`;
  expect(removeRepeatedLead(`${idea} 왜 그렇습니까?`, again)).toBe(again);
});

test.each([
  [normalizeBigIdeaPoint, 6],
  [normalizePericopePoint, 5],
])('a point gets its sections and loses no text (%#)', (normalize, count) => {
  const surplus = normalize({
    sub_points: [...written(count), { title: '덧붙임', minor_points: ['한마디'] }],
  }).sub_points;
  expect([surplus.length, surplus.at(-1)?.section_content]).toEqual([
    count,
    `${long(`글${count - 1}`)}\n\n덧붙임\n\n한마디`,
  ]);
  expect(normalize({ sub_points: [{ minor_points: [long('긴')] }] }, { isAiAnswer: true }).sub_points[0]).toMatchObject(
    {
      minor_points: ['긴의 말씀입니다.'],
      section_content: long('긴'),
    },
  );
  const mainContentAfter = (main_content: string) =>
    normalize({ main_content, sub_points: written(count) }).main_content;
  expect([`A. Text\n${long('글0')}`, '다른 이야기'].map(mainContentAfter)).toEqual(['', '다른 이야기']);
});

test('an illustration is told once', () => {
  const illustration = long('등대');
  const text = onePointBodyText({ illustration, sub_points: [{ section_content: `들어 보십시오. ${illustration}` }] });
  expect(text).toBe(`A. Hook (관심 유발)\n\n들어 보십시오. ${illustration}`);
  expect(
    pericopePointText({ point: '믿음 (1-3절)', sub_points: [{ section_content: '본문 풀이\n[예화]\n등대' }] }),
  ).toBe('믿음 (1-3절)\n\nA. Text (본문)\n\n본문 풀이\n[예화]\n등대');
});

test("a point's verses stand once behind its title, whatever they are called", () => {
  expect(pericopePointText({ point: 'I. 믿음 (시 1 (표제))', scripture_ref: '시 1 (표제)' })).toBe(
    'I. 믿음 (시 1 (표제))',
  );
  expect(pericopePointText({ point: 'I. 믿음 (1절)', scripture_ref: '2절' })).toBe('I. 믿음 (2절)');
});

test.each([
  'E. Response',
  'E. Response to the passage (본문에 대한 응답)',
  'E. Christiform Transformation',
  'E. 본문에 대한 응답',
])('nothing of the heading "%s" is left in its section', (heading) =>
  expect(splitPericopeSections(`A. Text\n하나\n${heading}\n둘`).christiform).toBe('둘'),
);

test('empty sections are filled from their own point of the manuscript', () => {
  const manuscriptFallback =
    'I. 믿음\nA. Text\n하나\nII. 소망\nA. Text (본문)\n둘\n[예화]\n등대\nB. 신학\n셋\n결론\n끝';
  const point = normalizePericopePoint({}, { manuscriptFallback, pointIndex: 1 });
  expect([point.illustration, ...point.sub_points.map((sub) => sub.section_content)]).toEqual([
    '등대',
    '둘',
    '셋',
    '',
    '',
    '',
  ]);
});

test('a line on a verse is no point, while a fifth point may begin with a number', () => {
  expect(splitPericopePoints('I. Love\nV. 16 says it.\nII. Life\nV. 18\n결론')).toEqual([
    'I. Love\nV. 16 says it.',
    'II. Life\nV. 18',
  ]);
  expect(splitPericopePoints('I. 하나\nII. 둘\nIII. 셋\nIV. 넷\nV. 3 reasons')).toHaveLength(5);
});

test('the numerals of Korean keyboards number points too', () => {
  expect(splitPericopePoints('Ⅰ. 사랑\n주셨습니다.\nⅡ. 믿음\n받습니다.')).toHaveLength(2);
});

test('the outline of a multi-point sermon has every word of its manuscript', () => {
  const words = [
    ...['아이가 기다렸습니다.', 'I. 먼저 사랑하신 하나님', '묻기 전에 사랑하셨습니다.', '하나님이 먼저입니다.'],
    ...['우리도 사랑합니다.', '가서 사랑하십시오.'],
  ];
  const [opening, heading, lead, text, second, ending] = words;
  const content = `서론\n${opening}\n${heading}\n${lead}\nA. Text (본문)\n${text}\nII. 대지\n${second}\n결론\n${ending}`;
  const outline = withMethodFields({ sermon_type: 'multi-point', content, body: [{ point: 'I. 대지' }] });
  const rebuilt = buildSermonMainText(outline, 'fields');
  expect(words.filter((each) => !rebuilt.includes(each))).toEqual([]);
  expect(rebuilt.match(/먼저/g)).toHaveLength(2);
});

test('the only point of a manuscript fills the one that it is, not the first', () => {
  const { body } = withMethodFields({
    sermon_type: 'multi-point',
    content: '<p>기도를 배웁니다.</p><p>II. 두드림</p><p>문이 열립니다.</p>',
    body: ['I. 대지', 'II. 두드림', 'III. 대지'].map((point) => ({ point })),
  });
  expect(body).toMatchObject([
    { point: 'I. 대지' },
    { point: 'II. 두드림', sub_points: [{ section_content: '문이 열립니다.' }, {}, {}, {}, {}] },
    { point: 'III. 대지' },
  ]);
});

test.each([
  ['one-point', 'audience_application', readBigIdeaFields, updateBigIdeaFields],
  ['multi-point', 'pericope_demand', readPericopeFields, updatePericopeFields],
] as const)(
  'what was emptied in the outline of a %s sermon stays so, though it holds an older text',
  (type, name, read, update) => {
    const sermon = withMethodFields({ sermon_type: type, [name]: '서로 사랑하라' });
    expect(read(sermon)[name]).toBe('서로 사랑하라');
    expect(read(withMethodFields({ ...sermon, ...update(sermon, { [name]: '' }) }))[name]).toBe('');
  },
);

test("a point's verses are found and written in both languages", () => {
  expect(['믿음 (1–3절)', '믿음 (note)'].map(trailingPointReference)).toEqual(['1–3절', '']);
  expect(
    ['ko', 'en'].flatMap((language) => ['vv. 1-3, 5', '(요 3:16)'].map((text) => formatPointReference(text, language))),
  ).toEqual(['1–3절, 5절', '요한복음 3:16', 'vv. 1–3, 5', 'John 3:16']);
  expect(formatPointReference('마 5:1-2; 눅 6:20', 'en')).toBe('Matthew 5:1-2; Luke 6:20');
});

test('a project gives its appendix and its moves', () => {
  expect(buildPericopeResearchAppendix({}, 'en')).toBe(`Pericope research appendix\n${'═'.repeat(40)}\n\n(none)`);
  const project = normalizePericopeProject({
    pericopalTheologyCandidates: [{ statement: '은혜', textMapping: [{ ref: '1절', role: '근거', note: '부름' }] }],
    pointCandidates: ['믿음'],
    sermonMap: { moves: { '1-3': '부르신다' } },
    evaluation: { total: 0 },
  });
  expect(buildPericopeResearchAppendix(project).split('\n\n').slice(1)).toEqual([
    '■ 본문 신학 후보\n1. (?) 은혜',
    '■ 고른 본문 신학\n은혜',
    '■ 절별 연결\n[1절] 근거: 부름',
    '■ 설교 지도\n1. 부르신다 (1-3)',
    '■ 대지 후보\n1. 믿음',
    '■ 설교 평가\n총점: 0/100',
  ]);
  expect(fillMovesFromBody(pericopeSermonMoves(project), [{ point: '다른', sub_points: written(4) }])).toMatchObject([
    { heading: '믿음', claim: '부르신다', textRange: '1-3', application: long('글3') },
  ]);
});
