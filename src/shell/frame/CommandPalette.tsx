import { Search } from 'lucide-react';
import { type KeyboardEvent, useEffect, useMemo, useState } from 'react';
import { inBackground, useI18n } from '../../platform';
import { ModalFrame } from '../../platform/ui';
import { findScreenFeature } from '../features';
import { navigate, navigateBibleMode, searchSermonsFromShell } from '../navigation/navigation';
import { pickLocalized, SCREEN_SECTIONS } from '../navigation/screenRegistry';
import { searchScreens } from './paletteSearch';

/** Gives nothing back: newer browsers answer the scrolling with a promise, which isn't a clean-up. */
const showRow = (row: HTMLElement | null) => void row?.scrollIntoView?.({ block: 'nearest' });
const optionId = ({ id }: Row) => `cmd-opt-${id}`;

interface Row {
  id: string;
  title: string;
  about?: string;
  section?: string;
  open(): void;
}

/** The screens that match. Its shortcut also stands beside the search for sermons, so it leads there, too. */
function rowsFor(query: string, locale: string, further?: typeof import('./furtherNames')): Row[] {
  const sectionOf = (id: string) => SCREEN_SECTIONS.find((section) => section.id === id)?.label;
  const screens = searchScreens(query, locale, further).map(({ entry }) => {
    const section = sectionOf(entry.section);
    return {
      id: entry.id,
      title: pickLocalized(entry.label, locale),
      about: pickLocalized(entry.description, locale),
      section: section && pickLocalized(section, locale),
      open: () => (entry.tab ? navigateBibleMode(entry.tab) : navigate(entry.id)),
    };
  });
  const text = query.trim();
  if (!text || !findScreenFeature('sermon')) return screens;
  const title = pickLocalized({ ko: `설교에서 “${text}” 찾기`, en: `Find “${text}” in the sermons` }, locale);
  return [...screens, { id: 'sermon-search', title, open: () => searchSermonsFromShell(text) }];
}

/** Finds a screen by name, keyword or Korean initials, and goes there. */
export function CommandPalette({ onClose }: { onClose(): void }) {
  const { locale } = useI18n();
  const [query, setQuery] = useState('');
  const [marked, setMarked] = useState(0);
  const [further, setFurther] = useState<typeof import('./furtherNames')>();
  const rows = useMemo(() => rowsFor(query, locale, further), [query, locale, further]);
  useEffect(() => inBackground('names of the screens', async () => setFurther(await import('./furtherNames'))), []);
  const current = rows[marked];

  const choose = ({ open }: Row) => {
    onClose();
    open();
  };

  function onKeyDown(event: KeyboardEvent) {
    // While a syllable is being composed these keys belong to the keyboard.
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'ArrowDown') setMarked(Math.max(0, Math.min(marked + 1, rows.length - 1)));
    else if (event.key === 'ArrowUp') setMarked(Math.max(0, marked - 1));
    else if (event.key !== 'Enter') return;
    event.preventDefault();
    if (event.key === 'Enter' && current) choose(current);
  }

  const name = pickLocalized({ ko: '메뉴 찾기', en: 'Find a screen' }, locale);
  return (
    <ModalFrame
      onClose={onClose}
      layerClassName="hvi-scrim hvi-scrim--top"
      className="hvi-dialog hvi-dialog--wide hv-palette"
      aria-label={name}
    >
      <label className="hvi-search hv-palette__search">
        <Search size={18} aria-hidden />
        <input
          data-autofocus
          role="combobox"
          aria-label={name}
          aria-expanded={rows.length > 0}
          aria-controls="cmd-palette-list"
          aria-activedescendant={current && optionId(current)}
          autoComplete="off"
          spellCheck={false}
          placeholder={pickLocalized(
            { ko: '화면 이름 검색 (예: 백업, ㅅㄱ)', en: 'Search screens (e.g. backup)' },
            locale,
          )}
          value={query}
          onChange={(event) => {
            setQuery(event.target.value);
            setMarked(0);
          }}
          onKeyDown={onKeyDown}
        />
      </label>
      <div
        className="hvi-dialog__body hvi-dialog__body--list"
        role="listbox"
        id="cmd-palette-list"
        aria-label={name}
        hidden={!rows.length}
      >
        {rows.map((row, index) => (
          <button
            type="button"
            key={row.id}
            ref={index === marked ? showRow : undefined}
            id={optionId(row)}
            className="hvi-row"
            role="option"
            tabIndex={-1}
            aria-selected={index === marked}
            onMouseMove={() => setMarked(index)}
            onClick={() => choose(row)}
          >
            <span className="hvi-row__text">
              <span className="hvi-row__title">{row.title}</span>
              {row.about && <span className="hvi-row__sub">{row.about}</span>}
            </span>
            {row.section && <span className="hv-palette__section">{row.section}</span>}
          </button>
        ))}
      </div>
      {!rows.length && (
        <p className="hv-palette__empty" role="status">
          {pickLocalized({ ko: '일치하는 화면이 없습니다', en: 'No matching screen' }, locale)}
        </p>
      )}
    </ModalFrame>
  );
}
