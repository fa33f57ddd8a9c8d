import { sermonSeriesTexts, sermonTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const series: MenuManual = {
  title: SCREENS.series,
  intro: both(
    '여러 주에 걸친 설교를 묶고 어디까지 왔는지 봅니다.',
    'Group the sermons of several weeks and see how far you have come.',
  ),
  groups: [
    {
      group: both('시리즈 만들기', 'Making a series'),
      items: [
        {
          name: named(sermonSeriesTexts, (t) => t.add),
          where: WHERE.head,
          desc: both('제목, 기간, 계획 편수를 적어 만듭니다.', 'Make one with a title, dates and a planned count.'),
        },
        {
          name: named(sermonTexts, (t) => t.meta.series),
          where: both(`${SCREENS.sermon.ko}의 설교 정보`, `Sermon details in ${SCREENS.sermon.en}`),
          desc: both('설교를 시리즈에 넣고 몇 번째인지 정합니다.', 'Puts a sermon into a series, at its place.'),
        },
        {
          name: named(sermonSeriesTexts, (t) => t.edit),
          where: both('시리즈 카드', 'Card of the series'),
          desc: both('제목과 계획을 고칩니다.', 'Changes title and plan.'),
        },
        {
          name: named(sermonSeriesTexts, (t) => t.delete),
          where: both('시리즈 카드', 'Card of the series'),
          desc: both('시리즈만 지웁니다. 설교는 남습니다.', 'Deletes the series alone. Its sermons stay.'),
        },
      ],
    },
  ],
};
