import { ChevronsDownUp, ChevronsUpDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames, useI18n } from '../../platform';
import { setBibleHeroFolded, useBibleHeroFolded } from './folds';

interface FoldButtonProps {
  folded: boolean;
  /** The id of what it folds. */
  controls: string;
  className?: string;
  onClick(): void;
  children: ReactNode;
}

export function FoldButton({ folded, controls, className, onClick, children }: FoldButtonProps) {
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
      className="hv-bible-hero-fold-btn"
      folded={folded}
      controls={BIBLE_HERO_FOLD_ID}
      onClick={() => setBibleHeroFolded(!folded)}
    >
      {folded ? unfold : fold}
    </FoldButton>
  );
}
