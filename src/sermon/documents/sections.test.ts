import { expect, test } from 'vitest';
import { onePointTemplate } from '../outline/onePointText';
import { PASSAGE_END, PASSAGE_START } from '../text/manuscriptBlocks';
import { contentAsText } from '../text/plainText';
import { buildSermonPrintHtml } from '../transfer/printHtml';
import { finalizeGeneratedSermon } from './generatedSermon';
import { rebuildManuscript } from './manuscriptHtml';
import { buildManuscriptPreviewHtml } from './preview';
import { buildSermonMainText, extractManuscriptSections, manuscriptDivergesFromFields } from './sections';
import { sermonExportFilename } from './sermonFiles';
import { buildSermonTxt } from './sermonTxt';
import { detectSermonType } from './sermonType';

const long = (word: string) =>
  `${word} 말씀은 오늘 우리에게 주시는 하나님의 은혜이며 우리가 날마다 붙들고 살아가야 할 약속이라는 것을 잊지 말고 기억하며 함께 걸어가야 할 것입니다.`;
const TITLES = ['A. Hook', 'B. Big Idea', 'C. Explanation', 'D. Evidence', 'E. Illustration', 'F. Application'];

const answer = {
  title: '사랑',
  bible_reference: '요한복음 3:16-17',
  bible_text: '16 하나님이 세상을\n17 하나님이 그 아들을',
  opening_prayer: '주님, 오소서. 아멘.\n[설교 전문] 넘어온 글',
  introduction: long('처음'),
  body: [{ sub_points: TITLES.map((title, at) => ({ title, section_content: long(`${at + 1}번째`) })) }],
  conclusion: long('마지막'),
  closing_prayer: '주기도문',
  recommended_hymn: [
    { type: 'hymn', number: '305장', title: '나 같은 죄인', reason: '은혜' },
    { type: 'ccm', title: '은혜' },
  ],
};

test('a draft becomes a whole manuscript, and what is deleted from it stays deleted', () => {
  const sermon = finalizeGeneratedSermon(answer);
  expect(sermon.opening_prayer).toBe('주님, 오소서. 아멘.');
  for (const kind of ['tag-heading', 'subheading', 'bible-verse-line', 'hymn-row'])
    expect(sermon.content).toContain(`sermon-${kind}`);
  expect(manuscriptDivergesFromFields(sermon)).toBe(false);

  const edited = { ...sermon, content: sermon.content.replace(/<p[^>]*>(?:처음|주님, 오소서)[^<]*<\/p>/g, '') };
  expect(manuscriptDivergesFromFields(edited)).toBe(true);
  expect(buildSermonTxt(edited)).not.toMatch(/처음|오소서/);
  expect(buildSermonTxt(edited)).toMatch(
    /^본문: 요한복음 3:16-17\n제목: 사랑\n\n성경 본문:\n16 하나님이.*3번째.*설교 후 기도\n주기도문\n\n\[찬송가\]\n\n새찬송가 305장 - 나 같은 죄인\n추천이유: 은혜\n찬송 CCM - 은혜\n$/s,
  );
  expect(buildSermonTxt(edited, { side: 'fields', includeBibleFullText: false })).toMatch(/^[^:]*:[^성]*오소서.*처음/s);
});

test.each([
  ['[시작기도]\n주님, 오소서.', '[마침 기도] 감사합니다.'],
  ['[Opening Prayer]\n주님, 오소서.', '[Closing Prayer] 감사합니다.'],
])('a prayer that an answer gives with its tag has that once: %s', (opening_prayer, closing_prayer) => {
  const sermon = finalizeGeneratedSermon({ ...answer, opening_prayer, closing_prayer });
  expect(sermon).toMatchObject({ opening_prayer: '주님, 오소서.', closing_prayer: '감사합니다.' });
  expect(contentAsText(sermon.content).match(/\[(?!찬|본|설|제).*?\]/g)).toEqual(['[시작기도]', '[마침기도]']);
});

test('the story of a point stands in its box to its end, and nothing else does', () => {
  const told = [
    '등불이 꺼졌습니다. 밤이 깊었습니다. 비가 왔습니다.',
    '아들이 물었습니다. "아버지, 무서워요."',
    '손을 잡았습니다.',
  ];
  const point = (name: string) => ({ point: name, main_content: long(name), illustration: told.join(' ') });
  const { content } = finalizeGeneratedSermon({ ...answer, body: [point('I. 믿음'), point('II. 소망')] });
  const boxes = new DOMParser().parseFromString(content, 'text/html').querySelectorAll('.sermon-illustration-box');
  expect([...boxes].map((box) => [...box.children].map(({ textContent }) => textContent))).toEqual(
    Array(2).fill(['[예화]', told[0], told.slice(1).join(' ')]),
  );
});

test('the text file has the verses under their heading, also where only the manuscript names the passage', () =>
  expect(
    buildSermonTxt({
      content: '[본문]\n요한복음 3:16-17\n[제목]\n사랑\n16 하나님이\n17 하나님이 그\n2 주 전에 왔습니다.',
    }),
  ).toBe(
    '본문: 요한복음 3:16-17\n제목: 사랑\n\n성경 본문:\n16 하나님이\n17 하나님이 그\n\n[설교전문]\n\n2 주 전에 왔습니다.\n',
  ));

test.each([
  ['로마서 8:28', '28 우리가 알거니와'],
  ['로마서 8:1, 28', '1 그러므로 이제\n28 우리가 알거니와'],
  ['로마서 8:1, 28-29', '1 그러므로 이제\n28 우리가 알거니와\n29 하나님이 미리'],
  ['John 7:53-8:2', '53 They went each\n1 but Jesus went\n2 Early in the morning'],
  ['로마서 8:28; 요한복음 3:16-17', '28 우리가 알거니와\n16 하나님이\n17 하나님이 그'],
  ['Genesis 12:1-2, Galatians 3:8', '1 Now the LORD\n2 And I will\n8 And the scripture'],
])('none of the verses of %s is taken for the sermon, where only the manuscript has them', (reference, verses) => {
  const content = `[본문]\n${reference}\n[제목]\n은혜\n${verses}\n[설교전문]\n2 주 전에 왔습니다.`;
  expect(extractManuscriptSections({ content })).toMatchObject({ bible: verses, sermonMain: '2 주 전에 왔습니다.' });
  const text = buildSermonTxt({ content }).replace(/^0/gm, '');
  expect(text).toContain(`성경 본문:\n${verses}\n\n[설교전문]\n\n2 주 전에`);
});

test('a passage that the reader handed over has its verses in the text file, below a manuscript that only names it', () => {
  const [reference, verses] = ['시편 23:1-2', '1 여호와는 나의 목자시니\n2 그가 나를 푸른 초장에'];
  const content = `[본문]\n${reference}\n[제목]\n목자\n[설교전문]\n안녕하십니까.`;
  const text = buildSermonTxt({ bible_reference: reference, bible_text: `${reference}\n${verses}`, content });
  expect(text).toContain('성경 본문:\n01 여호와는 나의 목자시니\n02 그가 나를 푸른 초장에\n');
});

test.each([
  ['시편 23:1', '성경 본문:\n시편 23:1\n01 여호와는'],
  ['요 3:1', '성경 본문:\n01 여호와는'],
])('the text of another passage than the sermon is on keeps its name: %s', (named, text) =>
  expect(
    buildSermonTxt(
      { bible_reference: '요한복음 3:1-5', bible_text: `${named}\n1 여호와는`, introduction: '서론' },
      { side: 'fields' },
    ),
  ).toContain(text),
);

test('the fields count where the manuscript is a template, and "sync" writes them with title and prayer', () => {
  expect(buildSermonMainText({ ...answer, content: onePointTemplate() })).toContain('3번째');
  const changed = {
    ...finalizeGeneratedSermon(answer),
    title: '새 제목',
    opening_prayer: '새 기도',
    introduction: '짧게',
  };
  expect(extractManuscriptSections({ ...changed, content: rebuildManuscript(changed) })).toMatchObject({
    title: '새 제목',
    openingPrayer: '새 기도',
    sermonMain: expect.stringMatching(/^서론 \(Introduction\)\n짧게\n본론/),
  });
});

test('a sentence that speaks of the conclusion is not taken for it', () => {
  const sentence = '결론 부분에서 다시 보겠습니다.';
  const subPoints = TITLES.map((title, at) => ({
    title,
    section_content: `${long(`${at + 1}번째`)} ${at === 1 ? sentence : ''}\n\n${at === 3 ? sentence : ''}`,
  }));
  const text = contentAsText(finalizeGeneratedSermon({ ...answer, body: [{ sub_points: subPoints }] }).content);
  expect(text.match(/결론 부분에서/g)).toHaveLength(2);
  expect(text).toMatch(/2번째.*결론 부분에서.*3번째.*4번째.*결론 부분에서.*6번째.*\n결론.*\n마지막 말씀은/s);
});

test('a draft whose introduction and conclusion begin with the key verse keeps both whole', () => {
  const verse = long('하나님이 세상을 이처럼 사랑하사');
  const [introduction, conclusion] = ['처음', '마지막'].map((name) => `${verse} ${long(name)} ${name} 한마디.`);
  const point = (titles: readonly string[], heading: string) => ({
    point: heading,
    sub_points: titles.map((title) => ({ title, section_content: `${verse} ${long(title.slice(3))}` })),
  });
  const pericope = ['A. Text', 'B. Theology', 'C. Demand', 'D. Application', 'E. Response'];
  for (const body of [
    [point(TITLES, 'I. 사랑')],
    [point(pericope, 'I. 사랑'), point(pericope, 'II. 은혜')],
    [{ point: 'I. 사랑', main_content: `${verse} ${long('본문')}` }],
  ]) {
    const text = contentAsText(finalizeGeneratedSermon({ title: '사랑', introduction, body, conclusion }).content);
    expect(text).toMatch(/처음 말씀은.*처음 한마디.*마지막 말씀은.*마지막 한마디/s);
  }
});

test('an answer that started over is repaired, and the same text of a preacher is not', () => {
  const once = TITLES.slice(0, 3)
    .map((title) => `${title}\n\n${long(title.slice(3))}`)
    .join('\n\n');
  const content = `[설교전문]\n\n머리말입니다.\n\n${once}\n\n결론\n\n짧은 끝\n\n${once} 더합니다.\n\n결론\n\n${long('끝')}`;
  const repaired = contentAsText(finalizeGeneratedSermon({ content }).content);
  expect(repaired.match(/머리말입니다|Hook 말씀은|더합니다|짧은 끝|끝 말씀은/g)).toEqual([
    '머리말입니다',
    'Hook 말씀은',
    '더합니다',
    '끝 말씀은',
  ]);
  expect(`[설교전문]\n\n${buildSermonMainText({ content })}`).toBe(content);
});

test('an answer that broke off within a section and began it again has it once', () => {
  const sections = TITLES.slice(0, 4).map((title) => `${title}\n\n${long(title.slice(3))}`);
  const content = `[설교전문]\n\n${sections.join('\n\n').slice(0, -20)}\n\n${sections[3]}`;
  const repaired = contentAsText(finalizeGeneratedSermon({ content }).content);
  expect(repaired.match(/^[A-F]\./gm)).toEqual(['A.', 'B.', 'C.', 'D.']);
});

test.each(['E. Illustration 2: 어느 화가가 있었습니다.', 'B. Big Idea: 아버지는 먼저 달려오십니다.'])(
  'an answer that says "%s" within a section keeps it with all that follows',
  (sentence) => {
    const sections = TITLES.map((title) => `${title}\n\n${long(title.slice(3))}`);
    const content = `[설교전문]\n\n${sections.join('\n\n')}\n\n${sentence}\n\n이제 문을 여십시오.`;
    const repaired = contentAsText(finalizeGeneratedSermon({ content }).content);
    expect(repaired).toMatch(new RegExp(`F\\. .*${sentence.slice(-8)}\\s+이제 문을 여십시오`, 's'));
  },
);

test.each([
  [
    { content: '오늘은 주기도문 강해입니다.\n\n주기도문', closing_prayer: '주기도문' },
    { sermonMain: '오늘은 주기도문 강해입니다.' },
  ],
  [
    { content: '[시작기도]\n주여.\n설교입니다. 아멘', opening_prayer: '주여.' },
    { openingPrayer: '주여.', sermonMain: '설교입니다. 아멘' },
  ],
  [
    { content: '[Opening Prayer]\nLord. Amen.\nText\n[Closing Prayer]\nEnd' },
    { openingPrayer: 'Lord. Amen.', sermonMain: 'Text', closingPrayer: 'End' },
  ],
  // The headings of text files that we save, as they were written earlier and as they are now.
  [
    { content: '[Full Sermon]\nText\nClosing Prayer\nEnd\n[Hymns & Worship Songs]\nHymn 405' },
    { sermonMain: 'Text', closingPrayer: 'End', hymnsFromContent: 'Hymn 405' },
  ],
  [
    { content: '[Full Sermon]\nText\nClosing prayer\nEnd\n[Hymns & worship songs]\nHymn 405' },
    { sermonMain: 'Text', closingPrayer: 'End', hymnsFromContent: 'Hymn 405' },
  ],
  [{ content: '[시작기도]\n주여\n오소서' }, { openingPrayer: '주여\n오소서', sermonMain: '' }],
  [
    { content: '[본문]\n시편 23\n1 여호와는\n2 그가 나를\n설교입니다.' },
    { reference: '시편 23', bible: '1 여호와는\n2 그가 나를', sermonMain: '설교입니다.' },
  ],
  [
    { content: '[본문]\n요 3:16\n[제목]\n사랑\n16 하나님이\n[시작기도]\n주여.\n[설교전문]\n설교입니다.' },
    { title: '사랑', bible: '16 하나님이', sermonMain: '설교입니다.' },
  ],
  [
    { content: '<p>인사</p><h2>[설교전문]</h2><p>&lt;천로역정&gt;과 &lt;b&gt;</p>' },
    { sermonMain: '인사\n<천로역정>과 <b>' },
  ],
  [
    {
      bible_text: '창세기 1:1',
      bible_verses: JSON.stringify([1, 2, 5].map((verse) => ({ ref: `창세기 1:${verse}`, text: '말씀' }))),
    },
    { reference: '창세기 1:1-2, 5', bible: '1 말씀\n2 말씀\n5 말씀' },
  ],
  [
    { body: [{ point: 'I. 믿음', sub_points: [{ title: '뜻', minor_points: ['하나'] }] }] },
    { sermonMain: '본론\n\nI. 믿음\n\nA. 뜻\n\n\t1. 하나' },
  ],
  // Some early ones were encoded twice.
  [{ body: JSON.stringify(JSON.stringify([{ main_content: '말씀' }])) }, { sermonMain: '본론\n\n말씀' }],
])('the sections of %j', (record, expected) => expect(extractManuscriptSections(record)).toMatchObject(expected));

test.each([
  ['its amen, however it is written', ['주님, 모였습니다.', '말씀하소서. (아멘)']],
  ['its amen, however it is written', ['주님, 모였습니다.', '아멘~~']],
  ['the name in which it is prayed', ['Lord, here we are.', "Speak to us in Jesus' name."]],
  ['the amen below that name', ['주님, 모였습니다.', '예수님의 이름으로 기도합니다.', '아멘!']],
  ['the next heading', ['주님, 모였습니다.', '말씀하소서.'], '<h2>광야에서</h2>'],
  ['its first paragraph', ['주님, 모였습니다. 말씀하소서.']],
])('an opening prayer without a tag below it ends with %s', (_, prayer, heading = '') => {
  const paragraphs = (lines: string[]) => lines.map((line) => `<p>${line}</p>`).join('');
  const sermon = ['만나는 아침마다 내렸습니다.', '하루치였습니다.', '오늘도 그렇습니다. 아멘.'];
  const content = `<h2>[시작기도]</h2>${paragraphs(prayer)}${heading}${paragraphs(sermon)}`;
  expect(extractManuscriptSections({ content })).toMatchObject({
    openingPrayer: prayer.join('\n'),
    sermonMain: [...(heading ? ['광야에서'] : []), ...sermon].join('\n'),
  });
});

test('the text file keeps the words of the last hymn with its name', () => {
  const content = '설교입니다.\n[마침기도]\n아멘\n[찬송가]\n569장 선한 목자\n항상 인도하시고\n우리 먹여 주소서';
  expect(buildSermonTxt({ content })).toMatch(
    /아멘\n\n\[찬송가\]\n\n569장 선한 목자\n항상 인도하시고\n우리 먹여 주소서\n$/,
  );
});

test('the text file has the cells of a table side by side', () => {
  const row = (...cells: string[]) => `<tr>${cells.map((cell) => `<td>${cell}</td>`).join('')}</tr>`;
  const table = `<table>${row('<p>왕</p>', '<p>해</p>')}${row('<p>사울</p><p>베냐민</p>', '40')}</table>`;
  expect(buildSermonTxt({ content: `<p>앞</p>${table}<p>뒤</p>` })).toContain('앞\n왕\t해\n사울 베냐민\t40\n뒤\n');
});

test('research names the verse and the word in one pair of parentheses', () => {
  const sermon = {
    core_verses: [{ ref: '요한복음 3:16', verse: '하나님이 세상을 이처럼 사랑하사', importance: '복음' }],
    word_studies: [{ word: '사랑하사', original: 'ἠγάπησεν', pronunciation: '에가페센', meaning: '끝까지' }],
  };
  for (const document of [buildSermonTxt(sermon), buildSermonPrintHtml(sermon)]) {
    expect(document).toContain('하나님이 세상을 이처럼 사랑하사 (요한복음 3:16)');
    expect(document).toContain('사랑하사 (ἠγάπησεν, 에가페센)');
  }
});

test('the text file is English in the English app, and tells the grammar of a word once', () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const text = buildSermonTxt({
    title: 'Love',
    content: '서론\n서론 is a word [Page 3] (p. 45).\n결론 (Conclusion · Christiform)',
    word_studies: [{ word: 'love', original: 'ἀγάπη', grammar: 'noun', meaning: 'Care' }],
    events: { pellisand_project: { sermonMoves: [{ order: 4, heading: 'Go' }] } },
  });
  expect(text).toContain('[Full Sermon]\n\n서론\n서론 is a word [Page 3] (p. 45).\n결론 (Conclusion · Christiform)\n');
  expect(text.match(/noun/g)).toHaveLength(1);
  expect(text).toMatch(/■ Approved sermon moves \(manuscript\)\nIV\. Go\n$/);
});

test('a file is named after passage, title and type, within what a phone takes', () => {
  const sermon = { title: '하나님의 사랑', bible_reference: '요한복음 3:16', sermon_type: 'one-point' };
  expect(sermonExportFilename(sermon, 'docx')).toBe('요한복음 3_16_하나님의 사랑_원포인트.docx');
  const two = { ...sermon, bible_reference: '마태복음 5:3; 누가복음 6:20' };
  expect(sermonExportFilename(two, 'docx')).toMatch(/^마태복음 5_3; 누가복음 6_20_하나님의 사랑/);
  expect(sermonExportFilename({ id: 'a1' }, '.txt')).toBe('a1.txt');
  for (const length of [80, 97])
    expect(sermonExportFilename({ title: '가'.repeat(length) }, '.docx')).toBe(`${'가'.repeat(65)}.docx`);
  expect(detectSermonType({ content: '<p style="text-align:left">Captain Hook</p>' })).toBeNull();
  expect(detectSermonType(finalizeGeneratedSermon(answer))).toBe('one-point');
});

test('a sermon without a word has no document, and one without a passage names none', () => {
  expect(buildManuscriptPreviewHtml({ title: '제목' })).toBe('');
  const { content } = finalizeGeneratedSermon({ ...answer, bible_reference: '', bible_text: '' });
  expect(contentAsText(content)).toMatch(/^\[제목\]\s+사랑/);
});

test('empty lines at the end of a manuscript are not printed, where they could fill a page of their own', () => {
  const text = '<p>첫 줄</p><p><br></p><p>끝 줄</p>';
  expect(buildManuscriptPreviewHtml({ content: `${text}<p><br></p><p style="text-align:center"><br></p>` })).toBe(
    buildManuscriptPreviewHtml({ content: text }),
  );
});

test('a passage that an own manuscript reads without a tag is not printed once more above it', () => {
  const verses = ['28 우리가 알거니와', '29 하나님이 미리'];
  const record = { bible_reference: '로마서 8:28-29', bible_text: verses.join('\n') };
  const content = ['본문: 로마서 8:28-29', ...verses, '설교입니다.'].map((line) => `<p>${line}</p>`).join('');
  expect(buildSermonPrintHtml({ ...record, content }).match(/알거니와/g)).toHaveLength(1);
  expect(buildSermonPrintHtml({ ...record, content: '<p>설교입니다.</p>' })).toContain('알거니와');
});

test('a manuscript that begins with its title and passage has both once in each document, and later lines stay', () => {
  const lines = [
    '<h1>우물가</h1>',
    '<p>본문: 요한복음 4:7</p>',
    '<p>우물가</p>',
    '<h2>우물가</h2>',
    '<p>정오였습니다.</p>',
  ];
  const record = { title: '우물가', bible_reference: '요한복음 4:7', content: lines.join('') };
  for (const document of [
    buildSermonTxt(record),
    contentAsText(buildSermonPrintHtml(record).replace(/.*<body>/s, '')),
  ]) {
    expect(document.match(/요한복음 4:7/g)).toHaveLength(1);
    expect(document.match(/우물가/g)).toHaveLength(3);
  }
  expect(buildSermonTxt({ ...record, title: '물동이' }).match(/우물가/g)).toHaveLength(3);
});

test('what is written into the passage of the manuscript is in the documents', () => {
  const line = (number: string, text: string) =>
    `<p class="sermon-bible-verse-line"><span>${number} </span><span>${text}</span></p>`;
  const passage = `${line('01', '태초에 (천천히)')}<p>여기서 쉰다.</p>${line('02', '땅이')}`;
  const record = { bible_reference: '창세기 1:1-2', bible_text: '1 태초에\n2 땅이' };
  for (const content of [
    `${PASSAGE_START}<h2>본문 창세기 1:1-2 (개역한글)</h2><div>${passage}</div>${PASSAGE_END}<p>설교입니다.</p>`,
    `<h2>[본문]</h2><p>창세기 1:1-2</p>${passage}<h2>[설교전문]</h2><p>설교입니다.</p>`,
  ]) {
    const text = buildSermonTxt({ ...record, content });
    expect(text).toMatch(/01 태초에 \(천천히\)\n여기서 쉰다\.\n02 땅이\n/);
    expect(text.match(/^성경 본문:|^본문 창세기 1:1-2 \(개역한글\)/gm)).toHaveLength(1);
    expect(buildSermonPrintHtml({ ...record, content })).toMatch(/태초에 \(천천히\).*여기서 쉰다\..*땅이.*설교입니다/s);
  }
  expect(buildSermonTxt({ ...record, content: '<p>설교입니다.</p>' })).toContain('01 태초에\n02 땅이\n');
});
