import { pickLocaleText } from '../../../platform';

/** NOT_AVAILABLE_YET: the conversation about an entry. */
export default function DictionaryChat() {
  return (
    <p className="hv-cap">{pickLocaleText('AI 대화방은 아직 준비 중입니다.', 'AI Dialogue is still being built.')}</p>
  );
}
