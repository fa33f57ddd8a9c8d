import { sermonAnalysisTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const sermonAnalysis: MenuManual = {
  title: SCREENS.analysis,
  intro: both(
    '써 둔 원고를 강해설교의 기준으로 살피고 다시 짭니다. AI 서버와 로그인이 필요하며, 원본은 그대로 남습니다.',
    'Judges a manuscript by the criteria of expository preaching, and rebuilds it. It needs an AI server and sign-in; your manuscript stays as it is.',
  ),
  groups: [
    {
      group: both('순서대로', 'In order'),
      items: [
        {
          name: named(sermonAnalysisTexts, (t) => t.source.import),
          where: WHERE.left,
          desc: both(
            '한글, 워드, PDF, TXT 원고를 불러옵니다. 붙여 넣어도 됩니다.',
            'Loads a Hangul, Word, PDF or TXT file. You can also paste the text.',
          ),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.analyze.lens),
          where: WHERE.left,
          desc: both(
            '원포인트, 대지, 또는 둘 다의 기준으로 봅니다.',
            'Judges as one-point, as multi-point or as both.',
          ),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.analyze.run),
          where: WHERE.left,
          desc: both('분석을 시작합니다. 멈출 수 있습니다.', 'Starts the analysis. You can stop it.'),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.analyze.applyAll),
          where: WHERE.left,
          desc: both('고칠 점을 모두 반영한 수정본을 씁니다.', 'Writes a revised copy with every change.'),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.rebuild['one-point']),
          where: WHERE.left,
          desc: both('중심 생각 하나로 모이는 새 초안을 씁니다.', 'Writes a new draft around one big idea.'),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.rebuild['multi-point']),
          where: WHERE.left,
          desc: both('본문의 흐름을 따르는 새 초안을 씁니다.', 'Writes a new draft that follows the passage.'),
        },
      ],
    },
    {
      group: both('결과', 'Results'),
      items: [
        {
          name: named(sermonAnalysisTexts, (t) => t.export),
          where: WHERE.aboveManuscript,
          desc: both(
            '리포트를 인쇄하거나 Word, PDF, TXT로 저장합니다.',
            'Prints the report, or saves it as Word, PDF or TXT.',
          ),
        },
        {
          name: named(sermonAnalysisTexts, (t) => t.modes.library),
          where: WHERE.head,
          desc: both('전에 분석한 설교를 다시 엽니다.', 'Opens earlier analyses again.'),
        },
      ],
    },
  ],
};
