import './pageFrames.css';
import type { ComponentProps } from 'react';
import { classNames } from './classNames';

interface WorkspaceHeroProps extends ComponentProps<'section'> {
  as?: 'section' | 'header';
  variant?: string;
  /** Stays in sight while the screen scrolls. */
  pinned?: boolean;
  pinnedClassName?: string;
}

/** The head of a screen: what it is for and what to start with. @public */
export function WorkspaceHero({
  as: Frame = 'section',
  variant = 'default',
  pinned,
  pinnedClassName,
  className,
  ...rest
}: WorkspaceHeroProps) {
  const classes = classNames(`workspace-hero workspace-hero--${variant}`, pinned && pinnedClassName, className);
  return <Frame className={classes} {...rest} />;
}

/** @public */
export function WorkspaceEmptyState({ className, ...rest }: ComponentProps<'div'>) {
  return <div className={classNames('workspace-empty-state', className)} {...rest} />;
}
