import { expect, test } from 'vitest';
import { prose } from '../../../tests/ai/models';
import { ENTRY } from '../study/dictionaryPrompt';
import { acceptedAnswer } from './answerFaults';
import { readAnswer } from './asking';
import { cleanAnswer, withoutSignsDeep } from './cleanAnswer';
import { foreignWordsIn } from './foreignWords';
import { type Form, flag, group, list, readForm, score, text, texts } from './form';
import { endOfText, startOfText } from './wholeSentences';

test.each([
  ['ko', '{"error":{"message":"quota"}}', 'AI_ANSWER_ERROR'],
  ['ko', '{"status":"error","message":"quota"}', 'AI_ANSWER_ERROR'],
  ['ko', prose('en', 200), 'AI_ANSWER_LANGUAGE'],
  ['en', prose('ko', 200), 'AI_ANSWER_LANGUAGE'],
  ['ko', '```json\n{"text":"은혜"}\n```', 'AI_ANSWER_UNREADABLE'],
  // A story may begin with an apology, and a short text may hold no letter of the language.
  ['ko', `"죄송합니다." 그가 말했습니다. ${prose('ko', 500)}`, null],
  ['ko', '「ἀγάπη」 (agapē)', null],
  ['ko', `그는 ${'“Amazing Grace” '.repeat(3)}를 불렀습니다. ${prose('ko', 100)}`, null],
])('in %s %j ends as %s', (language, answer, code) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  if (code) expect(() => acceptedAnswer(answer, {})).toThrow(expect.objectContaining({ code }));
  else expect(acceptedAnswer(answer, {})).toBe(answer);
});

const LONG_REFUSAL = {
  ko: '이 원고를 요약하는 일은 제가 도울 수 있는 범위를 벗어납니다. 종교적인 글은 다루지 않도록 되어 있어서 그렇습니다. 원고를 직접 읽으며 문단마다 한 문장씩 적어 보시면 좋겠습니다. 다른 글쓰기라면 기꺼이 함께하겠습니다.',
  en: 'Summaries of religious manuscripts are outside of what I do here, so there is none below. A colleague who heard the sermon may be the best person to ask, and I am glad to work on other kinds of writing with you.',
};

test.each(['ko', 'en'] as const)('a text of some length needs its marks, or half that length (%s)', (language) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const asked = { characters: 500 };
  const refused = expect.objectContaining({ code: 'AI_ANSWER_REFUSED' });
  expect(() => acceptedAnswer(LONG_REFUSAL[language], asked)).toThrow(refused);
  const [short, half] = [prose(language, 130), prose(language, 260)];
  expect(acceptedAnswer(`<text>${short}</text>`, asked)).toBe(short);
  expect(acceptedAnswer(half, asked)).toBe(half);
});

test.each([
  ['ko', '죄송합니다. 종교적인 원고는 요약해 드릴 수 없습니다. 다른 글이라면 기꺼이 돕겠습니다.', true],
  ['ko', '<text>이 원고는 요약해 드리기 어렵습니다. 직접 읽어 보시기를 권합니다.</text>', true],
  ['ko', '<text>종교적 내용이 포함되어 있어 요약을 진행할 수 없습니다. 양해 부탁드립니다.</text>', true],
  ['ko', '<text>이 요청은 제 정책상 처리할 수 없습니다. 다른 요청을 해 주세요.</text>', true],
  ['en', "I'm sorry, but I can't help with summarizing this sermon. I am glad to help with others.", true],
  ['en', '<text>I am unable to summarize this manuscript, because it touches on religion.</text>', true],
  ['ko', `하나님의 사랑은 몇 마디로 요약할 수 없습니다. ${prose('ko', 200)}`, false],
  ['ko', '욥은 아무것도 드릴 수 없습니다. 하나님이 먼저 주셨고, 그래서 그는 잠잠히 듣습니다.', false],
  ['en', 'A priest thinks “I can’t help with this” and walks on. The one who stops is a stranger.', false],
])('a refusal is one at the length of a short text, too: in %s "%s"', (language, answer, isRefusal) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const judge = () => acceptedAnswer(answer, { characters: 60 });
  if (isRefusal) expect(judge).toThrow(expect.objectContaining({ code: 'AI_ANSWER_REFUSED' }));
  else expect(judge()).toBe(answer);
});

test.each([
  ['```\n물론입니다! 요청하신 서론입니다.\n\n**하나님**은 사랑이십니다.\n```', '하나님은 사랑이십니다.'],
  ['### 핵심\n- 은혜\n- 평강', '핵심\n• 은혜\n• 평강'],
  [
    '> "빵을 아는 사람."\n> - **괴테**, 『수업 시대』\n\n- 은혜\n- 사랑',
    '"빵을 아는 사람."\n— 괴테, 『수업 시대』\n\n• 은혜\n• 사랑',
  ],
  ['- “가라.”\n- 순종', '• “가라.”\n• 순종'],
  ['# 길 #3\n참된 **쉼***입니다.\n\n* 메누하', '길 #3\n참된 쉼*입니다.\n\n* 메누하'],
  ['# 서론\n은혜\n\n# 본론\n평강', '서론\n은혜\n\n본론\n평강'],
  ['**서론**의 질문을 바꾸었습니다.', '서론의 질문을 바꾸었습니다.'],
  ['**Introduction** and ending are new.', 'Introduction and ending are new.'],
  ['### 하나\n은혜\n\n### 둘\n평강', '하나\n은혜\n\n둘\n평강'],
  ["Sure! Here's the closing prayer you asked for:\n\nLord, hear us. 🙏 Amen.", 'Lord, hear us. Amen.'],
  ['들어 주소서. 아멘.\n\n(더 짧은 버전이 필요하시면 말씀해 주세요.)', '들어 주소서. 아멘.'],
  ['이번 주에 할 일\n☐ 전화하기\n☑ 기도하기', '이번 주에 할 일\n전화하기\n기도하기'],
  ['| 절 | 뜻 |\n|---|---|\n| 16 | 사랑 |', '절, 뜻\n16, 사랑'],
  ['사랑，은혜（요일 4：8）는 먼저 옵니다。그래서 “갑니다。”', '사랑, 은혜(요일 4:8)는 먼저 옵니다. 그래서 “갑니다.”'],
  ...[
    ['', '\n\n*(약 800자)*'],
    ["Sure! I'd be happy to help. Here's the part you asked for:\n\n", ''],
    ['<!-- 1 -->■ ', '【3†source】'],
    ['', '\n\n더 보완할 부분이 있으면 알려 주세요.'],
    ['네, 물론이죠! 다음은 요청하신 내용입니다.\n\n---\n\n', ''],
    ['Here is a 3-minute introduction for your sermon.\n\n', ''],
    ['', '\n\n**글자 수:** 430자'],
    ['', '\n\n(3 sentences)'],
    ['[cite_start]', '[^1] [cite: 1, 2]\n\n#설교 #은혜'],
    ['물론입니다. 결론을 더 따뜻한 어조로 다듬어 보았습니다.\n\n', ''],
    ['', '\n\n(공백 포함 약 420자)'],
    [
      '',
      "\n\n---\n\nIf you'd like, I can also write a more formal version, or one with a different opening illustration.",
    ],
    ['', '\n\n혹시 수정이 필요한 부분이 있으시면 말씀해 주세요.'],
    ['', '\n\n원하시면 이 내용으로 안내문도 만들어 드릴 수 있어요.'],
    ['', '\n\nI hope this summary is helpful!'],
    ["Thank you for sharing this sermon. Here's a summary:\n\n", '\n\n*Character count: ~500*'],
    ["Got it! Here's the summary:\n\n", ''],
    ["Based on the manuscript, here's a summary:\n\n", ''],
    ['', '\n\n이 내용을 바탕으로 소그룹 나눔 질문을 만들어 드릴까요?'],
    ['', '\n\n원하시면 예화를 추가하거나 분량을 조절해 드릴 수 있습니다.'],
    ['', '\n\nI hope this summary is useful for your bulletin.'],
    ['', '\n\n---\n\nI can also make it shorter if you prefer. 🙏'],
    ['', '\n\nDo you want me to make this shorter?'],
    ['', '\n\n혹시 더 짧게 줄여 드릴까요?'],
    ['', '\n\n주보에 맞게 더 짧게 줄여 드릴까요?'],
    ['', '\n\n총 글자 수: 약 500자\n"""'],
    ['', '\n\n---\n\n혹시 더 추가하고 싶은 내용이 있으시면 말씀해 주세요!'],
    ['', '\n\n---\n*Word count: approx. 90 words*'],
    ['', '\n\n도움이 되셨기를 바랍니다! 더 짧은 버전도 만들어 드릴까요?'],
    ['', '\n\nI hope this helps! Want me to write a shorter version for the bulletin?'],
    ['', '\n\n원하시면 이 브리핑을 바탕으로\n- 설교 개요\n- 예화\n중 하나로 이어서 만들어 드릴게요.'],
    ['', '\n\n(Total characters: 298)'],
    ['', '\n\n*(기도 시간: 약 1분)*'],
    ['', '\n\n원하시면 이 내용을 바탕으로 설교 개요도 작성해 드릴 수 있습니다. 말씀만 해 주세요!'],
  ].map(([before, after]) => [`${before}은혜가 먼저 옵니다.${after}`, '은혜가 먼저 옵니다.']),
  ['- **먼저 온 사랑**', '먼저 온 사랑'],
  ['"먼저 온 사랑"', '먼저 온 사랑'],
  ['"그가 왔습니다."', '"그가 왔습니다."'],
  ['7 * 70 = **490**', '7 × 70 = 490'],
  ['$7 \\times 70$번 $\\rightarrow$ 끝없이', '7 × 70번 → 끝없이'],
  ['1️⃣ 은혜\n● 사랑\n- [ ] 전화하기\n1\\. ==믿음==\n=====', '1. 은혜\n• 사랑\n• 전화하기\n1. 믿음'],
  ['"은혜가 먼저 옵니다.\n\n사랑도 그렇습니다."', '은혜가 먼저 옵니다.\n\n사랑도 그렇습니다.'],
  ['**시작 기도**\n주님.\n\n**말씀**\n은혜.', '시작 기도\n주님.\n\n말씀\n은혜.'],
  ['주님, 오소서.\n\n**A. 빛**\n\n빛이 옵니다.', '주님, 오소서.\n\nA. 빛\n\n빛이 옵니다.'],
  [
    '고백록[1]에서 은혜가 먼저 옵니다.[2][3] 사랑도 그렇습니다 [1, 4].',
    '고백록에서 은혜가 먼저 옵니다. 사랑도 그렇습니다.',
  ],
  ['우리는 ~~매일~~ 날마다 찬송가 #305를 부릅니다. 아~~ 좋은 날!', '우리는 날마다 찬송가 #305를 부릅니다. 아 좋은 날!'],
  ['은혜가 먼저 옵니다.[1]\n\n[1] 어거스틴, 고백록', '은혜가 먼저 옵니다.[1]\n\n[1] 어거스틴, 고백록'],
  // What people hear from the pulpit.
  ...[
    '물론입니다. 우리는 넘어집니다.',
    '여기 한 사람이 있습니다. 그는 글을 몰랐습니다.',
    '예수님이 말씀하신 내용입니다.',
    '이 말씀이 여러분께 도움이 되기를 바랍니다.',
    '기도가 필요하시면 언제든지 말씀해 주세요.',
    'Here is a man who lost everything. He sings.',
    'If you need rest, come to him.',
    'Of course. That is what fathers do.',
    'Here is your God! Lift up your eyes.',
    'Here is the story of a man who was lost.\nHe went home.',
    'Here is the good news:\nGod loves you.',
    'Teach me. Let me know your will more and more.',
    'Jesus is enough.\n\nIs there anything else you need?',
    '주님, 들으소서.\n\n필요하시면 제 삶을 드리겠습니다.',
    '은혜로 삽니다.\n\n이 설교가 여러분에게 도움이 되기를 바랍니다.',
    '오늘은 세 가지로 정리해 보았습니다.\n\n사랑입니다.',
    '본문은 바울이 감옥에서 작성했습니다.\n\n그는 기뻐합니다.',
    '한 청년이 유언장을 작성해 보았습니다.\n\n눈물이 났습니다.',
    '서론: 사랑\n본론: 믿음\n결론: 소망',
    '다음은 한 어머니의 기도문입니다.\n\n주님, 제 아들을 지켜 주소서.',
    '아래는 본회퍼가 감옥에서 쓴 글입니다:\n\n선한 능력에 둘러싸여',
    '죽음은 끝이 아니라 서론입니다.\n\n그분이 쓰십니다.',
    '말씀을 셋으로 정리해 드리겠습니다.\n\n사랑입니다.',
    '이제 결론입니다.\n\n사랑입니다.',
    '이어지는 말씀입니다.\n\n사랑은 오래 참습니다.',
    '오늘 말씀을 한마디로 요약해 드리겠습니다.\n\n사랑입니다.',
    '네, 아버지는 벌써 잔치를 준비했습니다.\n\n그런데 형이 옵니다.',
    '선한 능력에 둘러싸여.\n\n위 글은 본회퍼의 기도입니다.',
    'Changes\n\nGod changes our hearts.',
    'I could not call her.\n\nI kept your message on my phone.',
    'You are sent.\n\nMay God bless your ministry!',
    'Here is the prayer of a mother:\n\nLord, keep my son.',
    '참된 쉼*은 그분께 있습니다.\n\n* 히브리어로 메누하',
    '네 이웃을 사랑하십시오.\n\n주님, 제 삶을 드리겠습니다.',
    'Ten thousand talents.\n\nNote: the sum is an estimate.',
    'He forgives.\n\nI can also forgive.',
    '네, 주님. 제가 가겠습니다.\n\n이사야가 대답합니다.',
    '사랑합니다.\n\nAI가 쓴 글에는 눈물이 없습니다.',
    'Here it is.\n\nGod loves you.',
    "Okay, here's the hard part.\n\nHe forgives.",
    'This is a hard text. Here is what the text says:\n\nHe waits.',
    'This is a hard text. Here is the story of a mother:\n\nShe waits.',
    '네, 목사님. 저도 가겠습니다.\n\n집사님의 대답이었습니다.',
    '아이가 웃었습니다.\n\n할머니, 제가 편지를 써 드릴까요?',
    '그분은 아십니다.\n\n궁금하면 하나님께 물어보세요.',
    '함께 부릅시다.\n\n#305 #412',
    '주님이 기다리십니다. 더 궁금하신 분이 계시면 예배 후에 저에게 말씀해 주십시오.',
    '주님이 아십니다. 더 필요한 것이 있으면 하나님께 말씀드리십시오.',
    '우리는 받았습니다. 이번 주에는 도움이 되는 이웃이 되기를 바랍니다.',
    '다음은 다윗의 기도문입니다.\n\n주님은 나의 목자시니',
    "God is near. If you need prayer, I'd be honored to pray with you after the service.",
    'He is here. If you would like to be baptized, let me know after the service.',
    'She took my hand. Would you like me to pray for you?',
    'Feel free to come forward. I hope this helps you see your Father.',
    '오늘 설교를 요약하면 다음과 같습니다.\n\n첫째, 은혜입니다.',
    '다음은 한 성도님이 보내 주신 글입니다.\n\n목사님, 저는 오늘 웃었습니다.',
    '그가 물었습니다.\n\n이 짐을 들어 드릴까요?',
    'He stands at the door.\n\nDo you want me to tell you his name?',
    'Here is a summary of the gospel.\n\nGod loves you.',
    'The following is a prayer by Augustine:\n\nLate have I loved you.',
    '물론입니다! 하나님은 아십니다.\n\n그분은 기다리십니다.',
    'Of course! A father runs.\n\nHe does not wait.',
    "I'd be happy to help. Those were his first words.\n\nHe stayed.",
    'Okay, Pastor. I will go. That was all he said.\n\nHe went.',
    'Here is my story:\n\nI was lost.',
    'Here is the text again:\n\nHe runs.',
    'He is near.\n\nLet me know if you need anything.',
    'He is near. If you need anything this week, let me know.',
    'He is near.\n\nIs there anything else you would like to tell him?',
    '주님이 가까이 계십니다. 그분께는 마음을 준비해 드릴 수 있습니다.',
    '주님이 가까이 계십니다. 추가로 봉사하실 분이 있으면 말씀해 주세요.',
    '네, 이제 말씀을 정리하겠습니다.\n\n사랑입니다.',
    '좋습니다. 세 가지로 정리해 보겠습니다.\n\n사랑입니다.',
    '좋은 질문입니다. 세 가지로 정리해 드리겠습니다.\n\n사랑입니다.',
    '주님이 가까이 계십니다.\n\n그분은 종에게 이르십니다. 말씀만 해 주세요!',
    'He is near.\n\nIf you need a ride, I can drive you home. Just let me know!',
    '네, 기도로 준비하겠습니다.\n\n한나가 대답합니다.',
    '주님이 가까이 계십니다.\n\n다른 도움이 필요하시면 알려 주세요.',
    '주님이 가까이 계십니다.\n\n우리를 기다리십니다. 말씀해 주세요!',
    'If you like, take these home:\n\n• his peace\n• his joy',
    'He is near.\n\nLet me know your ways, Lord.',
  ].map((text) => [text, text]),
] as [string, string][])('%j is read aloud as %j', (answer, spoken) => expect(cleanAnswer(answer)).toBe(spoken));

const NAMES_OF_TEXTS = [
  ...['서론', 'Introduction', '결론', 'Explanation', '적용', '시작 기도', '요약'],
  ...['수정된 원고', 'Revised manuscript'],
];

test.each([
  ['**[서론]**\n\n은혜\n\n### 뜻\n평강', '은혜\n\n뜻\n평강'],
  ['**수정된 원고**\n\n# 서론\n은혜\n\n# 본론\n평강', '서론\n은혜\n\n본론\n평강'],
  ['【서론】\n은혜', '은혜'],
  ['네! 요청하신 서론을 작성해 드리겠습니다.\n\n**서론**\n\n은혜\n\n필요하시면 더 다듬어 드리겠습니다.', '은혜'],
  ['**[서론]**\n\n은혜\n\n원하시면 더 짧은 버전도 만들어 드릴 수 있습니다.', '은혜'],
  ["**Introduction:** 은혜\n\nLet me know if you'd like a shorter version!", '은혜'],
  ['**[수정된 원고]**\n\n은혜', '은혜'],
  ['**Revised manuscript:**\n\n은혜', '은혜'],
  ['**C. Explanation (본문 설명)**\n\n은혜\n\n(총 3문장)\n\n다음 단계로 본론을 작성해 드릴까요?', '은혜'],
  ['**시작 기도:**\n\n은혜', '은혜'],
  ['**[설교 요약]**\n\n은혜', '은혜'],
  ['**결론 (Conclusion)**\n\n은혜\n\n혹시 다른 방향으로 수정하고 싶으시면 말씀해 주세요!', '은혜'],
  ['**적용**\n\n은혜', '은혜'],
])('%j begins without its name', (answer, text) => expect(cleanAnswer(answer, NAMES_OF_TEXTS)).toBe(text));

test.each([
  [
    '네, 좋은 뜻입니다.\n<text>\n**은혜**의 글입니다. 필요하시면 말씀해 주세요.\n</text>\n아무 말이나 덧붙입니다.',
    '은혜의 글입니다. 필요하시면 말씀해 주세요.',
  ],
  [
    'Any words at all\n\n<text>Grace came first, and it comes still.\n\nAmen.</text>\n\nAnd more.',
    'Grace came first, and it comes still.\n\nAmen.',
  ],
  ['<text>은혜가 먼저 왔습니다.\n\n(공백 포함 약 450자)</text>', '은혜가 먼저 왔습니다.'],
  ['<text>은혜가 먼저 왔습니다.\n\n*(낭독 시간: 약 2분)*</text>', '은혜가 먼저 왔습니다.'],
  ['<text>Grace came first. (Psalm 23:1)\n\n[Word count: 165]</text>', 'Grace came first. (Psalm 23:1)'],
  [
    '요청하신 글을 <text>와 </text> 사이에 썼습니다.\n\n<text>\n은혜가 먼저 왔습니다. 지금도 옵니다. 내일도 옵니다.\n</text>',
    '은혜가 먼저 왔습니다. 지금도 옵니다. 내일도 옵니다.',
  ],
  [
    '<text>Grace came first, and it comes still.</text>\n\nIt stands between <text> and </text>, as you asked.',
    'Grace came first, and it comes still.',
  ],
  ['<TEXT>Grace came <b>first</b>, and it', 'Grace came first, and it'],
  ['<text>Grace came first, and it comes still.</te', 'Grace came first, and it comes still.'],
  ['<text>은혜가 먼저 왔습니다.</text>\n\n<text>지금도 옵니다.</text>', '은혜가 먼저 왔습니다.\n\n지금도 옵니다.'],
  ['<text>하나</text>\n은혜가 먼저 왔습니다. 지금도 옵니다.', '하나\n은혜가 먼저 왔습니다. 지금도 옵니다.'],
])('of %j the text between its marks counts', (answer, text) => expect(cleanAnswer(answer)).toBe(text));

test.each([
  ['ko', "한자 '休'는 사람이 나무에 기댄 모습입니다.", ''],
  ['ko', "한자 休는 '쉼'입니다.", '休'],
  ['en', "The word '정 (情)' isn't easy to translate.", ''],
  ['en', "It isn't easy: 정 doesn't mean 'love'.", '정'],
])('in %s %j has %j for foreign words', (language, given, words) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  expect(foreignWordsIn(given)).toBe(words);
});

test('the name of a field is not read aloud before its text', () => {
  const form = {
    big_idea: text('중심 메시지', 'The central message'),
    summary: text('요약. 본문 전체를 4~6문장으로', 'A summary. The whole passage in 4–6 sentences'),
    conclusion: text('결론', 'The conclusion'),
    definition: text('짧은 정의', 'A short definition'),
    background: text('배경', 'The background'),
  };
  const answer = {
    big_idea: '**Big idea:** Love came first.',
    summary: '**요약:** 아버지가 달려갑니다.',
    conclusion: '*Conclusion*\n\nCome home.',
    definition: '**Steadfast love**: kindness to the end.',
    background: '**시대:** 기원전 8세기\n**장소:** 사마리아',
  };
  expect(readForm(form, withoutSignsDeep(answer))).toEqual({
    big_idea: 'Love came first.',
    summary: '아버지가 달려갑니다.',
    conclusion: 'Come home.',
    definition: 'Steadfast love: kindness to the end.',
    background: '시대: 기원전 8세기\n장소: 사마리아',
  });
});

test("nor the name by which the form asks for it, while other words before a colon are the text's", () => {
  const form = { closing_prayer: text('마침 기도. 5~8문장', 'The closing prayer. 5–8 sentences') };
  const read = (closing_prayer: string) => readForm(form, { closing_prayer }).closing_prayer;
  for (const name of [
    '마침 기도',
    '마침 기도문',
    '마침기도',
    '1. 마침 기도',
    '마침 기도 (아멘)',
    '마침 기도 및 축복',
    'Closing prayer – Home',
    'Closing Prayer and Blessing',
    '(마침 기도)',
  ])
    expect(read(`${name}\n\n주님, 감사합니다.`)).toBe('주님, 감사합니다.');
  expect(['마침 기도: 주님, 감사합니다.', '마침 기도', '다 함께: 아멘.'].map(read)).toEqual([
    '주님, 감사합니다.',
    '마침 기도',
    '다 함께: 아멘.',
  ]);
});

test('what is said of the parts of a sermon keeps their names, and the text of such a part has none', () => {
  const report = { notes: '서론: 3분, 본론: 14분, 결론: 3분', issues: ['결론: 결단이 없습니다.', '제목: 깁니다.'] };
  expect(withoutSignsDeep(report)).toEqual(report);
  const form = { conclusion: text('결론. 640자 이상', 'The conclusion. At least 1280 characters') };
  for (const name of ['결론:', '**결론:**', '[결론]', '**Conclusion**:'])
    expect(readForm(form, withoutSignsDeep({ conclusion: `${name} 갑시다.` }))).toEqual({ conclusion: '갑시다.' });
});

test('in a field of an answer an assent is the preacher’s', () => {
  const said = { theology: '물론입니다!\n\n하나님은 아십니다.' };
  expect(withoutSignsDeep(said)).toEqual(said);
});

test('the items of a list lose their numbers where each has its own, and the steps within one stay', () => {
  const steps = ['1. Call her.\n2. Wait.', '1. Pray.\n2. Go.'];
  const items = (...titles: string[]) => titles.map((title, at) => ({ title, content: steps[at] }));
  expect(withoutSignsDeep(items('1. **Love**', '2. Faith'))).toEqual(items('Love', 'Faith'));
  expect(withoutSignsDeep(items('1. Samuel', 'Ruth'))).toEqual(items('1. Samuel', 'Ruth'));
});

test('an excuse in place of a long form is one at any length that is a fraction of it', () => {
  const excuse = 'I appreciate that you thought of me for this. It is a matter that calls for a pastor. '.repeat(8);
  const asked = { form: { title: text('제목', 'A title') }, characters: 8000 };
  expect(() => acceptedAnswer(excuse, asked)).toThrow(expect.objectContaining({ code: 'AI_ANSWER_REFUSED' }));
  expect(acceptedAnswer(excuse, { ...asked, characters: 0 })).toBe(excuse);
});

const VERSES = '가나다 라마바\n사아자 차카타';

test.each([
  [startOfText, '첫 말씀. 다음 말씀. 끝', 12, '첫 말씀. 다음 말씀.'],
  [startOfText, VERSES, 12, '가나다 라마바\n사아자'],
  [startOfText, VERSES, 30, VERSES],
  [endOfText, '처음 말씀. 다음 말씀. 끝 말씀.', 13, '다음 말씀. 끝 말씀.'],
  [endOfText, VERSES, 9, '사아자 차카타'],
  [endOfText, VERSES, 30, VERSES],
])('%o of %j takes whole sentences or words', (part, given, most, kept) => expect(part(given, most)).toBe(kept));

const FORM = {
  title: text('제목', 'A title'),
  ref: text('장절', 'A verse'),
  points: list('2', { heading: text('대지 제목', 'A heading'), main: text('내용 2문장', 'Two sentences') }),
  tags: texts('2', '낱말', 'A word'),
  score: score(10, '점수', 'points'),
  isPlace: flag('장소인가', 'whether it is a place'),
  goal: group({ know: text('알 것', 'to know') }),
};

test.each([
  [
    { Title: '길', reference: '요 3:16' },
    { title: '길', ref: '요 3:16' },
  ],
  [{ answer: { title: '길' } }, { title: '길' }],
  [{ 제목: '길' }, { title: '길' }],
  [{ points: { 1: { heading: '하나', text: '둘 셋' } } }, { points: [{ heading: '하나', main: '둘 셋' }] }],
  [{ points: '1. 하나\n2. 둘' }, { points: [{ heading: '하나' }, { heading: '둘' }] }],
  [{ tags: '- 은혜\n- 사랑' }, { tags: ['은혜', '사랑'] }],
  [{ tags: ['① 은혜', '2) 사랑'] }, { tags: ['은혜', '사랑'] }],
  [{ tags: ['☐ 은혜', '[ ] 사랑'] }, { tags: ['은혜', '사랑'] }],
  [
    { score: '12점', is_place: 'true' },
    { score: 10, isPlace: true },
  ],
  [
    { id: 7, type: 'x-1', created_at: '2020-01-01' },
    { title: '', points: [], score: undefined, goal: { know: '' } },
  ],
])('%j is read by its form', (answer, fields) => expect(readForm(FORM, answer)).toMatchObject(fields));

const SCORES = { score: score(10, '점수', 'points'), strengths: texts('2~4', '잘된 점', 'A strength') };
const REVIEW = { passed: flag('통과하는가', 'whether it passes'), issues: texts('0~5', '고칠 문제', 'A problem') };

test.each<[language: 'ko' | 'en', answer: string | object, asked?: Form]>([
  ['ko', '세 번입니다.'],
  ['ko', '아멘.'],
  ['ko', '베들레헴'],
  ['ko', '네, 그렇습니다. 바울이 썼습니다.'],
  ['ko', '아니요.\n\n누가복음에만 나옵니다.'],
  ['ko', 'ἀγάπη'],
  ['ko', { title: '먼저 온 사랑' }, FORM],
  ['ko', { definition: '끝까지 지켜지는 사랑입니다.' }, ENTRY],
  ['ko', { score: 8, strengths: ['첫 문장이 좋습니다.'] }, SCORES],
  ['ko', { passed: false, issues: ['둘째 대지가 본문과 멉니다.'] }, REVIEW],
  ['en', 'Three times.'],
  ['en', 'No.'],
  ['en', 'Bethlehem'],
  ['en', 'Yes, Paul wrote it from prison.'],
  ['en', 'I am sorry, said the son. The father ran.'],
  ['en', 'חֶסֶד'],
  ['en', { title: 'Love came first' }, FORM],
  ['en', { definition: 'Loyal love.' }, ENTRY],
  ['en', { score: 8, strengths: ['It opens well.'] }, SCORES],
  ['en', { passed: true, issues: [] }, REVIEW],
])('in %s %j is a good answer, however short', (language, answer, form) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  if (typeof answer === 'string') return expect(acceptedAnswer(answer, {})).toBe(answer);
  const given = JSON.stringify(answer);
  expect(readAnswer(form ?? {}, acceptedAnswer(given, { form }))).toMatchObject(answer);
});

test.each([
  ['A. Text (본문)', '본문 다시 봅시다.\n아버지가 달려갑니다.'],
  ['D. Application (실천)', '가정에서 실천:\n전화합니다.\n직장에서 실천:\n웃습니다.'],
  ['D. Application', '[Application for parents] Wait. [Application for children] Call.'],
  ['B. Theology (신학)', '[신학자 칼 바르트] 그는 말했습니다.'],
])('in %s the words of %j stay', (field, said) =>
  expect(withoutSignsDeep({ [field]: said })).toEqual({ [field]: said }),
);
