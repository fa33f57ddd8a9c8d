import { textTable } from '../textTable';

/** The controls of reading aloud; also in the catalogs, for screens that look them up by path. */
export const readAloudTree = {
  play: ['음성 읽기', 'Read aloud'],
  play_selection: ['선택한 부분 읽기', 'Read selection'],
  pause: ['일시정지', 'Pause'],
  resume: ['이어서 읽기', 'Resume reading'],
  stop: ['읽기 정지', 'Stop reading'],
  engine_group: ['낭독 엔진', 'Narration engine'],
  tts_hint: ['본문 낭독과 동일한 TTS 엔진', 'Same TTS engine as passage reading'],
} as const;

export const readAloudTexts = textTable({
  ...readAloudTree,
  playTranslation: ['{version} 음성 읽기', 'Read {version} aloud'],
  playInTurn: ['차례로 듣기', 'Hear in turn'],
  playInTurnHint: [
    '보이는 역본을 장마다 차례로 읽습니다.',
    'Reads each chapter in all the translations shown, one after the other.',
  ],
  reading: ['읽어 주는 중', 'Reading aloud'],
  preparing: ['음성을 준비하는 중…', 'Getting the voice ready…'],
  options: ['속도와 범위', 'Speed and range'],
});
