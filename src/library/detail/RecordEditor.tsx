import { libraryTexts } from '../../i18n';
import { textOf, useTexts } from '../../platform';
import { LAST_DAY } from '../../platform/days';
import { type EditField, type RecordEdit, valueAt, withValueAt } from './recordEdit';

/** Title, date, and the texts of the record in the form that fits its kind. */
export function RecordEditor({ edit, onChange }: { edit: RecordEdit; onChange(edit: RecordEdit): void }) {
  const t = useTexts(libraryTexts).detail;
  const fieldOf = ({ label, path, isOneLine }: EditField) => {
    const Field = isOneLine ? 'input' : 'textarea';
    return (
      // biome-ignore lint/a11y/noLabelWithoutControl: `Field` is the control.
      <label key={path.join()} className={isOneLine ? 'hvi-field' : 'hvi-field col-span-full'}>
        <span className="hvi-label">{label}</span>
        <Field
          className="hvi-input"
          dir="auto"
          value={textOf(valueAt(edit.content, path))}
          onChange={(event) => onChange({ ...edit, content: withValueAt(edit.content, path, event.target.value) })}
        />
      </label>
    );
  };
  return (
    <div className="record-editor">
      <section>
        <label className="hvi-field">
          <span className="hvi-label">{t.title}</span>
          <input
            // biome-ignore lint/a11y/noAutofocus: the user has just asked to edit it.
            autoFocus
            data-autofocus
            className="hvi-input"
            value={edit.query}
            onChange={(event) => onChange({ ...edit, query: event.target.value })}
          />
        </label>
        <label className="hvi-field">
          <span className="hvi-label">{t.date}</span>
          <input
            type="date"
            max={LAST_DAY}
            className="hvi-input"
            value={edit.editDate}
            onChange={(event) => onChange({ ...edit, editDate: event.target.value })}
          />
        </label>
      </section>
      {edit.form.map(({ title, fields }, at) => (
        <section key={at} aria-label={title}>
          {title && <h3 className="col-span-full">{title}</h3>}
          {fields.map(fieldOf)}
        </section>
      ))}
    </div>
  );
}
