/*
 * Draws the edited verses as two lists, one for spacing and one for letters, over a shared frame
 * with heading, delete buttons and pages. The frame hands the edits of the shown page and a `row`
 * function to the caller's `page`, which adds the details that differ between the lists. No edit
 * is kept or changed here: deletions go out through the callbacks, and the shorter list comes back
 * in the props.
 */
import { Trash2 } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { bibleSpacingTexts } from '../../../i18n';
import { fillTextPlaceholders, inBackground, useI18n, useTexts } from '../../../platform';
import { Badge, Button } from '../../../platform/ui';
import { type LetterEdit, type SpacingEdit, verseKeyOf } from '../bibleEditRecord';
import { type EditStatus, readEditStatus } from '../editExport';
import { Paged } from './Paged';
import { VerseName } from './VerseName';

export function EditTime({ at }: { at: number }) {
  const { locale } = useI18n();
  // A time of 0 stands for none and gives a dash, not a date in 1970.
  return at ? new Date(at).toLocaleString(locale === 'ko' ? 'ko-KR' : 'en-US') : '-';
}

interface EditedVersesProps<Edit> {
  title: string;
  none: string;
  edits: readonly Edit[];
  onDelete(edit: Edit): void;
  onDeleteAll(): void;
  /** Between the heading and the list. */
  children: ReactNode;
  /**
   * Gets the edits of the shown page only. It may answer with a component, as `RewordedVerses`
   * does, so that hooks can work on just that page.
   */
  page(edits: readonly Edit[], row: (edit: Edit, details: ReactNode) => ReactNode): ReactNode;
}

/** The verses that the user or the rules have edited, each with a way back. */
function EditedVerses<Edit extends SpacingEdit | LetterEdit>(props: EditedVersesProps<Edit>) {
  const { title, none, edits, onDelete, onDeleteAll, children, page } = props;
  const { t } = useI18n();
  const texts = useTexts(bibleSpacingTexts);
  // The verse is the React key, so a list may hold just one edit for a verse.
  const row = (edit: Edit, details: ReactNode) => (
    <li key={verseKeyOf(edit)} className="hvi-row">
      <span className="hvi-row__text">
        <span className="hvi-row__title">
          <VerseName place={edit} />
        </span>
        <span className="hvi-row__sub">{details}</span>
      </span>
      <Button variant="ghost" size="sm" icon aria-label={t.common.delete} onClick={() => onDelete(edit)}>
        <Trash2 size={15} aria-hidden />
      </Button>
    </li>
  );
  // Heading and delete-all go by the whole list, not by the page: with 45 edits the heading counts
  // 45 while the first page shows 30.
  return (
    <section className="hv-spacing__group">
      <div className="hv-head">
        <h3 className="hvi-label">{fillTextPlaceholders(title, { n: edits.length })}</h3>
        <div className="hv-head__actions">
          <Button variant="ghost" size="sm" disabled={!edits.length} onClick={onDeleteAll}>
            {texts.deleteAll}
          </Button>
        </div>
      </div>
      {children}
      {edits.length ? (
        <Paged items={edits} pageSize={30}>
          {(shown) => <ul className="hvi-list hvi-list--lines">{page(shown, row)}</ul>}
        </Paged>
      ) : (
        <p className="hvi-hint">{none}</p>
      )}
    </section>
  );
}

type ListProps<Edit> = Pick<EditedVersesProps<Edit>, 'edits' | 'onDelete' | 'onDeleteAll'>;

export function SpacedVerses(props: ListProps<SpacingEdit>) {
  const texts = useTexts(bibleSpacingTexts).spacing;
  // `origin` picks its own label, so each origin an edit can have needs a text of the same name.
  return (
    <EditedVerses
      {...props}
      title={texts.title}
      none={texts.none}
      page={(edits, row) =>
        edits.map((edit) =>
          row(
            edit,
            <>
              {texts[edit.origin]} · <EditTime at={edit.updatedAt} />
            </>,
          ),
        )
      }
    >
      <p className="hvi-hint">{texts.note}</p>
    </EditedVerses>
  );
}

/** Letter edits, each with word when the Bible has another text by now. */
function LetterRows({
  edits,
  row,
}: {
  edits: readonly LetterEdit[];
  row(edit: LetterEdit, details: ReactNode): ReactNode;
}) {
  const texts = useTexts(bibleSpacingTexts).letters;
  const [statuses, setStatuses] = useState<readonly EditStatus[]>([]);
  // The time belongs in the key: a verse that is edited again keeps its verse key but needs its
  // status read anew.
  const keys = edits.map((edit) => `${verseKeyOf(edit)} ${edit.updatedAt}`).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same edits come in a new list with each drawing.
  useEffect(() => {
    let isCurrent = true;
    // Statuses are matched to edits by their index, so those of the former page are dropped first;
    // otherwise a row could keep the badge of another verse.
    setStatuses([]);
    inBackground('edit status', async () => {
      const read = await readEditStatus(edits);
      if (isCurrent) setStatuses(read);
    });
    return () => {
      isCurrent = false;
    };
  }, [keys]);
  return edits.map((edit, index) => {
    // While the statuses are being read, or if that fails, a row counts as applied and has no
    // badge.
    const status = statuses[index] ?? 'applied';
    return row(
      edit,
      <>
        <EditTime at={edit.updatedAt} /> {status !== 'applied' && <Badge tone="warn" text={texts[status]} />}
      </>,
    );
  });
}

/**
 * `children` is taken out of the props so that the note can be put before it.
 */
export function RewordedVerses({ children, ...props }: ListProps<LetterEdit> & { children: ReactNode }) {
  const texts = useTexts(bibleSpacingTexts).letters;
  return (
    <EditedVerses
      {...props}
      title={texts.title}
      none={texts.none}
      page={(edits, row) => <LetterRows edits={edits} row={row} />}
    >
      <p className="hvi-hint">{texts.note}</p>
      {children}
    </EditedVerses>
  );
}
