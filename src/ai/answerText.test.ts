import { expect, test } from 'vitest';
import { aiAnswerToPlainText } from './answerText';

test.each([
  [
    '## 제목\\n\\n> **굵게**, _기울임_, snake_case_name\n- - -\n  * 항목<br/>가---나',
    '제목\n\n굵게, 기울임, snake_case_name\n\n• 항목\n가—나',
  ],
  ['<ul><li class="x">하나</li><li>둘</li></ul><b\nonclick="x()">셋</b>', '• 하나\n• 둘\n셋'],
  ['<천로역정>과 <Institutes>, 1 < 2 > 0', '<천로역정>과 <Institutes>, 1 < 2 > 0'],
  ['God&#39;s law &amp; gospel, 1 &lt; 2, &#x2019;, &unknown; #3', "God's law & gospel, 1 < 2, ’, &unknown; #3"],
  ['#은혜 `찬송가 #305` 3~~5절, 아~~ 좋다', '은혜 찬송가 #305 3~~5절, 아 좋다'],
  ['주님, 저는 ______이 두렵습니다. __굵게__ _기울임_', '주님, 저는 ______이 두렵습니다. 굵게 기울임'],
  [
    '[**사전**](https://a.example/b_c_d), [https://a.example](https://a.example) [요 3:16] (참고)',
    '사전 (https://a.example/b_c_d), https://a.example [요 3:16] (참고)',
  ],
  ['a well\u2011known story, Luke 15:11\u201124', 'a well-known story, Luke 15:11-24'],
  [null, ''],
])('%j as plain text', (answer, plain) => expect(aiAnswerToPlainText(answer)).toBe(plain));
