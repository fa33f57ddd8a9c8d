import { useState } from 'react';
import { pickLocaleText } from '../../src/platform';
import { Button, ProcessingProgress, ProgressBar } from '../../src/platform/ui';
import { Row, Section } from './Section';

export function Progress() {
  const [active, setActive] = useState(false);
  const stop = () => setActive(false);
  const steps = [
    {
      threshold: 20,
      label: pickLocaleText('본문 읽기', 'Reading'),
      detail: pickLocaleText('본문을 읽고 있습니다', 'Reading the passage'),
    },
    {
      threshold: 60,
      label: pickLocaleText('배경 연구', 'Background'),
      detail: pickLocaleText('배경을 찾고 있습니다', 'Looking up the background'),
    },
    {
      threshold: 100,
      label: pickLocaleText('정리', 'Summary'),
      detail: pickLocaleText('결과를 정리하고 있습니다', 'Writing the summary'),
    },
  ];
  return (
    <Section title={pickLocaleText('기다림', 'Waiting')}>
      <ProgressBar progress={42} message={pickLocaleText('자료를 가져오는 중', 'Importing')} onCancel={stop} />
      <ProgressBar progress={100} active={false} message={pickLocaleText('가져왔습니다', 'Imported')} />
      <Row>
        <Button variant="secondary" aria-pressed={active} onClick={() => setActive(!active)}>
          {pickLocaleText('분석 시작', 'Start an analysis')}
        </Button>
        <span className="hvi-spinner" />
      </Row>
      <ProcessingProgress
        active={active}
        title={pickLocaleText('요한복음 1:1-14 심층 분석', 'John 1:1-14 in depth')}
        badge="AI"
        steps={steps}
        onCancel={stop}
      />
      <div aria-hidden>
        <span className="hvi-bone" style={{ inlineSize: '60%' }} />
      </div>
    </Section>
  );
}
