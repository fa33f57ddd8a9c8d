import { importAnalysisTexts } from '../i18n';
import { type BookValidation, booksLackingChapters, booksLackingVerses } from '../modules';
import type { ImportModuleKind, SqliteCategorySuggestion } from '../modules/engine';
import { LeftOutList } from '../modules/ui';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../platform';
import { Fold, Switch } from '../platform/ui';
import { localizeBookName } from '../scripture/references';
import { Facts, NamedLine, OutcomeLines } from './Facts';
import { dotted } from './fieldHelp';
import { type ImportPreview, structureHintLabel } from './pipeline';

interface ImportAnalysisCardProps {
  preview: ImportPreview;
  approved: boolean;
  disabled: boolean;
  onApprove(approved: boolean): void;
  onCategory?(category: ImportModuleKind): void;
}

function SqliteTables({ tables, confidence, suggestedCategory, reasons }: SqliteCategorySuggestion) {
  const t = useTexts(importAnalysisTexts);
  return (
    <Fold title={dotted(t.sqlite, t.confidence[confidence], `${t.suggested}: ${t.kinds[suggestedCategory]}`)}>
      <ul className="hv-import__scroll hvi-hint">
        {reasons.map((reason) => (
          <li key={reason}>{reason}</li>
        ))}
        {tables.map(({ name, rowCount, columns }) => (
          <li key={name}>
            <b>{name}</b> · {dotted(`${rowCount.toLocaleString()} ${t.rows}`, columns.join(', '))}
          </li>
        ))}
      </ul>
    </Fold>
  );
}

const SHOWN_BOOKS = 5;

/** Names the books that lack something, with how much of each is there. */
function Lacking({
  text,
  books,
  found,
}: {
  text: string;
  books: BookValidation[];
  found(book: BookValidation): string;
}) {
  const { locale } = useI18n();
  if (!books.length) return null;
  const named = books
    .slice(0, SHOWN_BOOKS)
    .map((book) => `${localizeBookName(book.canonicalName ?? '', locale)} ${found(book)}`);
  const more = books.length - SHOWN_BOOKS;
  return (
    <p className="hvi-note hvi-note--warn">
      {fill(text, { books: named.join(', ') + (more > 0 ? ` …(+${more})` : '') })}
    </p>
  );
}

/** What is in a file and what would become of it, with the user's approval. */
export function ImportAnalysisCard({ preview, approved, disabled, onApprove, onCategory }: ImportAnalysisCardProps) {
  const t = useTexts(importAnalysisTexts);
  const isKo = useI18n().locale === 'ko';
  const { analysis, sqliteAnalysis, txtDirStats: texts, bibleValidation, canImport } = preview;
  return (
    <section className="hv-import__block" aria-label={t.heading}>
      <h3>{t.heading}</h3>
      <Facts
        facts={[
          [t.extension, analysis.extension],
          [t.format, isKo ? analysis.formatLabelKo : analysis.formatLabelEn],
          [t.category, isKo ? analysis.categoryLabelKo : analysis.categoryLabelEn],
          [t.sniff, analysis.contentSniffFormat?.toUpperCase() ?? '—'],
        ]}
      />
      <NamedLine
        name={t.structure}
        text={dotted(...analysis.structureHints.map((hint) => structureHintLabel(hint, isKo)))}
      />
      {sqliteAnalysis && <SqliteTables {...sqliteAnalysis} />}
      {sqliteAnalysis && onCategory && (
        <Switch<ImportModuleKind>
          label={t.category}
          value={preview.detectedCategory}
          onChange={onCategory}
          options={(['bible', 'dictionary', 'commentary'] as const).map((value) => ({
            value,
            label: t.convertAs[value],
            disabled,
          }))}
        />
      )}
      <h3>{t.preview}</h3>
      <Facts
        facts={[
          [t.code, preview.code],
          [t.title, preview.title],
          [t.verses, preview.verseCount],
          [t.entries, preview.entryCount],
        ]}
      />
      {texts && (
        <p>
          {dotted(
            fill(t.parsed, texts),
            texts.skippedCount && fill(t.skipped, { count: texts.skippedCount }),
            texts.booksFound?.length && fill(t.books, { count: texts.booksFound.length }),
          )}
        </p>
      )}
      {bibleValidation && <p>{fill(t.bible, { ...bibleValidation })}</p>}
      {bibleValidation && (
        <>
          <Lacking
            text={t.lackingChapters}
            books={booksLackingChapters(bibleValidation)}
            found={(book) => `${book.chaptersFound}/${book.chaptersExpected}`}
          />
          <Lacking
            text={t.lackingVerses}
            books={booksLackingVerses(bibleValidation)}
            found={(book) => `${book.versesFound}/${book.versesExpected}`}
          />
        </>
      )}
      <LeftOutList leftOut={preview.leftOut} />
      <OutcomeLines error={preview.previewError} message={canImport ? t.ready : undefined} />
      <label className="hvi-check">
        <input
          type="checkbox"
          checked={approved && canImport}
          disabled={!canImport || disabled}
          onChange={({ target }) => onApprove(target.checked)}
        />
        {t.approve}
      </label>
    </section>
  );
}
