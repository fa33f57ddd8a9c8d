/*
 * Adds Korean and English dictionary-panel wording to an existing set, each new entry being a pair
 * with Korean first and English second.
 */
import type { TextTree } from '../../textTable';
import { onScreen } from '../onScreen';

/**
 * The spread comes first, so a key repeated below replaces the inherited pair; moving it to the
 * end would reverse that.
 */
export const strongs_ui = {
  ...onScreen.strongs_ui,
  view_strongs: ["Strong's 사전 보기", "Open Strong's dictionary"],
  theology_builtin: ['신학 번역 (내장)', 'Theological translation (built-in)'],
  gloss_source: ['번역 gloss', 'Translation gloss'],
  loading_meaning: ['뜻 번역 불러오는 중…', 'Loading meaning translation…'],
  loading_definition: ['정의 번역 중…', 'Translating definition…'],
  pin_locked_hint: [
    '고정됨 — 위치가 잠겨 있습니다. 옮기려면 고정을 해제하세요.',
    'Pinned — position is locked. Unpin to move again.',
  ],
} satisfies TextTree;
