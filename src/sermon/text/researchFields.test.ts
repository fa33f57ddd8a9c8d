import { expect, test } from 'vitest';
import { splitWordStudyParagraphs, wordStudyCopyText } from '../../documents/cleanup';
import { cleanSermonSection, toPlainSermonText } from './aiRepair';
import { normalizeBackgroundEntries } from './background';
import { formatHymnRecommendations } from './hymns';
import { cleanSermonRecord } from './recordCleanup';
import { localizeReference } from './researchFields';

const PROSE = '하나님은 오늘도 우리를 부르십니다 {정말} '.repeat(5).trim();

test.each([
  [
    'JSON in a fence',
    `\`\`\`json\n${JSON.stringify({ sermon: `${PROSE}\n"둘째"` })}\n\`\`\`\n뒷말`,
    `${PROSE}\n"둘째"\n\n뒷말`,
  ],
  [
    'tagged JSON, also behind a tag that the sermon speaks of',
    JSON.stringify({ content: `[제목]\n부르심\n[설교전문]\n${PROSE}\n[본문]을 봅시다.\n[마침기도]\n아멘` }),
    `${PROSE}\n[본문]을 봅시다.`,
  ],
  ['JSON that was cut off', '{"sermon": "하나', '{"sermon": "하나'],
  ['escaped line breaks', '하나\\n둘', '하나\n둘'],
  [
    'a sermon in fields',
    JSON.stringify({
      body: [{ point: '믿음', sub_points: [{ title: '뜻', section_content: PROSE }] }],
      conclusion: '끝',
    }),
    `본론\n\n믿음\n\n뜻\n\n${PROSE}\n\n결론 (Conclusion · Christiform)\n\n끝`,
  ],
])('the prose is got out of %s', (_, text, expected) => expect(cleanSermonSection(text)).toBe(expected));

test('plain text keeps a title in angle brackets', () =>
  expect(toPlainSermonText('[예화] **<천로역정>**<br><b>은</b> &amp;lt; <p')).toBe('<천로역정>\n은 <'));

test.each([{ number: '273' }, {}])('the number of a hymn behind its title is told once, with %j', (more) =>
  expect(formatHymnRecommendations([{ type: 'hymn', title: '나 주를 멀리 떠났다 (새찬송가 273장)', ...more }])).toBe(
    '새찬송가 273장 - 나 주를 멀리 떠났다',
  ),
);

test('hymns are named by their kind and their place', () => {
  const hymns = [
    { type: 'hymn', number: '305장', title: '새찬송가 305장 - "X"' },
    null,
    { title: ' ' },
    { type: 'ccm', title: 'Y' },
    { type: 'hymn', title: 'Z' },
    { type: 'hymn', title: '304장 그 크신 하나님의 사랑' },
  ];
  expect(formatHymnRecommendations(JSON.stringify(hymns))).toBe(
    '새찬송가 305장 - X\n\n찬송 CCM - Y\n\n찬양 CCM - Z\n\n새찬송가 304장 - 그 크신 하나님의 사랑',
  );
  expect(formatHymnRecommendations([{ type: 'hymn', title: '찬송가 301장 - 지금까지 지내온 것' }])).toBe(
    '새찬송가 301장 - 지금까지 지내온 것',
  );
  expect(formatHymnRecommendations([{ type: 'ccm_praise', title: '“주 은혜임을” (소진영)' }])).toBe(
    '찬양 CCM - “주 은혜임을” (소진영)',
  );
  expect(formatHymnRecommendations([{ title: '찬송 CCM: 은혜', reason: '추천 이유: 동행을 노래합니다.' }])).toBe(
    '찬송 CCM - 은혜\n추천이유: 동행을 노래합니다.',
  );
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(formatHymnRecommendations([{ title: '주님\n다시 오실 때', reason: '소망.\n\n기다림.' }])).toBe(
    'Hymn CCM - 주님 다시 오실 때\nWhy this song: 소망. 기다림.',
  );
  expect(formatHymnRecommendations([{ number: 305, title: 'X', reason: 'Grace' }])).toBe(
    'Hymn 305 - X\nWhy this song: Grace',
  );
});

test('a word study is divided by its labels, else by its perspectives', () => {
  expect(splitWordStudyParagraphs('문법/형태: 명사 뜻과 주해: 사랑')).toEqual(['문법/형태: 명사', '뜻과 주해: 사랑']);
  expect(
    wordStudyCopyText({ original: 'ἀγάπη', pronunciation: '아가페', meaning: '사랑이다. 신학적으로는 은혜다.' }),
  ).toBe('ἀγάπη (아가페)\n\n사랑이다.\n\n신학적으로는 은혜다.');
});

test('a record is cleaned, and its research gets its fixed shapes', () => {
  const record = cleanSermonRecord({
    topic: '[로마서 8:28] 선 (p. 3)',
    introduction: '[시작기도] 하셨습니다 [주석, Page 12].\n둘째 줄',
    body: '[{"sub_points":[{"minor_points":["하나 [p. 1]"]}],"illustration_image":"data:"}]',
    bible_verses: '[{"ref":"로마서 8:28","text":"합력하여"}]',
    historical_context: [
      PROSE,
      { content: `${PROSE} 더`, ref: '[메모]' },
      { title: '저자', author_intent: `저자의 의도: ${PROSE}` },
      { title: '하나님의 의도', intention: '구원', application: '믿으라' },
    ],
    word_studies: [
      {
        original: 'ἀγάπη (agape) (Agape)',
        transliteration: 'agape agape',
        root: '뿌리',
        definition: '뜻과 주해: 사랑',
      },
    ],
  });
  expect(record).toMatchObject({
    topic: '[로마서 8:28] 선',
    introduction: '하셨습니다.\n둘째 줄',
    body: [{ sub_points: [{ minor_points: ['하나'] }], illustration_image: 'data:' }],
    bible_text: '28 합력하여',
    core_verses: [{ verse: '「합력하여」', importance: '본문 핵심 구절' }],
    historical_context: [
      { ref: '로마서 8:28', content: `${PROSE} 더` },
      { content: PROSE },
      { content: '구원', intention: '믿으라' },
    ],
    word_studies: [
      { original: 'ἀγάπη (agape)', etymology: '뿌리', meaning: '어원/어근:\n\n뿌리\n\n뜻과 주해:\n\n사랑' },
    ],
  });
});

test.each([
  ["God's intent: to save", 'to save'],
  ["Author's Intent\nto comfort", 'to comfort'],
  ["God's intent is to save.", "God's intent is to save."],
  ['하나님의 의도 - 구원', '구원'],
])('a note that says %j reads %j', (content, read) =>
  expect(normalizeBackgroundEntries([{ content }])).toMatchObject([{ content: read }]),
);

test.each([
  ['시편 46:10', 'Psalm 46:10'],
  ['시편 23편', 'Psalm 23'],
  ['요한복음 3:16', 'John 3:16'],
  ['요한복음 3:16; 로마서 5:8', 'John 3:16; Romans 5:8'],
  ['창 12:1-4, 출 3장', 'Genesis 12:1-4; Exodus 3'],
  ['갈라디아서', 'Galatians'],
  ['새벽 묵상', '새벽 묵상'],
])('%s is %s in the words of the reader', (reference, name) => expect(localizeReference(reference, 'en')).toBe(name));
