import { textTable } from '../textTable';

/** Voice input: its button, and why it does not work, by the codes of the dictation. */
export const dictationTexts = textTable({
  voiceInput: ['음성 입력', 'Voice input'],
  errors: {
    unsupported_browser: [
      '이 브라우저에서는 음성 인식을 쓸 수 없습니다. Google Chrome을 이용해 주세요.',
      'This browser has no speech recognition. Please use Google Chrome.',
    ],
    speech_network: [
      '음성 인식 서비스에 연결하지 못했습니다. 받아쓰기에는 인터넷이 필요합니다. 연결을 확인하고 다시 시도해 주세요.',
      'Could not reach the speech recognition service. Dictation needs the internet. Check your connection and try again.',
    ],
    speech_start_failed: [
      '마이크 인식을 시작하지 못했습니다. 잠시 후 다시 시도해 주세요.',
      'Could not start microphone recognition. Please try again in a moment.',
    ],
    microphone_denied: [
      '마이크 사용이 거부되었습니다. 시스템 설정에서 Chrome 또는 Edge를 허용한 뒤 다시 시도해 주세요.',
      'Microphone access was denied. Allow Chrome or Edge in system settings, then try again.',
    ],
    microphone_not_found: [
      '마이크를 찾지 못했습니다. 시스템 소리 설정에서 입력 장치를 확인해 주세요.',
      'No microphone was found. Check your input device in system sound settings.',
    ],
    microphone_busy: [
      '마이크를 쓸 수 없습니다. 다른 앱이 쓰고 있거나 연결이 끊어졌을 수 있습니다.',
      'The microphone is unavailable. Another app may be using it, or the device may be disconnected.',
    ],
    mic_too_quiet: [
      '입력 소리가 너무 작습니다. 마이크에 더 가까이 말씀해 주세요.',
      'Input is too quiet. Speak closer to the microphone.',
    ],
    other: [
      '음성 인식을 시작하지 못했습니다. 마이크 권한과 연결을 확인해 주세요.',
      'Could not start voice input. Check microphone permission and connection.',
    ],
  },
});
