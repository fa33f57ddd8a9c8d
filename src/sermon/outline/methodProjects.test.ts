import { expect, test } from 'vitest';
import { normalizeBigIdeaProject, normalizePericopeProject } from './methodProjects';

test.each([
  ['textSays', '1. 하나님이\n2) 사람이', [{ content: '하나님이' }, { content: '사람이' }]],
  ['structure', { '1-3': '부름', '4-6': '' }, [{ refRange: '1-3', summary: '부름' }]],
  ['structure', { items: ['부름', null, { summary: ['a', 'b'] }] }, [{ summary: '부름' }, { summary: 'a\nb' }]],
  ['genre', '서사', { name: '서사' }],
  [
    'pericopalTheologyCandidates',
    { statement: '은혜', textMapping: ['1절'] },
    [{ statement: '은혜', textMapping: [{ ref: '1절' }] }],
  ],
  [
    'validation',
    { summary: { a: 1, b: 2 }, moralismWarnings: '- 주의' },
    { summary: '1 — 2', moralismWarnings: ['주의'] },
  ],
  ['evaluation', '좋음', undefined],
  ['unknown', { stays: [1] }, { stays: [1] }],
])('a pericope project brings %s into shape', (field, given, expected) =>
  expect(normalizePericopeProject({ [field]: given })).toStrictEqual({ [field]: expected }),
);

test('a big-idea project keeps its scores, and what is no record gives an empty one', () => {
  const scores = { fidelity: 90 };
  expect(
    normalizeBigIdeaProject({
      exegeticalIdeaCandidates: [{ scores, warnings: '하나' }],
      developmentalQuestions: '왜?',
    }),
  ).toEqual({
    exegeticalIdeaCandidates: [{ scores, warnings: ['하나'] }],
    developmentalQuestions: { explanation: ['왜?'] },
  });
  expect(normalizeBigIdeaProject(['a'])).toEqual({});
});
