import { strongAnswer, worded } from './models';
import type { ScriptLine } from './scriptedModel';

const verse = (ref: string, role: string, note: string) => ({ ref, role, note });

/** A study of John 3:16-18 for several points. */
export const pericopeResearch = () => ({
  pericopeBoundary: { status: '적절', recommendedRange: '요한복음 3:16-18', reason: '한 단락으로 끊긴다' },
  bookContext: { genre: '복음서 담화', bookPurpose: '믿게 하려고' },
  genre: { name: '복음서 담화' },
  structure: [{ refRange: '3:16', summary: '사랑' }],
  textSays: [{ ref: '3:16', category: '선언', content: '하나님이 세상을 사랑하셨다' }],
  textDoes: [{ ref: '3:18', category: '부름', content: '믿음으로 부른다' }],
  pericopalTheologyCandidates: [
    {
      statement: '하나님의 사랑은 독생자를 내어 주심으로 심판 아래 있던 세상을 살리신다',
      divineDemand: '내어 주신 아들을 믿으라',
      totalScore: 90,
      textMapping: [verse('3:16', '주장', '사랑'), verse('3:17', '근거', '목적')],
    },
    { statement: '믿음이 심판을 가른다', divineDemand: '믿으라', textMapping: [verse('3:18', '주장', '')] },
  ],
  christiconicGoal: { christlikeVirtue: '내어 주는 사랑', gospelEnablement: '먼저 받은 사랑' },
  pointCandidates: [
    { heading: '사랑은 내어 준다', claim: '사랑', textRange: '3:16', moveFunction: '선언' },
    { heading: '사랑은 살린다', claim: '구원', textRange: '3:17', moveFunction: '근거' },
    { heading: '사랑은 부른다', claim: '믿음', textRange: '3:18', moveFunction: '초청' },
    { heading: '사랑은 남는다', claim: '결단', textRange: '3:18', moveFunction: '결단' },
  ],
  sermonMap: {
    moves: [
      { order: 1, mainClaim: '주신다', textRange: '3:16' },
      { order: 2, mainClaim: '부르신다' },
    ],
  },
  warnings: [],
});

/** The model that obeys, with some texts to look for. */
export const methodScript: readonly ScriptLine[] = [
  {
    when: '원포인트 강해설교를 위해',
    answer: (prompt) => worded(prompt, { timelessTruth: ['사랑은 내어 준다'] }),
  },
  {
    when: '본문 단락 중심의 설교를 위해',
    answer: (prompt) =>
      worded(prompt, { heading: ['사랑은 내어 준다', '사랑은 살린다', '사랑은 부른다', '사랑은 남는다'] }),
  },
  { when: '100점 만점으로 평가', answer: strongAnswer },
];
