import { textTable } from '../textTable';

/** The calendar among the views of the saved sermons. */
export const sermonCalendarTexts = textTable({
  previous: {
    month: ['이전 달', 'Previous month'],
    year: ['이전 해', 'Previous year'],
    week: ['이전 주', 'Previous week'],
    day: ['이전 날', 'Previous day'],
  },
  next: {
    month: ['다음 달', 'Next month'],
    year: ['다음 해', 'Next year'],
    week: ['다음 주', 'Next week'],
    day: ['다음 날', 'Next day'],
  },
  summary: {
    title: ['{month} 설교', 'Sermons in {month}'],
    total: ['{count}편', '{count} in all'],
    preparing: ['준비 중 {count}', 'Preparing {count}'],
    ready: ['준비 완료 {count}', 'Ready {count}'],
    preached: ['설교 완료 {count}', 'Preached {count}'],
    missingDate: ['날짜 없는 설교 {count}', 'Without a date {count}'],
  },
  search: ['일정 제목 검색', 'Search schedule titles'],
  viewName: ['달력 보기', 'Calendar view'],
  noTime: ['시간 미지정', 'Time not set'],
  hours: ['24시간 일정표', '24-hour schedule'],
  overlaps: ['시간 겹침', 'Overlaps'],
  noMatch: ['검색 결과가 없습니다.', 'No matching events.'],
  emptyMonth: ['이 달에는 설교가 없습니다.', 'No sermons in this month.'],
  events: ['일정 {count}개', '{count event|events}'],
  moreCount: ['외 {count}편', '+{count} more'],
  createOccurrence: ['이날 설교 쓰기', 'Write for this day'],
  openSermon: ['설교 열기', 'Open sermon'],
  emptyDay: ['이날은 설교가 없습니다.', 'No sermon on this day.'],
  createOnDate: ['이날 새 설교', 'New sermon on this day'],
});
