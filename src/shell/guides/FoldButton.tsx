import { ChevronsDownUp, ChevronsUpDown, PanelTopClose, PanelTopOpen } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames, useI18n } from '../../platform';
import { setBibleHeroFolded, useBibleHeroFolded, useSermonDbCollapsed } from './folds';

interface FoldButtonProps {
  folded: boolean;
  /** The id of what it folds. */
  controls: string;
  className?: string;
  onClick(): void;
  children: ReactNode;
}

function FoldButton({ folded, controls, className, onClick, children }: FoldButtonProps) {
  const Icon = folded ? ChevronsUpDown : ChevronsDownUp;
  return (
    <button
      type="button"
      className={classNames('hvi-sguide__fold', className)}
      aria-expanded={!folded}
      aria-controls={controls}
      onClick={onClick}
    >
      <Icon size={14} aria-hidden />
      {children}
    </button>
  );
}

/** The study screen gives this id to what the button folds. */
export const BIBLE_HERO_FOLD_ID = 'hv-bible-hero-fold';

export function BibleHeroFoldButton() {
  const { locale } = useI18n();
  const folded = useBibleHeroFolded();
  const [unfold, fold] = locale === 'ko' ? ['펼치기', '접기'] : ['Unfold', 'Fold'];
  return (
    <FoldButton
      className="hv-bible-hero-fold-btn hv-wide"
      folded={folded}
      controls={BIBLE_HERO_FOLD_ID}
      onClick={() => setBibleHeroFolded(!folded)}
    >
      {folded ? unfold : fold}
    </FoldButton>
  );
}

/** Stands in the head of the saved sermons and folds what is above their list. */
export function SermonDbTopToggle() {
  const { locale } = useI18n();
  const [collapsed, setCollapsed] = useSermonDbCollapsed();
  const [expand, collapse] = locale === 'ko' ? ['펼치기', '접기'] : ['Expand', 'Collapse'];
  const word = collapsed ? expand : collapse;
  const Icon = collapsed ? PanelTopOpen : PanelTopClose;
  return (
    <button
      type="button"
      className="hv-sdb-toggle"
      aria-expanded={!collapsed}
      aria-label={locale === 'ko' ? `설교 자료 상단 영역 ${word}` : `${word} top area`}
      onClick={() => setCollapsed()}
    >
      <Icon size={14} aria-hidden />
      {word}
    </button>
  );
}
