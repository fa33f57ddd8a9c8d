import { Search, X } from 'lucide-react';
import type { ChangeEvent, FormEvent } from 'react';
import { illustrationFinderTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, FailureNote, IconButton } from '../../platform/ui';
import { KindName } from './IllustrationMaterialCard';
import {
  cancelIllustrationSearch,
  isBeingSearched,
  runIllustrationSearch,
  useIllustrationFinder,
} from './illustrationSearch';
import { ILLUSTRATION_KINDS } from './itemText';

const { setState } = useIllustrationFinder;

export function IllustrationSearchForm() {
  const { form: t, categoryDesc, errors } = useTexts(illustrationFinderTexts);
  const finder = useIllustrationFinder();
  const { selectedKinds, search, formError, wasCancelled } = finder;
  const isSearching = isBeingSearched(finder);
  const field = (name: 'topic' | 'keywords' | 'comment') => ({
    className: 'hvi-input',
    placeholder: t[`${name}Placeholder`],
    value: finder[name],
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => setState({ [name]: event.target.value }),
  });
  function submit(event: FormEvent) {
    event.preventDefault();
    void runIllustrationSearch();
  }
  return (
    <form className="hv-card illustration-form" onSubmit={submit}>
      <label className="hvi-field">
        <span className="hvi-label">
          {t.topic}{' '}
          <span className="hv-risk" aria-hidden>
            *
          </span>
        </span>
        <input aria-required {...field('topic')} />
      </label>
      <label className="hvi-field">
        <span className="hvi-label">{t.keywords}</span>
        <input {...field('keywords')} />
      </label>
      <label className="hvi-field">
        <span className="hvi-label">{t.comment}</span>
        <textarea rows={4} {...field('comment')} />
      </label>
      <div role="group" aria-label={t.categories}>
        <div className="hv-line">
          <span className="hvi-label me-auto">{t.categories}</span>
          <Button
            variant="ghost"
            size="sm"
            title={t.tooltips.selectAll}
            onClick={() => setState({ selectedKinds: ILLUSTRATION_KINDS })}
          >
            {t.selectAll}
          </Button>
          <Button variant="ghost" size="sm" title={t.tooltips.clearAll} onClick={() => setState({ selectedKinds: [] })}>
            {t.clearAll}
          </Button>
        </div>
        <div className="hv-choices flex-wrap">
          {ILLUSTRATION_KINDS.map((kind) => {
            const isChosen = selectedKinds.includes(kind);
            const toggled = isChosen ? selectedKinds.filter((other) => other !== kind) : [...selectedKinds, kind];
            return (
              <button
                key={kind}
                type="button"
                title={categoryDesc[kind]}
                aria-pressed={isChosen}
                onClick={() => setState({ selectedKinds: toggled })}
              >
                <KindName kind={kind} />
              </button>
            );
          })}
        </div>
      </div>
      <div className="hv-line gap-2">
        <Button type="submit" className="flex-1" title={t.tooltips.search} disabled={isSearching}>
          {isSearching ? <span className="hvi-spinner" /> : <Search size={16} aria-hidden />}
          {isSearching ? t.searching : t.search}
        </Button>
        {search && (
          <IconButton
            icon={X}
            name={t.tooltips.cancel}
            variant="secondary"
            size="md"
            onClick={cancelIllustrationSearch}
          />
        )}
      </div>
      {formError ? (
        <FailureNote message={formError} />
      ) : (
        wasCancelled && (
          <p className="hvi-hint" role="status">
            {errors.cancelled}
          </p>
        )
      )}
    </form>
  );
}
