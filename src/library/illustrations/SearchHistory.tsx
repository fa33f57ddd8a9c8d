import { History, Trash2 } from 'lucide-react';
import { useEffect } from 'react';
import { illustrationFinderTexts } from '../../i18n';
import { fillTextPlaceholders, formatDateTime, textOf, useI18n, useTexts } from '../../platform';
import { Button, EmptyStateCard, FailureNote, IconButton, SectionHead, Switch } from '../../platform/ui';
import {
  emptyIllustrationTrash,
  loadIllustrationHistory,
  openIllustrationRecord,
  trashIllustrationRecord,
  untrashIllustrationRecord,
  useIllustrationFinder,
} from './illustrationSearch';

/** The earlier searches, and their trash. */
export function SearchHistory() {
  const t = useTexts(illustrationFinderTexts).history;
  const { locale } = useI18n();
  const { history, historyScope, historyError } = useIllustrationFinder();
  useEffect(() => void loadIllustrationHistory(), []);
  const isTrash = historyScope === 'trash';
  return (
    <section className="hv-card illustration-history" aria-label={t.title}>
      <SectionHead
        title={t.title}
        guide={t.subtitle}
        actions={
          <Switch
            label={t.title}
            value={historyScope}
            options={(['active', 'trash'] as const).map((value) => ({ value, label: t[value] }))}
            onChange={loadIllustrationHistory}
          />
        }
      />
      {isTrash && Boolean(history?.length) && (
        <Button variant="ghost" size="sm" className="hv-risk self-end" onClick={emptyIllustrationTrash}>
          {t.emptyTrash}
        </Button>
      )}
      {historyError && <FailureNote message={historyError} onRetry={loadIllustrationHistory} />}
      {history?.length === 0 && (
        <EmptyStateCard
          compact
          icon={History}
          title={isTrash ? t.trashIsEmpty : t.empty}
          body={isTrash ? undefined : t.emptyHint}
        />
      )}
      <ul className="hvi-list--lines">
        {history?.map(({ id, topic, keywords, intent_summary, item_count, created_at }) => (
          <li key={id} className="hvi-row">
            <div className="hvi-row__text">
              <span className="hvi-row__title">{textOf(topic)}</span>
              <span className="hvi-row__sub">{[keywords, intent_summary].map(textOf).filter(Boolean).join(' · ')}</span>
              <span className="hvi-row__sub">
                {fillTextPlaceholders(t.items, { count: item_count })} · {formatDateTime(created_at, locale)}
              </span>
            </div>
            {isTrash ? (
              <Button variant="secondary" size="sm" onClick={() => untrashIllustrationRecord(id)}>
                {t.restore}
              </Button>
            ) : (
              <>
                <Button
                  variant="secondary"
                  size="sm"
                  title={t.tooltips.load}
                  onClick={() => openIllustrationRecord(id)}
                >
                  {t.load}
                </Button>
                <IconButton
                  icon={Trash2}
                  name={t.tooltips.delete}
                  className="hv-risk"
                  onClick={() => trashIllustrationRecord(id)}
                />
              </>
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}
