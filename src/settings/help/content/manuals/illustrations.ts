import { illustrationFinderTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const illustrations: MenuManual = {
  title: SCREENS.illustrations,
  intro: both(
    'AI가 주제에 맞는 이야기를 씁니다. 출처는 AI가 기억하는 것이니 설교에 쓰기 전에 꼭 확인하세요.',
    'The AI writes stories on a topic. It names their sources from memory: check those before you preach.',
  ),
  groups: [
    {
      group: both('찾고 쓰기', 'Finding and using'),
      items: [
        {
          name: named(illustrationFinderTexts, (t) => t.form.topic),
          where: WHERE.head,
          desc: both('주제나 성경 본문을 적습니다.', 'A topic or a passage.'),
        },
        {
          name: named(illustrationFinderTexts, (t) => t.form.categories),
          where: WHERE.head,
          desc: both(
            '예화, 비유, 사건, 일상, 경험담 가운데 고릅니다.',
            'Illustrations, metaphors, events, everyday life or experiences.',
          ),
        },
        {
          name: named(illustrationFinderTexts, (t) => t.form.search),
          where: WHERE.head,
          desc: both('찾기 시작합니다.', 'Starts the search.'),
        },
        {
          name: named(illustrationFinderTexts, (t) => t.selection.select),
          where: both('찾은 자료', 'Each result'),
          desc: both('다음 설교 초안에 넣을 것으로 고릅니다.', 'Picks it for the next sermon draft.'),
        },
        {
          name: named(illustrationFinderTexts, (t) => t.tabs.history),
          where: WHERE.tabs,
          desc: both('전에 찾은 것을 AI 없이 다시 엽니다.', 'Opens earlier searches without the AI.'),
        },
      ],
    },
  ],
};
