/*
 * Checks which lines of a manuscript end up together on a slide, and in what form. Each manuscript
 * becomes a sermon through sermonOf, then input for the builder with the default preferences, then
 * slide specs, which slidesOf and rowsOf reduce to plain strings. A test gives either a list of
 * lines or, where the tags themselves matter, an empty list and its own HTML in the content field.
 * Several tests repeat one passage below more and more filler, because a passage may stay whole at
 * one height and be divided at another.
 */
import { expect, test } from 'vitest';
import { DEFAULT_STUDIO_PREFS } from '../studioPrefs';
import { sermonOf } from '../testing/sermons';
import { buildRuleBasedSlideSpecs } from './ruleBasedSlides';
import { builderInputOf } from './sermonParts';

/** The slides of the sermon's text, each with its heading and its rows. An empty line is one in the manuscript. */
function slidesOf(lines: readonly string[], fields: Record<string, unknown> = {}) {
  // An empty string becomes a break tag, so tests can write '' for an empty line. With no lines at
  // all, the text comes from the content among the fields.
  const sermon = sermonOf(
    lines.map((line) => line || '<br>'),
    fields,
  );
  // Slides with the intents title, verse and pillars are dropped, since they don't carry the
  // running text. A test about the list of points has to call the builder itself.
  return buildRuleBasedSlideSpecs(builderInputOf(sermon, DEFAULT_STUDIO_PREFS.include))
    .filter(({ intent }) => !['title', 'verse', 'pillars'].includes(intent))
    .map(({ content }) => [content.heading, ...content.items.map(({ text }) => text)]);
}
/**
 * Leaves out the headings and runs the rows of all slides into one list, so it can't tell where a
 * slide ends. Tests about the ends of slides need slidesOf.
 */
const rowsOf = (...given: Parameters<typeof slidesOf>) => slidesOf(...given).flatMap(([, ...rows]) => rows);

/**
 * Plain prose to stand around the passage under test. It ends with a full stop, so isQuoted never
 * takes it for the end of a poem or quotation.
 */
const TOLD =
  '마을 사람들은 그 집의 불이 꺼진 것을 한 번도 보지 못했다고 합니다. 겨울에도, 큰비가 오던 밤에도 그랬습니다.';
/**
 * The curly marks are its first and last characters, so slice(1, -1) gives the same verse without
 * marks.
 */
const VERSE =
  '“너희는 세상의 빛이라 산 위에 있는 동네가 숨겨지지 못할 것이요 사람이 등불을 켜서 말 아래에 두지 아니하고 등경 위에 두나니”';

// Each case lists quotations, and each quotation lists its lines. Two cases have two quotations in
// a row, because a passage between them could belong to either: below its quotation it must stay
// with the upper one, above its quotation with the lower one.
test.each([
  ['in brackets', [[VERSE, '(마 5:14-15)']]],
  [
    'by itself',
    [
      [VERSE, '마태복음 5:14-15'],
      ['“그 빛이 비치되”', '요한복음 1:5'],
    ],
  ],
  [
    'above it',
    [
      ['요한복음 1:5', '“그 빛이 비치되”'],
      ['마태복음 5:16', '“이같이 너희 빛을 비치게 하라”'],
    ],
  ],
  ['behind a dash', [[VERSE, '- 마태복음 5:14-15']]],
  ['as a signature', [['불은 말이 없고', '다만 제자리에서', '돌고 또 돈다', '- 한서연']]],
])('a quotation and what names it %s stand together', (_, quotations) => {
  // A hyphen at the start of a line is expected as a long dash, because withSourcesMarked rewrites
  // it so that the name isn't taken for an item of a list. "- 마태복음 5:14-15" becomes "— 마태복음
  // 5:14-15", and the hyphen between the verses stays.
  const blocks = quotations.map((lines) => lines.join('\n').replace(/^- /m, '— '));
  // Each quotation has an empty line above it and must come out as exactly one row, its lines
  // joined by line breaks.
  expect(rowsOf([TOLD, ...quotations.flatMap((lines) => ['', ...lines]), '', TOLD])).toEqual([TOLD, ...blocks, TOLD]);
});

// The same quotation is tried with each line in its own paragraph and with a break between bare
// lines, since the closing tags below the passage differ.
test.each([
  ['paragraphs', '<p>', '</p><p>', '</p>'],
  ['one with a break', '', '<br>', ''],
])('a block quotation of %s keeps the passage at its end, also below a full stop', (_, start, between, end) => {
  // The full stop matters: isQuoted is false for such a line, so only endsBlockQuotation can tie
  // the passage to it. That needs the passage to be last before the closing tag, and then it gets
  // brackets. With the passage on top nothing is marked, and the second check expects it without
  // brackets.
  const words = '너희는 따로 한적한 곳에 가서 잠깐 쉬어라.';
  const quotation = (...lines: string[]) => `<blockquote>${start}${lines.join(between)}${end}</blockquote>`;
  const quoted = (...lines: string[]) => rowsOf([], { content: `<p>${TOLD}</p>${quotation(...lines)}<p>${TOLD}</p>` });
  expect(quoted(words, '마가복음 6:31')).toEqual([TOLD, `${words}\n(마가복음 6:31)`, TOLD]);
  expect(quoted('마가복음 6:31', words).join('\n')).toContain(`마가복음 6:31\n${words}`);
});

test.each([
  ['who speaks and his words', '아들이 까닭을 묻자 어머니는 웃었습니다. “네가 올 때까지는 끄지 않는단다.”'],
  [
    'a question and its answer',
    '그러면 누가 밤마다 그 집의 불을 켜 두었겠습니까? 아들을 기다리던 어머니가 켜 두었습니다.',
  ],
  [
    'a question with a full stop and its answer',
    '그러면 왜 그 집의 불을 밤마다 켜 두었겠습니까. 아들을 기다리고 있었기 때문입니다.',
  ],
  ['the sentences of a quotation', '어머니가 말했습니다. "불은 끄지 마라. 길이 어둡다. 네 동생이 온다."'],
  [
    'the sentences of a quotation in single marks',
    'She wrote to him, ‘Don’t lock the door. The road is dark tonight. Your brother’s on his way.’',
  ],
])('%s stay on one slide, wherever they stand in their paragraph', (_, said) => {
  // Each round puts one more sentence of the same paragraph above, so the place where a slide is
  // full moves through the words under test.
  for (let count = 1; count <= 16; count++) {
    const above = '그 집의 불은 밤마다 켜져 있었습니다. '.repeat(count);
    const slides = slidesOf([`${above}${said} ${TOLD} ${TOLD}`]);
    // Rows are joined by a space, so the words may run over two rows of a slide. If they were
    // divided between two slides, no slide would hold them whole and the count would be 0.
    expect(slides.map(([, ...rows]) => rows.join(' ')).filter((text) => text.includes(said))).toHaveLength(1);
  }
});

// The content is HTML, so the sign ">" is written as an entity. It has to go, while the place in
// brackets stays.
test('a quotation is shown without the sign that copied text puts before it', () => {
  expect(rowsOf([TOLD, '', '&gt; 그 빛이 비치되 (요 1:5)', '', TOLD])).toContain('그 빛이 비치되 (요 1:5)');
});

test('in a manuscript written as the preacher breathes no slide ends within a sentence', () => {
  const breaths = [
    ['할머니는 겨울에도', '대문을 잠그지 않으셨습니다.'],
    ['바람이 불면', '대문이 밤새 삐걱거렸습니다.'],
    ['저는 그 소리가 싫어서', '이불을 머리까지 쓰고', '할머니를 원망하였습니다.'],
    ['막내 삼촌이 바다에서', '아직 돌아오지 않았다는 것을', '그때는 몰랐습니다.'],
    ['할머니가 이렇게', '대답하셨습니다.'],
    ['"그 애는 열쇠가 없어서', '잠그면 못 들어온단다."'],
    ['문은 그해 봄까지', '열려 있었습니다.'],
  ];
  // Leaving out the first sentences, from none to six, shifts all that follows, so that slides
  // fill up at other points of the text.
  for (let start = 0; start < breaths.length; start++)
    for (const gap of [4, 5, 9, Infinity]) {
      const said = [...breaths.slice(start), ...breaths, ...breaths];
      // An empty line stands above each sentence whose place divides by the gap: with 4 above
      // places 0, 4, 8 and so on. A number modulo Infinity is the number itself, so that case has
      // a single empty line, at the very top.
      const text = said.flatMap((sentence, at) => (at % gap ? sentence : ['', ...sentence]));
      const prayed = ['주님, 이 새벽에도', '문을 열어 두시니 고맙습니다.', '돌아오는 길이 멀어도'].flatMap((line) => [
        line,
        '주님의 등불을 보게 하시고',
        '그 앞에서 울게 하옵소서.',
      ]);
      const lines = [...text, '', '기도', ...prayed, '아멘.'];
      // The last row of a slide ends with the last line shown on it. A slide without rows would
      // give its heading here and fail the check below unless that ended like a sentence.
      const ends = slidesOf(lines).map((slide) => slide.at(-1)!);
      expect(ends.filter((text) => !/[.?!]"?$/.test(text))).toEqual([]);
    }
});

// A case holds the text that leads to the passage and the lines of the passage. The verse has lost
// its quotation marks, so apart from its place in brackets nothing in its own line sets it off as
// a quotation.
test.each([
  [
    'a poem that ends its sentence',
    'The poet had everything that he needed, and he asked for one more gift all the same. He wanted',
    ['such a lamp, whose light may be', 'Thy praise.'],
  ],
  ['words without marks', `${TOLD} 그때 어머니가 뭐라고 하셨냐면,`, ['불은 끄지 마라 네 동생이 온다']],
  [
    'a verse with its place',
    `${TOLD} 그 밤에 주님이 말씀하십니다.`,
    [`${VERSE.slice(1, -1)} 집 안 모든 사람에게 비치느니라 이같이 너희 빛이 (마 5:14-16)`],
  ],
])('%s stands on the slide of the words that lead to it', (_, lead, said) => {
  for (let count = 0; count <= 8; count++) {
    const above = '그 집의 불은 밤마다 켜져 있었습니다. '.repeat(count);
    const text = [TOLD, '', above + lead, '', ...said, '', TOLD];
    const slides = slidesOf(['1. 꺼지지 않는 불', '', ...text, '', '2. 열린 문', '', TOLD]).map((slide) =>
      slide.join('\n'),
    );
    // The first line of the passage finds the slide. If that line were itself divided, nothing
    // would be found and the next check would fail.
    const found = slides.find((slide) => slide.includes(said[0]!))!;
    // Only the last sentence of the lead has to be there, as a long lead may begin on an earlier
    // slide. The split keeps the full stops: "… all the same. He wanted" gives "He wanted".
    expect(found).toContain(lead.split(/(?<=\.) /).at(-1));
  }
});

test('lines between two empty ones stay together, also below a line that leads to them', () => {
  const blocks = [
    ['누가 등불을 켰습니까?', '어머니가 켰습니다.'],
    ['왜 끄지 않았습니까?', '아들이 아직 오지 않았습니다.'],
    ['다 같이 고백하겠습니다.', '나는 작은 불입니다.', '그러나 꺼지지 않습니다.', '주님이 지키십니다.'],
    ['찬송가 510장', '하나님의 진리 등대', '길이길이 빛나니'],
  ];
  const rows = rowsOf(blocks.flatMap((lines) => ['', ...lines]));
  // Equality of the whole list shows both that no block is divided and that no two blocks share a
  // row.
  expect(rows).toEqual(blocks.map((lines) => lines.join('\n')));
  const poem = ['불은 말이 없고', '다만 제자리에서', '돌고 또 돈다', '밤이 다 가도록', '혼자서 돈다', '바다를 보며'];
  // toContain on a list looks for an equal element, so the lead and the six lines must form one
  // single row although an empty line parts them.
  expect(rowsOf([TOLD, '', '시인은 이렇게 썼습니다.', '', ...poem, '', TOLD])).toContain(
    ['시인은 이렇게 썼습니다.', ...poem].join('\n'),
  );
});

test('a poem between two empty lines keeps its last line, and a line with a dash above others its text', () => {
  const poem = ['바람이 불어도', '비가 내려도', '불은 제자리에서', '길을 비춘다.'];
  const titled = ['- 등대가 하는 일', '배를 부르지 않는다', '길을 보여 준다', '꺼지지 않는다'];
  const rows = rowsOf([TOLD, '', ...poem, '', ...titled, '', TOLD]);
  // The full stop in the last line of the poem must not part it from the lines above. The dash is
  // followed by lines without one, so it isn't a signature but becomes a bullet, and its text
  // stays on top of them.
  expect(rows).toEqual([TOLD, poem.join('\n'), titled.join('\n').replace('-', '•'), TOLD]);
});

test('a letter between two empty lines stays whole, apart from what leads to it', () => {
  const lead = '막내딸이 이런 편지를 썼습니다. 제가 대신 읽겠습니다.';
  const said = [
    '비 오는 날이면 아버지는 학교 앞에 서 계셨습니다.',
    '우산은 하나였고 아버지의 어깨는 늘 젖어 있었습니다.',
  ];
  const letter = ['아버지께', ...said, '이제는 젖지 않는 곳에 계시지요.', '문은 잠그지 않을게요.', '막내딸 올림'];
  // Unlike a poem, the letter consists of full sentences. Its lead stays a row of its own, and the
  // greeting and the signature belong to the letter's row.
  expect(rowsOf([TOLD, '', lead, '', ...letter, '', TOLD])).toEqual([TOLD, lead, letter.join('\n'), TOLD]);
});

test('without empty lines an answer is not parted from its question, nor does a table run on into what follows', () => {
  const answers = ['문: 누가 등불을 켰습니까?', '답: 어머니가 날마다 같은 시간에 켰습니다.'];
  const others = ['문: 왜 끄지 않았습니까?', '답: 아들이 아직 집에 오지 않았기 때문입니다.'];
  const content = `<p>${[TOLD, ...answers, ...others].join('</p><p>')}</p><table><tr><td>월</td><td>시편 1편</td></tr><tr><td>화</td><td>시편 2편</td></tr></table><p>“그 빛이 비치되”</p>`;
  const rows = rowsOf([], { content });
  for (const [question, answer] of [answers, others])
    expect(rows.find((row) => row.includes(question!))).toContain(`${question}\n${answer}`);
  // The cells of a table row are joined by a dot and its rows by line breaks, all in one row of
  // the slide. The quotation right behind the table must start a new one.
  expect(rows.slice(-2)).toEqual(['월 · 시편 1편\n화 · 시편 2편', '“그 빛이 비치되”']);
});

test('the rows of a table stay together where a slide holds them, also long ones and those with a full stop', () => {
  const rows = [
    ['무엇을', '올지 안 올지 모르는 것을 기다린다.', '반드시 오실 분을 기다린다.'],
    ['어떻게', '불안한 마음으로 시계만 보면서 기다린다.', '등불을 켜고 문을 활짝 열어 둔 채로 기다린다.'],
    ['언제까지', '지칠 때까지', '오실 때까지'],
  ];
  const table = `<table>${rows.map((cells) => `<tr><td>${cells.join('</td><td>')}</td></tr>`).join('')}</table>`;
  const lead = '두 가지 기다림을 견주어 보십시오.';
  const slides = slidesOf([], { content: `<p>${TOLD}</p><p>${lead}</p>${table}<p>${TOLD}</p>` });
  // The full stops within the cells must not count as places to divide the table, and the sentence
  // that introduces it has to share its slide.
  expect(slides.map(([, ...shown]) => shown)).toContainEqual([lead, rows.map((row) => row.join(' · ')).join('\n')]);
});

test.each([
  ['who speaks stands', ['JOSEPH', 'MARY', 'INNKEEPER', 'JOSEPH', 'MARY', 'INNKEEPER']],
  ['the day of a diary stands', ['3월 2일', '3월 9일', '3월 16일', '4월 2일', '4월 9일']],
])('%s with what follows', (_, names) => {
  const said = ['창밖에 목련이 피었다. 오늘도 하루치를 주셨다.', '밥을 세 숟갈 먹었다.'];
  const slides = slidesOf(names.flatMap((name, at) => [name, said[at % 2]!]));
  // With a single slide the loop below would look at one ending only and say little about where
  // slides are divided.
  expect(slides.length).toBeGreaterThan(1);
  // A row can hold several lines, so the last line is taken after joining and splitting again. It
  // must be something said, never a bare name or date.
  for (const [, ...rows] of slides) expect(said).toContain(rows.join('\n').split('\n').at(-1));
});

test('a draft of the AI has its opening prayer, its message also where it is said, and the call to prayer', () => {
  const message = '아버지는 먼저 달려오십니다.';
  const reasons = `${TOLD} ${TOLD}`;
  const sermon = [
    ...['[시작기도]', '주님, 저희 마음을 열어 주옵소서. 아멘.', '[설교전문]', '서론', '집을 떠난 사람이 있었습니다.'],
    ...['B. Big Idea', `${message} ${reasons}`, 'C. Explanation', '길을 보았습니다.'],
    ...['결론', '돌아가십시오.', '함께 기도하겠습니다.'],
  ];
  // The labels in brackets and the lettered ones show up nowhere as they were written. The message
  // gets a slide of its own from the big_idea field and also stays in the text where it is said.
  // The second copy of the filler becomes a separate row, and the call to prayer stays with the
  // conclusion instead of opening a prayer.
  expect(slidesOf(sermon, { big_idea: message })).toEqual([
    ['기도', '주님, 저희 마음을 열어 주옵소서. 아멘.'],
    ['핵심 메시지', message],
    ['이처럼 사랑하사', '집을 떠난 사람이 있었습니다.'],
    ['이처럼 사랑하사', `${message} ${TOLD}`, TOLD],
    ['이처럼 사랑하사', '길을 보았습니다.'],
    ['결론', '돌아가십시오.\n함께 기도하겠습니다.'],
  ]);
});

test('the time that the preacher gives a title is not shown', () => {
  // "(10분의 1)" means a tenth, not ten minutes, so it has to survive while "(7분)" and "(3 - 5
  // min.)" are removed. The titles are checked in the list of points as well as in the headings,
  // and slidesOf leaves that list out.
  const lines = ['1. 떠난 형 (7분)', TOLD, '2. 소득의 십일조 (10분의 1)', TOLD, '3. Home (3 - 5 min.)', TOLD];
  const slides = buildRuleBasedSlideSpecs(builderInputOf(sermonOf(lines), DEFAULT_STUDIO_PREFS.include));
  const titles = ['떠난 형', '소득의 십일조 (10분의 1)', 'Home'];
  expect(slides.find(({ intent }) => intent === 'pillars')!.content.items.map(({ label }) => label)).toEqual(titles);
  expect(slidesOf(lines).map(([heading]) => heading)).toEqual(titles);
});

test('neither a sign before the title nor a direction with the number of a hymn brings either on a slide', () => {
  const head = ['■ 제목: 풍랑 속의 주님', '■ 본문: 마가복음 4:35-41', ''];
  const rows = rowsOf([...head, TOLD, '(찬송 371장을 반주로 깐다)', '주님이 배 안에 계셨습니다.']).join('\n');
  expect(rows).toContain('주님이 배 안에');
  expect(rows).not.toMatch(/제목|본문:|반주/);
});

test('a title in bold heads its text also where the titles before it have numbers', () => {
  // The last title has no number and is only bold. It must still open a slide instead of becoming
  // a row below the second one.
  const titles = ['<strong>1. 첫째 길</strong>', '<strong>2. 둘째 길</strong>', '<strong>오늘의 다짐</strong>'];
  const slides = slidesOf(titles.flatMap((title) => [title, TOLD]));
  expect(slides.map(([heading]) => heading)).toEqual(['첫째 길', '둘째 길', '오늘의 다짐']);
});

test('the lines of a quotation, or of a paragraph with breaks, stay on one slide with what leads to them', () => {
  const quoted = [
    '“배가 보이지 않아도 나는 불을 켜리라.',
    '아무도 고맙다 하지 않아도 나는 불을 켜리라.',
    '아들이 탄 배가 하나라도 저 어두운 바다 위에 남아 있는 한, 나는 끝까지 불을 켜리라.”',
  ];
  const poem = [
    'The lamp is lit, the tide is out,',
    'The path is hard to find.',
    'She sets a chair beside the door',
    'And leaves the key behind.',
  ];
  for (let count = 1; count <= 8; count++) {
    const above = Array.from({ length: count }, () => `<p>${TOLD}</p>`).join('');
    const content = `${above}<p>등대지기가 말했습니다.</p><p>${quoted.join('</p><p>')}</p><p>그가 아버지입니다.</p>${above}<p>She wrote:</p><p>${poem.join('<br>')}</p>${above}`;
    const slides = slidesOf([], { content }).map(([, ...rows]) => rows);
    // includes compares whole rows, so the quotation must be one undivided row. Otherwise find
    // returns undefined and the check fails.
    expect(slides.find((rows) => rows.includes(quoted.join('\n')))).toContain('등대지기가 말했습니다.');
    expect(slides.find((rows) => rows.includes(poem.join('\n')))).toContain('She wrote:');
  }
});

test('a lettered sentence above a paragraph is never the last of a slide', () => {
  const named = ['A. The lamp is lit.', 'B. The door is open.', 'C. The road is long.'];
  const text =
    'She had oil for one more night, and she used all of it. The neighbours said that it was a waste. '.repeat(2);
  for (const before of [1, 2, 3]) {
    const slides = slidesOf([text.repeat(before), ...named.flatMap((line) => [line, text])]);
    // The last row may hold several lines, and only its last one is what the slide ends with.
    for (const [, ...rows] of slides) expect(named).not.toContain(rows.at(-1)!.split('\n').at(-1));
  }
});

test('the marks of a text that was copied from a chat are on no slide', () => {
  expect(rowsOf([TOLD, '**핵심:** 불은 꺼지지 않습니다.', TOLD]).join('\n')).toContain('\n핵심: 불은');
});

test('in a responsive reading the people answer on the slide of the one who leads, however long his lines are', () => {
  const short = ['땅이 그 소산을 내어 주었으니', '가뭄이 길었던 여름에도', '병상에 누워 있던 밤에도', '늦은 저녁에도'];
  // Three ways to mark the roles: a name with a colon, no name at all but one fixed answer, and a
  // name in brackets with long and short lines in turn.
  const litanies = [
    short.map((line, at) => [`인도자: ${line}`, `회중: 주님은 우리를 잊지 않으셨습니다 ${at}`]),
    short.map((line) => [`${line}, ${TOLD}`, '주여, 들어 주소서.']),
    short.map((line, at) => [`(인도자) ${at % 2 ? line : TOLD}`, '(회중) 주여, 들어 주소서.']),
  ];
  for (const [count, litany] of [1, 2, 3].flatMap((count) => litanies.map((litany) => [count, litany] as const))) {
    const above = Array.from({ length: count }, () => `${TOLD} ${TOLD}`);
    const slides = slidesOf([...above, '다 함께 읽겠습니다.', '', ...litany.flat(), '', TOLD]);
    const texts = slides.map(([, ...rows]) => rows.join('\n'));
    // Slides are joined by an empty line and rows by a single break. A line and its answer with
    // one break between them can therefore only be found within one slide.
    for (const pair of litany) expect(texts.join('\n\n')).toContain(pair.join('\n'));
  }
});

test('the name in a block of its own below a poem stands with it', () => {
  const poem = ['불은 말이 없고', '다만 제자리에서', '', '밤이 다 가도록', '혼자서 돈다'];
  const rows = rowsOf([TOLD, '', ...poem, '', '한서연 권사', '', TOLD, '', TOLD]);
  // The empty line inside the poem makes two stanzas, and the name must join the lower one. In the
  // block quotation below it does so despite the full stop above it, and gets no brackets because
  // it isn't a passage.
  expect(rows).toContain('밤이 다 가도록\n혼자서 돈다\n한서연 권사');
  const quoted = '기도는 숨입니다.<br>숨은 저축할 수 없습니다.';
  const content = `<p>${TOLD}</p><blockquote><p>${quoted}</p><p>한서연 권사</p></blockquote><p>오늘 쉬어야 합니다.</p>`;
  expect(rowsOf([], { content })).toContain(`${quoted.replace('<br>', '\n')}\n한서연 권사`);
});

test('a poem of eight lines fills a slide without a title, and is divided below one', () => {
  const poem = ['별 하나에', '이름 하나', '별 둘에', '얼굴 하나', '세다가 잊은', '이름은', '아침이', '세어 준다'];
  const lines = [TOLD, '', '어느 시인의 시입니다.', '', ...poem, '', TOLD];
  // The heading is empty here, and the lead and the poem are two rows of one slide.
  expect(slidesOf(lines)).toContainEqual(['', '어느 시인의 시입니다.', poem.join('\n')]);
  const titled = slidesOf(['1. 별', ...lines, '2. 밤', TOLD]).map(([, ...rows]) => rows.join('\n'));
  // Joining the rows first makes the check independent of how they are divided into rows: the lead
  // and the eight lines must not all stand on one slide once there is a title.
  expect(titled.some((text) => text.includes(['어느 시인의 시입니다.', ...poem].join('\n')))).toBe(false);
});

test('short titles are known also where the empty lines between all paragraphs were dropped', () => {
  const titles = ['붙는 가지', '잘리는 가지', '맺는 가지'];
  expect(slidesOf(titles.flatMap((title) => [title, TOLD])).map(([heading]) => heading)).toEqual(titles);
});

test('points count though the opening and the conclusion have their minutes', () => {
  // "(3절)" names a verse, not a length of time, so it stays in the heading, while the ordinal and
  // the dash before the title go.
  const points = ['첫째 대지 - 길 (3절)', TOLD, '둘째 대지 - 문 (4절)', TOLD];
  const headings = slidesOf(['서론 (3분)', TOLD, ...points, '결론 (2분)', '갑시다.']).map(([heading]) => heading);
  expect(headings.slice(1)).toEqual(['길 (3절)', '문 (4절)', '결론']);
});

test('a sentence that leads to a stanza of one paragraph stands with it, apart from the sentence above', () => {
  const stanza = '불은 말이 없고<br>다만 제자리에서<br>돌고 또 돈다<br>밤이 다 가도록';
  const content = `<p>${TOLD}</p><p>그는 잠들지 않았습니다.</p><p>시인은 이렇게 썼습니다.</p><p>${stanza}</p><p>${TOLD}</p>`;
  // The whole slide is compared, so the sentence above the lead must be on another one.
  expect(slidesOf([], { content })).toContainEqual(['', '시인은 이렇게 썼습니다.', stanza.replaceAll('<br>', '\n')]);
});

test('a quotation that fills two rows stays on one slide, whatever stands above it', () => {
  const quotation =
    '“오늘 밤에도 불을 끄지 마라. 네 동생이 아직 길에 있고, 그 길에는 등불이 하나도 없고, 바람은 저녁부터 점점 더 세게 분다고 한다. 문도 잠그지 마라. 잠긴 문을 보면 그 아이는 오던 길로 다시 돌아갈 것이다.”';
  for (let count = 1; count <= 12; count++) {
    const above = '그 집의 불은 밤마다 켜져 있었습니다. '.repeat(count).trim();
    for (const lead of [[], ['어머니의 말입니다:']]) {
      const slides = slidesOf([TOLD, above, ...lead, quotation, `${TOLD} ${TOLD}`, TOLD]);
      // Rows are joined by a space and slides by a line break, so a match means that the lead and
      // all of the quotation are on one slide, though perhaps in several rows.
      expect(slides.map(([, ...rows]) => rows.join(' ')).join('\n')).toContain([...lead, quotation].join(' '));
    }
  }
});
