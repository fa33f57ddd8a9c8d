import { CodedError, pickLocaleText } from '../platform';

/** Where each system installs voices, by what its browsers call it. */
const VOICE_SETTINGS: readonly (readonly [system: RegExp, korean: string, english: string])[] = [
  [/Windows/, 'Windows 설정 › 시간 및 언어 › 음성', 'Windows Settings › Time & language › Speech'],
  [/Android/, '설정 › 접근성 › 텍스트 음성 변환', 'Settings › Accessibility › Text-to-speech'],
  [/Mac|iPhone|iPad/, '설정 › 손쉬운 사용 › 콘텐츠 말하기', 'Settings › Accessibility › Spoken Content'],
];

export function howToAddVoice(): string {
  const [, korean, english] = VOICE_SETTINGS.find(([system]) => system.test(navigator.userAgent)) ?? [];
  if (!korean) {
    return pickLocaleText(
      'speech-dispatcher와 espeak-ng 패키지를 설치한 뒤 앱을 다시 시작하세요.',
      'Install the packages speech-dispatcher and espeak-ng, then start the app again.',
    );
  }
  return pickLocaleText(
    `${korean}에서 그 언어의 음성을 설치한 뒤 앱을 다시 시작하세요.`,
    `Install a voice for that language in ${english}, then start the app again.`,
  );
}

/** Says why speaking failed, and what to do. */
export function speechError(code: string): CodedError {
  const texts: Record<string, string> = {
    'no-voice': `${pickLocaleText('선택한 언어의 TTS 음성을 찾을 수 없습니다.', 'No TTS voice was found for the selected language.')} ${howToAddVoice()}`,
    'not-allowed': pickLocaleText(
      '브라우저가 음성 재생을 차단했습니다. Chrome 또는 Edge에서 Halvenmoor 탭을 다시 열고 재생해 주세요.',
      'The browser blocked audio playback. Reopen the Halvenmoor tab in Chrome or Edge and try again.',
    ),
    network: pickLocaleText(
      '클라우드 TTS 음성 재생에 인터넷 연결이 필요합니다. 네트워크를 확인하거나 로컬 음성을 선택해 주세요.',
      'Cloud TTS voices need an internet connection. Check your network or choose a local voice.',
    ),
    'worker-unavailable': pickLocaleText(
      'TTS worker를 불러오지 못했습니다. Chrome 또는 Edge에서 http(s)로 Halvenmoor를 실행해 주세요.',
      'Could not load the TTS worker. Run Halvenmoor over http(s) in Chrome or Edge.',
    ),
    unsupported: pickLocaleText(
      '이 환경에서는 음성 읽기(TTS)를 지원하지 않습니다.',
      'Text-to-speech reading is not supported in this environment.',
    ),
  };
  return new CodedError(
    code,
    texts[code] ?? pickLocaleText(`음성 재생 오류: ${code}`, `Audio playback error: ${code}`),
  );
}
