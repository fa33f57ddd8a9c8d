import { useEffect, useState } from 'react';
import { importResultTexts } from '../i18n';
import {
  type BibleValidation,
  type BookValidation,
  bibleStructureStatusLabel,
  shownSourceName,
  summarizeBibleValidation,
  type UserImportReport,
} from '../modules';
import { LeftOutList } from '../modules/ui';
import { copyTextToClipboard, fillTextPlaceholders as fill, getElectronAPI, useI18n, useTexts } from '../platform';
import { Badge, Button } from '../platform/ui';
import { localizeBookName } from '../scripture/references';
import { Facts, NamedLine } from './Facts';
import { dotted } from './fieldHelp';
import { structureHintLabel } from './pipeline';

const SHOWN_MISSING_BOOKS = 12;
const COPIED_MS = 2000;

function BookLine({ book }: { book: BookValidation }) {
  const t = useTexts(importResultTexts);
  const { locale } = useI18n();
  const { rawName, canonicalName } = book;
  const known = canonicalName && localizeBookName(canonicalName, locale);
  const name = known && canonicalName !== rawName ? `${known} (${rawName})` : (known ?? rawName);
  const issues = book.chapterIssues.map((issue) => `${issue.chapter}(${issue.versesFound}/${issue.versesExpected})`);
  return (
    <li>
      <b>{name}</b>{' '}
      {`${t.chapters} ${book.chaptersFound}/${book.chaptersExpected || '—'} · ${t.bookVerses} ${book.versesFound}/${book.versesExpected || '—'}`}
      <NamedLine name={t.missingChapters} text={book.missingChapters.join(', ')} />
      <NamedLine name={t.mismatch} text={issues.join(', ')} />
    </li>
  );
}

function Validation({ validation, status }: { validation: BibleValidation; status: string }) {
  const t = useTexts(importResultTexts);
  const { locale } = useI18n();
  const [isOpen, setIsOpen] = useState(false);
  const unlisted = validation.missingBooks.length - SHOWN_MISSING_BOOKS;
  return (
    <>
      <h3>{t.validation}</h3>
      <Facts
        facts={[
          [t.booksMatched, `${validation.canonicalBooksMatched}/${validation.booksExpected}`],
          [t.totalVerses, validation.totalVerses],
          [t.completeness, `${validation.completenessPercent}%`],
          [t.status, status],
        ]}
      />
      <NamedLine
        name={t.missingBooks}
        text={
          validation.missingBooks
            .slice(0, SHOWN_MISSING_BOOKS)
            .map((book) => localizeBookName(book, locale))
            .join(', ') + (unlisted > 0 ? ` …(+${unlisted})` : '')
        }
      />
      <NamedLine name={t.unknownBooks} text={validation.unrecognizedBooks.join(', ')} />
      {validation.warnings.map((warning) => (
        <p key={warning} className="hvi-hint">
          ⚠ {warning}
        </p>
      ))}
      <Button variant="ghost" size="sm" aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        {isOpen ? t.hideBooks : t.showBooks}
      </Button>
      {isOpen && (
        <ul className="hv-import__scroll">
          {validation.books.map((book) => (
            <BookLine key={book.rawName} book={book} />
          ))}
        </ul>
      )}
    </>
  );
}

/** Only a file on the disk is a place that the user can go to. */
function StoragePlace({ storagePath = '' }: UserImportReport) {
  const t = useTexts(importResultTexts);
  const [isCopied, setIsCopied] = useState(false);
  useEffect(() => {
    const timer = isCopied ? setTimeout(() => setIsCopied(false), COPIED_MS) : undefined;
    return () => clearTimeout(timer);
  }, [isCopied]);
  const shell = getElectronAPI()?.shell;
  return (
    <div className="hv-import__bar">
      <span className="hvi-hint" data-tooltip={t.onDisk.hint}>{`${t.onDisk.title}: ${storagePath}`}</span>
      <Button
        variant="ghost"
        size="sm"
        onClick={() =>
          copyTextToClipboard(storagePath).then(
            () => setIsCopied(true),
            () => {},
          )
        }
      >
        {isCopied ? t.copied : t.copy}
      </Button>
      {shell && (
        <Button variant="ghost" size="sm" onClick={() => shell.showItemInFolder(storagePath)}>
          {t.reveal}
        </Button>
      )}
    </div>
  );
}

export function ImportResultCard({ report }: { report: UserImportReport }) {
  const t = useTexts(importResultTexts);
  const isKo = useI18n().locale === 'ko';
  const { bibleValidation: validation, verseCount, entryCount } = report;
  const isSuccess = report.status === 'success';
  const status = validation ? bibleStructureStatusLabel(validation.structureStatus, isKo) : '';
  function summary() {
    if (!isSuccess) return report.error || t.failed;
    if (validation) return dotted(status, summarizeBibleValidation(report, isKo) ?? '');
    const count = (verseCount || entryCount)?.toLocaleString();
    return verseCount || entryCount ? fill(verseCount ? t.verses : t.entries, { count }) : t.saved;
  }
  return (
    <section className="hv-import__block">
      <p>
        <Badge tone={isSuccess ? 'ok' : 'bad'} text={isSuccess ? t.success : t.failed} /> {summary()}
      </p>
      <LeftOutList leftOut={report.leftOut} />
      <Facts
        facts={[
          [t.source, report.sourceFileName && shownSourceName(report.sourceFileName)],
          [t.title, dotted(report.registeredTitle, report.registeredCode)],
          [
            t.category,
            dotted(
              isKo ? report.menuCategoryLabelKo : report.menuCategoryLabelEn,
              report.detectedFormat?.toUpperCase(),
            ),
          ],
        ]}
      />
      {isSuccess && report.storageKind === 'electron_file' && <StoragePlace {...report} />}
      <NamedLine
        name={t.structure}
        text={dotted(...(report.structureHints ?? []).map((hint) => structureHintLabel(hint, isKo)))}
      />
      {validation && <Validation validation={validation} status={status} />}
    </section>
  );
}
