// What the AI is to find out for each of the two preaching methods. The prompt asks for it, and the wizards show it.
import { choice, group, list, needed, score, text, texts } from '../../ai';

const verses = () => text('장절, 예: 3:16-17', 'The verses, such as 3:16-17');

const warnings = list('0~3', {
  level: choice(['critical', 'important', 'caution', 'info'], '얼마나 중요한가', 'how much it matters'),
  ref: verses(),
  message: text('이 본문을 설교할 때 조심할 점', 'What to beware of when preaching this passage'),
});

const words = list('4', {
  word: text('문맥에 맞는 한국어 뜻', 'An English gloss that fits the context'),
  original: text('위 원어 목록에 있는 형태 그대로', 'The form exactly as it stands in the list of original words'),
  pronunciation: text('한글 음역', 'A transliteration in Latin letters'),
  grammar: text('품사와 형태', 'Part of speech and form'),
  contextualMeaning: text('이 본문에서의 뜻 2문장', 'Its meaning in this passage, in 2 sentences'),
  semanticRange: text('사전적 의미의 범위', 'Its range of meaning'),
});

const observations = list('5', {
  type: text(
    '관찰의 종류, 예: 반복, 대조, 접속',
    'The kind of observation, such as repetition, contrast or connective',
  ),
  ref: verses(),
  detail: text('본문에 실제로 있는 것 한 문장', 'What really stands in the text, in one sentence'),
  interpretation: text('그것이 뜻하는 바 한 문장', 'What it means, in one sentence'),
});

const purposeStatement = group({
  fullStatement: text('설교의 목적 한 문장', 'The purpose of the sermon, in one sentence'),
  know: text('청중이 알 것', 'What the hearers are to know'),
  feel: text('청중이 느낄 것', 'What they are to feel'),
  do: text('청중이 할 일', 'What they are to do'),
});

const audienceAnalysis = () =>
  text('이 본문이 그 청중에게 왜 필요한가 2~3문장', 'Why these hearers need this passage, in 2–3 sentences');

const titleCandidates = texts('3', '설교 제목', 'A title for the sermon');

const ROLES = ['direct_claim', 'evidence', 'explanation', 'example', 'application', 'transition', 'minor'] as const;

export const BIG_IDEA_FORM = {
  passage: group({
    author: text('저자', 'The author'),
    date: text('기록 시기', 'When it was written'),
    originalAudience: text('첫 독자', 'The first readers'),
    purpose: text('책을 쓴 목적', 'Why the book was written'),
    historicalBackground: text('역사적 배경 2~3문장', 'The historical background, in 2–3 sentences'),
    literaryContextBefore: text('바로 앞 문맥', 'What stands just before'),
    literaryContextAfter: text('바로 뒤 문맥', 'What stands just after'),
    canonicalPosition: text('성경 전체에서의 자리', 'Its place in the whole Bible'),
    genre: text('장르', 'The genre'),
    genreNotes: text('그 장르를 읽을 때 지킬 점', 'What to heed when reading this genre'),
  }),
  authorIntent: text(
    '저자가 첫 독자에게 하려던 말 2문장',
    'What the author meant to tell the first readers, in 2 sentences',
  ),
  structure: list('2~5', {
    refRange: verses(),
    discourseRole: text('이 단위가 하는 일, 예: 주장, 근거', 'What this unit does, such as claim or evidence'),
    summary: text('요약 한 문장', 'A summary in one sentence'),
    contributionToBigIdea: text('중심 생각에 보태는 것', 'What it adds to the one idea'),
  }),
  observations,
  originalLanguage: words,
  exegeticalIdeaCandidates: needed(
    list('3', {
      subject: text('본문이 답하는 물음. 완전한 의문문', 'What the passage is talking about, as a complete question'),
      complement: text(
        '그 물음에 본문이 주는 답. 완전한 문장',
        "The passage's answer to that question, as a complete sentence",
      ),
      exegeticalIdea: text(
        '물음과 답을 하나로 묶은 완전한 문장',
        'Question and answer joined in one complete sentence',
      ),
      totalScore: score(100, '본문에 얼마나 충실한가', 'how faithful it is to the passage'),
      verseMapping: list('2~5', {
        ref: verses(),
        role: choice(ROLES, '그 절이 이 생각에서 하는 역할', 'what that verse does for the idea'),
        note: text('까닭 한 문장', 'Why, in one sentence'),
      }),
    }),
  ),
  homileticalIdeaCandidates: needed(
    list('3', {
      homileticalIdea: text(
        '청중이 기억할 짧은 한 문장으로 바꾼 중심 생각',
        'The idea as one short sentence that the hearers will remember',
      ),
      type: text('문장의 종류, 예: 선언, 초대', 'The kind of sentence, such as statement or invitation'),
    }),
  ),
  theologicalPrinciple: group({
    originalMeaning: text('그때 그들에게 뜻한 것', 'What it meant to them then'),
    timelessTruth: text('모든 시대에 참된 것', 'What is true at all times'),
    modernApplication: text('오늘 우리에게 뜻하는 것', 'What it means to us today'),
    connectionLogic: text('셋이 이어지는 까닭', 'How the three are connected'),
  }),
  canonicalConnection: text('성경 전체와의 연결 2문장', 'How it connects to the whole Bible, in 2 sentences'),
  christologicalConnection: text(
    '본문이 그리스도께 이르는 길 2문장',
    'How the passage leads to Christ, in 2 sentences',
  ),
  audienceAnalysis: audienceAnalysis(),
  purposeStatement,
  developmentalQuestions: group({
    explanation: texts('1~2', '무슨 뜻인가를 묻는 물음', 'A question about what it means'),
    proof: texts('1~2', '정말 그러한가를 묻는 물음', 'A question about whether it is true'),
    application: texts('1~2', '무엇이 달라지는가를 묻는 물음', 'A question about what difference it makes'),
    necessity: texts('1', '왜 꼭 필요한가를 묻는 물음', 'A question about why it is needed'),
    action: texts('1', '이제 무엇을 할까를 묻는 물음', 'A question about what to do now'),
  }),
  titleCandidates,
  warnings,
};

export const PERICOPE_FORM = {
  pericopeBoundary: group({
    status: text('고른 범위가 알맞은가 한 마디', 'Whether the chosen range is right, in a word or two'),
    recommendedRange: text('알맞은 범위의 장절', 'The verse reference of the right range'),
    reason: text('그 까닭 한두 문장', 'Why, in one or two sentences'),
  }),
  bookContext: group({
    genre: text('책의 장르', 'The genre of the book'),
    bookPurpose: text('책의 목적', 'The purpose of the book'),
    pericopePosition: text('책의 흐름에서 이 본문의 자리', 'The place of this passage in the book'),
  }),
  adjacentContext: group({
    beforeSummary: text('바로 앞 단락 요약', 'A summary of what stands before'),
    afterSummary: text('바로 뒤 단락 요약', 'A summary of what follows'),
    distinctiveContribution: text('이 본문만이 더하는 것', 'What only this passage adds'),
  }),
  genre: group({
    name: text('본문의 장르', 'The genre of the passage'),
    notes: text('그렇게 보는 까닭', 'Why it counts as that'),
    analysisRules: text('그 장르를 읽을 때 지킬 점', 'What to heed when reading this genre'),
  }),
  structure: list('2~5', { refRange: verses(), summary: text('요약 한 문장', 'A summary in one sentence') }),
  observations,
  originalLanguage: words,
  literaryFeatures: list('2~3', {
    featureType: text('문학적 장치', 'A literary device'),
    textRange: verses(),
    observation: text('본문에서 보이는 모습', 'How it shows in the text'),
    readerEffect: text('독자에게 미치는 효과', 'What it does to the reader'),
  }),
  textSays: needed(
    list('3', {
      ref: verses(),
      category: text('분류, 예: 선언, 약속, 명령', 'Its kind, such as statement, promise or command'),
      content: text('본문이 말하는 것', 'What the text says'),
    }),
  ),
  textDoes: needed(
    list('3', {
      ref: verses(),
      category: text('분류, 예: 위로, 경고, 초대', 'Its kind, such as comfort, warning or invitation'),
      content: text('그 말로 본문이 독자에게 하는 일', 'What the text does to its readers by saying so'),
    }),
  ),
  pericopalTheologyCandidates: needed(
    list('3', {
      statement: text(
        '본문이 하나님과 그분이 바라시는 세상에 대해 드러내는 것. 이 본문에만 맞는 완전한 문장',
        'What this passage reveals of God and of the world as God wants it. A complete sentence that fits only this passage',
      ),
      divineDemand: text(
        '그러므로 하나님이 듣는 이에게 요구하시는 것 한 문장',
        'What God therefore asks of the hearers, in one sentence',
      ),
      totalScore: score(100, '본문에 얼마나 충실한가', 'how faithful it is to the passage'),
      textMapping: list('2~5', {
        ref: verses(),
        role: text('그 절이 하는 역할, 예: 주장, 근거', 'What that verse does, such as claim or evidence'),
        note: text('까닭 한 문장', 'Why, in one sentence'),
      }),
    }),
  ),
  christiconicGoal: group({
    summary: text(
      '이 요구에 응답하는 사람이 그리스도를 닮는 모습 한 문장',
      'How answering this makes a person more like Christ, in one sentence',
    ),
    christlikeVirtue: text('닮아 갈 그리스도의 성품', 'The trait of Christ to grow into'),
    gospelEnablement: text('복음이 그것을 가능하게 하는 길', 'How the gospel makes it possible'),
    spiritDependence: text('성령을 의지할 점', 'Where to depend on the Spirit'),
  }),
  audienceAnalysis: audienceAnalysis(),
  purposeStatement,
  pointCandidates: needed(
    // As many as can be chosen.
    list('5', {
      heading: text(
        '대지 제목. 본문의 순서를 따르는 완전한 문장',
        'The heading of a point, as a complete sentence, in the order of the passage',
      ),
      claim: text('이 대지가 말하는 것 한 문장', 'What this point says, in one sentence'),
      textRange: text('본문 안의 장절', 'A verse reference inside the passage'),
      moveFunction: text(
        '설교에서 하는 일, 예: 선언, 근거, 초청',
        'What it does in the sermon, such as statement, evidence or invitation',
      ),
    }),
  ),
  sermonMap: group({
    moves: list('3~5', {
      mainClaim: text('설교의 한 걸음', 'One move of the sermon'),
      moveFunction: text('그 걸음이 하는 일', 'What that move does'),
      textRange: verses(),
    }),
  }),
  titleCandidates,
  warnings,
};
