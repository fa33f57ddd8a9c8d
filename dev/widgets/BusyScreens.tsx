import { CircleCheck, Download, LayoutGrid, List, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { pickLocaleText as say } from '../../src/platform';
import {
  Button,
  ChoiceSelect,
  InfoButton,
  ListRow,
  MenuButton,
  MenuItem,
  OptionFold,
  OptionRow,
  StatusRow,
  Switch,
  Toggle,
} from '../../src/platform/ui';
import { ScreenHead, SermonDbTopToggle } from '../../src/shell/ui';
import { Section } from './Section';

const nothing = () => {};

function ListScreen() {
  const [view, setView] = useState('list');
  const [year, setYear] = useState('');
  const [selected, setSelected] = useState<string | null>(null);
  const sermons = [
    {
      day: '27',
      title: say('돌아서는 길에 오신 주님', 'On the road back'),
      passage: say('누가복음 24:13-35', 'Luke 24:13-35'),
    },
    { day: '20', title: say('빈방이 없던 밤에', 'No room that night'), passage: say('누가복음 2:1-7', 'Luke 2:1-7') },
  ];
  return (
    <Section title={say('목록 화면', 'A list screen')}>
      <ScreenHead
        screenId="sermon-db"
        figures={[
          { label: say('전체 설교', 'All sermons'), value: 214 },
          { label: say('이번 달', 'This month'), value: 9 },
        ]}
        actions={
          <>
            <InfoButton name={say('쓰는 방법', 'How it works')}>
              {say('긴 도움말은 여기에 둡니다.', 'Longer help goes here.')}
            </InfoButton>
            <SermonDbTopToggle />
          </>
        }
      />
      <div className="hv-shelf">
        <div className="hv-shelf__main">
          <header className="hv-line hv-shelf__bar">
            <Switch
              className="hv-end"
              label={say('보기', 'View')}
              iconsOnly
              value={view}
              onChange={setView}
              options={[
                { value: 'cards', label: say('카드', 'Cards'), icon: <LayoutGrid size={16} aria-hidden /> },
                { value: 'list', label: say('목록', 'List'), icon: <List size={16} aria-hidden /> },
              ]}
            />
            <MenuButton name={say('더보기', 'More')}>
              <MenuItem icon={<Download size={16} aria-hidden />} onSelect={nothing}>
                {say('내보내기', 'Export')}
              </MenuItem>
              <hr />
              <MenuItem risk icon={<Trash2 size={16} aria-hidden />} onSelect={nothing}>
                {say('휴지통 비우기', 'Empty the trash')}
              </MenuItem>
            </MenuButton>
          </header>
          <h3 className="hv-month">
            <b>{say('2026년 12월', 'December 2026')}</b>
          </h3>
          <ol>
            {sermons.map(({ day, title, passage }) => (
              <ListRow
                key={day}
                title={title}
                sub={<cite>{passage}</cite>}
                lead={
                  <time>
                    <b>{day}</b>
                    {say('일', 'Sun')}
                  </time>
                }
                details={[say('강해설교', 'Expository')]}
                state={say('완료', 'Done')}
                selection={{ label: title, selected: selected === day, onChange: (on) => setSelected(on ? day : null) }}
                actions={
                  <Button variant="ghost" size="sm" icon aria-label={say('설교 삭제', 'Delete sermon')}>
                    <Trash2 size={16} aria-hidden />
                  </Button>
                }
                onOpen={nothing}
              />
            ))}
          </ol>
        </div>
        <details className="hv-filters" open>
          <summary className="hv-line">
            <b>{say('상세 검색', 'Filters')}</b>
          </summary>
          <div className="hv-filter">
            {say('년도', 'Year')}
            <ChoiceSelect
              unboxed
              className={year && 'is-set'}
              label={say('년도', 'Year')}
              value={year}
              onChange={setYear}
              options={[
                { value: '', label: say('전체', 'All') },
                { value: '2026', label: '2026' },
              ]}
            />
          </div>
        </details>
      </div>
    </Section>
  );
}

function LongForm() {
  const [size, setSize] = useState(1);
  const [greets, setGreets] = useState(true);
  const sizes = [say('작게', 'Small'), say('보통', 'Normal'), say('크게', 'Large')];
  const names = { size: say('글자 크기', 'Text size'), greeting: say('홈 인사말', 'Greeting on Home') };
  return (
    <Section title={say('긴 양식', 'A long form')}>
      <div>
        <StatusRow
          icon={<CircleCheck aria-hidden />}
          name={say('자료를 백업하고 있습니다', 'Your data is backed up')}
          hint="14:20"
        >
          <Button variant="secondary">{say('지금 백업', 'Back up now')}</Button>
        </StatusRow>
        <OptionRow name={names.size} hint={say('바로 적용됩니다.', 'Applies at once.')}>
          <Switch
            label={names.size}
            value={size}
            onChange={setSize}
            options={sizes.map((label, value) => ({ value, label }))}
          />
        </OptionRow>
        <OptionFold
          name={say('고급 설정', 'Advanced')}
          state={greets ? say('인사말 켜짐', 'Greeting on') : say('인사말 꺼짐', 'Greeting off')}
        >
          <OptionRow name={names.greeting}>
            <Toggle label={names.greeting} on={greets} onChange={setGreets} />
          </OptionRow>
        </OptionFold>
      </div>
    </Section>
  );
}

export const BusyScreens = () => (
  <>
    <ListScreen />
    <LongForm />
  </>
);
