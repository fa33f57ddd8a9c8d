/*
 * Tells the user that the open draft and its stored row have parted, and offers to compare them or
 * to save the draft as a new sermon. A comparison reads the draft from memory and the row from the
 * store, reduces both to plain text and keeps the result as state. It is therefore a snapshot:
 * later edits appear only after another click.
 */
import { useState } from 'react';
import type { SermonRecord } from '../../api';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { buildPlainManuscriptFromFields } from '../documents';
import { parseSermonTags } from '../list/sermonFacts';
import { saveConflictedAsNewSermon } from '../open/lifeCycle';
import { presentSermon } from '../open/openSermon';
import { researchCards, STUDY_TABS, type StudyTab } from '../open/researchCards';
import { findSermon } from '../open/saveQueue';
import { useOpenSermon } from '../open/useOpenSermon';
import { contentAsText } from '../text';

const researchText = (sermon: SermonRecord, tab: StudyTab) =>
  researchCards(sermon, tab)
    .map(({ title, aside, parts }) =>
      [`${title} ${aside}`.trim(), ...parts.flatMap(({ paragraphs }) => paragraphs)].join('\n'),
    )
    .join('\n\n');

/**
 * Both sides must yield these texts in the same order and number, because comparedText matches
 * them by position.
 */
const textsBesideManuscript = (sermon: SermonRecord) => [
  parseSermonTags(sermon.tags)
    .map((tag) => `#${tag}`)
    .join(' '),
  buildPlainManuscriptFromFields(sermon),
  ...STUDY_TABS.map((tab) => researchText(sermon, tab)),
];

/** The title and the manuscript, and of everything else what the other side has not. */
function comparedText(sermon: SermonRecord, other = sermon): string {
  const others = textsBesideManuscript(other);
  // A text that differs is kept whole: with the tags "#a #b" against "#a", each side shows its
  // full line. When no other side is given, the sermon is compared with itself and only title and
  // manuscript remain.
  const own = textsBesideManuscript(sermon).filter((text, at) => text !== others[at]);
  return [sermon.title, contentAsText(sermon.content), ...own].filter(Boolean).join('\n\n');
}

/** Shown while the open sermon is in conflict with its stored row. */
export function ConflictBanner() {
  const t = useTexts(sermonTexts).conflict;
  const isCopyFailed = useOpenSermon(({ isRecoveryCopyFailed }) => isRecoveryCopyFailed);
  const [sides, setSides] = useState<{ name: string; text?: string }[]>([]);
  const [isSaving, setIsSaving] = useState(false);

  async function compare() {
    const draft = presentSermon();
    if (!draft) return;
    // After a failed read the handler returns undefined, so the draft can still be shown, without
    // a counterpart.
    const found = await findSermon('management', draft.id).catch((error) =>
      console.warn('Could not load saved sermon for comparison:', error),
    );
    const stored = found?.data;
    // An undefined text makes the page say that the version is unavailable, whereas an empty
    // string would count as a text.
    setSides([
      { name: t.draft, text: comparedText(draft, stored) },
      { name: t.stored, text: stored && comparedText(stored, draft) },
    ]);
  }

  async function saveAsNew() {
    // Disables the button while saving, so that a second click doesn't start another copy.
    setIsSaving(true);
    await saveConflictedAsNewSermon();
    setIsSaving(false);
  }

  return (
    <section className="hvi-note hvi-note--warn hv-conflict">
      <p role="status">{t.banner}</p>
      {isCopyFailed && <p role="alert">{t.copyFailed}</p>}
      <div className="hv-line">
        <Button variant="secondary" size="sm" onClick={compare}>
          {t.compare}
        </Button>
        <Button variant="secondary" size="sm" disabled={isSaving} onClick={saveAsNew}>
          {t.saveAsNew}
        </Button>
      </div>
      {sides.length > 0 && (
        <div className="hv-conflict__sides">
          {sides.map(({ name, text }) => (
            <section key={name} aria-label={name}>
              <h3>{name}</h3>
              <p>{text ?? t.unavailable}</p>
            </section>
          ))}
        </div>
      )}
    </section>
  );
}
