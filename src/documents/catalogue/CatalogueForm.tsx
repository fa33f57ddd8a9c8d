import { pdfPreviewTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { type BookFormFields, CATEGORIES } from './catalogue';
import { CheckBox, LabelledText } from './controls';

const LINES = [
  'title',
  'originalTitle',
  'authors',
  'subcategory',
  'language',
  'publisher',
  'publicationYear',
  'bibleVersion',
  'tags',
] as const;
const AREAS = ['description', 'userNotes'] as const;

interface CatalogueFormProps {
  form: BookFormFields;
  showsProblems: boolean;
  onChange(change: Partial<BookFormFields>): void;
}

export function CatalogueForm({ form, showsProblems, onChange }: CatalogueFormProps) {
  const t = useTexts(pdfPreviewTexts).form;
  const choose = (key: string, isOn: boolean) =>
    onChange({ categories: isOn ? [...form.categories, key] : form.categories.filter((other) => other !== key) });
  return (
    <>
      <h3>{t.heading}</h3>
      <div className="hv-pdf-import__fields">
        {LINES.map((name) => (
          <LabelledText
            key={name}
            label={t.labels[name]}
            placeholder={t.examples[name]}
            value={form[name]}
            problem={showsProblems && name === 'title' && !form.title.trim() ? t.needsTitle : undefined}
            onChange={(value) => onChange({ [name]: value })}
          />
        ))}
      </div>
      <div className="hvi-field" role="group" aria-label={t.categoriesHeading}>
        <span className="hvi-label">{t.categoriesHeading}</span>
        <div className="hv-pdf-import__bar">
          {CATEGORIES.map((key) => (
            <CheckBox
              key={key}
              label={t.categories[key]}
              checked={form.categories.includes(key)}
              onChange={(isOn) => choose(key, isOn)}
            />
          ))}
        </div>
        {showsProblems && !form.categories.length && (
          <span className="hvi-error" role="alert">
            {t.needsCategory}
          </span>
        )}
      </div>
      {AREAS.map((name) => (
        <LabelledText
          key={name}
          rows={2}
          label={t.labels[name]}
          value={form[name]}
          onChange={(value) => onChange({ [name]: value })}
        />
      ))}
    </>
  );
}
