import { importAccountTexts } from '../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../platform';
import type { LeftOut } from './engine';

export function LeftOutLine({ reason, count, examples }: LeftOut) {
  const t = useTexts(importAccountTexts);
  return (
    <>
      {fill(t.reasons[reason], { count })}
      {examples.length > 0 && (
        <span className="hvi-hint">{` (${t.example}: ${examples.map((text) => `“${text}”`).join(', ')})`}</span>
      )}
    </>
  );
}

/** Names what an import leaves out. It stands before the approval, in full size, and again in the result. */
export function LeftOutList({ leftOut }: { leftOut?: readonly LeftOut[] }) {
  const t = useTexts(importAccountTexts);
  if (!leftOut?.length) return null;
  return (
    <section className="hvi-note hvi-note--warn" aria-label={t.title}>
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
