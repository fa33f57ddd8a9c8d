import { LayoutGrid, Lightbulb, List, Search } from 'lucide-react';
import { useEffect, useState } from 'react';
import { ideaBankTexts } from '../../i18n';
import { fillTextPlaceholders as fill, textChoices, useI18n, useTexts } from '../../platform';
import { formatShortDay, isoDay } from '../../platform/days';
import {
  Button,
  type ButtonProps,
  ChoiceSelect,
  EmptyStateCard,
  MenuButton,
  MenuItem,
  Switch,
} from '../../platform/ui';
import { exportBank, importBank } from './deviceFiles';
import { askAbout, changeNotes, ideaDisplayName, tell, useOpenNote } from './openNote';
import type { IdeaItem } from './store/ideaItem';
import { SEARCH_PAUSE_MS } from './store/ideaQueries';
import {
  deleteIdeaItems,
  emptyIdeaTrash,
  ideaBankStats,
  listIdeaItems,
  onIdeaBankChanged,
  restoreIdeaItems,
  trashIdeaItems,
} from './store/sermonIdeaBankService';

const IDEA_PAGE_SIZE = 24;

function useIdeaList(typed: string) {
  const [query, setQuery] = useState({ section: 'all', sort: 'newest', search: '', pageSize: IDEA_PAGE_SIZE });
  const [list, setList] = useState<{
    items: IdeaItem[];
    total: number;
    stats: { total: number; last30Days: number };
  }>();
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    const timer = setTimeout(
      () => setQuery((old) => (old.search === typed ? old : { ...old, search: typed, pageSize: IDEA_PAGE_SIZE })),
      SEARCH_PAUSE_MS,
    );
    return () => clearTimeout(timer);
  }, [typed]);
  useEffect(() => {
    let newest = 0;
    async function load() {
      const run = ++newest;
      const answer = await Promise.all([listIdeaItems(query), ideaBankStats()]).catch(() => null);
      if (run !== newest) return;
      setFailed(!answer);
      if (answer) setList({ ...answer[0], stats: answer[1] });
    }
    void load();
    const stop = onIdeaBankChanged(load);
    return () => {
      newest++;
      stop();
    };
  }, [query]);
  return {
    query,
    list,
    hasFailed,
    ask: (change: Partial<typeof query>) => setQuery({ ...query, pageSize: IDEA_PAGE_SIZE, ...change }),
  };
}

const Tool = (props: ButtonProps) => <Button variant="ghost" size="sm" {...props} />;

/** `onOpen` without an id asks for a new note. */
export function IdeaLibrary({ onOpen, onSavedFolder }: { onOpen(id?: string): void; onSavedFolder(): void }) {
  const t = useTexts(ideaBankTexts);
  const [typed, setTyped] = useState('');
  const [layout, setLayout] = useState('list');
  // Null outside the selection mode.
  const [picked, setPicked] = useState<readonly string[] | null>(null);
  const { query, list, hasFailed, ask } = useIdeaList(typed);
  const ids = list?.items.map(({ id }) => id) ?? [];
  const selectedItems = list?.items.filter(({ id }) => picked?.includes(id)) ?? [];
  const selected = selectedItems.map(({ id }) => id);
  const isTrash = query.section === 'trash';

  async function apply(change: () => Promise<void>) {
    tell('');
    if (await changeNotes(change)) setPicked(null);
  }
  const deleteSelected = async () =>
    (await askAbout(isTrash ? 'askDelete' : 'askTrash', selectedItems)) &&
    apply(() => (isTrash ? deleteIdeaItems : trashIdeaItems)(selected));

  return (
    <section className="hv-card hv-idea-library" aria-label={t.library}>
      <div className="hv-line">
        <h2 className="hv-head__title">{t.library}</h2>
        <small className="hv-cap flex-1 ps-1">{list && fill(t.stats, list.stats)}</small>
        <MenuButton name={`${t.library} ${t.more}`}>
          <MenuItem onSelect={() => setPicked(picked ? null : [])}>{t.selectItems}</MenuItem>
          <MenuItem onSelect={onSavedFolder}>{t.savedFolder}</MenuItem>
          <hr />
          <MenuItem onSelect={() => exportBank(false)}>{t.exchange.exportDb}</MenuItem>
          <MenuItem onSelect={() => importBank(false)}>{t.exchange.importDb}</MenuItem>
          <MenuItem onSelect={() => exportBank(true)}>{t.exchange.backUp}</MenuItem>
          <MenuItem onSelect={() => importBank(true)}>{t.exchange.restoreAll}</MenuItem>
          <hr />
          <MenuItem risk onSelect={async () => (await askAbout('askEmptyTrash')) && apply(emptyIdeaTrash)}>
            {t.emptyTrash}
          </MenuItem>
        </MenuButton>
      </div>
      <label className="hvi-search">
        <Search size={16} aria-hidden />
        <input
          type="search"
          placeholder={t.search}
          aria-label={t.search}
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
      </label>
      <div className="hv-line">
        <ChoiceSelect
          unboxed
          compactSheet
          label={t.section}
          value={query.section}
          options={textChoices(t.sections)}
          onChange={(section) => {
            ask({ section });
            setPicked(picked && []);
          }}
        />
        <ChoiceSelect
          unboxed
          compactSheet
          label={t.sort}
          value={query.sort}
          options={textChoices(t.sorts)}
          onChange={(sort) => ask({ sort })}
        />
        <Switch<string>
          className="hv-end"
          iconsOnly
          label={t.layout}
          value={layout}
          options={[
            { value: 'list', label: t.listView, icon: <List size={14} aria-hidden /> },
            { value: 'card', label: t.cardView, icon: <LayoutGrid size={14} aria-hidden /> },
          ]}
          onChange={setLayout}
        />
      </div>
      {picked && (
        <div className="hv-idea-tools">
          <Tool disabled={!ids.length} onClick={() => setPicked(ids)}>
            {t.selectAll}
          </Tool>
          <Tool onClick={() => setPicked(null)}>{t.clearSelection}</Tool>
          {isTrash && (
            <Tool disabled={!selected.length} onClick={() => apply(() => restoreIdeaItems(selected))}>
              {t.restore}
            </Tool>
          )}
          <Tool className="hv-risk" disabled={!selected.length} onClick={deleteSelected}>
            {t.delete}
          </Tool>
        </div>
      )}
      {hasFailed && (
        <p className="hvi-error" role="alert">
          {t.loadFailed}
        </p>
      )}
      <ul data-layout={layout}>
        {list?.items.map((item) => (
          <Entry
            key={item.id}
            item={item}
            isCard={layout === 'card'}
            isSelected={selected.includes(item.id)}
            onSelect={(isOn) => setPicked(isOn ? [...selected, item.id] : selected.filter((id) => id !== item.id))}
            onOpen={() => onOpen(item.id)}
          />
        ))}
      </ul>
      {list?.total === 0 &&
        (isTrash || list.stats.total ? (
          <p className="hv-cap">{isTrash && !query.search ? t.trashEmpty : t.noMatches}</p>
        ) : (
          <EmptyStateCard
            compact
            icon={Lightbulb}
            title={t.empty.title}
            body={t.empty.body}
            steps={t.empty.steps}
            secondary={{ label: t.empty.action, onClick: () => onOpen() }}
          />
        ))}
      {list && ids.length < list.total && (
        <Tool onClick={() => ask({ pageSize: query.pageSize + IDEA_PAGE_SIZE })}>{t.loadMore}</Tool>
      )}
    </section>
  );
}

interface EntryProps {
  item: IdeaItem;
  isCard: boolean;
  isSelected: boolean;
  onSelect(isOn: boolean): void;
  onOpen(): void;
}

function Entry({ item, isCard, isSelected, onSelect, onOpen }: EntryProps) {
  const t = useTexts(ideaBankTexts);
  const { locale } = useI18n();
  const isOpen = useOpenNote(({ note }) => note.id === item.id);
  const title = ideaDisplayName(item.title);
  const labelOf = (labels: Readonly<Record<string, string>>, id: string) =>
    Object.hasOwn(labels, id) ? labels[id] : id;
  const facts = [
    formatShortDay(isoDay(item.year, item.month, item.day), locale),
    labelOf(t.kinds, item.kind),
    isCard && labelOf(t.stages, item.stage),
    item.favorite && '★',
  ];
  const preview = isCard && item.images[0]?.thumbDataUrl;
  return (
    <li aria-current={isOpen || undefined}>
      <input
        type="checkbox"
        aria-label={fill(t.select, { title })}
        checked={isSelected}
        onChange={(event) => onSelect(event.target.checked)}
      />
      <button type="button" onClick={onOpen}>
        {preview && <img src={preview} alt="" />}
        <b>{title}</b>
        <small>{facts.filter(Boolean).join(' · ')}</small>
        <small>{(item.summary || item.body).trimStart().slice(0, 80).split('\n')[0]}</small>
      </button>
    </li>
  );
}
