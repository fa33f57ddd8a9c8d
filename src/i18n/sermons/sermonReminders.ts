import { textTable } from '../textTable';

export const sermonReminderTexts = textTable({
  dueTitle: ['설교 일정 알림', 'Sermon reminder'],
  dueMessage: ['{title} {service} · {when}', '{title} {service} · {when}'],
  remainingIn: ['{n}분 남음', 'in {n} min'],
  open: ['설교 열기', 'Open sermon'],
  noTitle: ['제목 없음', 'Untitled'],
  serviceTypes: {
    sunday: ['주일예배', 'Sunday service'],
    wednesday: ['수요예배', 'Wednesday service'],
    dawn: ['새벽기도회', 'Dawn prayer'],
    friday: ['금요기도회', 'Friday prayer'],
    special: ['특별집회', 'Special service'],
    other: ['기타 예배', 'Other service'],
  },
});
