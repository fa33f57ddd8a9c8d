import { dashboardTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const dashboard: MenuManual = {
  title: SCREENS.home,
  intro: both('오늘 할 일에서 바로 시작하는 화면입니다.', 'Start from what is due today.'),
  groups: [
    {
      group: both('이어서 하기', 'Go on'),
      items: [
        {
          name: named(dashboardTexts, (t) => t.continueWriting),
          where: WHERE.head,
          desc: both('마지막에 쓰던 설교를 엽니다.', 'Opens the sermon that you wrote last.'),
        },
        {
          name: named(dashboardTexts, (t) => t.writeSermonAction),
          where: WHERE.head,
          desc: both('본문을 정하고 새로 시작합니다.', 'Begins a new one with a passage.'),
        },
        {
          name: named(dashboardTexts, (t) => t.week),
          where: WHERE.middle,
          desc: both(
            '이번 주에 설교할 것과 남은 단계를 보여 줍니다.',
            'What you preach this week, and how far each sermon is.',
          ),
        },
        {
          name: named(dashboardTexts, (t) => t.recentTitle),
          where: WHERE.middle,
          desc: both('최근에 쓴 설교를 누르면 열립니다.', 'Press a recent sermon to open it.'),
        },
      ],
    },
    {
      group: both('그 밖에', 'More'),
      items: [
        {
          name: named(dashboardTexts, (t) => t.fold),
          where: WHERE.foot,
          desc: both(
            '할 일을 적고, 자주 다룬 주제와 설교 통계를 봅니다.',
            'Write to-dos, and see frequent topics and statistics.',
          ),
        },
        {
          name: named(dashboardTexts, (t) => t.featureMap.title),
          where: WHERE.foot,
          desc: both('모든 화면을 묶음별로 모았습니다.', 'Every screen, in groups.'),
        },
      ],
    },
  ],
};
