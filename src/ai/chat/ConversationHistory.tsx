import { ChevronLeft, ChevronRight, LayoutGrid, List } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { api } from '../../api';
import { aiChatTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, showConfirmDialog, storedValue, useTexts } from '../../platform';
import { Button, Switch } from '../../platform/ui';
import { conversationTitle, SavedConversationItem, TrashedConversationItem } from './ConversationItems';
import { type ConversationLists, listConversations } from './savedConversations';

const HISTORY_PAGE_SIZE = 8;

type View = 'card' | 'list';
const storedView = storedValue<View>({
  key: 'halvenmoor.sermonAiChat.historyView',
  read: (text) => (text === 'card' ? text : undefined),
  fallback: 'list',
});

function Pages({ page, pages, onChange }: { page: number; pages: number; onChange(page: number): void }) {
  const t = useTexts(aiChatTexts).history;
  return (
    <nav className="hv-line hv-chat__pages" aria-label={t.pages}>
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.previous}
        disabled={page === 1}
        onClick={() => onChange(page - 1)}
      >
        <ChevronLeft size={16} aria-hidden />
      </Button>
      {page} / {pages}
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.next}
        disabled={page === pages}
        onClick={() => onChange(page + 1)}
      >
        <ChevronRight size={16} aria-hidden />
      </Button>
    </nav>
  );
}

const Action = (props: { risky?: boolean; onClick(): void; children: ReactNode }) => (
  <Button variant="ghost" size="sm" className={props.risky ? 'hv-risk' : undefined} onClick={props.onClick}>
    {props.children}
  </Button>
);

interface HistoryProps {
  /** The kind of record that is listed. */
  type: string;
  openId: string | undefined;
  onOpen(id: string): void;
  onTrashed(id: string): void;
  onError(message: string): void;
  onClose(): void;
}

/** The saved conversations of one kind, and those in the trash. */
export function ConversationHistory({ type, openId, onOpen, onTrashed, onError, onClose }: HistoryProps) {
  const { history: t, openFailed } = useTexts(aiChatTexts);
  const [lists, setLists] = useState<ConversationLists | null>(null);
  const [loading, setLoading] = useState(true);
  const [tab, setTab] = useState<keyof ConversationLists>('saved');
  const [wantedPage, setPage] = useState(1);
  const [selection, setSelection] = useState<readonly string[]>([]);
  const [view, setView] = useState(storedView.get);

  async function refresh() {
    setSelection([]);
    setLoading(true);
    await listConversations(type).then(setLists, () => onError(openFailed));
    setLoading(false);
  }
  const load = useEffectEvent(refresh);
  useEffect(() => void load(), []);

  async function change(what: string, action: () => Promise<unknown>) {
    await action().catch((error) => {
      console.error(`${what} failed:`, error);
      onError(errorMessage(error));
    });
    await refresh();
  }
  const moveToTrash = (ids: readonly string[]) =>
    change('Delete record', async () => {
      for (const id of ids) {
        await api.deleteRecord(id);
        onTrashed(id);
      }
    });
  const restore = (ids: readonly string[]) => change('Restore record', () => api.restoreLibraryRecords(ids));
  async function erase(ids: readonly string[]) {
    const message = ids.length === 1 ? t.eraseOne : fillTextPlaceholders(t.eraseMany, { count: ids.length });
    const only = ids.length === 1 && records.find(({ id }) => String(id) === ids[0]);
    const title = only ? conversationTitle(only) : undefined;
    // To the store no ids mean all of them.
    if (ids.length && (await showConfirmDialog({ title, message, tone: 'danger', confirmLabel: t.erase })))
      await change('Permanent delete', () => api.permanentlyDeleteLibraryRecords(ids));
  }

  const records = lists?.[tab] ?? [];
  const allIds = records.map(({ id }) => String(id));
  const isAllSelected = selection.length === allIds.length;
  const pages = Math.max(1, Math.ceil(records.length / HISTORY_PAGE_SIZE));
  const page = Math.min(wantedPage, pages);
  const isSaved = tab === 'saved';
  return (
    <section className="hv-chat__history" aria-label={t.title}>
      <div className="hv-line">
        <Switch
          label={t.title}
          value={tab}
          options={(['saved', 'trash'] as const).map((value) => ({
            value,
            label: `${t[value]} ${lists?.[value].length ?? ''}`,
          }))}
          onChange={(chosen) => {
            setTab(chosen);
            setPage(1);
            setSelection([]);
          }}
        />
        <span className="hv-end" />
        {isSaved && (
          <Switch<View>
            iconsOnly
            label={t.view}
            value={view}
            options={[
              { value: 'card', label: t.cards, icon: <LayoutGrid size={16} aria-hidden /> },
              { value: 'list', label: t.list, icon: <List size={16} aria-hidden /> },
            ]}
            onChange={(chosen) => {
              storedView.set(chosen);
              setView(chosen);
            }}
          />
        )}
        {!isSaved && records.length > 0 && (
          <Action risky onClick={() => erase(allIds)}>
            {t.emptyTrash}
          </Action>
        )}
        <Action onClick={onClose}>{t.close}</Action>
      </div>
      {loading || !records.length ? (
        <p className="hv-muted hv-chat__nothing">{loading ? t.loading : lists && t.none[tab]}</p>
      ) : (
        <>
          <div className="hv-line">
            <Action onClick={() => setSelection(isAllSelected ? [] : allIds)}>
              {isAllSelected ? t.selectNone : t.selectAll}
            </Action>
            <span className="hv-cap">{fillTextPlaceholders(t.selected, { count: selection.length })}</span>
            {selection.length > 0 && !isSaved && (
              <Action onClick={() => restore(selection)}>{t.restoreSelected}</Action>
            )}
            {selection.length > 0 && (
              <Action risky onClick={() => (isSaved ? moveToTrash : erase)(selection)}>
                {isSaved ? t.deleteSelected : t.eraseSelected}
              </Action>
            )}
          </div>
          <ul className={isSaved && view === 'card' ? 'hv-chat__cards' : 'hvi-list--lines'}>
            {records.slice((page - 1) * HISTORY_PAGE_SIZE, page * HISTORY_PAGE_SIZE).map((record) => {
              const id = String(record.id);
              const selected = selection.includes(id);
              const onSelect = () =>
                setSelection(selected ? selection.filter((each) => each !== id) : [...selection, id]);
              const item = { record, selected, onSelect };
              return isSaved ? (
                <SavedConversationItem
                  key={id}
                  {...item}
                  isOpen={id === openId}
                  withPreview={view === 'card'}
                  onOpen={() => onOpen(id)}
                  onDelete={() => moveToTrash([id])}
                />
              ) : (
                <TrashedConversationItem
                  key={id}
                  {...item}
                  onRestore={() => restore([id])}
                  onErase={() => erase([id])}
                />
              );
            })}
          </ul>
          {pages > 1 && <Pages page={page} pages={pages} onChange={setPage} />}
        </>
      )}
    </section>
  );
}
