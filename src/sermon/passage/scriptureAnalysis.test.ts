import { expect, onTestFinished, test } from 'vitest';
import { buildSermonTxt } from '../documents';
import { otherPassageOf, researchCards, splitPassageVerses } from '../open/researchCards';
import { keepStudiedPassages, switchStudies, withNewStudies } from '../open/studies';
import { buildSermonPrintHtml } from '../transfer/printHtml';
import { studyFieldsOf, withoutShorterLists } from './scriptureAnalysis';

const word = {
  word: '사랑',
  original: 'ἠγάπησεν',
  grammar: '동사',
  tense: '부정과거',
  meaning: '본문에서 내어 주는 사랑입니다.',
};

test('a list that the AI left out is no empty list, and each field of a word stands once', () => {
  const fields = studyFieldsOf({ word_studies: [word], core_verses: [] }, '요한복음 3:16');
  expect(Object.keys(fields)).toEqual(['word_studies']);
  expect(researchCards(fields, 'wordStudy')[0]?.parts).toEqual([
    { label: '문법/형태', paragraphs: ['동사'] },
    { label: '시제/상/태', paragraphs: ['부정과거'] },
    { label: '뜻과 주해', paragraphs: ['본문에서 내어 주는 사랑입니다.'] },
  ]);
});

test('a background tells what it shows of the passage, also when its title speaks of an author', () => {
  const notes = ['로마의 길', '저자와 수신자', "A centurion's authority"].map((title) => ({
    title,
    content: `${title}의 배경`,
    intention: `${title}의 뜻`,
  }));
  const cards = researchCards(studyFieldsOf({ historical_context: notes }, '로마서 1:1'), 'background');
  expect(cards.map(({ parts }) => parts.flatMap(({ paragraphs }) => paragraphs))).toEqual(
    notes.map(({ content, intention }) => [content, intention]),
  );
});

test('a background without a title is named in the language of the app', () => {
  onTestFinished(() => localStorage.clear());
  const titles = ['ko', 'en'].map((locale) => {
    localStorage.setItem('halvenmoor_app_locale', locale);
    return researchCards({ historical_context: ['Rome ruled Judea.'] }, 'background').map(({ title }) => title);
  });
  expect(titles).toEqual([['역사적·문화적 배경'], ['Historical background']]);
});

test('an analysis that broke off takes no longer list from a sermon, but the place of a passage that nobody studied', () => {
  const bible_verses = [{ importance: '본문 핵심 구절' }, { importance: '본문 핵심 구절' }];
  const sermon = { word_studies: [word, word], core_verses: bible_verses };
  const cut = { word_studies: [word], core_verses: [{ importance: '사랑의 까닭입니다.' }] };
  expect(withoutShorterLists(cut, sermon)).toEqual({ core_verses: cut.core_verses });
});

test('a passage has no key verses before somebody studied it', () => {
  const bible_verses = [{ ref: '요한복음 3:16', text: '하나님이 세상을 이처럼 사랑하사' }];
  expect(researchCards({ bible_verses }, 'coreVerses')).toEqual([]);
});

test.each([
  [
    'Genesis 5:5',
    'So Adam lived a total of 930 years, and sent 2 men.',
    ['5 So Adam lived a total of 930 years, and sent 2 men.'],
  ],
  ['요한복음 3:16', '16 하나님이 17 그 아들을', ['16 하나님이', '17 그 아들을']],
  ['요한복음 3:16', '1 하나님이 2 그 아들을', ['16 하나님이', '17 그 아들을']],
  ['요한복음 3:16', '하나님이 17 그 아들을', ['16 하나님이', '17 그 아들을']],
])('the verses of %s in %j', (ref, text, verses) =>
  expect(splitPassageVerses([{ ref, text }]).map((verse) => `${verse.num} ${verse.text}`)).toEqual(verses),
);

test('studies name their passage while the sermon has another, on paper too', () => {
  const john = { bible_reference: '요한복음 3:16', word_studies: [word] };
  const romans = { ...john, ...keepStudiedPassages(john, '로마서 8:1'), bible_reference: '로마서 8:1' };
  expect(otherPassageOf(romans, 'wordStudy')).toBe('요한복음 3:16');
  for (const paper of [buildSermonTxt(romans), buildSermonPrintHtml(romans)])
    expect(paper).toContain('(요한복음 3:16)');
  const studied = { ...romans, ...withNewStudies(romans, { word_studies: [word] }, '로마서 8:1') };
  expect(otherPassageOf(studied, 'wordStudy')).toBe('');
  expect(otherPassageOf({ ...studied, ...switchStudies(studied) }, 'wordStudy')).toBe('요한복음 3:16');
});
