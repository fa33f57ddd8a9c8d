import { Search } from 'lucide-react';
import { referencePanelTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';
import { understoodTerms } from '../search';
import type { ResourceSearch } from './useResourceSearch';

interface SearchFormProps {
  search: ResourceSearch<unknown>;
  placeholder: string;
  /** Given while nothing is chosen to search in. */
  onChoose?(): void;
}

/** The search box of a panel, and how its question was understood. */
export function SearchForm({ search, placeholder, onChoose }: SearchFormProps) {
  const t = useTexts(referencePanelTexts);
  const { query, setQuery, asked } = search;
  const dictation = useDictation((text) => setQuery(text));
  const terms = asked ? understoodTerms(asked).join(' · ') : '';
  return (
    <search>
      <form
        className="hv-reference__search"
        onSubmit={(event) => {
          event.preventDefault();
          if (onChoose) onChoose();
          else search.search();
        }}
      >
        <label className="hvi-search">
          <Search size={16} aria-hidden />
          <input
            type="search"
            value={query}
            placeholder={placeholder}
            aria-label={placeholder}
            onChange={({ target }) => setQuery(target.value)}
          />
          <VoiceInputButton listening={dictation.listening} onToggle={dictation.toggle} />
        </label>
        <Button type="submit" variant="secondary" disabled={!query.trim()}>
          {t.search}
        </Button>
      </form>
      {dictation.error && (
        <p className="hvi-error" role="alert">
          {dictation.error}
        </p>
      )}
      {terms && <p className="hvi-hint">{fillTextPlaceholders(t.understoodAs, { terms })}</p>}
    </search>
  );
}
