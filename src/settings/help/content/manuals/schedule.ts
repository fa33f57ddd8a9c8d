import { calendarTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const schedule: MenuManual = {
  title: SCREENS.schedule,
  intro: both(
    '설교, 교회 일정, 내 일정을 한 달력에서 봅니다. 일정은 이 기기에만 저장되며 백업에 들어갑니다.',
    'Sermons, church events and your own plans in one calendar. Events lie on this device only, and are backed up.',
  ),
  groups: [
    {
      group: both('달력', 'Calendar'),
      items: [
        {
          name: named(calendarTexts, (t) => t.view),
          where: WHERE.head,
          desc: both('월간, 주간, 일간, 목록, 연간으로 바꿉니다.', 'By month, week, day, list or year.'),
        },
        {
          name: named(calendarTexts, (t) => t.show),
          where: WHERE.head,
          desc: both(
            '설교, 교회, 일반 일정 가운데 볼 것을 고릅니다.',
            'Shows sermons, church events, your own, or all.',
          ),
        },
        {
          name: both('날짜', 'A day'),
          where: WHERE.middle,
          desc: both(
            '누르면 그날의 설교와 일정이 나옵니다. 두 번 누르면 일정을 더합니다.',
            'Press it to see what is on. Double-click it to add something.',
          ),
        },
        {
          name: named(calendarTexts, (t) => t.createOnDate),
          where: both('고른 날짜', 'The chosen day'),
          desc: both('그 날짜의 설교를 새로 씁니다.', 'Starts a sermon for that day.'),
        },
        {
          name: named(calendarTexts, (t) => t.addChurch),
          where: both('고른 날짜', 'The chosen day'),
          desc: both('행사, 회의, 심방, 교육을 적습니다.', 'Events, meetings, visits and classes.'),
        },
      ],
    },
  ],
};
