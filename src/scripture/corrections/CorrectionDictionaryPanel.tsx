import './corrections.css';
import { Download, Pencil, Plus, Trash2, Upload } from 'lucide-react';
import { useState } from 'react';
import { correctionTexts } from '../../i18n';
import {
  classNames,
  downloadBlob,
  errorMessage,
  fillTextPlaceholders,
  localizePhrase,
  notify,
  pickTextFile,
  pickTexts,
  settingsAreStored,
  showConfirmDialog,
  todayInFileName,
  useI18n,
  useTexts,
} from '../../platform';
import { Badge, Button } from '../../platform/ui';
import { CorrectionDictionaryEditor, type CorrectionEditorRequest } from './CorrectionDictionaryEditor';
import {
  exportCorrectionDictionary,
  importCorrectionDictionary,
  removeCorrectionRule,
  updateCorrectionRule,
} from './correctionDictionary';
import { type CorrectionRule, splitSynonyms } from './correctionRule';
import { useCorrectionRules } from './useCorrections';

function describeCorrectionRule({ kind, from, to }: CorrectionRule): string {
  const { summaries } = pickTexts(correctionTexts);
  if (kind !== 'synonym') return fillTextPlaceholders(summaries[kind], { from, to });
  const words = [from, ...splitSynonyms(to)].map((word) => word.trim()).filter(Boolean);
  return words.map((word) => fillTextPlaceholders(summaries.word, { word })).join(' = ');
}

function exportRules(): void {
  const file = new Blob([exportCorrectionDictionary()], { type: 'application/json' });
  downloadBlob(file, `halvenmoor-correction-dictionary-${todayInFileName()}.json`);
}

/** The result of an import, in the user's words; null when no file was chosen. */
async function importRules(): Promise<string | null> {
  const texts = pickTexts(correctionTexts);
  try {
    const text = await pickTextFile('.json,application/json');
    if (text === null) return null;
    const result = importCorrectionDictionary(text);
    await settingsAreStored();
    return fillTextPlaceholders(texts.imported + (result.skipped ? texts.importSkipped : ''), result);
  } catch (error) {
    return errorMessage(error) || texts.importFailed;
  }
}

/** Changes the rules; when that fails, the user reads why. */
async function tryChange(change: () => void): Promise<void> {
  try {
    change();
    await settingsAreStored();
  } catch (error) {
    notify({ type: 'error', message: errorMessage(error) });
  }
}

function RuleRow({ rule, onEdit }: { rule: CorrectionRule; onEdit(): void }) {
  const { t } = useI18n();
  const texts = useTexts(correctionTexts);
  const summary = describeCorrectionRule(rule);
  const { id, kind, enabled, scope, scopeLabel = scope } = rule;
  const scopeLine =
    kind !== 'replace'
      ? texts.allSearches
      : scope
        ? fillTextPlaceholders(texts.scope, { name: scopeLabel })
        : texts.allResources;

  async function remove() {
    const message = `${texts.askRemove}\n${summary}`;
    if (await showConfirmDialog({ message, tone: 'danger', confirmLabel: t.common.delete }))
      tryChange(() => removeCorrectionRule(id));
  }

  return (
    <li className={classNames('hvi-row', !enabled && 'hv-rule--off')}>
      <input
        type="checkbox"
        aria-label={`${localizePhrase('규칙 켜기')}: ${summary}`}
        checked={enabled}
        onChange={() => tryChange(() => updateCorrectionRule(id, { enabled: !enabled }))}
      />
      <span className="hvi-row__text">
        <span className="hvi-row__title">{summary}</span>
        <span className="hvi-row__sub">{scopeLine}</span>
      </span>
      <Badge text={texts.kinds[kind]} />
      <Button variant="ghost" size="sm" icon aria-label={localizePhrase('고치기')} onClick={onEdit}>
        <Pencil size={15} aria-hidden />
      </Button>
      <Button variant="ghost" size="sm" icon aria-label={t.common.delete} onClick={remove}>
        <Trash2 size={15} aria-hidden />
      </Button>
    </li>
  );
}

/** The user's correction rules: add, change, switch off, remove, take along. */
export function CorrectionDictionaryPanel() {
  const texts = useTexts(correctionTexts);
  const rules = useCorrectionRules();
  const [editing, setEditing] = useState<CorrectionEditorRequest | null>(null);
  const [imported, setImported] = useState<string | null>(null);
  return (
    <div className="hv-correction" data-baptism-preserve="true">
      <p className="hvi-hint">{texts.about}</p>
      <div className="hv-correction__kinds">
        <Button variant="secondary" size="sm" onClick={() => setEditing({})}>
          <Plus size={15} aria-hidden />
          {localizePhrase('규칙 추가')}
        </Button>
        <Button variant="ghost" size="sm" disabled={!rules.length} onClick={exportRules}>
          <Download size={15} aria-hidden />
          {localizePhrase('내보내기')}
        </Button>
        <Button variant="ghost" size="sm" onClick={async () => setImported((await importRules()) ?? imported)}>
          <Upload size={15} aria-hidden />
          {localizePhrase('가져오기')}
        </Button>
      </div>
      {imported && (
        <p className="hvi-note" role="status">
          {imported}
        </p>
      )}
      {rules.length ? (
        <ul className="hvi-list hvi-list--lines">
          {rules.map((rule) => (
            <RuleRow key={rule.id} rule={rule} onEdit={() => setEditing({ ...rule, editingId: rule.id })} />
          ))}
        </ul>
      ) : (
        <p className="hvi-empty hvi-empty--compact">{localizePhrase('아직 규칙이 없습니다.')}</p>
      )}
      {editing && <CorrectionDictionaryEditor initial={editing} onClose={() => setEditing(null)} />}
    </div>
  );
}
