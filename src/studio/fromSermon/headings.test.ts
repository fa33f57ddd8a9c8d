import { expect, test } from 'vitest';
import { pointHeadings, typedHeadings, withPartsNamed } from './headings';
import { withPointNumerals } from './pointTitles';

const SAID = [
  '아버지는 저녁마다 대문을 잠그지 않으셨습니다. 이웃들은 도둑이 든다고 걱정했습니다.',
  'She kept one lamp in the kitchen window, and nobody on that street was ever quite lost.',
  '형은 밤에 돌아왔습니다. 문은 열려 있었고 상에는 밥 한 그릇이 남아 있었습니다.',
];
const titlesIn = (lines: readonly string[]) => typedHeadings(lines.join('\n')).map(({ text }) => text);
const withText = (titles: readonly string[], gap: readonly string[] = []) =>
  titles.flatMap((title, at) => [...gap, title, SAID[at % 3]!]);

test.each([
  ['a sign', ['■ 떠난 아들', '■ 열린 문']],
  ['pictures', ['🔥 떠난 아들', '🏠 열린 문']],
  ['brackets', ['<떠난 아들>', '<열린 문>']],
  ['square brackets', ['[떠난 아들]', '[열린 문]']],
  ['a line of signs around it', ['*** Too far! ***', '*** Home! ***']],
  ['verses', ['v. 4 The road', 'vv. 5-6 The door']],
  ['a number behind words', ['Main Point 1 - The road', 'Main Point 2 - The door']],
  ['a number behind a word and a sign', ['Myth #1: The road', 'Myth #2: The door']],
  ['a letter behind a word', ['Part A: The road', 'Part B: The door']],
  ['numbers of two places', ['1-1 떠난 아들', '1-2 열린 문', '2-1 남은 아들']],
  ['words for numbers', ['첫 번째 만남: 길', '두 번째 만남: 문']],
  ['a time', ['떠난 아들 (3분)', '열린 문 (10분)']],
  ['capitals', ['THE ROAD', 'THE DOOR']],
  ['a dash', ['Road — how he left', 'Door — how he came back']],
  ['a passage', ['The road, Luke 15:13', 'The door, Luke 15:20']],
])('lines marked alike with %s are titles, a single one is text', (_, titles) => {
  expect(titlesIn(withText(titles))).toEqual(titles);
  expect(titlesIn([SAID[0]!, ...withText(titles.slice(0, 1))])).toEqual([]);
});

test.each([
  ['without any mark', ['떠난 아들', '열린 문', '남은 아들']],
  ['that end with a colon', ['떠난 아들:', '열린 문:', '남은 아들:']],
  ['behind a dash', ['- 떠난 아들', '- 열린 문', '- 남은 아들']],
  ['that call', ['Too far!', 'Run!', 'Home!']],
])('short lines %s are titles from three on, where each begins a block', (_, titles) => {
  expect(titlesIn(withText(titles, ['']))).toEqual(titles);
  const hymn = ['불은 말이 없고', '다만 제자리에서', '밤을 지키네', '밤을 지키네'];
  expect(titlesIn([...withText(titles, ['']), '', ...hymn])).toEqual(titles);
  expect(titlesIn(withText(titles))).toEqual([]);
  expect(titlesIn(withText(titles.slice(1), ['']))).toEqual([]);
  // Other titles are marked better.
  const marked = ['■ 길', '■ 문'];
  expect(titlesIn([...withText(marked), ...withText(titles, [''])])).toEqual(marked);
});

test.each([
  ['<strong>', '</strong>'],
  ['<u>', '</u>'],
  ['<span style="font-weight:700">', '</span>'],
])('a line of its own in bold or underlined is a title: %s', (start, end) => {
  const content = `<p>${start}열린 문${end}</p><p>${SAID[0]}</p><p>형은 ${start}밤에${end} 돌아왔습니다.</p><p>${SAID[2]}</p>`;
  expect(pointHeadings({ content }).map(({ text }) => text)).toEqual(['열린 문']);
  const list = `<p>${start}우리가 할 일${end}</p><ul><li>문을 열어 둔다</li><li>등불을 켠다</li></ul>`;
  expect(pointHeadings({ content: content + list }).map(({ text }) => text)).toEqual(['열린 문', '우리가 할 일']);
});

test('the text below a title may begin with its number, and a single short sentence may stand below the last one', () => {
  const verses = ['Verse 4: Ask', 'Verse 4 says that he gives.', 'Verse 5: Wait', SAID[1]!];
  expect(titlesIn(verses)).toEqual(['Verse 4: Ask', 'Verse 5: Wait']);
  const titles = ['떠난 아들', '열린 문', '남은 아들'];
  expect(titlesIn([...withText(titles, ['']), '', '우리 집', '문을 열어 둡시다.'])).toEqual([...titles, '우리 집']);
});

test('verses in bold are no titles where one of them is too long for that', () => {
  const verses = [
    '1절 그가 떠나가니라',
    `2-3절 ${'멀리 가서 재산을 낭비하더니 '.repeat(5).trim()}`,
    '4절 그가 돌아오니라',
  ];
  const content = verses.map((verse) => `<p><strong>${verse}</strong></p><p>${SAID[0]}</p>`).join('');
  expect(pointHeadings({ content })).toEqual([]);
  expect(titlesIn(verses.flatMap((verse) => ['', verse, SAID[0]!, SAID[1]!]))).toEqual([]);
});

test('a title may stand above a list, and above a smaller title', () => {
  const list = ['(1) 창문', '(2) 등불', '(3) 대문'];
  expect(titlesIn(['■ 길', ...list, SAID[0]!, '■ 문', ...list, SAID[2]!])).toEqual(['■ 길', '■ 문']);
  const smaller = ['■ 길', '(1) 창문', SAID[0]!, '(2) 등불', SAID[2]!, '■ 문', '(1) 대문', SAID[0]!];
  expect(titlesIn(smaller).toSorted()).toEqual(smaller.filter((line) => line.length < 9).toSorted());
});

test('what closes a part is no title, though the next part begins below it', () => {
  const lines = [
    ...['■ 길', SAID[0]!, '→ 계산하지 않으심'],
    ...['■ 문', SAID[2]!, '→ 포기하지 않으심'],
    ...['■ 밤', SAID[0]!],
  ];
  expect(titlesIn(lines)).toEqual(['■ 길', '■ 문', '■ 밤']);
});

test('neither a refrain between titles in capitals nor a sentence about a verse is a title', () => {
  const refrain = 'BUT GOD!';
  expect(titlesIn([SAID[0]!, refrain, 'THE ROAD', SAID[1]!, refrain, 'THE DOOR', SAID[2]!])).toEqual([
    'THE ROAD',
    'THE DOOR',
  ]);
  const shouted = ['THE ROAD', 'HE RAN!', 'THE DOOR', 'AMEN'];
  expect(titlesIn(withText(shouted))).toEqual(['THE ROAD', 'THE DOOR']);
  expect(titlesIn(withText(['RUN!', 'COME HOME!']))).toEqual(['RUN!', 'COME HOME!']);
  expect(titlesIn(withText(['6절에 보면 사래가 나와요', '13절에 하갈이 나와요']))).toEqual([]);
});

test('all lines of one look are titles, also one that got a full stop', () => {
  const titles = ['■ 떠난 아들', '■ 열린 문.', '■ 남은 아들'];
  expect(titlesIn(withText(titles))).toEqual(titles);
  // Sentences alone stress a thought.
  expect(titlesIn(withText(['☞ 아들이 집을 떠났습니다.', '☞ 문은 열려 있었습니다.']))).toEqual([]);
});

test('a line behind a dash is no title where dashes make lists', () => {
  const lists = [['- 등불'], ['- 대문'], ['- 밥 한 그릇', '- 이불'], ['- 길']];
  expect(titlesIn(lists.flatMap((list, at) => ['', ...list, SAID[at % 3]!]))).toEqual([]);
});

test('a bracket behind a title is none of its signs', () => {
  const titles = ['■ 길 (3분)', '■ 떠난 아들', '■ 열린 문'];
  expect(titlesIn(withText(titles))).toEqual(titles);
});

test('verses are all titles or none, also where one is too long for a title', () => {
  const verses = ['<1절> 아들이 집을 떠났더라', '<2절> 아버지가 문을 열어 두었더라', '<3절> 아들이 돌아왔더라'];
  expect(titlesIn(withText(verses))).toEqual(verses);
  const long = `<2절> ${'아버지가 날마다 문을 열어 두고 길을 바라보며 '.repeat(3)}기다렸더라`;
  expect(titlesIn(withText(verses.with(1, long)))).toEqual([]);
});

test.each([
  ['who speaks in a play', ['JOSEPH', SAID[1]!, 'MARY', 'Is there a roof?', 'JOSEPH', SAID[1]!, 'MARY', 'Good.']],
  [
    'whose words are quoted',
    ['“문은 열려 있다.”', '김도연 - 편지', SAID[0]!, '“밤은 길다.”', '오세민 - 일기', SAID[2]!],
  ],
  [
    'what leads to a quotation',
    ['Isaiah', 'John', 'Paul'].flatMap((name) => ['', `${name} writes:`, '“Fear not.”', SAID[1]!]),
  ],
  ['what stresses a thought', ['Look!', 'Think!', 'Come!'].flatMap((call) => ['', call, '', SAID[1]!, '', SAID[0]!])],
  ['a sentence that names its verse', ['그는 떠났습니다. (3절)', SAID[0]!, '그는 왔습니다. (7절)', SAID[2]!]],
  [
    'a sentence with a number, though no full stop ends it',
    ['다윗은 3년 동안 도망 다녔다', '굴에서 잤다', '다윗은 7년 동안 기다렸다', '시를 썼다'],
  ],
  [
    'a sentence that is broken as the preacher breathes',
    [
      ...['', '그날 밤 아버지는', '등불을 켜 두셨습니다.', '문도 잠그지 않으셨습니다.'],
      ...['', '멀리서 돌아온 형이', '그 불빛을 보았습니다.', '한참을 서서 울었습니다.'],
      ...['', '우리가 잠든 밤에도', '켜져 있는 불이 있습니다.', '아버지가 켜 두신 불입니다.'],
    ],
  ],
  [
    'a question that leads on',
    ['왜 잠그지 않으셨을까요?', '형은 어떻게 했을까요?', '우리는 어떻습니까?'].flatMap((asked) => [
      '',
      asked,
      SAID[0]!,
    ]),
  ],
  ['a question that a catechism asks', [SAID[0]!, 'Q. 1 asks, "What is hope?"', `A. ${SAID[1]}`, SAID[1]!]],
  ['a second son', [SAID[0]!, '둘째 아들은 떠났습니다', SAID[2]!, '', '둘째 아들은 배고팠습니다', SAID[0]!]],
  ['a refrain', [SAID[0]!, '', '괜찮다', SAID[2]!, '', '괜찮다', SAID[0]!, '', '괜찮다', SAID[2]!]],
  [
    'the days of a diary',
    [...SAID, ...SAID, '3월 2일', '주사를 맞았다.', '4월 9일', '목련이 피었다.', ...SAID, ...SAID],
  ],
  [
    'what the preacher does',
    ['(PPT 2번)', SAID[0]!, '(PPT 3번)', SAID[2]!, '[불을 켠다]', SAID[0]!, '[물을 마신다]', SAID[2]!],
  ],
  [
    'a letter',
    ['', '사랑하는 아들에게', SAID[0]!, '', '늘 그리운 어머니가', SAID[2]!, '', '함께 읽겠습니다', SAID[0]!],
  ],
  [
    'a poem',
    ['', '불은 말이 없고', '다만 제자리에서', '', '돌고 또 돈다', '밤이 다 가도록', '', '바다를 보며', '혼자서 돈다'],
  ],
])('%s is no title', (_, lines) => expect(titlesIn([SAID[0]!, ...lines])).toEqual([]));

test('the numbers of the opening and the conclusion count no points', () => {
  const written = ['1. 들어가는 말', SAID[0], '2. 길', SAID[0], '3. 문', SAID[2], '4. 나가는 말', SAID[0]].join('\n');
  const points = withPointNumerals(withPartsNamed(written), []);
  expect(points.split('\n').filter((_, at) => at % 2 === 0)).toEqual(['들어가는 말', 'I. 길', 'II. 문', '나가는 말']);
});

test('the names of parts are known when they are spaced out, and a dash goes with the number before it', () => {
  expect(withPartsNamed('서    론\nⅡ. 본 론\n結論\n그 가 왔 다')).toBe('서론\nⅡ. 본론\n결론\n그 가 왔 다');
  expect(withPartsNamed('■ 서론\n## 결론\n▶ 기도\n- 기도\n■ 길')).toBe('서론\n결론\n기도\n- 기도\n■ 길');
  expect(withPartsNamed('서론) 길이 있었습니다.\nIntroduction: A road.')).toBe(
    '서론\n길이 있었습니다.\nIntroduction\nA road.',
  );
  const points = withPointNumerals(['첫째 대지 - 길', SAID[0], '둘째 대지 – 문', SAID[2]].join('\n'), []);
  expect(points.split('\n').filter((_, at) => at % 2 === 0)).toEqual(['I. 길', 'II. 문']);
  for (const [first, second] of [
    ['Point #1:', 'Point #2:'],
    ['POINT ONE:', 'POINT TWO:'],
    ['본론1)', '본론2)'],
  ]) {
    const counted = withPointNumerals([`${first} The road`, SAID[1], `${second} The door`, SAID[1]].join('\n'), []);
    expect(counted.split('\n').filter((_, at) => at % 2 === 0)).toEqual(['I. The road', 'II. The door']);
  }
});

test('the points are counted without "둘째 아들"', () => {
  const lines = ['둘째 아들은 떠났습니다', SAID[0], '첫째, 길', SAID[0], '둘째, 문', SAID[2], '셋째, 밤', SAID[0]];
  const points = withPointNumerals(lines.join('\n'), []).split('\n');
  expect(points.filter((_, at) => at % 2 === 0)).toEqual([lines[0], 'I. 길', 'II. 문', 'III. 밤']);
});

test('a numbered list within one part counts no points where other titles mark the parts', () => {
  const list = ['1. 전화하십시오. 오늘 하십시오.', '2. 기다리십시오. 길을 보십시오.'];
  const written = [...withText(['■ 길', '■ 문']), ...list, SAID[0], ...withText(['■ 밤', '■ 상'])].join('\n');
  expect(withPointNumerals(written, [], typedHeadings(written))).toBe(written);
});

test('the part between "들어가는 말" and "나가는 말" is none of the points', () => {
  const lines = ['Ⅰ. 들어가는 말', SAID[0], 'Ⅱ. 펴는 말', '1) 길', SAID[0], 'Ⅲ. 나가는 말', SAID[2]];
  expect(withPartsNamed(lines.join('\n')).split('\n')[2]).toBe('본론');
  const spoken = ['1. 살리는 말', '2. 세우는 말', '3. 나가는 말'].join('\n');
  expect(withPartsNamed(spoken)).toContain('세우는 말');
});

test('the questions or topics at the end have their own title', () => {
  const asked = ['1. 나는 언제 떠났습니까?', '2. 누가 기다렸습니까?'];
  const lines = [...withText(['■ 길', '■ 문']), '', '※ 함께 나눌 질문', ...asked];
  expect(titlesIn(lines).toSorted()).toEqual(['■ 길', '■ 문', '※ 함께 나눌 질문'].toSorted());
  expect(titlesIn([...lines, SAID[0]!])).toEqual(['■ 길', '■ 문']);
  expect(titlesIn([SAID[0]!, '', '기도 제목', '1. 병상의 성도들', '2. 수험생들'])).toEqual(['기도 제목']);
  expect(titlesIn([SAID[0]!, '◎ 적용', SAID[2]!, '- 나눔', '- 기도'])).toEqual(['◎ 적용']);
});

test('points may be counted "1st - …"', () => {
  const written = ['1st - She tried.', SAID[1], '2nd - She reached.', SAID[1]].join('\n');
  expect(withPointNumerals(written, []).match(/^I+\. .*/gm)).toEqual(['I. She tried.', 'II. She reached.']);
});

test('a sentence in bold is no title where the points have plain numbers or headings', () => {
  const bold = `<p><strong>문은 열려 있습니다</strong></p><p>${SAID[0]}</p>`;
  const points = `<p>1. 길</p>${bold}<p>2. 문</p><p>${SAID[2]}</p>`;
  expect(pointHeadings({ content: points })).toEqual([]);
  const headings = `<h2>길</h2><p>${SAID[0]}</p><h2>문</h2>`;
  expect(pointHeadings({ content: headings + bold }).map(({ text }) => text)).toEqual(['길', '문']);
  const list = '<p>1. 길을 본다</p><p>2. 문을 연다</p>';
  expect(pointHeadings({ content: bold + list + bold.replace('문은', '길은') })).toHaveLength(2);
  const inBold = points.replaceAll(/<p>(\d\. .)<\/p>/g, '<p><strong>$1</strong></p>');
  expect(pointHeadings({ content: inBold }).map(({ text }) => text)).toContain('문은 열려 있습니다');
});

test('the name of a part counts no point, though it is marked like their titles', () => {
  const written = withText(['The road', 'The door', 'ALTAR CALL']).join('\n');
  const marked = ['The road', 'The door', 'ALTAR CALL'].map((text) => ({ text, size: 7 }));
  expect(withPointNumerals(written, marked).match(/^[IVX]+\. .*/gm)).toEqual(['I. The road', 'II. The door']);
});

test('where most headings look alike, those before and after them count no points', () => {
  const headings = ['A letter', 'The road (v. 4)', 'The door (vv. 5-6)', 'The lamp (v. 9)', 'What this means for us'];
  const marked = headings.map((text) => ({ text, size: 2 }));
  const points = withPointNumerals(withText(headings).join('\n'), marked).match(/^[IVX]+\. .*/gm);
  expect(points).toEqual(['I. The road (v. 4)', 'II. The door (vv. 5-6)', 'III. The lamp (v. 9)']);
});

test('the title of a point ends where its text goes on in the same line', () => {
  const lines = [`1. 길 - ${SAID[0]}`, `2. 문: ${SAID[2]}`];
  expect(withPointNumerals(lines.join('\n'), []).split('\n')).toEqual(['I. 길', SAID[0], 'II. 문', SAID[2]]);
});

test('a numeral alone makes no title of the line below it', () => {
  const lines = ['I.', SAID[0], 'Ⅱ.', '“문은 열려 있다.”', SAID[2]];
  expect(withPartsNamed(lines.join('\n')).split('\n')).toEqual(['', SAID[0], '', lines[3], SAID[2]]);
});

test('lines in brackets are for the preacher alone where something else marks a part, or one of them is no title', () => {
  const [far, open] = withText(['[떠난 아들]', '[열린 문]'])
    .join('\n')
    .split(/\n(?=\[열린)/) as [string, string];
  expect(titlesIn([far, open])).toHaveLength(2);
  expect(titlesIn([far, 'Point 1: Go.', SAID[1]!, open, 'Point 2: Come.', SAID[1]!])).toEqual([]);
  expect(typedHeadings([far, '길', SAID[0], open].join('\n'), [{ text: '길', size: 7 }])).toEqual([]);
  for (const direction of ['[PPT 2]', '[영상: 대문]', '[Band comes up]'])
    expect(titlesIn([far, direction, SAID[0]!, open])).toEqual([]);
  // What names parts shows that the brackets do.
  const steps = ['첫째, 문을 엽니다', SAID[0]!, '둘째, 길을 봅니다', SAID[2]!];
  expect(titlesIn(['[도입]', SAID[0]!, far, open, ...steps])).toContain('[열린 문]');
  // Once the directions are gone and the parts have their names, what is left in brackets is a title.
  const stored = ['도입', SAID[0], far, ...steps].join('\n');
  expect(typedHeadings(stored, [], true).map(({ text }) => text)).toContain('[떠난 아들]');
});

test('a number without a sign begins a verse, unless short titles count from one', () => {
  const verses = ['22 아버지가 아들을 불쌍히 여기시니', '24 내 아들이 돌아왔도다'];
  const inBold = (lines: readonly string[]) => lines.map((line) => `<p><strong>${line}</strong></p>`).join('');
  const boldTitles = (titles: readonly string[]) =>
    pointHeadings({ content: titles.map((title) => `${inBold([title])}<p>${SAID[0]}</p>`).join('') });
  expect(titlesIn(withText(verses))).toEqual([]);
  expect(titlesIn(withText([...verses, '26 아버지가 기뻐하더라'], ['']))).toEqual([]);
  expect(boldTitles(verses)).toEqual([]);
  const titles = ['1 떠난 아들', '2 열린 문'];
  expect(titlesIn(withText(titles))).toEqual(titles);
  expect(boldTitles(titles)).toHaveLength(2);
  // Of several lines in bold none heads the text below them.
  const stanza = inBold(['불은 말이 없고', '밤을 지키네']);
  expect(pointHeadings({ content: `<p>${SAID[0]}</p>${stanza}<p>${SAID[2]}</p>` })).toEqual([]);
});

test('a part is a title like those that are marked alike, and so is a number above a single item', () => {
  expect(titlesIn(withText(['▶ 나눔', '▶ 기도'])).toSorted()).toEqual(['▶ 기도', '▶ 나눔']);
  const points = ['1) 길', SAID[0]!, '2) 문', '- 열려 있었다', SAID[2]!, '3) 밤', SAID[0]!];
  expect(titlesIn(points)).toEqual(['1) 길', '2) 문', '3) 밤']);
});
