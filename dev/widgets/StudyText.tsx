import { FormattedStudyBody } from '../../src/original/ui';
import { pickLocaleText } from '../../src/platform';
import { Section } from './Section';

const KOREAN =
  '**서론** 태초에 말씀이 계셨습니다 (요 1:1). **본문의 뜻** 헬라어로 말씀은 λόγος입니다. 1) 하나님과 함께 계신 분 2) 만물을 지으신 분 3) 육신이 되신 분';
const ENGLISH =
  '**Introduction** In the beginning was the Word (John 1:1). **Meaning** In Greek the Word is λόγος. 1) He was with God 2) He made all things 3) He became flesh';

export function StudyText() {
  return (
    <Section title={pickLocaleText('연구 글', 'Study text')}>
      <div style={{ maxInlineSize: '40rem' }}>
        <FormattedStudyBody text={pickLocaleText(KOREAN, ENGLISH)} fontSize={16} />
      </div>
    </Section>
  );
}
