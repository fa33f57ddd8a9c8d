import { useCatalogTranslation } from '../../platform';
import { Button } from '../../platform/ui';
import type { ReferenceSuggestion } from '../search';

export function SearchSuggestionChips({
  suggestions,
  onSelect,
}: {
  suggestions: readonly ReferenceSuggestion[];
  onSelect(term: string): void;
}) {
  const { t } = useCatalogTranslation();
  if (!suggestions.length) return null;
  const title = t('reference_library.search_suggestions_title');
  return (
    <section className="research-hub__suggestions" aria-label={title}>
      <b>{title}</b>
      <p className="hvi-hint">{t('reference_library.search_suggestions_hint')}</p>
      <div className="hv-line flex-wrap">
        {suggestions.map(({ term, source }) => {
          const kind = t(`reference_library.suggestion_source_${source}`);
          return (
            <Button key={term} variant="secondary" size="sm" title={kind} onClick={() => onSelect(term)}>
              {term} <small className="hv-cap">{kind}</small>
            </Button>
          );
        })}
      </div>
    </section>
  );
}
