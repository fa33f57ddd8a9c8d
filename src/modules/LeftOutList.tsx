import { importAccountTexts } from '../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../platform';
import { localizeBookName } from '../scripture/references';
import type { LeftOut } from './engine';

export function LeftOutLine({ reason, count, examples }: LeftOut) {
  const t = useTexts(importAccountTexts);
  const { locale } = useI18n();
  /** Many examples begin with the place of a verse, in Korean as it is stored. */
  const shown = (text: string) => text.replace(/^[가-힣]+(?= \d)/, (book) => localizeBookName(book, locale));
  return (
    <>
      {fill(t.reasons[reason], { count })}
      {examples.length > 0 && (
        <span className="hvi-hint">{` (${t.example}: ${examples.map((text) => `“${shown(text)}”`).join(', ')})`}</span>
      )}
    </>
  );
}

/** Names what an import leaves out. It stands before the approval, in full size, and again in the result. */
export function LeftOutList({ leftOut }: { leftOut?: readonly LeftOut[] }) {
  const t = useTexts(importAccountTexts);
  if (!leftOut?.length) return null;
  return (
    <section className="hvi-note hvi-note--warn flex-wrap" aria-label={t.title}>
      <b>{t.title}</b>
      <ul>
        {leftOut.map((each) => (
          <li key={each.reason}>
            <LeftOutLine {...each} />
          </li>
        ))}
      </ul>
    </section>
  );
}
