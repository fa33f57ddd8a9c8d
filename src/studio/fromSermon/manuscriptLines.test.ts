import { expect, test } from 'vitest';
import { widthInLetters } from '../../deck';
import { buildPlanInput } from '../ai/planInput';
import { DEFAULT_STUDIO_PREFS } from '../studioPrefs';
import { sermonOf } from '../testing/sermons';
import { buildLegacySlides } from './legacySlides';
import { buildRuleBasedSlideSpecs } from './ruleBasedSlides';
import { builderInputOf } from './sermonParts';

const KOREAN = [
  '들어가며',
  '아버지는 저녁마다 대문을 잠그지 않으셨습니다. 이웃들이 도둑이 든다고 걱정했지만 아버지는 웃기만 하셨습니다. 집을 나간 형이 언제 돌아올지 모르기 때문이었습니다.',
  '',
  '1. 열린 문',
  '탕자의 아버지도 그랬을 것입니다. 그는 아직 거리가 먼데 아들을 보았습니다. 날마다 길을 바라본 사람만이 그렇게 먼 곳의 걸음걸이를 알아봅니다. 사랑은 눈이 밝습니다.',
  '저녁이 되면 등불을 켜고',
  '바람이 불면 창을 닫고',
  '그래도 문은 잠그지 않네',
  '- 한서연',
  '',
  '2. 잔치',
  '아버지는 묻지 않았습니다. 어디서 무엇을 했는지, 돈은 얼마나 남았는지 따지지 않고 가장 좋은 옷을 가져오라고 했습니다. 종이 된 줄 알았던 아들은 그날 다시 아들이 되었습니다.',
  '• 옷을 입히시고',
  '• 가락지를 끼우시고',
  '• 신을 신기셨습니다',
];
const ENGLISH = [
  'My grandmother kept a lamp in her kitchen window. She lit it every evening at six, and nobody was allowed to move it. When I was nine I asked her why, and she told me that my uncle had once walked home through the snow because of that light.',
  '',
  'A light for one',
  'The shepherd had a hundred sheep. He could count, and he knew that ninety-nine is almost everything. But love does not say almost. It puts on its coat and goes out into the night.',
  'The hills were dark, the path was steep,',
  'the wind had blown the stars away,',
  'and still he called his wandering sheep.',
  '',
  'A table for many',
  'He calls his friends together. Nobody rejoices alone in this chapter. Heaven itself cannot keep quiet, and the oldest angels stand up from their chairs when one more comes in.',
];

/** As a typewriter ends its lines. */
function typedOn(paper: number, lines: readonly string[]): string[] {
  return lines.flatMap((line) => {
    const typed = [''];
    for (const word of line.split(' ')) {
      const longer = `${typed.at(-1)} ${word}`.trim();
      if (widthInLetters(longer) > paper) typed.push(word);
      else typed[typed.length - 1] = longer;
    }
    return typed;
  });
}

const inputOf = (lines: readonly string[]) =>
  builderInputOf(
    sermonOf(
      lines.map((line) => line || '<br>'),
      { bible_text: '' },
    ),
    DEFAULT_STUDIO_PREFS.include,
  );
const deckOf = (lines: readonly string[]) =>
  buildRuleBasedSlideSpecs(inputOf(lines))
    .slice(2)
    .map(({ content }) => ({
      heading: content.heading,
      rows: content.items.map(({ label, text }) => label || text),
      notes: content.notes,
    }));

test.each([
  ['Korean', 28, KOREAN],
  ['Korean', 37, KOREAN],
  ['English', 30, ENGLISH],
  ['English', 41, ENGLISH],
])('a %s manuscript that was typed on paper for %i letters gives the slides of its sentences', (_, paper, lines) => {
  const typed = typedOn(paper, lines);
  expect(typed.length).toBeGreaterThan(lines.length + 5);
  expect(deckOf(typed)).toEqual(deckOf(lines));
  // The same with breaks inside one paragraph, as a text file is pasted.
  expect(deckOf([typed.map((line) => line || '<br>').join('<br>')])).toEqual(deckOf(lines));
});

test('a word that the edge of the paper cut in two is one again, and a hyphen of its own stays', () => {
  const korean = KOREAN[1]!.repeat(2).replaceAll('.', '. ').trim();
  const typed = korean.match(/.{1,30}/g)!.map((line) => line.trim());
  expect(typed.some((line) => /^(?:니다|습니다)/.test(line))).toBe(true);
  expect(inputOf(typed).detail.content).not.toMatch(/\s(?:니다|습니다)/);
  const english = [
    'He kept a light in the dark. The mother-in-',
    'law of Simon lay sick. Now the whole dark-',
    'ness of that house was known. The neighbors',
    'had seen it. But the darkness ended when he',
    'came in. He took her by the hand, and the',
    'fever left her.',
  ];
  expect(inputOf(english).detail.content).toContain('The mother-in-law of Simon lay sick. Now the whole darkness of');
});

test('a quotation that is set in, with an edge of its own, is joined as well, and a poem beside it is not', () => {
  const quotation =
    '“We looked for a king and we found a gardener, who had earth on his hands and was in no hurry, and he knew that we had been planted and not buried.”';
  const poem = [
    'they set a seal, they set a guard,',
    'and all that night below',
    'a seed was pushing, small and hard.',
  ];
  const lines = ['', ...typedOn(28, [quotation]), '', ...poem, ''];
  const typed = [...typedOn(36, ENGLISH), ...lines, ...typedOn(36, ENGLISH.slice(2))];
  const text = inputOf(typed).sections.sermonMain.split('\n');
  expect(text).toEqual(expect.arrayContaining([quotation, ...poem]));
});

test('lines that the preacher breaks as he speaks, sings or counts stay his', () => {
  const spoken = ENGLISH.flatMap((line) => line.split(/(?<=[.,]) /)).filter(Boolean);
  const hymn = [
    'When evening comes I lift my eyes',
    'And see the hills in silver light',
    'The Lord who made them never tires',
  ];
  const { detail } = inputOf([...spoken, '', ...hymn, ...hymn]);
  expect(detail.content).toBe(sermonOf([...spoken, '<br>', ...hymn, ...hymn]).content);
});

test('what only the preacher is to know stands in the notes of the next slide, or of the last', () => {
  const lines = [
    '(물을 한 모금 마신다)',
    '아버지는 저녁마다 대문을 잠그지 않으셨습니다.',
    '“문은 열려 있다.”',
    '(한서연, 『등불』)',
    '(아멘)',
    '[사진 2: 대문]',
    '이웃들은 도둑이 든다고 걱정했습니다.',
    '(반주를 시작한다)',
  ];
  const texts = deckOf(lines).flatMap(({ rows }) => rows.flatMap((row) => row.split('\n')));
  expect(texts).toEqual(lines.filter((line) => !/마신다|사진|반주/.test(line)));
  const linesOf = (notes: readonly string[]) => notes.join('\n').split('\n').filter(Boolean);
  expect(linesOf(deckOf(lines).map(({ notes }) => notes))).toEqual(lines);
  const legacy = buildLegacySlides(inputOf(lines)).filter(({ kind }) => kind === 'body');
  expect(linesOf(legacy.map(({ notes }) => notes))).toEqual(lines);
  expect(linesOf(buildPlanInput(inputOf(lines)).paragraphs)).toEqual(lines);
});

test('what says what to do is no source, and a remark behind ※ is for the preacher, too', () => {
  const lines = [
    '시인 오세민도 그 불을 보았습니다.',
    '불은 말이 없고',
    '다만 제자리에서',
    '밤을 지키네',
    '(오세민, 등불)',
    '우리 집에도 그런 불이 있습니다',
    '(유족 쪽을 보고, 천천히)',
    '그래서 형은 “괜찮다, 들어오너라.” 하는 말을 들었습니다.',
    '(“괜찮다” 인사 세 번)',
    '(찬송 165장 부르며 헌금)',
    '※ 마이크 2번',
  ];
  const texts = deckOf(lines).flatMap(({ rows }) => rows.flatMap((row) => row.split('\n')));
  expect(texts).toEqual(lines.filter((line) => !/유족|인사|헌금|마이크/.test(line)));
  const notes = deckOf(lines).flatMap((slide) => slide.notes.split('\n').filter(Boolean));
  expect(notes).toEqual(lines);
});

test('lines in brackets may be the titles of the sermon', () => {
  const lines = ['[떠난 형]', '아버지는 문을 잠그지 않으셨습니다.', '[열린 문]', '형은 밤에 돌아왔습니다.'];
  const shown = deckOf(lines).flatMap(({ heading, rows }) => [heading, ...rows]);
  for (const title of ['떠난 형', '열린 문']) expect(shown.join('\n')).toContain(title);
});

test('the names of parts may stand in brackets, also beside titles with words of their own', () => {
  const lines = [
    ...['[서론]', '아버지는 문을 잠그지 않으셨습니다.'],
    ...['[본론 1] 떠난 형', '형은 멀리 갔습니다.', '[본론 2] 열린 문', '형은 밤에 돌아왔습니다.'],
    ...['[결론]', '우리도 돌아갑시다.', '[기도]', '받아 주옵소서. 아멘.'],
  ];
  const [opening, ...others] = deckOf(lines);
  expect(opening?.rows).toEqual([lines[1]]);
  expect(others.map(({ heading, rows }) => [heading, ...rows])).toEqual([
    lines.slice(2, 4),
    lines.slice(4, 6),
    ['결론', lines[7]],
    ['기도', lines[9]],
  ]);
});

test.each([
  ['Intro', 'Closing', 'Altar call'],
  ['INTRO:', 'CLOSING:', 'INVITATION'],
  ['[Opening]', '[Closing]', '[Invitation]'],
  ['도입', '닫는 말', '초청'],
])('what stands below "%s", "%s" and "%s" belongs to no point', (opening, closing, invitation) => {
  const said = ENGLISH.filter((line) => line.length > 100);
  const lines = [opening, said[0]!, '1. The lamp', said[1]!, '2. The table', said[2]!];
  const slides = buildRuleBasedSlideSpecs(inputOf([...lines, closing, 'Go home tonight.', invitation, 'Come now.']));
  const rows = slides.slice(-2).map(({ content }) => [content.heading, ...content.items.map(({ text }) => text)]);
  const nameOf = (line: string) => line.replace(/[[\]:]/g, '');
  expect(rows).toEqual([
    [nameOf(closing), 'Go home tonight.'],
    [nameOf(invitation), 'Come now.'],
  ]);
  expect(slides.flatMap(({ content }) => content.items.map(({ text }) => text)).join('\n')).not.toContain(
    nameOf(opening),
  );
});

test.each([
  ['a heading', 'h2'],
  ['bold', 'strong'],
])('an application in %s as large as the titles of the points carries no number of a point', (_, tag) => {
  const numbersOf = (...titles: string[]) => {
    const content = titles.map((title) => `<p><${tag}>${title}</${tag}></p><p>${ENGLISH[0]}</p>`).join('');
    const html = tag === 'h2' ? content.replace(/<p>(<h2>.*?<\/h2>)<\/p>/g, '$1') : content;
    const specs = buildRuleBasedSlideSpecs(builderInputOf({ content: html }, DEFAULT_STUDIO_PREFS.include));
    return specs
      .filter(({ intent }) => intent === 'summary')
      .map(({ content }) => [content.heading, content.items[0]!.value]);
  };
  const points = ['1. The lamp', '2. The door'];
  const shown = new Map(numbersOf(...points, 'Application').map(([heading, number]) => [heading, number]));
  expect([...shown]).toEqual([
    ['The lamp', '1/2'],
    ['The door', '2/2'],
    ['Application', undefined],
  ]);
  // Where each point has its own, it belongs to the point.
  const each = numbersOf(points[0]!, 'Application', points[1]!, 'Application');
  expect(new Set(each.map(([, number]) => number))).toEqual(new Set(['1/2', '2/2']));
});

test('titles that name their verses are no lines that the edge of the paper cut', () => {
  const titles = [
    'I. The Laughter They Heard (vv. 1-6)',
    'II. The Rubbish They Met (vv. 7-12)',
    'III. The Lord They Found (vv. 13-23)',
  ];
  const lines = titles.flatMap((title) => [title, 'A. It came from the outside.', ENGLISH[0]!]);
  expect(inputOf(lines).detail.content).toBe(sermonOf(lines).content);
});

test('a verse in a block quotation is no title, though its place stands behind it', () => {
  const said = '<p>아버지는 문을 잠그지 않으셨습니다.</p>';
  const quoted = (verse: string) => `<blockquote><p>${verse}</p></blockquote>`;
  const content = `<h2>떠난 형</h2>${quoted('멀리 가니라 (13절)')}${said}<h2>열린 문</h2>${quoted('달려가니라 (20절)')}${said}`;
  const headings = buildRuleBasedSlideSpecs(
    builderInputOf(sermonOf([], { content, bible_text: '' }), DEFAULT_STUDIO_PREFS.include),
  ).map((slide) => slide.content.heading);
  expect(headings.slice(-2)).toEqual(['떠난 형', '열린 문']);
});
