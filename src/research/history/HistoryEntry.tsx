import { Pencil, RotateCcw, Search, Trash2 } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import type { CatalogKey } from '../../i18n/catalogs';
import { type CatalogTranslate, pickUiLanguageLabel, useCatalogTranslation } from '../../platform';
import { Button, IconButton } from '../../platform/ui';
import type { ResearchSearchHistoryEntry as Entry } from '../../storage';
import { RESEARCH_MODES } from '../researchModes';
import { effectiveTime } from './historyTables';

function researchHistorySourceLabel(
  { source, researchMode = '', refTab = '' }: Entry,
  t: CatalogTranslate,
  language: string,
): string {
  if (source === 'ref_library')
    return t('research.history_source_library', {
      // A tab of a later release has no text yet.
      tab: t(`reference_library.tabs.${refTab as 'bible'}`, { defaultValue: refTab }),
    });
  const mode = RESEARCH_MODES.find(({ id }) => id === researchMode);
  return t('research.history_source_hub', { mode: mode ? pickUiLanguageLabel(language, mode) : researchMode });
}

const TIME = { month: '2-digit', day: '2-digit', hour: '2-digit', minute: '2-digit' } as const;

interface HistoryEntryProps {
  entry: Entry;
  showsChannel: boolean;
  isBusy: boolean;
  /** Only while the user selects. */
  selection?: { isSelected: boolean; toggle(): void };
  onRerun(): void;
  /** False when the new text wasn't stored. */
  onRename(query: string): Promise<boolean>;
  onRestore(): void;
  onDelete(): void;
}

/** One search, as a row or as a card. */
export function HistoryEntry({ entry, showsChannel, isBusy, selection, ...on }: HistoryEntryProps) {
  const { t, language } = useCatalogTranslation();
  const [typed, setTyped] = useState<string | null>(null);

  if (typed !== null) {
    const save = async (event: FormEvent) => {
      event.preventDefault();
      if (typed.trim() && (await on.onRename(typed))) setTyped(null);
    };
    return (
      <li className="search-history__entry">
        <form className="hv-line flex-1" onSubmit={save}>
          <input
            // biome-ignore lint/a11y/noAutofocus: the user has just asked to edit it.
            autoFocus
            className="hvi-input"
            aria-label={t('research.history_edit')}
            value={typed}
            onChange={(event) => setTyped(event.target.value)}
          />
          <Button type="submit" size="sm" disabled={isBusy || !typed.trim()}>
            {t('research.history_save')}
          </Button>
          <Button variant="ghost" size="sm" disabled={isBusy} onClick={() => setTyped(null)}>
            {t('research.history_cancel')}
          </Button>
        </form>
      </li>
    );
  }

  const facts = [
    showsChannel && t(`research.history_channel_${entry.channel}`),
    researchHistorySourceLabel(entry, t, language),
    entry.resultCount !== undefined && t('research.history_result_count', { count: entry.resultCount }),
    // Marked off, or an Arabic line would turn its parts round.
    `\u2068${new Date(effectiveTime(entry)).toLocaleString(language === 'ko' ? 'ko-KR' : 'en-US', TIME)}\u2069`,
  ];
  const remove = (name: CatalogKey) => (
    <IconButton icon={Trash2} className="hv-risk" name={t(name)} disabled={isBusy} onClick={on.onDelete} />
  );
  return (
    <li className="search-history__entry">
      {selection && (
        <input
          type="checkbox"
          aria-label={entry.query}
          title={t('library.select_mode')}
          checked={selection.isSelected}
          onChange={selection.toggle}
        />
      )}
      <button
        type="button"
        className="hv-entry__open"
        title={t(selection ? 'library.select_mode' : 'research.history_rerun')}
        onClick={selection?.toggle ?? on.onRerun}
      >
        <span className="hvi-row__title">{entry.query}</span>
        <span className="hvi-row__sub">{facts.filter(Boolean).join(' · ')}</span>
      </button>
      {!selection && (
        <span className="hv-line">
          {entry.deletedAt ? (
            <>
              <IconButton
                icon={RotateCcw}
                name={t('research.history_restore')}
                disabled={isBusy}
                onClick={on.onRestore}
              />
              {remove('research.history_permanent_delete')}
            </>
          ) : (
            <>
              <IconButton icon={Pencil} name={t('research.history_edit')} onClick={() => setTyped(entry.query)} />
              <IconButton icon={Search} className="hv-wide" name={t('research.history_rerun')} onClick={on.onRerun} />
              {remove('research.history_delete_one')}
            </>
          )}
        </span>
      )}
    </li>
  );
}
