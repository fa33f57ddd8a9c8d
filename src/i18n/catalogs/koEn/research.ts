import type { TextTree } from '../../textTable';
import { onScreen } from '../onScreen';

export const research = {
  ...onScreen.research,
  title: ['자료 검색', 'Research'],
  desc: [
    '설치된 성경·사전·주제·주석을 먼저 찾고, 필요할 때만 AI 해설을 요청합니다.',
    'Search installed Bibles, dictionaries, topical, and commentary first; request AI only when needed.',
  ],
  local_first: ['로컬 자료 우선', 'Local resources first'],
  ai_optional: ['AI 해설 (선택)', 'AI insight (optional)'],
} satisfies TextTree;
