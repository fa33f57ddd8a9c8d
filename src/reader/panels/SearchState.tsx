import { referencePanelTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { ResourceSearch } from './useResourceSearch';

interface SearchStateProps {
  search: ResourceSearch<unknown>;
  texts: { noneChosen: string; notSearched: string; searching: string; nothingFound: string };
  hasChosen: boolean;
  hits: number;
}

/** The line that stands where no entries are. */
export function SearchState({ search: { state, asked }, texts, hasChosen, hits }: SearchStateProps) {
  const { searchFailed } = useTexts(referencePanelTexts);
  if (!hasChosen) return <p className="hv-muted">{texts.noneChosen}</p>;
  if (state === 'failed')
    return (
      <p className="hvi-note hvi-note--bad" role="alert">
        {searchFailed}
      </p>
    );
  if (state === 'searching')
    return (
      <p className="hv-reference__state" role="status">
        <span className="hvi-spinner" /> {texts.searching}
      </p>
    );
  return hits ? null : <p className="hv-muted">{asked ? texts.nothingFound : texts.notSearched}</p>;
}
