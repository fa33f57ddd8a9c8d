import { strongAnswer, worded } from './models';
import type { ScriptLine } from './scriptedModel';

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
