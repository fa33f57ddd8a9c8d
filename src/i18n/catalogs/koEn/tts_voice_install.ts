/*
 * Holds the Korean and English wording for a screen that helps users install and detect narration
 * voices. Each leaf is a two-element array with Korean at index 0 and English at index 1, so a
 * swapped pair would show the wrong language without breaking the code. General progress texts sit
 * beside parallel groups for Windows and macOS and a smaller one for Linux. Text in double braces
 * is a slot for a runtime value, and both halves of a pair carry the same slot names. The object
 * has no logic or state; its shape is checked against TextTree at compile time.
 */
import type { TextTree } from '../../textTable';

/**
 * Slots must be spelled alike in both languages: with count 3 and total 4, partial_detected ends
 * in "(3/4)" either way. The all_detected and partial_detected texts carry the numbers, while
 * all_detected_short and some_missing state the same two outcomes without them. The windows_ and
 * mac_ groups mirror each other from detected to no_passage_lang, so a new step usually needs an
 * entry in both. The no_passage_lang texts take no language slot because they cover a display
 * language outside the narrated ones. Several instructions quote the refresh_voices label word for
 * word, so renaming that button means editing panel_intro and linux_refresh too.
 */
export const tts_voice_install = {
  wizard_title: ['TTS 음성 설치 도우미', 'TTS voice install assistant'],
  wizard_subtitle: [
    '한국어·영어·히브리어·그리스어 낭독 음성이 Windows/macOS 또는 Chrome에 설치되어 있어야 합니다. 사용하는 언어부터 설치하세요.',
    'Korean, English, Hebrew, and Greek narration voices must be installed in Windows/macOS or Chrome. Install your language first.',
  ],
  open_wizard: ['음성 설치 도우미 열기', 'Open voice install assistant'],
  panel_title: ['TTS 음성 설치 · 감지', 'TTS voice installation · detection'],
  panel_intro: [
    '없는 언어는 「설치 도우미 실행」이나 OS 설정 링크로 설치한 뒤 「음성 새로고침」을 누르세요.',
    'For missing languages, use Run install assistant or the OS settings links, then tap Refresh voices.',
  ],
  all_detected: ['모든 언어 음성 감지됨 ({{count}}/{{total}})', 'All language voices detected ({{count}}/{{total}})'],
  partial_detected: [
    '아직 감지되지 않은 음성이 있습니다 ({{count}}/{{total}})',
    'Some voices not detected yet ({{count}}/{{total}})',
  ],
  all_detected_short: [
    '모든 낭독 언어의 TTS 음성이 감지되었습니다.',
    'TTS voices were detected for all narration languages.',
  ],
  some_missing: [
    '아직 감지되지 않은 언어 음성이 있습니다. 아래에서 설치해 주세요.',
    'Some language voices are not detected yet. Install them below.',
  ],
  refresh_voices: ['음성 새로고침', 'Refresh voices'],
  primary_missing_title: [
    '사용하시는 언어의 음성이 아직 설치되지 않았습니다',
    'The voice for your language is not installed yet',
  ],
  primary_missing_body: [
    'OS 설정에서 {{language}} 음성을 설치하면 본문과 다른 글을 사용하시는 언어로 들을 수 있습니다.',
    'Install a {{language}} voice in your OS settings to hear passages and other texts in your language.',
  ],
  your_language: ['사용하는 언어 (먼저 설치)', 'Your language (install first)'],
  os_note: [
    'Halvenmoor 설치 파일에는 OS TTS 음성을 포함할 수 없습니다(Microsoft/Apple 라이선스). OS 설정에서 무료로 다운로드할 수 있습니다.',
    "Halvenmoor cannot include the operating system's TTS voices (Microsoft/Apple licenses). Download them free in your OS settings.",
  ],
  linux_title: ['Linux 및 기타 플랫폼', 'Linux and other platforms'],
  linux_body: [
    'Chrome과 Edge는 Web Speech API를 사용합니다. 시스템 음성 엔진과 브라우저 언어 팩을 설치한 뒤 음성을 새로고침하세요.',
    "Chrome and Edge use the Web Speech API. Install the system's speech engines and the browser's language packs, then refresh the voices.",
  ],
  linux_chrome: [
    'Chrome: 설정 → 접근성 → 텍스트 음성 변환, 또는 chrome://settings/languages',
    'Chrome: Settings → Accessibility → Text-to-speech, or chrome://settings/languages',
  ],
  linux_refresh: [
    '음성을 설치한 뒤 「음성 새로고침」을 몇 번 누르면 목록이 갱신됩니다.',
    'After installing voices, tap Refresh voices here a few times to update the list.',
  ],
  open_tts_settings: ['본문 TTS 설정 열기', 'Open passage TTS settings'],
  done: ['완료', 'Done'],
  windows_detected: [
    'Windows 표시 언어: {{language}} (자동 감지)',
    'Windows display language: {{language}} (auto-detected)',
  ],
  windows_install_hint: [
    'Windows가 이 언어로 설정되어 있습니다. 아래 버튼으로 {{language}} TTS 음성을 다운로드하세요.',
    'Windows is set to this language. Use the button below to download {{language}} TTS voices.',
  ],
  windows_install_cta: ['{{language}} 음성 다운로드', 'Download {{language}} voice'],
  windows_opening_settings: ['Windows 설정 여는 중…', 'Opening Windows settings…'],
  windows_voice_ready: ['{{language}} TTS 음성이 감지되었습니다.', '{{language}} TTS voice detected.'],
  windows_no_passage_lang: [
    'Windows 표시 언어가 한국어·영어·히브리어·그리스어가 아닙니다. 아래에서 읽으실 성경 언어의 음성을 설치해 주세요.',
    'Your Windows display language is not Korean, English, Hebrew, or Greek. Install the voice for the Bible language you read below.',
  ],
  mac_detected: ['macOS 표시 언어: {{language}} (감지됨)', 'macOS display language: {{language}} (detected)'],
  mac_install_hint: [
    'macOS가 이 언어로 설정되어 있습니다. 아래 버튼으로 {{language}} TTS 음성을 설치하세요(Spoken Content).',
    'macOS is set to this language. Use the button below to install {{language}} TTS voices (Spoken Content).',
  ],
  mac_install_cta: ['{{language}} 음성 설치 설정 열기', 'Open {{language}} voice install settings'],
  mac_opening_settings: ['macOS 설정 여는 중…', 'Opening macOS settings…'],
  mac_voice_ready: ['{{language}} TTS 음성이 감지되었습니다.', '{{language}} TTS voices detected.'],
  mac_no_passage_lang: [
    'macOS 표시 언어가 성경 낭독 언어와 다를 수 있습니다. 필요한 음성을 아래에서 설치해 주세요.',
    'Your macOS display language may differ from Bible narration languages. Install the voices you need below.',
  ],
} satisfies TextTree;
