import { BookOpen, CalendarDays, Library, PenLine, Play } from 'lucide-react';
import { useState } from 'react';
import { type BadgeTone, badgeToneLabel, pickLocaleText, resolveStepStates } from '../../src/platform';
import {
  Badge,
  Breadcrumbs,
  EmptyStateCard,
  HubMetricTile,
  HubNavTile,
  HubSectionTile,
  HubTileGroup,
  type ModeTab,
  NextStepLine,
  StepList,
  Tile,
  TileGrid,
  WorkspaceEmptyState,
  WorkspaceHero,
  WorkspaceModeTabs,
} from '../../src/platform/ui';
import { ScreenHead } from '../../src/shell/ui';
import { Row, Section } from './Section';

const TONES: BadgeTone[] = ['ok', 'warn', 'bad', 'info', 'idle', 'wait'];
const nothing = () => {};

export function ScreenPieces() {
  return (
    <>
      <Badges />
      <Tiles />
      <Tabs />
      <Steps />
      <Guides />
      <EmptyStates />
    </>
  );
}

function Badges() {
  return (
    <Section title={pickLocaleText('상태', 'Status')}>
      <Row>
        {TONES.map((tone) => (
          <Badge key={tone} tone={tone} text={badgeToneLabel(tone)} />
        ))}
        <Badge text={pickLocaleText('내장', 'Built in')} />
      </Row>
      <p className="hvi-note">
        {pickLocaleText('새 역본을 설치할 수 있습니다.', 'A new translation can be installed.')}
      </p>
      <p className="hvi-note hvi-note--warn">
        {pickLocaleText('백업한 지 두 주가 지났습니다.', 'The last backup is two weeks old.')}
      </p>
      <p className="hvi-note hvi-note--bad">
        {pickLocaleText(
          '백업하지 못했습니다. 자료는 이 기기에 그대로 있습니다.',
          'Could not back up. Your data is safe on this device.',
        )}
      </p>
    </Section>
  );
}

function Tiles() {
  const write = pickLocaleText('이어서 쓰기', 'Continue writing');
  const study = pickLocaleText('본문 연구', 'Study a passage');
  const studyHint = pickLocaleText('성경을 읽고 깊이 봅니다', 'Read the Bible in depth');
  return (
    <Section title={pickLocaleText('타일', 'Tiles')}>
      <TileGrid label={pickLocaleText('할 수 있는 일', 'What you can do')} kind="actions">
        <Tile
          icon={Play}
          size="sm"
          title={write}
          hint={pickLocaleText('원고 단계', 'Writing')}
          recommended
          onClick={nothing}
        />
        <Tile icon={BookOpen} size="sm" title={study} hint={studyHint} onClick={nothing} />
        <Tile icon={CalendarDays} size="sm" title={pickLocaleText('일정', 'Schedule')} disabled onClick={nothing} />
      </TileGrid>
      <TileGrid label={pickLocaleText('설교 작성 방식', 'Ways to write')}>
        <Tile
          icon={PenLine}
          size="lg"
          layout="stacked"
          title={pickLocaleText('직접 작성', 'Write it yourself')}
          hint={pickLocaleText('빈 원고에 처음부터 씁니다', 'Start with an empty page')}
          recommended
          onClick={nothing}
        />
        <Tile
          icon={BookOpen}
          layout="stacked"
          title={study}
          hint={studyHint}
          badge={{ text: pickLocaleText('진행 중', 'Working'), tone: 'wait' }}
          onClick={nothing}
        />
        <Tile icon={Library} title={pickLocaleText('자료', 'Library')} hint="132">
          <p className="hvi-hint">{pickLocaleText('지난달보다 12개 늘었습니다', '12 more than last month')}</p>
        </Tile>
      </TileGrid>
      <HubTileGroup label={pickLocaleText('설교 한눈에', 'Sermons at a glance')}>
        <HubMetricTile icon={PenLine} title={pickLocaleText('작성 중', 'In progress')} value="6" onClick={nothing} />
        <HubMetricTile
          title={pickLocaleText('시리즈', 'Series')}
          value="4"
          sub={pickLocaleText('계획 3', '3 planned')}
        />
        <HubNavTile
          icon={CalendarDays}
          span={6}
          title={pickLocaleText('이번 주 일정', 'This week')}
          description={pickLocaleText('설교 3편', '3 sermons')}
          chip={<Badge tone="warn" text={pickLocaleText('본문 정하기', 'Choose a passage')} />}
          onClick={nothing}
        />
        <HubSectionTile icon={Library} title={pickLocaleText('최근 설교', 'Recent sermons')}>
          <p className="hv-muted">{pickLocaleText('새벽에 부르신 이름', 'The name he called at dawn')}</p>
        </HubSectionTile>
      </HubTileGroup>
    </Section>
  );
}

function Tabs() {
  const [active, setActive] = useState('read');
  const tabs: ModeTab[] = [
    {
      id: 'read',
      label: pickLocaleText('성경 보기', 'Read'),
      icon: <BookOpen size={18} aria-hidden />,
      hint: pickLocaleText('역본을 나란히', 'Side by side'),
      tooltip: pickLocaleText('여러 역본을 나란히 읽습니다', 'Read several translations side by side'),
    },
    {
      id: 'deep',
      label: pickLocaleText('심층 분석', 'In depth'),
      icon: null,
      loading: true,
      hint: pickLocaleText('분석하고 있습니다', 'Working'),
    },
    {
      id: 'history',
      label: pickLocaleText('기록', 'History'),
      icon: <Library size={18} aria-hidden />,
      hint: pickLocaleText('지난 연구', 'Earlier studies'),
    },
  ];
  const bar = { tabs, activeId: active, onChange: setActive };
  return (
    <Section title={pickLocaleText('탭', 'Tabs')}>
      <WorkspaceModeTabs tiles {...bar} />
      <WorkspaceModeTabs tiles tileLayout="stacked" {...bar} />
      <WorkspaceModeTabs {...bar} />
      <WorkspaceModeTabs layout="grid" {...bar} />
      <WorkspaceModeTabs layout="bar" {...bar} />
    </Section>
  );
}

function Steps() {
  const titles = [
    pickLocaleText('본문', 'Passage'),
    pickLocaleText('연구', 'Study'),
    pickLocaleText('원고', 'Draft'),
    pickLocaleText('PPT', 'Slides'),
    pickLocaleText('검토', 'Review'),
  ];
  const states = resolveStepStates(['0', '1', '2', '3', '4'], ['0'], '2', ['1']);
  const steps = titles.map((title, index) => ({
    id: String(index),
    title,
    state: states[index] ?? 'todo',
    hint: index === 3 ? pickLocaleText('기록 없음', 'No record') : undefined,
  }));
  const action = { label: pickLocaleText('이어서 쓰기', 'Continue writing'), onClick: nothing };
  return (
    <Section title={pickLocaleText('단계와 위치', 'Steps and place')}>
      <Breadcrumbs
        items={[
          { label: pickLocaleText('홈', 'Home'), onClick: nothing },
          { label: pickLocaleText('설교', 'Sermons') },
          { label: pickLocaleText('말씀이 육신이 되어', 'The Word became flesh') },
        ]}
      />
      <StepList steps={steps} action={action} />
      <StepList steps={steps} title="" ariaLabel={pickLocaleText('설교 진행', 'Progress')} variant="boxes" />
      <StepList steps={steps.slice(0, 3)} layout="column" />
      <NextStepLine text={pickLocaleText('본문을 먼저 정하세요.', 'Choose a passage first.')} />
    </Section>
  );
}

function Guides() {
  return (
    <Section title={pickLocaleText('화면의 머리와 안내', 'Screen heads and guides')}>
      <ScreenHead title={pickLocaleText('시리즈', 'Series')} screenId="series" />
      <ScreenHead
        title={pickLocaleText('자료 가져오기', 'Import resources')}
        description={pickLocaleText('내 파일을 자료로 만듭니다', 'Turn your files into resources')}
        screenId="bible-import"
      />
    </Section>
  );
}

function EmptyStates() {
  const start = { label: pickLocaleText('자료 가져오기', 'Import resources'), onClick: nothing };
  const title = pickLocaleText('아직 등록한 자료가 없습니다', 'No resources yet');
  return (
    <Section title={pickLocaleText('화면의 틀과 빈 곳', 'Page frames and empty places')}>
      <WorkspaceHero>
        <p className="hv-kicker">{pickLocaleText('예화', 'Illustrations')}</p>
        <p className="hv-muted">{pickLocaleText('설교에 쓸 이야기를 찾습니다.', 'Find stories for your sermons.')}</p>
      </WorkspaceHero>
      <EmptyStateCard
        icon={Library}
        title={title}
        body={pickLocaleText(
          '성경과 주석, 사전이 여기에 모입니다.',
          'Bibles, commentaries and dictionaries gather here.',
        )}
        steps={[
          pickLocaleText('파일을 고르세요', 'Choose a file'),
          pickLocaleText('내용을 확인하세요', 'Check what it holds'),
        ]}
        action={start}
        secondary={{ label: pickLocaleText('도움말', 'Help'), onClick: nothing }}
      />
      <EmptyStateCard compact icon={Library} title={title} action={start} />
      <WorkspaceEmptyState>{title}</WorkspaceEmptyState>
    </Section>
  );
}
