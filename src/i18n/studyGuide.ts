import { textTable } from './textTable';

/** What works on the device and what asks the AI, and where a passage leads on to. */
export const studyGuideTexts = textTable({
  kinds: {
    local: ['기기 안', 'On device'],
    ai: ['AI', 'AI'],
  },
  tooltips: {
    local: [
      '이 기기에 있는 자료입니다. 인터넷 없이 열립니다.',
      'Resources on this device. They open without the internet.',
    ],
    ai: ['AI를 씁니다. 인터넷이 필요합니다.', 'Uses AI, which needs the internet.'],
    aiPhoto: [
      '사진과 그림을 읽을 때만 AI를 씁니다. 그때는 인터넷이 필요합니다.',
      'Only reading photos and pictures uses AI, which needs the internet.',
    ],
  },
  note: {
    title: ['기기 안 자료와 AI는 이렇게 다릅니다', 'On-device resources and AI'],
    local: [
      '이 컴퓨터나 휴대전화에 설치된 성경·원어 사전·주석입니다. 인터넷 없이 바로 열립니다.',
      'The Bibles, original-language dictionaries and commentaries installed on this computer or phone. They open at once without the internet.',
    ],
    ai: [
      '서버의 AI가 본문을 읽고 설명을 새로 씁니다. 인터넷이 필요합니다.',
      "The server's AI reads the passage and writes new explanations. It needs the internet.",
    ],
    check: [
      'AI 결과는 참고용입니다. 설교에 쓰기 전에 성경 본문과 주석으로 한 번 더 확인해 주세요.',
      'AI results are for reference. Check them against the Bible text and commentaries before using them in a sermon.',
    ],
  },
  more: {
    title: ['이 본문으로 더 하기', 'Do more with this passage'],
    deep: ['심층 분석', 'Exegetical Analysis'],
    deepHint: ['배경·구조·적용을 AI가 풀어 줌', 'AI explains background, structure, use'],
    sermon: ['설교 쓰러 가기', 'Go write a sermon'],
    sermonHint: ['설교 작업실을 엽니다', 'Opens the sermon workspace'],
  },
});
