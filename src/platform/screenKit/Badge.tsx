import { classNames } from '../widgets/classNames';
import { BADGE_TONE_GLYPHS, type BadgeTone } from './badgeTones';

export interface BadgeProps {
  text: string;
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
