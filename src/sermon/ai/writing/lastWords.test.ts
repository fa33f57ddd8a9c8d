import { expect, test } from 'vitest';
import { prose, strong, strongAnswer } from '../../../../tests/ai/models';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import { summarizeSermon } from '../../../ai';
import { isPlainObject } from '../../../platform';
import { htmlToPlainText } from '../../text/plainText';
import { reviseAnalysisSermon } from '../evaluation/manuscriptTasks';
import { generateSermon } from './generateSermon';

/** What a preacher says last may sound like an AI's offer, greeting or label. */
const LAST_WORDS = {
  ko: [
    '성함을 적어 주시면 성경책을 준비해 드리겠습니다.',
    '기도가 필요하시면 언제든지 말씀해 주세요.',
    '더 궁금한 점이 있으시면 예배 후에 물어보세요.',
    '혹시 짐이 무거우시면 제가 함께 들어 드릴까요?',
    '원하시면 오늘 저녁에 찾아가 기도해 드리겠습니다.',
    '다른 도움이 필요하시면 알려 주세요.',
    '수정하고 싶은 하루가 있다면 오늘 다시 시작하십시오.',
    '이 말씀이 도움이 되셨기를 바랍니다.',
    '편지를 쓰고 싶은데 글이 서툰 분은 제가 대신 써 드릴 수 있습니다.',
    '추가로 봉사하실 분이 있으면 말씀해 주세요.',
    '이제 마음의 원고를 새로 작성해 드리겠다고 주님이 말씀하십니다.',
    '더 짧은 길을 원하시나요?',
    '인생의 초안을 주님께 맡겨 드립시다.',
    '이 내용을 가족에게도 들려주세요.',
    '안녕하세요, 저는 탕자입니다.',
    '네, 알겠습니다.',
    '물론입니다!',
    '좋은 질문입니다.',
    '오늘도 함께해 주셔서 감사합니다.',
    '은혜로운 한 주 되시기를 바랍니다!',
    '목사님의 사역을 응원합니다.',
    '안녕히 가십시오, 그리고 다시 오십시오.',
    '결론: 아버지는 아직 기다리십니다.',
    '요약하면, 은혜가 먼저입니다.',
    '적용: 오늘 한 사람에게 전화합시다.',
    '참고: 문은 안에서만 열립니다.',
    '기도: 주여, 저를 보내소서.',
    '답변: 제가 여기 있습니다.',
    '제목: 먼저 온 사랑.',
    '다음은 우리의 차례입니다.',
  ],
  en: [
    'Do you want a prayer life that lasts?',
    'Let me know your ways, Lord.',
    'If you need prayer, let me know after the service.',
    'Would you like me to pray for you?',
    'Feel free to come as you are.',
    'I hope this helps you see your Father.',
    'Would you like a shorter way home?',
    'Is there anything else you would like to tell him?',
    'I can also forgive, if you ask me.',
    'Want me to tell you his name?',
    'Let me know if you would like any changes in your life.',
    'If you would like a new version of yourself, come to him.',
    'Shall I continue with the next section of the road alone?',
    'I would be happy to help you carry it.',
    'Would you like me to write your name in this book?',
    'Please let me know how I can serve you.',
    'Just let me know!',
    'Thank you for coming so far with me.',
    'Of course!',
    'Sure, Lord, here I am.',
    'Great question!',
    'Hello, my name is grace.',
    'May God bless your preaching!',
    'Here is the summary of the law.',
    'Conclusion: the father is still waiting.',
    'Note: the door opens only from within.',
    'Application: call one person tonight.',
    'Prayer: Lord, send me.',
    'Answer: here I am.',
    'In summary, grace came first.',
  ],
} as const;

test.each(['ko', 'en'] as const)('the last words of each part arrive in a new draft, in %s', async (language) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const left: string[] = [...LAST_WORDS[language]];
  const ended = (value: unknown): unknown => {
    if (typeof value === 'string') return value.length > 400 && left.length ? `${value}\n\n${left.shift()}` : value;
    if (Array.isArray(value)) return value.map(ended);
    if (!isPlainObject(value)) return value;
    return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, ended(field)]));
  };
  scriptGateway([
    { when: /원고를 써 주세요|Write the manuscript/, answer: (prompt) => ended(strongAnswer(prompt)) as object },
    ...strong,
  ]);
  let manuscripts = '';
  while (left.length) {
    const { data } = await generateSermon({ topic: 'ἀγάπη', sermonType: 'multi-point', targetMinutes: 30 });
    manuscripts += `\n${htmlToPlainText(data.content)}`;
  }
  expect(LAST_WORDS[language].filter((words) => !manuscripts.includes(words))).toEqual([]);
});

test.each(['ko', 'en'] as const)('and so they do in a revision and in a summary, in %s', async (language) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const manuscript = prose(language, 600);
  const summary = prose(language, 200);
  const model = scriptGateway([]);
  const lost: string[] = [];
  for (const words of LAST_WORDS[language]) {
    const revised = `${manuscript}\n\n${words}`;
    model.script = [{ when: /^/, answer: { revised_manuscript: revised, changes_summary: '' } }];
    if ((await reviseAnalysisSermon({ manuscript })).data.revised_manuscript !== revised) lost.push(words);
    model.script = [{ when: /^/, answer: `<text>${summary}\n\n${words}</text>` }];
    const { data } = await summarizeSermon({ manuscript, targetChars: 300 });
    if (data.summary !== `${summary}\n\n${words}`) lost.push(words);
  }
  expect(lost).toEqual([]);
});
