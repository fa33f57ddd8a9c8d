import type { ScriptLine } from './scriptedModel';

const verse = (ref: string, role: string, note: string) => ({ ref, role, note });

/** A study of John 3:16-18 for one idea. */
export const bigIdeaResearch = () => ({
  passage: {
    author: '사도 요한',
    purpose: '믿어 생명을 얻게 하려고',
    historicalBackground: '밤에 찾아온 니고데모와의 대화',
    literaryContextBefore: '거듭남에 대한 문답',
    genre: '복음서 담화',
  },
  authorIntent: '하나님의 사랑을 믿게 한다',
  structure: [
    { refRange: '3:16', discourseRole: '주장', summary: '하나님이 독생자를 주셨다', contributionToBigIdea: '중심' },
    { refRange: '3:17-18', summary: '심판이 아니라 구원이 목적이다' },
  ],
  observations: [{ type: '반복', ref: '3:16-18', detail: '믿는 자가 세 번 나온다', interpretation: '초점은 믿음이다' }],
  originalLanguage: [
    { word: '사랑', original: 'ἀγαπάω', transliteration: 'agapaō', contextualMeaning: '내어 주는 사랑' },
  ],
  exegeticalIdeaCandidates: [
    {
      subject: '하나님은 세상을 어떻게 사랑하셨는가?',
      complement: '독생자를 내어 주셔서 믿는 자를 살리셨다',
      exegeticalIdea: '하나님은 독생자를 내어 주심으로 세상을 사랑하셔서 믿는 자마다 영생을 얻게 하셨다',
      totalScore: 92,
      verseMapping: [verse('3:16', 'direct_claim', '사랑의 방식'), verse('3:17', 'evidence', '보내신 목적')],
    },
    {
      subject: '무엇이 심판을 가르는가?',
      complement: '독생자의 이름을 믿는가에 달려 있다',
      exegeticalIdea: '독생자를 믿는 자는 심판을 받지 않고 믿지 않는 자는 이미 심판을 받았다',
      verseMapping: [verse('3:18', 'direct_claim', '')],
    },
  ],
  homileticalIdeaCandidates: [
    { homileticalIdea: '사랑은 먼저 내어 줍니다', type: '선언형' },
    { homileticalIdea: '믿으면 삽니다' },
  ],
  purposeStatement: { fullStatement: '사랑을 믿고 응답하게 한다', know: '사랑의 방식', do: '믿음으로 응답한다' },
  developmentalQuestions: { explanation: ['사랑은 무엇을 내어 주는가?'], application: ['나는 무엇을 붙들고 있는가?'] },
  titleCandidates: ['먼저 온 사랑'],
  theologicalPrinciple: { originalMeaning: '이스라엘을 넘어 세상을 사랑하셨다', timelessTruth: '사랑은 내어 준다' },
  audienceAnalysis: '사랑을 받은 만큼만 주려는 이들',
  warnings: [{ level: 'caution', message: '16절만 떼어 설교하지 마세요', ref: '3:16' }],
});

/** A study of the same passage for several points. */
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

export const methodScript: readonly ScriptLine[] = [
  { when: '원포인트 강해설교를 위해', answer: bigIdeaResearch },
  { when: '본문 단락 중심의 설교 연구를', answer: pericopeResearch },
  {
    when: '100점 만점으로 평가',
    answer: {
      textFidelity: 14,
      pericopeAccuracy: 9,
      pointUnity: 8,
      total: 87,
      strengths: '본문에 충실하다',
      criticalIssues: [],
    },
  },
];
