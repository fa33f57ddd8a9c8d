import { textTable } from '../textTable';

/** How texts are read aloud, and how the microphone listens. */
export const speechSettingsTexts = textTable({
  title: ['음성 읽기와 받아쓰기', 'Reading aloud and dictation'],
  speed: ['읽는 속도', 'Reading speed'],
  speeds: {
    slow: ['느리게', 'Slow'],
    normal: ['보통', 'Normal'],
    fast: ['빠르게', 'Fast'],
    fastest: ['더 빠르게', 'Faster'],
  },
  rests: ['쉬는 길이', 'Pauses'],
  restsHint: ['절과 문장 사이에서 쉽니다.', 'Between verses and sentences.'],
  restLengths: { short: ['짧게', 'Short'], normal: ['보통', 'Normal'], long: ['길게', 'Long'] },
  voices: {
    ko: ['한국어 목소리', 'Korean voice'],
    en: ['영어 목소리', 'English voice'],
    he: ['히브리어 목소리', 'Hebrew voice'],
    gr: ['헬라어 목소리', 'Greek voice'],
  },
  automatic: ['자동', 'Automatic'],
  noVoice: ['이 기기에 없습니다', 'None on this device'],
  listen: ['{voice} 들어 보기', 'Hear the {voice}'],
  dictation: ['받아쓰기 언어', 'Dictation language'],
  dictationHint: [
    '마이크로 말할 때 이 언어로 알아듣습니다.',
    'What you say into the microphone is taken as this language.',
  ],
  softVoice: ['작은 목소리도 듣기', 'Hear soft voices'],
  softVoiceHint: [
    '입력 소리가 너무 작다고 나오면 켜세요.',
    'Turn it on when the app says that the input is too quiet.',
  ],

  range: ['이어 읽기', 'Read on'],
  rangeHint: ['장 전체를 들을 때', 'For whole chapters'],
  ranges: {
    custom: ['이 장', 'This chapter'],
    book: ['이 책', 'This book'],
    bible: ['성경 전체', 'Whole Bible'],
  },
  atEnd: ['끝까지 읽으면', 'At the end'],
  ends: { once: ['멈추기', 'Stop'], continuous: ['처음부터 다시', 'Start over'] },

  notKept: [
    '설정을 저장하지 못했습니다. 저장 공간을 확인해 주세요.',
    'The setting could not be saved. Check the free space.',
  ],
});
