/*
 * Offers a button that opens the list of a slide's verse lines, on slides that have such lines and
 * in languages whose verses can be edited.
 */
import { BookOpen } from 'lucide-react';
import { lazy, Suspense, useMemo, useState } from 'react';
import type { SlideSpec } from '../../deck';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { canEditVerses } from '../../reader';
import { sermonLanguage } from '../../sermon';
import { Tool } from '../controls';
import { useDeck } from '../session/useDeck';
import { collectSlideVerseGroups } from './verseFix';

/**
 * The dialog's code is loaded when it is first rendered, not with the button.
 */
const VerseListDialog = lazy(() => import('./VerseListDialog'));

export function SlideVerseFixButton({ slide }: { slide: SlideSpec }) {
  const v = useTexts(studioTexts).verseFix;
  const [isOpen, setIsOpen] = useState(false);
  const sermon = useDeck((state) => state.sermon);
  const language = useMemo(() => sermonLanguage(sermon), [sermon]);
  if (!collectSlideVerseGroups(slide).length || !canEditVerses(language)) return null;
  // Suspense has no fallback, so nothing shows while the dialog loads. Closing unmounts it, which
  // drops its outcome and target.
  return (
    <>
      <Tool icon={BookOpen} data-testid="ppt-verse-fix" onClick={() => setIsOpen(true)}>
        {v.title}
      </Tool>
      <Suspense>{isOpen && <VerseListDialog slide={slide} onClose={() => setIsOpen(false)} />}</Suspense>
    </>
  );
}
