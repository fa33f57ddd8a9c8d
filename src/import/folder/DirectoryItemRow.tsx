/*
 * Shows one import unit as a list row: a tick box, a verdict badge, a line of facts, the message
 * and, once ticked, the fields that can be edited. The row keeps no state of its own. It reads
 * everything from `item` and hands each edit to `onChange`, so the parent has to merge the change
 * and pass the new item back before it shows.
 */
import { importFolderTexts } from '../../i18n';
import { isPortableModuleName } from '../../modules';
import { importFormatLabel } from '../../modules/engine';
import { LeftOutList } from '../../modules/ui';
import { fillTextPlaceholders as fill, useI18n, useTexts, wordsNow } from '../../platform';
import { Badge, ChoiceSelect } from '../../platform/ui';
import { dotted, kindChoices, kindLabel } from '../fieldHelp';
import { structureHintLabel } from '../pipeline';
import type { DirectoryImportItem } from './directoryScan';

interface DirectoryItemRowProps {
  item: DirectoryImportItem;
  disabled: boolean;
  /**
   * Gets just the keys that changed, such as `{ selected: true }`, never the whole item.
   */
  onChange(change: Partial<DirectoryImportItem>): void;
}

/**
 * Keyed by verdict, so a new verdict needs a tone here as well as a text.
 */
const TONES = { importable: 'ok', maybe: 'info', unsupported: 'bad' } as const;

export function DirectoryItemRow({ item, disabled, onChange }: DirectoryItemRowProps) {
  const t = useTexts(importFolderTexts);
  const { locale } = useI18n();
  const { unit, preview, verdict } = item;
  // A resource file says itself what it is.
  const isPortable = isPortableModuleName(unit.source.label);
  // One name serves as the key of the label text, of the value and of the change, which is why the
  // three must match in the texts and in the item.
  const field = (name: 'title' | 'code' | 'description') => (
    <label className="hvi-field">
      <span className="hvi-hint">{t[name]}</span>
      <input
        className="hvi-input"
        value={item[name]}
        disabled={disabled}
        onChange={({ target }) => onChange({ [name]: target.value })}
      />
    </label>
  );
  // An 'unsupported' row can't be ticked, while a 'maybe' row can be, by hand. The facts need a
  // preview, so a unit refused unread shows its badge and message alone. A resource file has its
  // title among the facts because it gets no fields: its conversion takes the source alone and
  // would ignore them.
  return (
    <li className="hv-import__row">
      <div className="hv-import__bar">
        <label className="hvi-check">
          <input
            type="checkbox"
            checked={item.selected}
            disabled={disabled || verdict === 'unsupported'}
            onChange={({ target }) => onChange({ selected: target.checked })}
          />
          {unit.sourceLabel}
        </label>
        <Badge tone={TONES[verdict]} text={t.verdicts[verdict]} />
        {preview && (
          <span className="hvi-hint">
            {dotted(
              isPortable && item.title,
              unit.source.kind === 'texts' && fill(t.texts, { count: unit.source.files.length }),
              preview.verseCount && fill(t.verses, { count: preview.verseCount.toLocaleString() }),
              preview.entryCount && fill(t.entries, { count: preview.entryCount.toLocaleString() }),
              importFormatLabel(preview.detectedFormat, locale),
              kindLabel(item.category),
              ...preview.analysis.structureHints.map((hint) => structureHintLabel(hint, locale === 'ko')),
            )}
          </span>
        )}
      </div>
      <p className="hvi-hint">{wordsNow(item.message)}</p>
      <LeftOutList leftOut={preview?.leftOut} />
      {item.selected && !isPortable && (
        <div className="hv-import__fields">
          {field('title')}
          {field('code')}
          <div className="hvi-field">
            <span className="hvi-hint">{t.category}</span>
            <ChoiceSelect
              label={t.category}
              value={item.category}
              options={kindChoices()}
              disabled={disabled}
              onChange={(category) => onChange({ category })}
            />
          </div>
          {field('description')}
        </div>
      )}
    </li>
  );
}
