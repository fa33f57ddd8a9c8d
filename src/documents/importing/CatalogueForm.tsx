import { useStore } from 'zustand';
import { pdfPreviewTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { CATEGORIES } from './catalogue';
import { CheckBox, TextField } from './controls';
import type { PdfDraft } from './pdfDraft';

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

export function CatalogueForm({ draft }: { draft: PdfDraft }) {
  const t = useTexts(pdfPreviewTexts).form;
  const form = useStore(draft.store, (state) => state.form);
  const showsProblems = useStore(draft.store, (state) => state.showsProblems);
  if (!form) return null;
  const choose = (key: string, isOn: boolean) =>
    draft.editForm({ categories: isOn ? [...form.categories, key] : form.categories.filter((other) => other !== key) });
  return (
    <>
      <h3>{t.heading}</h3>
      <div className="hv-pdf-import__fields">
        {LINES.map((name) => (
          <TextField
            key={name}
            label={t.labels[name]}
            placeholder={t.examples[name]}
            value={form[name]}
            problem={showsProblems && name === 'title' && !form.title.trim() ? t.needsTitle : undefined}
            onChange={(value) => draft.editForm({ [name]: value })}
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
        <TextField
          key={name}
          rows={2}
          label={t.labels[name]}
          value={form[name]}
          onChange={(value) => draft.editForm({ [name]: value })}
        />
      ))}
    </>
  );
}
