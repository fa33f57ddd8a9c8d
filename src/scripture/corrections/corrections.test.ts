import { beforeEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import { refuseStorageWrites } from '../../platform/testing';
import { correctionScopesOf, getInstantBundledCatalog } from '../bundles/coreBibles';
import { moduleBible } from '../catalog/installedBible';
import { installedBibles } from '../catalog/installedBibles';
import { applyTextCorrections, hasCorrectionReplaceRules } from './applyCorrections';
import {
  addCorrectionRule,
  exportCorrectionDictionary,
  getCorrectionRules,
  importCorrectionDictionary,
  removeCorrectionRule,
  updateCorrectionRule,
  validateCorrectionDraft,
} from './correctionDictionary';
import type { CorrectionDraft } from './correctionRule';
import { lastingScope } from './lastingScope';
import { expandUserSynonyms, getUserExclusionWords } from './searchCorrections';

const KEY = 'halvenmoor.correction_dictionary.v1';
/** As another window of the app would write it. */
function writeElsewhere(text: string): void {
  localStorage.setItem(KEY, text);
  window.dispatchEvent(new StorageEvent('storage', { key: KEY }));
}
const add = (from: string, to: string, more: Partial<CorrectionDraft> = {}) =>
  addCorrectionRule({ kind: 'replace', from, to, ...more });

beforeEach(() => writeElsewhere('[]'));

test('replace rules change what is shown, the longest source first', () => {
  add('노아', '노아흐');
  add('노아 댜', '노아댜');
  add('(주)', '');
  add('하나님', '하느님', { scope: 'krv' });
  expect(applyTextCorrections('노아  댜가 (주)노아에게')).toBe('노아댜가 노아흐에게');
  expect(applyTextCorrections('노아\n댜')).toBe('노아댜');
  expect(applyTextCorrections('하나님', ['krv', '개역한글'])).toBe('하느님');
  expect(applyTextCorrections('하나님', 'other')).toBe('하나님');
  expect(applyTextCorrections('하나님')).toBe('하나님');
});

test.each([
  ['우리 교회 성경', '우리 교회 성경'],
  ['개역한글', '개역한글 (가져옴)'],
])('a rule for the own Bible “%s” outlives its new name', (title, shown) => {
  const own = moduleBible('mine', title, 'ko');
  vi.spyOn(installedBibles, 'now').mockReturnValue([...getInstantBundledCatalog(), own]);
  add('하나님', '하느님', { scope: lastingScope(shown) });
  vi.restoreAllMocks();
  expect(applyTextCorrections('하나님', correctionScopesOf('mine', '새 이름'))).toBe('하느님');
  expect(lastingScope('easton')).toBe('easton');
});

test('a rule that is switched off or removed leaves the text alone', () => {
  const rule = add('틀린', '맞는');
  updateCorrectionRule(rule?.id ?? '', { enabled: false });
  expect([applyTextCorrections('틀린'), hasCorrectionReplaceRules()]).toEqual(['틀린', false]);
  updateCorrectionRule(rule?.id ?? '', { enabled: true });
  expect(applyTextCorrections('틀린')).toBe('맞는');
  removeCorrectionRule(rule?.id ?? '');
  expect(applyTextCorrections('틀린')).toBe('틀린');
});

test('a change keeps the rules that another window made, even before it was heard of', () => {
  add('하나', '둘');
  const theirs = JSON.stringify([{ kind: 'replace', from: '다른', to: '창' }, ...getCorrectionRules()]);
  localStorage.setItem(KEY, theirs);
  add('셋', '넷');
  expect(getCorrectionRules().map(({ from }) => from)).toEqual(['셋', '다른', '하나']);

  const heard = vi.fn();
  const stop = onAppEvent('halvenmoor-correction-dictionary-changed', heard);
  writeElsewhere('[]');
  expect(heard).toHaveBeenCalledOnce();
  expect(getCorrectionRules()).toEqual([]);
  stop();
});

test('a refused write is an error, and an unreadable list is kept', () => {
  writeElsewhere('[{"kind":"replace","fr');
  add('하나', '둘');
  expect(localStorage.getItem(`${KEY}.unreadable`)).toBe('[{"kind":"replace","fr');

  refuseStorageWrites();
  expect(() => add('셋', '넷')).toThrow('규칙을 저장하지 못했습니다');
  expect(getCorrectionRules().map(({ from }) => from)).toEqual(['하나']);
});

test.each<[CorrectionDraft, string | null]>([
  [{ kind: 'replace', from: ' 가 ', to: '나' }, '바꿀 글자를 2자 이상 입력하세요.'],
  [{ kind: 'replace', from: '노아  댜', to: '노아 댜' }, '바꿀 글자와 고친 글자가 같습니다.'],
  [{ kind: 'replace', from: '이미', to: '있음' }, '같은 규칙이 이미 있습니다.'],
  [{ kind: 'replace', from: '이미', to: '있음', scope: 'krv' }, null],
  [{ kind: 'exclude', from: '노아', to: '모압' }, '제외할 낱말 안에 검색어가 들어 있어야 합니다: 「노아」'],
  [{ kind: 'exclude', from: 'Noah', to: 'NOAH' }, '검색어와 제외할 낱말이 같습니다.'],
  [{ kind: 'exclude', from: '노아', to: '노아몬' }, null],
  [{ kind: 'synonym', from: '이브', to: ' , 이브' }, '같은 말로 묶을 낱말을 2개 이상 입력하세요.'],
  [{ kind: 'synonym', from: '이브', to: '하와' }, null],
])('checks the draft %j', (draft, message) => {
  add('이미', '있음');
  expect(validateCorrectionDraft(draft)).toBe(message);
});

test('searches know the words that the user groups and leaves out', () => {
  add('이브', '하와, Eve', { kind: 'synonym' });
  add('노아', '노아몬', { kind: 'exclude' });
  expect(expandUserSynonyms(['이브', '이브의 아들'])).toEqual([
    '이브',
    '이브의 아들',
    '하와',
    'eve',
    '하와의 아들',
    'eve의 아들',
  ]);
  expect(getUserExclusionWords(' 노아 ')).toEqual(['노아몬']);
});

test('a file brings only what is new', () => {
  const rule = add('하나', '둘');
  const file = exportCorrectionDictionary();
  expect(importCorrectionDictionary(file)).toEqual({ added: 0, skipped: 1 });
  const other = {
    rules: [
      { ...rule, from: '셋' },
      { kind: 'unknown', from: 'a' },
    ],
  };
  expect(importCorrectionDictionary(JSON.stringify(other))).toEqual({ added: 1, skipped: 1 });
  expect(new Set(getCorrectionRules().map(({ id }) => id)).size).toBe(2);
  expect(() => importCorrectionDictionary('{}')).toThrow('교정 사전 파일 형식이 아닙니다.');
});
