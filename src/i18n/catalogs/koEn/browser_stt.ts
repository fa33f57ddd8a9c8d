/*
 * Holds the Korean and English texts for speech input through the browser: support notices,
 * microphone errors, the level test and the sensitivity setting. Each key pairs Korean first with
 * English second, unlike the Japanese table for the same namespace, which has a single string per
 * key. Some errors come in a general form and a macOS form, so the caller has to choose the key by
 * platform before the language is picked. The object is constant data and takes no part in the
 * recognition itself.
 */
import type { TextTree } from '../../textTable';

/**
 * The keys ending in _mac give the exact macOS settings path, while microphone_denied and
 * microphone_not_found speak of system settings in general; showing the _mac form elsewhere would
 * send the user to a menu that isn't there. Slots must be the same in both halves of a pair:
 * browser in mac_mic_privacy, lang in summary_ready and value in mic_sensitivity_value, where 70
 * gives Sensitivity 70%. A higher value is described as picking up quieter speech, so the slider's
 * direction and these hints have to agree. lang_en is English in both halves, so a Korean reader
 * sees that label in Latin letters.
 */
export const browser_stt = {
  section_title: ['음성 입력 (Web Speech)', 'Voice input (Web Speech)'],
  summary_ready: ['Web Speech · {{lang}} · 마이크 입력 사용 가능', 'Web Speech · {{lang}} · mic input ready'],
  summary_unsupported: [
    '이 브라우저에서는 Web Speech 음성 입력을 지원하지 않습니다.',
    'Web Speech voice input is not supported in this browser.',
  ],
  description: [
    '브라우저의 Web Speech API로 마이크 음성을 텍스트로 바꿉니다. Google Chrome을 권장합니다.',
    "Turns speech from the microphone into text with the browser's Web Speech API. Google Chrome is recommended.",
  ],
  language_label: ['인식 언어', 'Recognition language'],
  language_hint: [
    '검색창과 음성 문서작성의 마이크 입력에 적용됩니다.',
    'Applies to mic input in search fields and Voice Document.',
  ],
  optimal_browser: [
    '음성 입력에 가장 알맞은 브라우저입니다. 마이크 사용을 허용하면 시작할 수 있습니다.',
    'This browser suits voice input best. Allow microphone access to start.',
  ],
  suboptimal_browser: [
    'Google Chrome에서 가장 안정적으로 작동합니다. (Edge도 지원합니다.)',
    'Voice input works most reliably in Google Chrome. (Edge is supported too.)',
  ],
  unsupported_browser: [
    'Web Speech 음성 인식을 사용할 수 없습니다. Google Chrome을 사용해 주세요.',
    'Web Speech recognition is unavailable. Please use Google Chrome.',
  ],
  speech_network: [
    '음성 인식 서버에 연결하지 못했습니다. 인터넷 연결을 확인한 뒤 다시 시도해 주세요. (Web Speech는 온라인 음성 서버를 사용합니다.)',
    'Could not reach the speech recognition service. Check your internet connection and try again. (Web Speech uses an online speech server.)',
  ],
  speech_electron_shell: [
    '이 실행 파일(이전 데스크톱 빌드)에서는 음성 입력을 지원하지 않습니다. 최신 halvenmoor-web-standalone.exe(Chrome 실행기)를 다시 설치해 주세요.',
    'Voice input is not supported in this executable (an older desktop build). Reinstall the latest halvenmoor-web-standalone.exe (the Chrome launcher).',
  ],
  speech_start_failed: [
    '마이크 인식을 시작하지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Could not start microphone recognition. Please try again in a moment.',
  ],
  browser_chrome: [
    'Google Chrome — Web Speech 음성 입력·TTS에 최적화되어 있습니다.',
    'Google Chrome — optimized for Web Speech input and TTS.',
  ],
  browser_edge: [
    'Microsoft Edge — Web Speech 음성 입력·TTS에 최적화되어 있습니다.',
    'Microsoft Edge — optimized for Web Speech input and TTS.',
  ],
  browser_safari: [
    'Safari — 음성 기능이 제한될 수 있습니다. Chrome을 권장합니다.',
    'Safari — speech features may be limited. Chrome recommended.',
  ],
  browser_firefox: [
    'Firefox — Web Speech 음성 인식을 사용하지 못할 수 있습니다.',
    'Firefox — Web Speech recognition may not be available.',
  ],
  browser_other: ['현재 브라우저 — Google Chrome을 권장합니다.', 'Current browser — Google Chrome recommended.'],
  tip_mic_permission: [
    '음성 입력에는 마이크 사용 권한이 필요합니다.',
    'Voice input needs permission to use the microphone.',
  ],
  tip_mac_mic: [
    'macOS: 시스템 설정 → 개인정보 및 보안 → 마이크에서 Google Chrome 또는 Microsoft Edge를 허용하세요.',
    'macOS: allow Google Chrome or Microsoft Edge under System Settings → Privacy & Security → Microphone.',
  ],
  mac_mic_privacy: ['macOS 마이크 설정 ({{browser}})', 'macOS microphone settings ({{browser}})'],
  mac_sound_input: ['macOS 사운드 · 입력', 'macOS Sound · Input'],
  mac_spoken_content: ['Spoken Content (TTS 음성)', 'Spoken Content (TTS voices)'],
  mac_settings_failed: [
    'macOS 설정을 열지 못했습니다. 시스템 설정을 직접 열어 주세요.',
    'Could not open macOS settings. Open System Settings manually.',
  ],
  tip_chrome_edge: [
    'Natural/Neural 음성은 Google Chrome에서 가장 자연스럽게 들립니다.',
    'Natural/Neural voices sound best in Google Chrome.',
  ],
  tip_save_library: [
    '음성 문서작성 탭에서 [저장] 또는 [히스토리]로 문서를 관리할 수 있습니다.',
    'Use [Save] or [History] on the Voice Document tab to manage documents.',
  ],
  lang_ko: ['한국어', 'Korean'],
  lang_en: ['English', 'English'],
  microphone_denied: [
    '마이크 사용이 거부되었습니다. 시스템 설정에서 Chrome 또는 Edge를 허용한 뒤 다시 시도해 주세요.',
    'Microphone access was denied. Allow Chrome or Edge in system settings, then try again.',
  ],
  microphone_denied_mac: [
    '마이크 사용이 거부되었습니다. 시스템 설정 → 개인정보 및 보안 → 마이크에서 Chrome 또는 Edge를 허용한 뒤 다시 시도해 주세요.',
    'Microphone access was denied. Allow Chrome or Edge under System Settings → Privacy & Security → Microphone, then try again.',
  ],
  microphone_not_found: [
    '마이크를 찾을 수 없습니다. 시스템 사운드 설정에서 입력 장치를 확인해 주세요.',
    'No microphone was found. Check your input device in system sound settings.',
  ],
  microphone_not_found_mac: [
    '마이크를 찾을 수 없습니다. 시스템 설정 → 사운드 → 입력에서 입력 장치를 확인해 주세요.',
    'No microphone was found. Check your input device under System Settings → Sound → Input.',
  ],
  microphone_busy: [
    '마이크를 사용할 수 없습니다. 다른 앱이 사용 중이거나 장치가 분리되었을 수 있습니다.',
    'The microphone is unavailable. Another app may be using it, or the device may be disconnected.',
  ],
  microphone_unavailable: [
    '이 환경에서는 마이크 API를 사용할 수 없습니다. Chrome 또는 Edge로 Halvenmoor를 실행해 주세요.',
    'The microphone API is not available in this environment. Use Chrome or Edge to run Halvenmoor.',
  ],
  mic_test_label: ['마이크 입력 테스트', 'Microphone input test'],
  mic_test_hint: [
    '말하면서 초록색 레벨이 빨간 기준선을 넘는지 확인하세요. 작은 목소리는 감도 슬라이더로 조절하세요.',
    'Speak and confirm the green level passes the red threshold line. Use the sensitivity slider to pick up quieter speech.',
  ],
  mic_test_start: ['마이크 테스트', 'Test microphone'],
  mic_test_stop: ['테스트 중지', 'Stop test'],
  mic_level_label: ['입력 레벨', 'Input level'],
  mic_level_ok: ['인식 가능', 'OK for recognition'],
  mic_level_low: [
    '소리가 너무 작음 — 감도를 높이거나 마이크에 더 가까이 말하세요',
    'Too quiet — raise sensitivity or speak closer to the mic',
  ],
  mic_sensitivity_label: ['마이크 감도', 'Microphone sensitivity'],
  mic_sensitivity_hint: [
    '값이 클수록 작은 목소리도 인식합니다. 마이크 테스트로 초록색 레벨이 빨간 기준선을 넘는지 확인하세요.',
    'Higher values pick up quieter speech. Use the microphone test to confirm that the green level passes the red threshold line.',
  ],
  mic_sensitivity_low: ['낮음', 'Low'],
  mic_sensitivity_high: ['높음', 'High'],
  mic_sensitivity_value: ['감도 {{value}}%', 'Sensitivity {{value}}%'],
  mic_too_quiet: [
    '입력 소리가 너무 작습니다. 감도를 높이거나 마이크에 더 가까이 말씀해 주세요.',
    'Input is too quiet. Raise sensitivity or speak closer to the mic.',
  ],
} satisfies TextTree;
