import { BookOpen } from 'lucide-react';
import { lazy, Suspense, useState } from 'react';
import type { SlideSpec } from '../../deck';
import { studioTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Tool } from '../controls';
import { collectSlideVerseGroups } from './verseFix';

const VerseListDialog = lazy(() => import('./VerseListDialog'));

export function SlideVerseFixButton({ slide }: { slide: SlideSpec }) {
  const v = useTexts(studioTexts).verseFix;
  const [isOpen, setIsOpen] = useState(false);
  if (!collectSlideVerseGroups(slide).length) return null;
  return (
    <>
      <Tool icon={BookOpen} data-testid="ppt-verse-fix" onClick={() => setIsOpen(true)}>
        {v.title}
      </Tool>
      <Suspense>{isOpen && <VerseListDialog slide={slide} onClose={() => setIsOpen(false)} />}</Suspense>
    </>
  );
}
