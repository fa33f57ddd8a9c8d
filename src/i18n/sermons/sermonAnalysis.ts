import { textTable } from '../textTable';

const analysisSteps = {
  preparing: {
    label: ['준비', 'Preparing'],
    detail: ['원고와 성경 본문을 읽습니다.', 'Reading the manuscript and the passage.'],
  },
  structureFormat: {
    label: ['구조와 형식', 'Structure'],
    detail: ['설교의 형식과 전개를 살핍니다.', 'Looking at the form and how it develops.'],
  },
  biblicalContext: {
    label: ['성경 맥락', 'Context'],
    detail: ['본문의 맥락과 맞는지 봅니다.', 'Comparing it with the context of the passage.'],
  },
  multiFlow: {
    label: ['대지 흐름', 'Points'],
    detail: ['대지가 이어지는 흐름을 봅니다.', 'Following the points.'],
  },
  oneFlow: {
    label: ['중심 생각', 'Big idea'],
    detail: ['한 가지 생각으로 모이는지 봅니다.', 'Looking for one big idea.'],
  },
  correctionGuide: {
    label: ['고칠 점', 'What to mend'],
    detail: ['고칠 방법을 정리합니다.', 'Writing down what to mend.'],
  },
  saving: { label: ['정리', 'Finishing'], detail: ['결과를 저장합니다.', 'Storing the result.'] },
  complete: { label: ['완료', 'Done'], detail: ['결과를 엽니다.', 'Opening the result.'] },
} as const;

/** The screen on which a manuscript is analysed, revised and rebuilt. */
export const sermonAnalysisTexts = textTable({
  modes: { name: ['설교 분석', 'Sermon analysis'], desk: ['편집', 'Edit'], library: ['최근 기록', 'Recent history'] },
  new: ['새 분석', 'New analysis'],
  export: ['내보내기', 'Export'],
  exportReport: ['리포트 내보내기', 'Export report'],
  exports: {
    print: ['리포트 인쇄', 'Print the report'],
    word: ['리포트 Word 저장', 'Report as Word'],
    pdf: ['리포트 PDF 저장', 'Report as PDF'],
    txt: ['리포트 TXT 저장', 'Report as TXT'],
  },
  sides: {
    name: ['보기', 'View'],
    manuscript: ['원고', 'Manuscript'],
    report: ['원고·리포트', 'Manuscript & report'],
    tools: ['분석·재구성', 'Analyze & rebuild'],
    draft: ['재구성 초안', 'New draft'],
    source: ['원본·리포트', 'Source & report'],
  },
  title: ['제목', 'Title'],
  category: ['분류', 'Category'],
  manuscript: ['설교 원고', 'Sermon manuscript'],
  paste: [
    '여기에 원고를 붙여 넣거나, 왼쪽에서 문서를 가져오세요.',
    'Paste your manuscript here, or import a document on the left.',
  ],
  pasteNarrow: ['여기에 원고를 붙여 넣으세요.', 'Paste your manuscript here.'],
  source: {
    title: ['① 원고 넣기', '1 Add manuscript'],
    guide: [
      'HWP·HWPX·DOC·DOCX·PDF·TXT·TEXT·HTML·RTF 원고를 불러옵니다',
      'Load an HWP, HWPX, DOC, DOCX, PDF, TXT, TEXT, HTML, or RTF file',
    ],
    added: ['원고를 넣었습니다', 'Manuscript added'],
    none: ['원고 없음', 'No manuscript'],
    import: ['문서 가져오기', 'Import a document'],
    passage: ['성경 본문', 'Passage'],
  },
  analyze: {
    title: ['② 분석 렌즈 고르고 분석하기', '2 Pick a lens and analyze'],
    ready: ['분석·평가 있음', 'Analysis ready'],
    lens: ['분석 렌즈', 'Lens'],
    lenses: {
      dual: {
        label: ['모두', 'Both'],
        hint: ['원포인트와 대지 기준으로 함께 봅니다', 'Judges by the one-point and the multi-point criteria'],
      },
      'one-point': {
        label: ['원포인트', 'One-point'],
        hint: ['중심 생각 하나로 모이는지 봅니다', 'Looks for one big idea from start to end'],
      },
      'multi-point': {
        label: ['대지', 'Multi-point'],
        hint: ['대지가 본문의 흐름을 따르는지 봅니다', 'Sees whether the points follow the passage'],
      },
    },
    run: ['설교 분석·평가', 'Analyze sermon'],
    again: ['다시 분석하기', 'Analyze again'],
    applyAll: ['수정 단계 모두 적용', 'Apply every revision step'],
    waiting: ['원고를 넣으면 누를 수 있습니다', 'Available after you add a manuscript'],
  },
  rebuild: {
    title: ['③ 강해설교로 재구성', '3 Rebuild as an expository sermon'],
    guide: [
      '분석 결과로 새 초안을 씁니다. 원본은 그대로 남습니다.',
      'Writes a new draft from the analysis. Your manuscript stays as it is.',
    ],
    items: ['재구성에 반영할 수정 항목', 'Changes to apply to the new draft'],
    item: ['수정 항목 {n}', 'Action {n}'],
    length: ['설교 길이', 'Length'],
    'one-point': ['원포인트로 재구성', 'Rebuild as one-point'],
    'multi-point': ['대지 설교로 재구성', 'Rebuild as multi-point'],
  },
  confirmRebuild: [
    '원본과 분석 결과로 AI가 새 초안을 씁니다. 지금 초안은 최근 기록에 그대로 남습니다.',
    'The AI will write a new draft from the source and its analysis. This one stays in the recent history.',
  ],
  report: {
    source: ['제공 원고', 'Source manuscript'],
    length: ['{n}자', '{n character|characters}'],
    expand: ['펼치기', 'Show all'],
    collapse: ['접기', 'Show less'],
    applyStep: ['이 단계 적용', 'Apply this step'],
    applyItem: ['이 항목 적용', 'Apply this item'],
    none: ['아직 분석하지 않았습니다.', 'Not analyzed yet.'],
    cut: [
      'AI가 분석을 끝까지 쓰지 못해 뒷부분이 빠져 있습니다. ‘다시 분석하기’를 누르거나 원고를 나누어 분석해 보세요.',
      'The AI did not finish this report, so its last parts are missing. Press “Analyze again”, or analyze the manuscript in parts.',
    ],
  },
  progress: {
    analysis: { title: ['설교 분석·평가 중', 'Analyzing the sermon'], steps: analysisSteps },
    revision: {
      title: ['원고 수정 중', 'Revising the manuscript'],
      steps: {
        correctionGuide: {
          label: ['고칠 점', 'What to mend'],
          detail: ['고른 항목만 원고에 반영합니다.', 'Applying only what you chose.'],
        },
        oneFlow: { label: ['흐름', 'Flow'], detail: ['문체와 흐름을 지킵니다.', 'Keeping your style and flow.'] },
        saving: analysisSteps.saving,
        complete: analysisSteps.complete,
      },
    },
    conversion: {
      title: ['강해설교로 재구성 중', 'Rebuilding the sermon'],
      steps: {
        preparing: analysisSteps.preparing,
        passageManuscript: {
          label: ['본문과 원고', 'Passage'],
          detail: ['본문과 원고를 함께 읽습니다.', 'Reading the passage with the manuscript.'],
        },
        structureDesign: {
          label: ['구조 설계', 'Structure'],
          detail: ['새 뼈대를 세웁니다.', 'Laying out the sermon.'],
        },
        manuscriptRewrite: { label: ['원고 쓰기', 'Writing'], detail: ['새 원고를 씁니다.', 'Writing the new draft.'] },
        researchEnrichment: {
          label: ['연구 보강', 'Research'],
          detail: ['배경과 원어를 보탭니다.', 'Adding background and words.'],
        },
        saving: analysisSteps.saving,
        complete: analysisSteps.complete,
      },
    },
  },
});
