import type { ReactNode } from 'react';
import { classNames } from '../widgets/classNames';
import { BADGE_TONE_GLYPHS, type BadgeTone } from './badgeTones';

export interface BadgeProps {
  text: ReactNode;
  tone?: BadgeTone;
  className?: string;
  title?: string;
}

export function Badge({ text, tone, className, title }: BadgeProps) {
  return (
    <span className={classNames('hvi-badge', `hvi-badge--${tone ?? 'plain'}`, className)} title={title}>
      {tone ? (
        <>
          <span aria-hidden>{BADGE_TONE_GLYPHS[tone]}</span> {text}
        </>
      ) : (
        text
      )}
    </span>
  );
}
