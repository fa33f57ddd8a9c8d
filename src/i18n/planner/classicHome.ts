import { textTable } from '../textTable';

export const classicHomeTexts = textTable({
  viewAll: ['전체 보기', 'View all'],
  hero: {
    title: ['말씀을 깊이 읽고 설교로 전합니다', 'Read deeply, preach clearly'],
    subtitle: ['본문 연구부터 원고와 일정까지 한곳에서 준비하세요.', 'Study, manuscript and schedule in one place.'],
    greeting: ['오늘도 말씀 안에서 평안하시길 바랍니다.', 'Peace to you in the Word today.'],
    verse: [
      '주의 말씀은 내 발에 등이요 내 길에 빛이니이다',
      'Thy word is a lamp unto my feet, and a light unto my path.',
    ],
    verseRef: ['시편 119:105', 'Psalm 119:105'],
    actions: {
      study: {
        title: ['본문 연구', 'Passage study'],
        hint: ['성경을 읽고 깊이 봅니다', 'Read and study the Bible'],
      },
      write: {
        title: ['새 설교 쓰기', 'Write a new sermon'],
        hint: ['본문을 정하고 시작합니다', 'Choose a passage and begin'],
      },
      schedule: {
        title: ['일정 보기', 'View schedule'],
        hint: ['다가오는 설교와 일정', 'Upcoming sermons and events'],
      },
    },
  },
  usage: {
    title: ['AI 사용량', 'AI usage'],
    subtitle: ['내 계정으로 쓴 양', 'What your account has used'],
  },
  schedule: {
    title: ['설교 일정', 'Sermon schedule'],
    viewDay: ['일정 보기', 'view schedule'],
    finalShort: ['원고 완료', 'Final'],
    empty: ['이 달에는 설교가 없습니다.', 'No sermons in this month.'],
  },
  upcoming: {
    title: ['다가오는 설교', 'Upcoming sermons'],
    empty: ['예정된 설교가 없습니다.', 'No upcoming sermons.'],
    emptyAction: ['일정 넣기', 'Add to schedule'],
    seriesBadge: ['시리즈 {n}편', 'Series part {n}'],
  },
  stats: {
    title: ['설교 통계', 'Sermon statistics'],
    details: ['자세히', 'Details'],
    year: ['{year}년', '{year}'],
    sermonCount: ['설교 수', 'Sermons'],
    viewCount: ['조회 수', 'Views'],
    tooltip: ['{label} · 설교 {sermons}편 · 조회 {views}회', '{label} · Sermons {sermons} · Views {views}'],
  },
  topics: {
    viewMore: ['더 보기', 'View more'],
    empty: ['예화를 찾으면 그 주제가 여기에 모입니다.', 'Topics you search illustrations for appear here.'],
    relatedCount: ['관련 자료 {count}개', '{count} related'],
  },
});
