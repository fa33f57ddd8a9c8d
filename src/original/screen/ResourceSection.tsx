import { type FormEvent, type RefObject, useRef, useState } from 'react';
import { originalTexts } from '../../i18n';
import { fillTextPlaceholders, useResizablePanel, useTexts } from '../../platform';
import { Button, ChoiceSelect, Switch } from '../../platform/ui';
import { setReferenceLibraryDefaultCode } from '../../scripture';
import { useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';
import { ReferenceLibraryFormattedBody } from '../StudyText';
import {
  chooseDefaultResource,
  type LookupKind,
  lookupInResource,
  type Resource,
  type ResourceAnswer,
} from './resourceLookup';

export type PaneView = 'single' | 'compare';
type Choice = Omit<Resource, 'title'>;

const KINDS: readonly LookupKind[] = ['dictionary', 'commentary'];

interface ResourcePaneProps {
  side: number;
  kind: LookupKind;
  resource?: Resource;
  /** Undefined while it loads. */
  installed?: readonly Resource[];
  answer?: ResourceAnswer;
  height: number;
  onChoose(choice: Choice): void;
}

function ResourcePane({ side, kind, resource, installed, answer, height, onChoose }: ResourcePaneProps) {
  const texts = useTexts(originalTexts).screen.resources;
  const options = (installed ?? [])
    .filter((one) => one.kind === kind)
    .map(({ code, title }) => ({ value: code, label: title }));
  const help = resource ? texts.empty : installed && texts.whereFrom[kind];
  function chooseResource(code: string) {
    onChoose({ kind, code });
    setReferenceLibraryDefaultCode(kind, code);
  }
  return (
    <div>
      <div className="hv-line flex-wrap">
        <ChoiceSelect
          unboxed
          label={texts.chooseKind[side] ?? ''}
          value={kind}
          options={KINDS.map((value) => ({ value, label: texts.kinds[value] }))}
          onChange={(value) => onChoose({ kind: value === 'commentary' ? value : 'dictionary', code: '' })}
        />
        <ChoiceSelect
          unboxed
          label={texts.chooseResource[side] ?? ''}
          placeholder={texts.noneInstalled}
          value={resource?.code ?? ''}
          options={options}
          disabled={!options.length}
          onChange={chooseResource}
        />
      </div>
      {answer ? (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keys scroll it
        <section className="original-screen__answer" style={{ height }} aria-label={answer.title} tabIndex={0}>
          <h3 className="hv-cap">{answer.title}</h3>
          {answer.error && (
            <p className="hv-risk" role="alert">
              {answer.error}
            </p>
          )}
          {answer.articles.map(({ heading, text }, at) => (
            <article key={at}>
              {heading && <h4>{heading}</h4>}
              <ReferenceLibraryFormattedBody text={text} fontSize={14} align="start" />
            </article>
          ))}
        </section>
      ) : (
        help && <p className="original-screen__help">{help}</p>
      )}
    </div>
  );
}

interface ResourceSectionProps {
  installed?: readonly Resource[];
  view: PaneView;
  onView(view: PaneView): void;
  field: RefObject<HTMLInputElement | null>;
}

/** Looks a word or a passage up in one installed book, or in two side by side. */
export function ResourceSection({ installed, view, onView, field }: ResourceSectionProps) {
  const { resources: texts, lookUp } = useTexts(originalTexts).screen;
  const [choices, setChoices] = useState<readonly Choice[]>(KINDS.map((kind) => ({ kind, code: '' })));
  const [query, setQuery] = useState('');
  const [answers, setAnswers] = useState<readonly ResourceAnswer[] | null>([]);
  const searches = useRef(0);
  const dictation = useDictation(setQuery);
  const { size, onResizePointerDown, onResizeKeyDown } = useResizablePanel({
    storageKey: 'original-language-search-result-size-v1',
    defaultWidth: 0,
    minWidth: 0,
    defaultHeight: 384,
    minHeight: 160,
    maxHeight: () => Math.max(240, innerHeight - 120),
  });
  const panes = choices
    .slice(0, view === 'compare' ? 2 : 1)
    .map((choice) => ({ kind: choice.kind, resource: chooseDefaultResource(installed ?? [], choice) }));
  const resources = panes.flatMap(({ resource }) => resource ?? []);
  const canSearch = query.trim() !== '' && resources.length === panes.length;
  const count = (kind: LookupKind) => installed?.filter((resource) => resource.kind === kind).length ?? 0;
  const placeholder = texts.placeholder[panes[0]?.kind ?? 'dictionary'];

  async function search(event: FormEvent) {
    event.preventDefault();
    if (!canSearch) return;
    const own = ++searches.current;
    setAnswers(null);
    const found = await Promise.all(resources.map((resource) => lookupInResource(resource, query.trim())));
    if (own === searches.current) setAnswers(found);
  }
  return (
    <section className="hv-card">
      <header className="hv-head">
        <h2 className="hv-head__title" title={texts.guide}>
          {texts.title}
        </h2>
        <p className="hv-head__guide">
          {installed &&
            fillTextPlaceholders(texts.counts, { dictionary: count('dictionary'), commentary: count('commentary') })}
        </p>
        <Switch<PaneView>
          label={texts.guide}
          value={view}
          onChange={onView}
          options={[
            { value: 'single', label: texts.single },
            { value: 'compare', label: texts.compare },
          ]}
        />
      </header>
      <form className="original-screen__form" onSubmit={search}>
        <input
          ref={field}
          className="hvi-input"
          aria-label={placeholder}
          placeholder={placeholder}
          value={query}
          onChange={(event) => setQuery(event.target.value)}
        />
        <VoiceInputButton listening={dictation.listening} onToggle={dictation.toggle} />
        <Button type="submit" variant="secondary" disabled={!canSearch}>
          {answers ? lookUp : texts.searching}
        </Button>
      </form>
      {dictation.error && (
        <p className="hvi-error" role="alert">
          {dictation.error}
        </p>
      )}
      <div className="original-screen__panes">
        {panes.map((pane, side) => (
          <ResourcePane
            key={side}
            {...pane}
            side={side}
            installed={installed}
            answer={answers?.[side]}
            height={size.height}
            onChoose={(choice) => setChoices(choices.with(side, choice))}
          />
        ))}
      </div>
      {Boolean(answers?.length) && (
        <button
          type="button"
          className="original-screen__resize"
          aria-label={texts.resize}
          title={texts.resizeHint}
          onPointerDown={(event) => onResizePointerDown('s', event)}
          onKeyDown={onResizeKeyDown}
        />
      )}
    </section>
  );
}
