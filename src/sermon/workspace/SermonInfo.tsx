/*
 * Shows the head of the open sermon and lets its title and details be edited. Edits go through
 * `changeSermon` with the sermon's id and come back through the hooks, so no field has a copy
 * here. The one thing remembered is the title from before an edit, which the content needs in
 * order to follow the new title when the field is left.
 */
import { ChevronDown, ChevronUp, History } from 'lucide-react';
import { useDeferredValue, useMemo, useRef } from 'react';
import { sermonTexts } from '../../i18n';
import { fillTextPlaceholders, findTokenUsage, notify, trimmedTextOf, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { detectSermonType, followTitle } from '../documents';
import { TokenUsageStrip } from '../drafting/TokenUsageStrip';
import { useManuscriptFacts } from '../editor/manuscriptFacts';
import { useOutlines } from '../open/choices';
import { displayReference } from '../open/displayForm';
import { earlierText, lossText, switchText } from '../open/earlierTexts';
import { changeSermon } from '../open/openSermon';
import { fullTypeLabel } from '../open/sermonType';
import { useOpenSermon, useSermonFields, useWorkspace } from '../open/useOpenSermon';
import { isSermonDraft } from '../records';
import { GroundingEvidencePanel } from '../study/GroundingEvidencePanel';
import { readEvents } from '../text/jsonFields';
import { SermonMetaFields } from './SermonMetaFields';
import { useDeskFold } from './useDeskFold';

/** Brings back the text that something else than typing has replaced. */
function EarlierTextButton() {
  const t = useTexts(sermonTexts).earlier;
  const workspace = useWorkspace();
  const sermon = useOpenSermon((open) => open.sermon);
  // Typing doesn't wait for the comparison.
  const settled = useDeferredValue(sermon);
  // The comparison runs again only when the deferred sermon changes, so during fast typing the
  // button may lag behind the text a little.
  const earlier = useMemo(() => settled && earlierText(settled), [settled]);
  // Both need checking: when a sermon closes, the deferred value can still be the old one, and
  // `earlier` would then belong to a sermon that is no longer open.
  if (!sermon || !earlier) return null;
  // Worked out before the switch, so the tooltip and the message afterwards speak of the same
  // text.
  const lost = lossText(earlier);
  const bringBack = async () => {
    // Awaited, so the success message appears only once the change has gone through; if it fails,
    // there is none.
    await changeSermon(sermon.id, switchText, { workspace });
    // What has changed may be out of sight.
    notify({ type: 'success', message: fillTextPlaceholders(t.isBack, { lost }) });
  };
  return (
    <Button variant="ghost" size="sm" title={fillTextPlaceholders(t.hint, { lost })} onClick={bringBack}>
      <History size={14} aria-hidden />
      {t.button}
    </Button>
  );
}

/** The title, the passage and the details: they scroll away with the page. */
export function SermonInfo() {
  const t = useTexts(sermonTexts);
  const { locale } = useI18n();
  const sermon = useSermonFields();
  // Folds the detail fields and the token usage together.
  const [isOpen, setOpen] = useDeskFold('info');
  const workspace = useWorkspace();
  const isOutline = useOutlines((all) => all[workspace].side === 'fields');
  // Filled on focus and read on blur. Each keystroke already stores the new title, so by then the
  // sermon itself no longer holds the old one, and `followTitle` needs both. A ref will do, since
  // nothing on the screen depends on it.
  const titleBefore = useRef('');
  const goToText = useManuscriptFacts((facts) => facts.goToText);
  // Has to stay below all the hooks: React needs the same hooks in the same order on each render,
  // with or without a sermon.
  if (!sermon) return null;
  const type = detectSermonType(sermon);
  const usage = findTokenUsage(sermon);
  // Shown only while the outline of this workspace is on its 'fields' side.
  const brief = trimmedTextOf(readEvents(sermon).preaching_brief);
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  return (
    <div className="hv-paper__info">
      <input
        className="hv-paper__title"
        aria-label={t.editor.title}
        placeholder={t.editor.title}
        value={sermon.title}
        onFocus={() => {
          titleBefore.current = sermon.title;
        }}
        onChange={({ target }) => changeSermon(sermon.id, { title: target.value })}
        onKeyDown={(event) => {
          // An Enter that confirms characters of an input method is left alone. Any other leads
          // from the title into the text.
          if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
          event.preventDefault();
          goToText();
        }}
        onBlur={() => changeSermon(sermon.id, (now) => ({ content: followTitle(now, titleBefore.current) }))}
      />
      <div className="hv-line">
        <p className="hv-paper__ref">{displayReference(sermon, locale)}</p>
        <span className="hvi-badge hv-wide" title={fullTypeLabel(type, sermon)}>
          {type ? t.sermonTypes[type].name : t.sermonTypes.unclassified}
        </span>
        {isSermonDraft(sermon) && <span className="hvi-badge hvi-badge--warn">{t.draft}</span>}
        <EarlierTextButton />
        <button type="button" className="hv-pick hv-cap" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          {t.meta.title}
          <Chevron size={14} aria-hidden />
        </button>
      </div>
      {isOpen && <SermonMetaFields sermon={sermon} />}
      {isOutline && brief && (
        <p className="hvi-hint">
          {t.editor.direction}: {brief}
        </p>
      )}
      {isOpen && usage && <TokenUsageStrip usage={usage} />}
      <GroundingEvidencePanel events={sermon.events} />
    </div>
  );
}
