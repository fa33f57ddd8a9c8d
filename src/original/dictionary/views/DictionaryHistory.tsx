import { BookOpen, ChevronLeft, ChevronRight, MessageSquare } from 'lucide-react';
import { useEffect, useState } from 'react';
import { dictionaryEntryTexts, dictionaryTexts } from '../../../i18n';
import { errorMessage, formatLocalizedDate, onAppEvent, useI18n, useTexts } from '../../../platform';
import { useLookup } from '../../useLookup';
import { openDictionaryRecord } from '../dictionarySearch';
import { listSavedRecords, savedAt } from '../savedStudies';
import { firstText } from '../studyResult';
import { Tool } from './EntryHead';

const PAGE = 12;

/** The saved entries and conversations, the newest first. */
export function DictionaryHistory() {
  const texts = useTexts(dictionaryEntryTexts).history;
  const { history, tabs } = useTexts(dictionaryTexts);
  const {
    value: records,
    error,
    retry,
  } = useLookup('history', () => listSavedRecords('dictionary', 'dictionary_chat'));
  useEffect(() => onAppEvent('halvenmoor-research-records-changed', retry));
  const { locale } = useI18n();
  const [page, setPage] = useState(0);
  const pages = Math.ceil((records?.length ?? 0) / PAGE);
  return (
    <section className="hv-card" aria-label={history.title}>
      {error !== undefined && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {errorMessage(error)}
        </p>
      )}
      {records?.length === 0 && <p className="hv-cap">{texts.empty}</p>}
      <div className="hvi-list hvi-list--lines">
        {records?.slice(page * PAGE, (page + 1) * PAGE).map((record) => (
          <button
            key={String(record.id)}
            type="button"
            className="hvi-row"
            onClick={() => openDictionaryRecord(record)}
          >
            {record.type === 'dictionary' ? (
              <BookOpen size={16} aria-hidden />
            ) : (
              <MessageSquare size={16} aria-label={tabs.chat} />
            )}
            <span className="hvi-row__title">{firstText(record.query, tabs.chat)}</span>
            <time className="hv-cap hv-end">{formatLocalizedDate(savedAt(record), locale)}</time>
          </button>
        ))}
      </div>
      {pages > 1 && (
        <nav className="hv-line justify-center" aria-label={history.title}>
          <Tool name={texts.previous} disabled={page === 0} onClick={() => setPage(page - 1)}>
            <ChevronLeft size={16} className="hvi-flip" aria-hidden />
          </Tool>
          {page + 1} / {pages}
          <Tool name={texts.next} disabled={page + 1 >= pages} onClick={() => setPage(page + 1)}>
            <ChevronRight size={16} className="hvi-flip" aria-hidden />
          </Tool>
        </nav>
      )}
    </section>
  );
}
