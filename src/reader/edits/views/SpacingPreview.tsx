/*
 * Shows what the spacing rules would change in a scanned Bible and stores what the user keeps of
 * it. The scanned verses pass two filters: the ticked rules, applied in the background by
 * `usePreviewItems`, and the verses left out by hand, taken away while drawing. What is left is
 * listed, counted and, once confirmed, saved as a batch. The parent owns the saving flag and takes
 * the preview away through `onClose`.
 */
import { useEffect, useMemo, useState } from 'react';
import { bibleSpacingTexts } from '../../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  inBackground,
  showConfirmDialog,
  useI18n,
  useTexts,
} from '../../../platform';
import { Button } from '../../../platform/ui';
import { readOriginals } from '../bibleRawVerse';
import { saveVerseOverrides } from '../bibleTextOverrideStore';
import { defaultSpacingRuleIds, SPACING_RULES, type SpacingRule } from '../koreanSpacing';
import {
  buildRuleBatchRecords,
  refilterSpacingPreview,
  type SpacingPreviewItem,
  type SpacingScan,
} from '../spacingScan';
import { Paged } from './Paged';
import { VerseName } from './VerseName';

/** The scanned verses that these rules still change; after a change of the rules, at first those of the last ones. */
function usePreviewItems(scan: SpacingScan, rules: readonly SpacingRule[]) {
  // Items and the rules that gave them are stored together, so the apply button can tell whether
  // the list already fits the present rules.
  const [preview, setPreview] = useState<{ items: readonly SpacingPreviewItem[]; rules: readonly SpacingRule[] }>({
    items: scan.items,
    rules,
  });
  useEffect(() => {
    const filtering = new AbortController();
    inBackground('spacing preview', async () => {
      // Each pass starts from the scan and not from the last result; otherwise ticking a rule
      // again couldn't bring its verses back.
      const kept = await refilterSpacingPreview(scan.items, rules, filtering);
      // A pass that a newer one has overtaken may still finish, and its items must not replace the
      // newer ones.
      if (!filtering.signal.aborted) setPreview({ items: kept, rules });
    });
    return () => filtering.abort();
  }, [scan, rules]);
  return preview;
}

interface SpacingPreviewProps {
  scan: SpacingScan;
  includeSuggest: boolean;
  isSaving: boolean;
  onSaving(isSaving: boolean): void;
  /** With what there is to say at the end. */
  onClose(message: string): void;
  /**
   * Used when saving fails: the preview then stays open with the selection as it was.
   */
  onMessage(message: string): void;
}

/** What the rules would change. Nothing is stored before the user applies it. */
export function SpacingPreview({ scan, includeSuggest, isSaving, onSaving, onClose, onMessage }: SpacingPreviewProps) {
  const { t } = useI18n();
  const { preview: texts, rules: ruleTexts } = useTexts(bibleSpacingTexts);
  const [selected, setSelected] = useState<readonly SpacingRule[]>(() => defaultSpacingRuleIds(includeSuggest));
  // Kept by verse and apart from the rules, so a verse left out stays out however the rules are
  // ticked afterwards.
  const [excluded, setExcluded] = useState<ReadonlySet<string>>(new Set());

  // When `includeSuggest` goes off, its rules drop out here but stay in `selected`, so they return
  // with it. The memo matters as well: a new array with each drawing would restart the filtering
  // without end and never equal `preview.rules`.
  const rules = useMemo(
    () => selected.filter((rule) => defaultSpacingRuleIds(includeSuggest).includes(rule)),
    [selected, includeSuggest],
  );
  const preview = usePreviewItems(scan, rules);
  const items = preview.items.filter(({ key }) => !excluded.has(key));
  // Counts the whole scan, whatever is ticked or left out. A verse counts under each of its rules:
  // verses with the rules [a] and [a, b] give a 2 and b 1.
  const counts = useMemo(() => {
    const found = new Map<SpacingRule, number>();
    for (const rule of scan.items.flatMap((item) => item.rules)) found.set(rule, (found.get(rule) ?? 0) + 1);
    return found;
  }, [scan]);
  const n = items.length;

  const toggle = (rule: SpacingRule) =>
    setSelected(selected.includes(rule) ? selected.filter((other) => other !== rule) : [...selected, rule]);

  async function apply() {
    const message = fillTextPlaceholders(texts.askApply, { n });
    if (!(await showConfirmDialog({ message, confirmLabel: t.common.save }))) return;
    // Set only after the user agrees, so a cancelled question leaves the buttons as they were; the
    // `finally` below clears it after success and failure alike.
    onSaving(true);
    try {
      // The originals are read now, for the kept verses only, and go to the store with the
      // records. The store may turn some down: 38 saved and 2 rejected give both sentences in the
      // message, 0 rejected just the first.
      const { saved, rejected } = await saveVerseOverrides(
        buildRuleBatchRecords(items),
        await readOriginals(items.map(({ edit }) => edit)),
      );
      onClose(
        fillTextPlaceholders(texts.saved, { n: saved }) +
          (rejected ? fillTextPlaceholders(texts.skipped, { n: rejected }) : ''),
      );
    } catch (error) {
      onMessage(errorMessage(error) || texts.failed);
    } finally {
      onSaving(false);
    }
  }

  // Apply waits until `preview.rules` is the very array in `rules`; before that the list still
  // shows the former rules, and they would be saved. The selection as key of `Paged` starts the
  // list at its first page after each tick.
  return (
    <section className="hv-spacing__preview">
      <h4 className="hvi-label">{fillTextPlaceholders(texts.title, { n })}</h4>
      <p className="hvi-hint">{fillTextPlaceholders(texts.counts, { ...scan })}</p>
      {SPACING_RULES.filter((rule) => counts.has(rule) || selected.includes(rule)).map((rule) => (
        <label key={rule} className="hvi-check">
          <input type="checkbox" checked={selected.includes(rule)} onChange={() => toggle(rule)} />
          <span>{fillTextPlaceholders(texts.rule, { ...ruleTexts[rule], n: counts.get(rule) ?? 0 })}</span>
        </label>
      ))}
      <Paged key={selected.join()} items={items} pageSize={20}>
        {(page) => (
          <ul className="hvi-list hvi-list--lines">
            {page.map((item) => (
              <li key={item.key} className="hvi-row">
                <span className="hvi-row__text">
                  <span className="hvi-row__sub">
                    <VerseName place={item.edit} /> · {item.rules.map((rule) => ruleTexts[rule].label).join(', ')}
                  </span>
                  <dl className="hv-spacing__change">
                    <dt>{texts.before}</dt>
                    <dd>{item.before}</dd>
                    <dt>{texts.after}</dt>
                    <dd>{item.after}</dd>
                  </dl>
                </span>
                <Button
                  variant="ghost"
                  size="sm"
                  disabled={isSaving}
                  onClick={() => setExcluded(new Set([...excluded, item.key]))}
                >
                  {texts.exclude}
                </Button>
              </li>
            ))}
          </ul>
        )}
      </Paged>
      <div className="hv-spacing__row">
        <Button size="sm" disabled={isSaving || n === 0 || preview.rules !== rules} onClick={apply}>
          {isSaving ? texts.saving : fillTextPlaceholders(texts.apply, { n })}
        </Button>
        <Button variant="secondary" size="sm" disabled={isSaving} onClick={() => onClose('')}>
          {texts.close}
        </Button>
        {excluded.size > 0 && (
          <span className="hvi-hint">{fillTextPlaceholders(texts.excluded, { n: excluded.size })}</span>
        )}
      </div>
    </section>
  );
}
