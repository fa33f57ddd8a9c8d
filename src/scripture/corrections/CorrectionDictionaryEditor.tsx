import { type FormEvent, useEffect, useId, useState } from 'react';
import { correctionTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  inBackground,
  localizePhrase,
  settingsAreStored,
  useI18n,
  useTexts,
  useUnsavedInput,
  wait,
} from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { addCorrectionRule, updateCorrectionRule, validateCorrectionDraft } from './correctionDictionary';
import { CORRECTION_KINDS, type CorrectionDraft, type CorrectionKind } from './correctionRule';
import { type CorpusCount, correctionChangeSample, countInWholeResource, countRuleMatches } from './countCorrections';

/** What the editor starts with; a rule that is being edited comes with its id. */
export interface CorrectionEditorRequest extends Partial<CorrectionDraft> {
  editingId?: string;
  /** The text around a selection, for the preview. */
  contextText?: string;
}

/** Split words are the usual fault, so the source without its spaces is proposed. */
const defaultCorrectionTarget = (kind: CorrectionKind, source: string) =>
  kind === 'replace' ? source.replace(/\s+/g, '') : '';

const COUNT_DELAY_MS = 350;
const MANY_MATCHES = 30;

/** Undefined while it is counted. */
function useWholeCount({ kind, from, to, scope, scopeLabel }: CorrectionDraft): CorpusCount | null | undefined {
  const [count, setCount] = useState<CorpusCount | null>();
  useEffect(() => {
    const counting = new AbortController();
    setCount(undefined);
    inBackground('correction preview', async () => {
      await wait(COUNT_DELAY_MS, counting);
      const draft = { kind, from, to, scope, scopeLabel };
      const counted = await countInWholeResource(draft, counting).catch((error) => {
        if (!counting.signal.aborted) console.warn('[corrections] the matches could not be counted', error);
        return null;
      });
      if (!counting.signal.aborted) setCount(counted);
    });
    return () => counting.abort();
  }, [kind, from, to, scope, scopeLabel]);
  return count;
}

function Preview({ draft, contextText }: { draft: CorrectionDraft; contextText?: string }) {
  const texts = useTexts(correctionTexts).preview;
  const whole = useWholeCount(draft);
  const sample = contextText && draft.kind === 'replace' && correctionChangeSample(contextText, draft.from, draft.to);
  const countLine = (label: string, count: number) => fillTextPlaceholders(texts.count, { label, count });
  return (
    <section className="hv-correction__preview" aria-busy={whole === undefined}>
      <h3 className="hvi-label">
        {localizePhrase('미리보기')} {whole === undefined && <span className="hvi-spinner" />}
      </h3>
      {contextText && <p>{countLine(texts.shownText, countRuleMatches(draft, contextText))}</p>}
      {whole && (
        <p>
          {countLine(whole.label, whole.count)}
          {whole.units > 0 && fillTextPlaceholders(texts[whole.unit], { units: whole.units })}
        </p>
      )}
      {whole === null && !contextText && (
        <p>{localizePhrase('이 자료는 전체 개수를 미리 셀 수 없습니다. 검색 결과에서 바로 확인하세요.')}</p>
      )}
      {sample && (
        <p className="hv-correction__sample">
          <del>{sample.before}</del>
          <strong>{sample.after}</strong>
        </p>
      )}
      {draft.kind === 'replace' && whole && whole.count > MANY_MATCHES && (
        <p className="hvi-note hvi-note--warn">
          {localizePhrase('바뀌는 곳이 많습니다. 범위를 좁히거나 글자를 더 길게 지정하세요.')}
        </p>
      )}
    </section>
  );
}

interface CorrectionDictionaryEditorProps {
  initial: CorrectionEditorRequest;
  onClose(): void;
}

/** Makes or changes one rule. Mount it to open it: it starts with the request it is given then. */
export function CorrectionDictionaryEditor({ initial, onClose }: CorrectionDictionaryEditorProps) {
  const { t } = useI18n();
  const texts = useTexts(correctionTexts);
  const formId = useId();
  const { editingId, scope, scopeLabel = scope, contextText } = initial;
  const [start] = useState(() => {
    const { kind = 'replace', from = '' } = initial;
    return { kind, from: from.trim(), to: initial.to ?? defaultCorrectionTarget(kind, from) };
  });
  const [rule, setRule] = useState(start);
  const [isScoped, setIsScoped] = useState(Boolean(scope));
  const [error, setError] = useState('');
  const [isSaving, setIsSaving] = useState(false);

  const { kind, from, to } = rule;
  const mayDiscardInput = useUnsavedInput(from !== start.from || to !== start.to);
  const field = texts.fields[kind];
  const draft: CorrectionDraft = {
    ...rule,
    scope: kind === 'replace' && isScoped ? scope : '',
    scopeLabel: kind === 'replace' && isScoped ? scopeLabel : undefined,
  };
  const canCount = kind !== 'synonym' && from.trim() !== '' && (kind === 'replace' || to.trim() !== '');

  function change(changed: Partial<typeof rule>) {
    setRule({ ...rule, ...changed });
    setError('');
  }

  async function save(event: FormEvent) {
    event.preventDefault();
    if (isSaving) return;
    const problem = validateCorrectionDraft(draft, editingId);
    if (problem) return setError(problem);
    try {
      if (editingId) updateCorrectionRule(editingId, draft);
      else addCorrectionRule(draft);
      setIsSaving(true);
      await settingsAreStored();
      onClose();
    } catch (failure) {
      setError(errorMessage(failure));
    }
  }

  async function leave() {
    if (await mayDiscardInput()) onClose();
  }

  return (
    <Dialog
      title={editingId ? texts.editTitle : localizePhrase('교정 사전에 추가')}
      onClose={leave}
      actions={
        <>
          <Button variant="secondary" onClick={leave}>
            {t.common.cancel}
          </Button>
          <Button type="submit" form={formId} disabled={isSaving}>
            {t.common.save}
          </Button>
        </>
      }
    >
      <form id={formId} className="hv-correction" data-baptism-preserve="true" onSubmit={save}>
        <div className="hv-correction__kinds">
          {CORRECTION_KINDS.map((each) => (
            <Button
              key={each}
              variant="ghost"
              size="sm"
              aria-pressed={kind === each}
              onClick={() => change({ kind: each, ...(!editingId && { to: defaultCorrectionTarget(each, from) }) })}
            >
              {texts.kinds[each]}
            </Button>
          ))}
        </div>
        <p className="hvi-hint">{texts.hints[kind]}</p>
        <label className="hvi-field">
          <span className="hvi-label">{field.from}</span>
          <input
            className="hvi-input"
            data-autofocus
            placeholder={field.fromExample}
            value={from}
            onChange={(event) => change({ from: event.target.value })}
          />
        </label>
        <label className="hvi-field">
          <span className="hvi-label">{field.to}</span>
          <input
            className="hvi-input"
            placeholder={field.toExample}
            value={to}
            onChange={(event) => change({ to: event.target.value })}
          />
        </label>
        {kind === 'replace' ? (
          <fieldset className="hv-correction__scope">
            <legend className="hvi-label">{localizePhrase('적용 범위')}</legend>
            {scope && (
              <label className="hvi-check">
                <input type="radio" checked={isScoped} onChange={() => setIsScoped(true)} />
                {localizePhrase('이 자료만 ·')} {scopeLabel}
              </label>
            )}
            <label className="hvi-check">
              <input type="radio" checked={!isScoped} onChange={() => setIsScoped(false)} />
              {localizePhrase('모든 자료')}
            </label>
          </fieldset>
        ) : (
          <p className="hvi-hint">{localizePhrase('이 규칙은 모든 자료의 검색에 적용됩니다.')}</p>
        )}
        {canCount && <Preview draft={draft} contextText={contextText} />}
        {error && (
          <p className="hvi-error" role="alert">
            {error}
          </p>
        )}
      </form>
    </Dialog>
  );
}
