import { textTable } from '../textTable';

/** Where illustrations for a sermon are found. */
export const illustrationTexts = textTable({
  tabHints: {
    search: ['주제나 본문으로 예화 찾기', 'Find illustrations by topic or passage'],
    history: ['전에 찾은 예화', 'Illustrations you found before'],
  },
  empty: {
    history: ['예화를 찾으면 여기에 저절로 남습니다.', 'Illustrations you find are saved here automatically.'],
    results: ['주제를 조금 넓게 바꿔 다시 찾아보세요.', 'Try a broader topic and search again.'],
  },
});
