import { textTable } from '../textTable';

/** The list in which translations, commentaries, dictionaries and encyclopedias are ticked. */
export const resourceListTexts = textTable({
  selectAll: ['전체 선택', 'Select all'],
  clearAll: ['전체 해제', 'Clear all'],
  done: ['완료', 'Done'],
  tabs: ['역본 선택 방식', 'Translation selection mode'],
  compare: ['본문 비교', 'Compare passages'],
  sermon: ['설교 기본 성경', 'Sermon defaults'],
  translationsSelected: ['{count}개 역본 선택', '{count translation|translations} selected'],
  sermonLanguage: ['설교 언어', 'Sermon language'],
  sermonsIn: { ko: ['한국어 설교용', 'Korean sermons'], en: ['영어 설교용', 'English sermons'] },
  notSet: ['미지정', 'Not set'],
  noDefault: ['기본 역본 미지정', 'No default translation'],
  noDefaultHint: ['앱의 언어별 기본 설정을 사용합니다.', 'Use the app’s language default.'],
  origin: {
    bundled: ['앱 기본 제공', 'Included with app'],
    'user-module': ['이 기기에 등록됨', 'Registered on this device'],
  },
  noneForLanguage: ['이 언어로 사용할 수 있는 역본이 없습니다.', 'No translations are available for this language.'],
});
