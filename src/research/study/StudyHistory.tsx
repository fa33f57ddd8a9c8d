import { BookOpen, MessageSquare, ScanText } from 'lucide-react';
import { bibleTexts, studyGuideTexts } from '../../i18n';
import { ResourceLibrary } from '../../library/ui';
import { isModernUi, useTexts } from '../../platform';
import { Badge, Fold } from '../../platform/ui';
import { type SavedStudy, STUDY_RECORD_TYPES } from './savedStudies';

type Kind = 'study' | 'analyze' | 'chat';

const ICONS = { study: BookOpen, analyze: ScanText, chat: MessageSquare };
const KINDS: readonly Kind[] = ['study', 'analyze', 'chat'];

/** Tells where each kind of record opens. */
function HistoryKindsCard() {
  const { history: t } = useTexts(studyGuideTexts);
  return (
    <Fold title={t.kindsTitle}>
      <Badge tone="info" text={t.kindsChip} />
      <ul>
        {KINDS.map((kind) => {
          const Icon = ICONS[kind];
          return (
            <li key={kind} className="hv-history__kind">
              <Icon size={16} aria-hidden />
              <span>
                <b>{t.kinds[kind]}</b> → {t.opens[kind]}
              </span>
            </li>
          );
        })}
      </ul>
    </Fold>
  );
}

/** The studies, analyses and chats that were saved. */
export default function StudyHistory({ onOpen }: { onOpen(record: SavedStudy): void }) {
  const { history: t } = useTexts(studyGuideTexts);
  const { history: classic } = useTexts(bibleTexts);
  return (
    <div className="hv-body hv-study-page kv-scroll">
      <ResourceLibrary
        compact
        filterTypes={STUDY_RECORD_TYPES}
        customTitle={isModernUi() ? t.listTitle : classic.title}
        onSelectRecord={(_, record) => onOpen(record)}
      />
      {isModernUi() && <HistoryKindsCard />}
    </div>
  );
}
