import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import type { SermonRecord } from '../../api';
import { collapseSpaces, escapeHtml } from '../../platform';
import { buildPassageBlockHtml } from '../../reader';
import { buildSermonTxt, plainTextToHtml, rebuildManuscript } from '../documents';
import { readManuscript, writeManuscript } from '../editor/manuscriptHtml';
import { withMethodFields } from '../open/methodFields';
import { displayForm } from '../open/sermonText';
import { contentAsText } from '../text';
import { buildSermonPrintHtml } from './printHtml';

// The cleaner needs a real browser, where the journeys try it.
vi.mock('../../platform/widgets/safeHtml', async (original) => ({
  ...(await original<object>()),
  cleanBody: (html: string) => new DOMParser().parseFromString(`<body>${html}`, 'text/html').body,
  cleanHtml: (html: string) => html,
}));

const SENTENCES = [
  '은혜는 값싸지 않습니다 [본회퍼, p. 45].',
  '오늘 [본문]에서 바울은 위로를 말합니다.',
  'The [Title] and the [Hymn] are words here (p. 45).',
  '[찬송가] 305장을 부릅시다.',
  '본문은 요10. 그리고 요11. 입니다.',
  '2 주 전에 저는 아팠습니다.',
  '3 weeks ago I fell.',
  '10년 전에 왔습니다.',
  '20대 청년이 있습니다.',
  '16 하나님이 세상을 이처럼 사랑하사',
  '2024. 1. 1. 신년예배',
  '1. 믿음 2. 소망 3. 사랑',
  '(3) 셋째는 사랑입니다.',
  '존 번연은 <천로역정>에서 a < b, C > D 라고 &lt;썼습니다&gt;.',
  '"왜?라는 물음" — 제사와 성명 "Israelis" Goodwill',
  '서론 부분과 결론 부분, 본론 부분',
  '결론적으로 I. Kant는 말합니다. A. Hook 이라고.',
  'C:\\new\\table 그리고 \\n \\" 입니다',
  '{"sermon": "이것은 글입니다"}',
  '`백틱` **별표** ~물결~ #태그 []',
  'χάρις ὑμῖν שָׁלוֹם 恩惠 grâce',
  'Jn 3:16 says',
  'John 3:16',
  '요한복음 3:16',
  '아멘',
  `${'주님의 은혜가 우리에게 넘칩니다. 그러나 우리는 자주 잊습니다. '.repeat(12)}끝`,
];
const TAGS = [
  '[본문]',
  '[제목]',
  '[시작기도]',
  '[설교전문]',
  '[마침기도]',
  '[찬송가]',
  '[예화]',
  '서론',
  '본론',
  '결론',
];

const line = fc.oneof(
  { weight: 6, arbitrary: fc.constantFrom(...SENTENCES) },
  { weight: 2, arbitrary: fc.constantFrom(...TAGS) },
  {
    weight: 1,
    arbitrary: fc.constantFrom('305장', '새찬송가 305장 - 나 같은 죄인', '추천이유: 은혜', '찬양 CCM - 은혜'),
  },
);
/** As the editor writes them: bold, links, lists, headings, tables. */
const WRAPPINGS = [
  (text: string) => `<p>${text}</p>`,
  (text: string) => `<p><strong>${text}</strong></p>`,
  (text: string) => `<p>${text.replace(/\S+$/, '<a href="https://a.example">$&</a>')}</p>`,
  (text: string) => `<ul><li>${text}</li></ul>`,
  (text: string) => `<h2>${text}</h2>`,
  (text: string) => `<blockquote><p>${text}</p></blockquote>`,
  (text: string) => `<p>${text}<br>이어서</p>`,
];
const paragraph = fc.tuple(line, fc.constantFrom(...WRAPPINGS));

const PASSAGES: { bible_reference?: string; bible_text?: string }[] = [
  {},
  { bible_reference: '요한복음 3:1-20' },
  { bible_reference: '요한복음 3:16-17', bible_text: '16 하나님이 세상을 이처럼 사랑하사\n17 하나님이 그 아들을' },
];

const BLANK = {
  id: 'a',
  title: '제목',
  topic: '',
  status: 'draft',
  created_at: '',
  updated_at: '',
  deleted_at: null,
  content: '',
  bible_text: '',
  bible_verses: [],
};

/** Numbers of verses gain a zero, and a tag is a heading in the text file. */
const wordsOf = (text: string): string[] =>
  collapseSpaces(text)
    .replace(/\[[^\]\s]+\]|설교 (?:시작 전|후) 기도/g, (found) => (TAGS.includes(found) ? '' : found))
    .match(/[^\s]+/g) ?? [];

/** The first of `words` that doesn't stand in `text` in its order. */
function firstLost(words: readonly string[], text: string): string | undefined {
  let at = 0;
  const there = wordsOf(text);
  return words.find((word) => {
    while (at < there.length && there[at] !== word) at++;
    return at++ >= there.length;
  });
}

test.each(['ko', 'en'])(
  'every typed word stands in the editor and in each document, once and in its order (%s)',
  (locale) => {
    localStorage.setItem('halvenmoor_app_locale', locale);
    const restart = (sermon: SermonRecord): SermonRecord => {
      const doc = readManuscript(displayForm(sermon).content, locale);
      return { ...sermon, content: writeManuscript(doc, locale) };
    };
    fc.assert(
      fc.property(
        fc.array(paragraph, { minLength: 1, maxLength: 12 }),
        fc.constantFrom(...PASSAGES),
        fc.boolean(),
        fc.constantFrom('html', 'import', 'text'),
        (paragraphs, passage, isPicked, kind) => {
          // Each paragraph has a word of its own, which tells a second one from a repeat.
          const texts = paragraphs.map(([text], at) =>
            /^\[[^\]]+\]$|^[서본결]론$/.test(text) ? text : `${text} №${at}`,
          );
          const typed = {
            html: () => texts.map((text, at) => paragraphs[at]?.[1](escapeHtml(text))).join(''),
            import: () => plainTextToHtml(texts.join('\n')),
            text: () => texts.join('\n'),
          }[kind]();
          const box =
            isPicked && kind !== 'text' ? buildPassageBlockHtml('요한복음 3:16', '16 세상을 그렇게', '본문') : '';
          const sermon = { ...BLANK, ...passage, content: box + typed };
          const stored = restart(restart(sermon));
          const words = wordsOf(contentAsText(typed));
          for (const [where, text] of [
            ['editor', contentAsText(stored.content)],
            ['print', contentAsText(buildSermonPrintHtml(stored))],
            ['text file', buildSermonTxt(stored)],
          ] as const) {
            expect([where, firstLost(words, text)]).toEqual([where, undefined]);
            for (const mark of text.match(/№\d+/g) ?? [])
              expect([where, mark, text.split(`${mark}\n`).length]).toBeTruthy();
            expect([where, text.match(/№\d+/g) ?? []]).toEqual([where, words.filter((word) => /^№/.test(word))]);
          }
        },
      ),
      { seed: 45, numRuns: 300 },
    );
  },
);

test.each(['one-point', 'multi-point'])(
  'every word of an outline stands in its documents and in the manuscript made of it (%s)',
  (sermon_type) => {
    const text = fc.array(fc.constantFrom(...SENTENCES), { minLength: 1, maxLength: 3 });
    const count = sermon_type === 'one-point' ? 6 : 5;
    fc.assert(
      fc.property(fc.array(text, { minLength: count + 4, maxLength: count + 4 }), (texts) => {
        const typed = texts.map((lines, at) => lines.map((line, row) => `${line} №${at}.${row}`).join('\n[예화]\n'));
        const [opening_prayer, introduction, ...rest] = typed;
        const sections = rest.slice(0, count).map((section_content) => ({ minor_points: [''], section_content }));
        const [conclusion, closing_prayer] = rest.slice(count);
        const body = [{ point: '', sub_points: sections }];
        const parts = { opening_prayer, introduction, body, conclusion, closing_prayer, sermon_type };
        const sermon = withMethodFields(displayForm({ ...BLANK, ...parts }));
        expect(sermon).toMatchObject(parts);
        const rebuilt = { ...sermon, content: rebuildManuscript(sermon) };
        const marks = typed.join(' ').match(/№\S+/g) ?? [];
        for (const [where, text] of [
          ['text file', buildSermonTxt(sermon, { side: 'fields' })],
          ['print', contentAsText(buildSermonPrintHtml(sermon, { side: 'fields' }))],
          ['manuscript', contentAsText(rebuilt.content)],
        ] as const) {
          expect([where, firstLost(wordsOf(typed.join(' ')), text)]).toEqual([where, undefined]);
          expect([where, text.match(/№\S+/g)]).toEqual([where, marks]);
        }
      }),
      { seed: 45, numRuns: 100 },
    );
  },
);
