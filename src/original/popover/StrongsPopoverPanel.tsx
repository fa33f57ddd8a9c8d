import { AArrowDown, AArrowUp, Search } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { originalTexts } from '../../i18n';
import { announce, fillTextPlaceholders, storedValue, useCatalogTranslation, useTexts } from '../../platform';
import type { WindowShape } from '../../platform/panels';
import { Button } from '../../platform/ui';
import { loadKoreanGlosses } from '../lexicon/lexiconFiles';
import { searchStrongsEntries } from '../lexicon/lexiconSearch';
import type { TaggedWord } from '../lexicon/originalWord';
import { preloadStrongsLexicon } from '../lexicon/strongsLexiconService';
import { useLookup } from '../useLookup';
import { FloatingWindow } from '../windows/FloatingWindow';
import { type StrongsTab, StrongsTabs, useLinkedDictionaryNames } from '../windows/StrongsTabs';
import { StrongsWordCard } from './StrongsWordCard';

export interface Opening {
  words: readonly TaggedWord[];
  anchorRect: DOMRect;
  /** Tells one opening from the next. */
  count: number;
}

const SHAPE: WindowShape = {
  storageKey: 'halvenmoor.strongsPopover.window',
  minWidth: 320,
  minHeight: 240,
  width: 400,
  height: 448,
};
const MOST_RESULTS = 12;
/** A whole psalm can be selected: its cards come as they are scrolled to. */
const CARDS_AT_ONCE = 10;

const clampFontSize = (size: number) => Math.min(Math.max(size, 12), 24);
const storedFontSize = storedValue({
  key: 'kv_strongs_popover_font_px',
  read: (text) => clampFontSize(Number.parseInt(text, 10)) || undefined,
  fallback: 14,
});
const storedTextLanguage = storedValue<'ko' | 'en'>({
  key: 'halvenmoor.strongsPopover.textLang',
  read: (text) => (text === 'ko' ? text : undefined),
  fallback: 'en',
});

export function prepareMeanings(): Promise<unknown> {
  preloadStrongsLexicon();
  return loadKoreanGlosses();
}

interface Look {
  textViewLang: 'ko' | 'en';
  fontSize: number;
}

function WordCards({ words, textViewLang, fontSize }: Look & Pick<Opening, 'words'>) {
  const [shown, setShown] = useState(CARDS_AT_ONCE);
  const more = (end: HTMLElement | null) => {
    if (!end || shown >= words.length) return;
    const watch = new IntersectionObserver(([seen]) => seen?.isIntersecting && setShown(shown + CARDS_AT_ONCE), {
      root: end.parentElement,
      rootMargin: '600px',
    });
    watch.observe(end);
    return () => watch.disconnect();
  };
  return (
    <div className="strongs-entries floating-window__scroll" style={{ fontSize: `${fontSize / 16}rem` }}>
      {words.slice(0, shown).map((word, at) => (
        <StrongsWordCard key={at} word={word} textViewLang={textViewLang} />
      ))}
      <p ref={more} className="strongs-credit" dir="ltr">
        STEPBible TBESG/TBESH · CC BY 4.0
      </p>
    </div>
  );
}

/** The search lasts as long as one opening. */
function useLexiconSearch(opening: Opening | null) {
  const [asked, setAsked] = useState<{ opening: Opening | null; query: string }>();
  const query = (asked?.opening === opening && asked.query) || null;
  const search = useLookup(query, async () =>
    (await searchStrongsEntries(query ?? '', MOST_RESULTS)).map((entry): TaggedWord => ({ word: '', ...entry })),
  );
  return {
    ...search,
    query,
    ask(text: string) {
      setAsked({ opening, query: text.trim() });
      search.retry();
    },
  };
}

function SearchRow({ search }: { search: ReturnType<typeof useLexiconSearch> }) {
  const texts = useTexts(originalTexts).search;
  const [typed, setTyped] = useState(search.query ?? '');
  const field = useRef<HTMLInputElement>(null);
  const count = search.value?.length;
  function submit(event: FormEvent) {
    event.preventDefault();
    if (typed.trim()) search.ask(typed);
  }
  function returnToWords() {
    setTyped('');
    search.ask('');
    field.current?.focus();
  }
  return (
    <form className="strongs-search" onSubmit={submit}>
      <input
        ref={field}
        className="hvi-input"
        dir="auto"
        aria-label={texts.label}
        placeholder={texts.placeholder}
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
      />
      <Button type="submit" variant="ghost" size="sm" icon aria-label={texts.button} disabled={!typed.trim()}>
        {search.isLoading ? <span className="hvi-spinner" /> : <Search size={16} aria-hidden />}
      </Button>
      {search.query && !search.isLoading && (
        <p role="status">
          {search.error ? texts.failed : count ? fillTextPlaceholders(texts.results, { count }) : texts.none}
          {Boolean(count) && (
            <Button variant="ghost" size="sm" onClick={returnToWords}>
              {texts.back}
            </Button>
          )}
        </p>
      )}
    </form>
  );
}

export default function StrongsPopoverPanel({ opening, onClose }: { opening: Opening | null; onClose(): void }) {
  const { t, language, own } = useCatalogTranslation();
  const [tab, setTab] = useState<StrongsTab>('code');
  const [fontSize, setFontSize] = useState(storedFontSize.get);
  const [chosenLanguage, setChosenLanguage] = useState<Look['textViewLang']>();
  const textViewLang = chosenLanguage ?? (language === 'ko' ? 'ko' : storedTextLanguage.get());
  const linked = useLinkedDictionaryNames(opening !== null);
  const search = useLexiconSearch(opening);
  if (!opening) return null;

  const words = search.value?.length ? search.value : opening.words;
  function stepFontSize(step: number) {
    const size = clampFontSize(fontSize + step);
    setFontSize(size);
    storedFontSize.set(size);
    announce('kv-strongs-popover-font-changed', size);
  }
  function switchLanguage() {
    const other = textViewLang === 'ko' ? 'en' : 'ko';
    setChosenLanguage(other);
    storedTextLanguage.set(other);
  }
  const sizeButton = (step: number, label: string) => (
    <Button variant="ghost" size="sm" icon aria-label={label} data-tooltip={label} onClick={() => stepFontSize(step)}>
      {step < 0 ? <AArrowDown size={16} aria-hidden /> : <AArrowUp size={16} aria-hidden />}
    </Button>
  );
  return (
    <FloatingWindow
      own={own}
      shape={SHAPE}
      anchorRect={opening.anchorRect}
      label="Strong's"
      title={words.length > 1 ? `Strong's (${t('strongs_ui.word_count', { count: words.length })})` : "Strong's"}
      subtitle={linked.names}
      pin="keeps-open"
      onClose={onClose}
      tools={
        <>
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-pressed={textViewLang === 'ko'}
            data-tooltip={t(textViewLang === 'ko' ? 'strongs_ui.toggle_english' : 'strongs_ui.toggle_korean')}
            onClick={switchLanguage}
          >
            {textViewLang.toUpperCase()}
          </Button>
          {sizeButton(-1, t('passage_ui.font_smaller'))}
          <small className="hv-cap">{fontSize}px</small>
          {sizeButton(1, t('passage_ui.font_larger'))}
        </>
      }
    >
      <StrongsTabs tab={tab} onTab={setTab} onDictionaryImported={linked.reload} strong={words[0]?.strong ?? ''}>
        <SearchRow key={opening.count} search={search} />
        <WordCards
          key={`${opening.count} ${search.value?.length ? search.query : ''}`}
          {...{ words, textViewLang, fontSize }}
        />
      </StrongsTabs>
    </FloatingWindow>
  );
}
