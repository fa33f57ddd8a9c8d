import { BookOpen, MessageSquare, ScanText } from 'lucide-react';
import { useEffect, useState } from 'react';
import { bibleTexts, studyGuideTexts } from '../../i18n';
import { errorMessage, formatLocalizedDate, isModernUi, notify, useI18n, useTexts } from '../../platform';
import { Badge } from '../../platform/ui';
import type { ResearchRecord } from '../../storage';
import { listSavedStudies, readSavedStudy } from './savedStudies';

type Kind = 'study' | 'analyze' | 'chat';

const ICONS = { study: BookOpen, analyze: ScanText, chat: MessageSquare };
const KINDS: readonly Kind[] = ['study', 'analyze', 'chat'];

const kindOf = (type: string): Kind => (type === 'study' ? 'study' : type === 'bible_chat' ? 'chat' : 'analyze');

/** Tells where each kind of record opens. */
function HistoryKindsCard() {
  const { history: t } = useTexts(studyGuideTexts);
  return (
    <section className="hv-card">
      <h2>
        {t.kindsTitle} <Badge tone="info" text={t.kindsChip} />
      </h2>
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
    </section>
  );
}

function useSavedStudies(): readonly ResearchRecord[] | 'failed' | null {
  const [studies, setStudies] = useState<readonly ResearchRecord[] | 'failed' | null>(null);
  useEffect(() => {
    listSavedStudies().then(setStudies, (error) => {
      console.warn('[bible] the saved studies could not be read', error);
      setStudies('failed');
    });
  }, []);
  return studies;
}

/** The studies, analyses and chats that were saved, the newest first. */
export function StudyHistory({ onOpen }: { onOpen(record: ResearchRecord): void }) {
  const { history: t } = useTexts(studyGuideTexts);
  const { locale } = useI18n();
  const { history: classic } = useTexts(bibleTexts);
  const title = isModernUi() ? t.listTitle : classic.title;
  const studies = useSavedStudies();
  const open = async (id: string) => {
    try {
      onOpen(await readSavedStudy(id));
    } catch (error) {
      notify({ type: 'error', message: errorMessage(error) });
    }
  };
  return (
    <div className="hv-study-page kv-scroll">
      {isModernUi() && <HistoryKindsCard />}
      <section aria-label={title}>
        <h2>{title}</h2>
        {studies === 'failed' ? (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.failed}
          </p>
        ) : studies?.length === 0 ? (
          <p className="hv-muted">{t.empty}</p>
        ) : (
          <div className="hvi-list--lines">
            {studies?.map((record) => {
              const kind = kindOf(record.type);
              const Icon = ICONS[kind];
              return (
                <button key={record.id} type="button" className="hvi-row" onClick={() => open(record.id)}>
                  <Icon className="hvi-row__icon" size={18} aria-hidden />
                  <span className="hvi-row__text">
                    <span className="hvi-row__title">{record.query.trim() || t.unnamed}</span>
                    <span className="hvi-row__sub">
                      {t.kinds[kind]} · {formatLocalizedDate(record.updated_at, locale)}
                    </span>
                  </span>
                </button>
              );
            })}
          </div>
        )}
      </section>
    </div>
  );
}
