import { textTable } from '../textTable';

/** What the AI writes at the sermon desk: drafts, revisions and summaries. */
export const sermonDraftingTexts = textTable({
  cancel: ['취소', 'Cancel'],
  regenerate: ['AI로 다시 쓰기', 'Rewrite with AI'],
  confirmRegenerate: [
    '같은 본문과 형식으로 AI가 새 설교를 씁니다. 지금 설교는 ‘설교 자료’에 그대로 남습니다.',
    'The AI will write a new sermon with the same passage and type. This one stays under “My sermons”.',
  ],
  analysisOf: ['설교 분석 {time}', 'Sermon analysis {time}'],
  revisionOf: ['{title} (수정본)', '{title} (revised)'],
  revised: ['수정본을 만들었습니다', 'The revision is written'],
  form: {
    title: ['AI와 초안 쓰기', 'Draft with AI'],
    hint: [
      '본문을 고르고 설교 방향을 적으면 AI가 초안을 씁니다.',
      'Choose a passage and a direction, and the AI writes a draft.',
    ],
    disclaimer: [
      'AI 설교는 참고용입니다. 성경적 정확성을 직접 검토해 주세요.',
      'An AI sermon is only a draft. Check it against Scripture yourself.',
    ],
    length: ['설교 길이', 'Length'],
    minutes: ['{n}분', '{n} min'],
    direction: ['설교 방향', 'Direction of the sermon'],
    directionPlaceholder: [
      '설교 방향 (선택) 예: 낙심한 성도에게 주는 위로',
      'Direction (optional), e.g. comfort for the discouraged',
    ],
    clearDirection: ['설교 방향 지우기', 'Clear the direction'],
    generate: ['자료 생성하기', 'Generate'],
    illustrations: ['고른 예화 {count}개를 초안에 반영합니다.', 'Picked illustrations that go into the draft: {count}'],
    clearIllustrations: ['선택 해제', 'Clear'],
  },
  progress: {
    title: ['설교 생성 진행', 'Progress of the draft'],
    elapsed: ['{n}초 지남', '{n} s elapsed'],
    stayOnScreen: [
      '몇 분 걸립니다. 끝날 때까지 이 화면에 머물러 주세요.',
      'This takes a few minutes. Stay on this screen until it is done.',
    ],
    steps: {
      preparing: {
        label: ['준비', 'Preparing'],
        detail: ['본문과 설정을 확인합니다.', 'Checking the passage and your choices.'],
      },
      passageAnalysis: {
        label: ['본문 분석', 'Passage'],
        detail: ['본문의 흐름과 뜻을 살핍니다.', 'Reading the flow and meaning of the passage.'],
      },
      backgroundResearch: {
        label: ['배경 연구', 'Background'],
        detail: ['역사와 문화 배경을 살핍니다.', 'Looking at its history and culture.'],
      },
      structureWriting: {
        label: ['구조 작성', 'Structure'],
        detail: ['설교의 뼈대를 세웁니다.', 'Laying out the sermon.'],
      },
      manuscriptGeneration: {
        label: ['원고 작성', 'Manuscript'],
        detail: ['{n}분 분량의 원고를 씁니다.', 'Writing a manuscript of {n minute|minutes}.'],
      },
      finalizing: {
        label: ['마무리', 'Finishing'],
        detail: ['원고를 검토하고 정리합니다.', 'Checking and tidying the manuscript.'],
      },
      complete: { label: ['완료', 'Done'], detail: ['초안을 엽니다.', 'Opening the draft.'] },
    },
  },
  tokens: {
    title: ['AI 사용량', 'AI usage'],
    hint: ['이 설교를 만들 때 쓴 토큰입니다. 요청 {n}회', 'Tokens used to write this sermon. Requests: {n}'],
    counts: ['입력 {input} · 출력 {output} · 합계 {total}', 'input {input} · output {output} · total {total}'],
    provider: ['실측', 'Reported'],
    mixed: ['일부 추정', 'Partly estimated'],
    estimated: ['추정', 'Estimated'],
  },
  alerts: {
    selectBibleFirst: ['먼저 성경 본문을 선택하세요.', 'Choose a passage first.'],
    selectVersesRequired: [
      '본문의 시작 절과 끝 절을 선택하세요.',
      'Choose the first and the last verse of the passage.',
    ],
    unverified: [
      '선택한 역본에서 본문을 확인하지 못했습니다. 본문을 열 수 있는 역본을 선택해 주세요.',
      'The selected passage could not be verified. Choose a Bible edition that contains the passage.',
    ],
    nowhere: [
      '성경에 없는 구절입니다. 설교의 본문을 고친 뒤 다시 시도하세요.',
      'The Bible has no such verse. Correct the passage of the sermon and try again.',
    ],
    incompleteRanges: [
      '선택한 모든 구간의 성경 본문을 불러오지 못해 설교 생성을 시작하지 않았습니다.',
      'Could not load the Bible text for every selected passage, so sermon generation did not start.',
    ],
    draftSaveFailed: [
      '연구 결과를 설교에 저장하지 못했습니다. 저장한 연구에서 다시 시도하세요.',
      'Could not save the research into the sermon. Try again from your saved research.',
    ],
    approvalWhileBusy: [
      'AI가 다른 원고를 쓰고 있습니다. 연구는 저장되어 있으니, 끝난 뒤 다시 승인하세요.',
      'The AI is working on another manuscript. Your research is saved: approve it again afterwards.',
    ],
    unfinished: {
      leftOut: [
        'AI가 초안을 끝까지 쓰지 못해 빠진 부분이 있습니다. 직접 채우거나 ‘AI로 다시 쓰기’를 누르세요.',
        'The AI did not finish this draft, and parts of it are missing. Fill them in, or press “Rewrite with AI”.',
      ],
      ended: [
        '초안을 끝까지 받지 못했습니다. {reason} 받은 부분은 저장했습니다. 끝까지 쓰려면 ‘AI로 다시 쓰기’를 누르세요.',
        'The draft is not finished. {reason} What came is saved. For a whole one, press “Rewrite with AI”.',
      ],
    },
    noManuscript: ['먼저 원고를 넣거나 가져오세요.', 'Enter or import a manuscript first.'],
    selectItems: ['반영할 항목을 선택하세요.', 'Choose what to apply.'],
  },
  summary: {
    title: ['설교 요약', 'Sermon summary'],
    source: [
      '주보나 안내에 쓸 요약을 AI가 만듭니다 · 원고 {count}자',
      'The AI writes a summary for a bulletin or a notice · manuscript of {count character|characters}',
    ],
    target: ['목표 글자 수 ({min}~{max})', 'Characters ({min} to {max})'],
    presets: ['자주 쓰는 길이', 'Common lengths'],
    instruction: ['추가 요청 (선택)', 'Extra instruction (optional)'],
    instructionPlaceholder: ['예: 새가족도 알기 쉬운 말로', 'e.g. in words that a newcomer understands'],
    generate: ['요약 만들기', 'Summarize'],
    regenerate: ['다시 만들기', 'Summarize again'],
    generating: ['요약하는 중', 'Summarizing'],
    result: ['AI 요약 · {title}', 'AI summary · {title}'],
    charCount: [
      '{count}자 (공백 제외 {noSpaces}자) / 목표 {target}자',
      '{count character|characters} ({noSpaces} without spaces) / target {target}',
    ],
    offTarget: ['목표와 길이가 다릅니다', 'differs from the target'],
    saveTxt: ['TXT 저장', 'Save as TXT'],
    emptyState: [
      '요약은 설교에 저장되지 않습니다. 만든 뒤 복사하거나 파일로 저장하세요.',
      'The summary is not stored in the sermon. Copy it or save it as a file.',
    ],
    untitled: ['제목 없는 설교', 'Untitled sermon'],
    noManuscript: ['요약할 원고가 없습니다.', 'There is no manuscript to summarize.'],
    invalidTarget: [
      '목표 글자 수는 {min}에서 {max} 사이로 입력하세요.',
      'Enter a length between {min} and {max} characters.',
    ],
    otherSummary: ['다른 요약 보기', 'Show the other summary'],
    file: {
      name: ['{title}_요약_{count}자', '{title}_summary_{count}'],
      header: ['설교 요약', 'Sermon summary'],
      title: ['제목: {title}', 'Title: {title}'],
      reference: ['본문: {reference}', 'Passage: {reference}'],
      target: [
        '분량: {count}자 (공백 제외 {noSpaces}자, 목표 {target}자)',
        'Length: {count character|characters} ({noSpaces} without spaces, target {target})',
      ],
      instruction: ['추가 요청: {instruction}', 'Instruction: {instruction}'],
      created: ['만든 때: {date}', 'Written: {date}'],
    },
  },
});
