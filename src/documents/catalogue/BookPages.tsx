import './catalogue.css';
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { bookPagesTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  formatDateTime,
  holdCloseFor,
  notify,
  useI18n,
  useTexts,
} from '../../platform';
import { Button, Fold } from '../../platform/ui';
import { registerBeforeExitHook } from '../../shell';
import {
  type PageVersion,
  type StoredPage,
  sqliteDocumentLibraryGetPages,
  sqliteDocumentLibraryGetVersionHistory,
  sqliteDocumentLibraryUpdatePageText,
  sqliteFlushPersist,
} from '../../storage';
import { LabelledText, PageTurner } from './controls';

/** Stores what is being typed; undefined while there is nothing to store. */
let storeTyping: (() => Promise<void>) | undefined;
async function storeBeforeEnd(): Promise<void> {
  await storeTyping?.();
  await sqliteFlushPersist();
}
registerBeforeExitHook(storeBeforeEnd);
holdCloseFor({ isWaiting: () => storeTyping !== undefined, finish: storeBeforeEnd });

interface PageTextProps {
  page: StoredPage;
  text: string;
  setText(text: string): void;
  /** By page, what was last given to the store. */
  given: RefObject<Record<number, string>>;
  onStored(body: string): void;
}

/** What is typed is stored when the field is left, also by ending the app. */
function PageText({ page, text, setText, given, onStored }: PageTextProps) {
  const { document_id: id, page_number: number, body } = page;
  const t = useTexts(bookPagesTexts);
  const { locale } = useI18n();
  const [earlier, setEarlier] = useState<readonly PageVersion[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each stored text leaves an earlier one.
  useEffect(() => {
    sqliteDocumentLibraryGetVersionHistory(id, number).then(setEarlier, console.warn);
  }, [id, number, body]);

  async function put(typed: string): Promise<void> {
    if (typed === (given.current[number] ?? body)) return;
    given.current[number] = typed;
    try {
      await sqliteDocumentLibraryUpdatePageText(id, number, typed);
      onStored(typed);
    } catch (error) {
      delete given.current[number];
      throw error;
    }
  }
  async function store(typed: string) {
    setText(typed);
    await put(typed).catch((error) => notify({ type: 'error', message: errorMessage(error) }));
  }
  const putTyped = useEffectEvent(() => put(text));
  useEffect(() => {
    storeTyping = text === body ? undefined : () => putTyped();
  }, [text, body]);
  // The field may go without having been left.
  const leave = useEffectEvent(() => store(text));
  useEffect(
    () => () => {
      storeTyping = undefined;
      void leave();
    },
    [],
  );

  return (
    <>
      <LabelledText label={t.body} rows={12} value={text} onChange={setText} onBlur={() => store(text)} />
      {earlier.length > 0 && (
        <Fold title={fill(t.earlier, { count: earlier.length })}>
          {earlier.map(({ id: version, version_timestamp, original_body }) => (
            <div key={version} className="hv-pdf-import__row">
              <div className="hv-pdf-import__bar">
                <span className="hvi-hint">{formatDateTime(version_timestamp, locale)}</span>
                <Button variant="ghost" size="sm" onClick={() => store(original_body)}>
                  {t.useAgain}
                </Button>
              </div>
              <p className="hv-pdf-import__earlier">{original_body}</p>
            </div>
          ))}
        </Fold>
      )}
    </>
  );
}

/** The pages of a book as the search reads them, to be corrected by hand. */
export function BookPages({ id }: { id: string }) {
  const t = useTexts(bookPagesTexts);
  const [pages, setPages] = useState<readonly StoredPage[]>();
  const [number, setNumber] = useState(1);
  // Not in the page's own field: the user may turn back before the store has it.
  const [typed, setTyped] = useState<Record<number, string>>({});
  const given = useRef<Record<number, string>>({});
  useEffect(() => {
    sqliteDocumentLibraryGetPages(id).then(setPages, (error) => {
      console.warn('[library] the pages of a book could not be read', error);
      setPages([]);
    });
  }, [id]);
  if (!pages) return <span className="hvi-spinner" aria-hidden />;
  const page = pages[number - 1];
  // A book that was not read yet has an empty page in their place; a text in it would pass for the whole book.
  if (!page || pages.every(({ body }) => !body.trim())) return <p className="hvi-hint">{t.noText}</p>;
  return (
    <div className="hv-pdf-import">
      <PageTurner page={number} count={pages.length} onTurn={setNumber} />
      <PageText
        key={page.page_number}
        page={page}
        text={typed[page.page_number] ?? page.body}
        setText={(text) => setTyped((all) => ({ ...all, [page.page_number]: text }))}
        given={given}
        onStored={(body) =>
          setPages((all) => all?.map((each) => (each.page_number === page.page_number ? { ...each, body } : each)))
        }
      />
    </div>
  );
}
