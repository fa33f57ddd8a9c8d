import { expect, test } from 'vitest';
import { contentAsText } from '../text';
import { writeOutlineInto } from './outlineInto';

const section = (title: string, section_content: string) => ({ title, minor_points: [''], section_content });
const point = (theology: string, demand = '요구한다') => ({
  point: 'I. 부르심',
  sub_points: [
    section('A. Text (본문)', '본문이 말한다'),
    section('B. Theology (신학)', theology),
    section('C. Demand (요구)', demand),
    section('D. Application (실천)', ''),
    section('E. Response (본문에 대한 응답)', ''),
  ],
});

const MANUSCRIPT = [
  ['h3', '서론'],
  ['p', '처음 말'],
  ['p', '원고에만 쓴 말'],
  ['h3', '본론'],
  ['h3', 'I. 부르심'],
  ['h4', 'A. Text (본문)'],
  ['p', '본문이 말한다'],
  ['h4', 'B. Theology (신학)'],
  ['p', '하나님은 부르신다'],
  ['h4', 'C. Demand (요구)'],
  ['ul', '<li>원고에서 고친 요구</li><li>둘째</li>'],
  ['h3', '결론'],
  ['p', '끝말'],
].map(([tag, text]) => `<${tag}>${text}</${tag}>`);

const before = { introduction: '처음 말', body: [point('하나님은 부르신다')], conclusion: '끝말' };

test('a line that was deleted in the outline goes, and one that was never there stays', () => {
  const sermon = { ...before, content: MANUSCRIPT.join(''), sermon_type: 'multi-point' };
  const had = { ...before, introduction: '처음 말\n원고에만 쓴 말' };
  expect(writeOutlineInto(sermon, had)).toBe(sermon.content);
  expect(writeOutlineInto(sermon, had, { hasDeleted: true })).toBe(sermon.content.replace('<p>원고에만 쓴 말</p>', ''));
});

test.each([
  ['nothing new', before, MANUSCRIPT.join('')],
  ['a line in other words', { ...before, conclusion: '새 끝말' }, ['끝말', '새 끝말']],
  ['one more line', { ...before, introduction: '처음 말\n다음 말' }, ['처음 말', '처음 말|다음 말']],
  [
    'a section in other words',
    { ...before, body: [point('하나님은 먼저 부르신다')] },
    ['하나님은 부르신다', '하나님은 먼저 부르신다'],
  ],
  [
    'one that was edited in the manuscript too',
    { ...before, body: [point('하나님은 부르신다', '따르라')] },
    ['C. Demand (요구)', 'C. Demand (요구)|따르라'],
  ],
  ['emptied fields', { introduction: '', body: [point('', '')], conclusion: ' ' }, ['', '']],
])('an outline with %s changes that alone', (_, outline, change) => {
  const content = writeOutlineInto({ content: MANUSCRIPT.join(''), sermon_type: 'multi-point', ...outline }, before);
  const lines = (html: string) => contentAsText(html).replace(/\s*\n\s*/g, '|');
  if (typeof change === 'string') expect(content).toBe(change);
  else expect(lines(content)).toBe(lines(MANUSCRIPT.join('')).replace(`|${change[0]}`, `|${change[1]}`));
});

test.each(['서론', '서론:', '서론 (Introduction)：'])(
  'what is new stands under the heading "%s" of the manuscript',
  (heading) => {
    const content = `<h3>${heading}</h3><h3>본론</h3><p>가운데</p>`;
    const outline = { introduction: '', body: [{ main_content: '가운데' }] };
    const written = writeOutlineInto({ ...outline, content, introduction: '처음 말' }, outline);
    expect(contentAsText(written).split(/\n+/)).toEqual([heading, '처음 말', '본론', '가운데']);
  },
);

test.each(['one-point', 'multi-point'])(
  "a point's text from an earlier release, which no section shows, outlives what is written into one (%s)",
  (sermon_type) => {
    const written = '오늘 우리는 그 부르심 앞에 서 있으며, 날마다 그분을 따라 걷는 것이 무엇인지 함께 배웁니다. '
      .repeat(2)
      .trim();
    const pointWith = (text: string) => ({
      point: '부르심',
      main_content: '주님이 먼저 찾아오셨습니다.',
      sub_points: ['본문', '신학', '요구', '적용', '응답', '결단'].map((title, at) =>
        section(title, at === 3 ? text : ''),
      ),
    });
    const content = '<h3>본론</h3><h3>부르심</h3><p>주님이 먼저 찾아오셨습니다.</p>';
    const sermon = { content, sermon_type, body: [pointWith(written)] };
    const text = contentAsText(writeOutlineInto(sermon, { ...sermon, body: [pointWith('')] }, { hasDeleted: true }));
    expect(text).toContain('주님이 먼저 찾아오셨습니다.');
    expect(text).toContain('그 부르심 앞에');
  },
);

test("what is new stands in its own point among the empty headings of the manuscript's frame", () => {
  const { sub_points } = point('');
  const titles = sub_points.map(({ title }) => title);
  const outline = (names: string[], theology = '') => ({
    introduction: '처음 말',
    body: names.map((name, at) => ({
      point: name,
      sub_points: titles.map((title, index) => section(title, at === 1 && index === 1 ? theology : '')),
    })),
  });
  const frame = ['서론', '처음 말', 'I. 대지', ...titles, 'II. 대지', ...titles, '결론'];
  const content = frame.map((line) => `<p>${line}</p>`).join('');
  const sermon = { ...outline(['I. 부르심', 'II. 보내심'], '하나님은 보내신다'), content, sermon_type: 'multi-point' };
  const [text, theology] = titles;
  expect(contentAsText(writeOutlineInto(sermon, outline(['I. 대지', 'II. 대지']))).split(/\n+/)).toEqual([
    ...['서론', '처음 말', 'I. 부르심', ...titles],
    ...['II. 보내심', text, theology, '하나님은 보내신다', ...titles.slice(2), '결론'],
  ]);
});

test.each([
  ['본문이 말한다', ['결론', '끝말']],
  ['원고에서 고친 본문', ['끝말']],
])('a new section or point opens behind all that the manuscript says in the one before: %s', (text, end) => {
  const next = { point: 'II. 보내심', sub_points: [section('A. Text (본문)', '가라')] };
  const outline = { ...before, body: [point('', '')] };
  const start = ['서론', '처음 말', '본론', 'I. 부르심', 'A. Text (본문)', text, '원고에만 쓴 말'];
  const content = [...start, ...end].map((line) => `<p>${line}</p>`).join('');
  const sermon = { ...outline, content, sermon_type: 'multi-point', body: [point('하나님은 부르신다', ''), next] };
  expect(contentAsText(writeOutlineInto(sermon, outline)).split(/\n+/)).toEqual([
    ...[...start, 'B. Theology (신학)', '하나님은 부르신다'],
    ...['II. 보내심', 'A. Text (본문)', '가라', ...end],
  ]);
});
