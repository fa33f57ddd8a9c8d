import { importFormTexts } from '../i18n';
import { IMPORT_FORMATS, importFormatLabel, importFormatTooltip, isImportModuleKind } from '../modules/engine';
import { useI18n, useTexts } from '../platform';
import { ChoiceSelect, Fold } from '../platform/ui';
import { dotted, importCategoryDescription, importFieldHelp, kindChoices, kindLabel } from './fieldHelp';
import type { ImportScreenState } from './useImportScreen';

/** Closed, it sums up its values: most files need none of them changed. */
export function ImportBasicsForm({ screen: { basics, busy, withConsent } }: { screen: ImportScreenState }) {
  const t = useTexts(importFormTexts);
  const { locale } = useI18n();
  const { typed, shown, type } = basics;
  const auto = { value: '', label: t.auto };

  const field = (name: 'code' | 'title' | 'language' | 'licenseName', placeholder?: string, hint?: string) => {
    const key = name === 'licenseName' ? 'license' : name;
    return (
      <label className="hvi-field" data-tooltip={dotted(importFieldHelp(key, locale), hint)}>
        <span className="hvi-label">{t.labels[key]}</span>
        <input
          className="hvi-input"
          value={shown[name]}
          placeholder={placeholder}
          disabled={busy}
          onChange={({ target }) => type({ [name]: target.value })}
          // An emptied field is left to the screen again.
          onBlur={({ target }) => target.value.trim() || type({ [name]: undefined })}
        />
      </label>
    );
  };
  function chooseKind(value: string) {
    const choose = () => type({ category: isImportModuleKind(value) ? value : undefined });
    if (value === 'bible') withConsent(choose);
    else choose();
  }

  return (
    <Fold
      title={
        <>
          {t.heading}{' '}
          <span className="hvi-hint">
            {dotted(
              shown.title,
              shown.code,
              typed.category || shown.code ? kindLabel(shown.category) : t.auto,
              shown.code && shown.language,
            )}
          </span>
        </>
      }
    >
      <p className="hvi-hint">{t.lead}</p>
      <div className="hv-import__fields">
        {field('code', t.codePlaceholder, t.codeHint)}
        {field('title', t.titlePlaceholder)}
        <div className="hvi-field">
          <span className="hvi-label" data-tooltip={t.help.category}>
            {t.labels.category}
          </span>
          <ChoiceSelect
            label={t.labels.category}
            value={typed.category ?? ''}
            options={[auto, ...kindChoices()]}
            disabled={busy}
            tooltip={importCategoryDescription(shown.category, locale)}
            onChange={chooseKind}
          />
        </div>
        <div className="hvi-field">
          <span className="hvi-label" data-tooltip={t.help.format}>
            {t.labels.format}
          </span>
          <ChoiceSelect
            label={t.labels.format}
            value={typed.format ?? ''}
            disabled={busy}
            options={[
              auto,
              ...IMPORT_FORMATS.map(({ format }) => ({ value: format, label: importFormatLabel(format, locale) })),
            ]}
            tooltip={typed.format ? importFormatTooltip(typed.format, locale) : t.autoHint}
            onChange={(value) => type({ format: IMPORT_FORMATS.find(({ format }) => format === value)?.format })}
          />
        </div>
        {field('language', 'ko, en...')}
        {field('licenseName')}
      </div>
    </Fold>
  );
}
