import type { ComponentProps } from 'react';
import { classNames } from './classNames';

const VARIANTS = {
  primary: 'btn-primary',
  'primary-indigo': 'btn-primary btn-primary--indigo',
  'primary-amber': 'btn-primary btn-primary--amber',
  'primary-teal': 'btn-primary btn-primary--teal',
  'primary-violet': 'btn-primary btn-primary--violet',
  'primary-analysis': 'btn-primary btn-primary--analysis',
  secondary: 'btn-secondary',
  'secondary-indigo': 'btn-secondary btn-secondary--indigo',
  ghost: 'btn-ghost',
  danger: 'btn-danger',
};

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: keyof typeof VARIANTS;
  size?: 'sm' | 'md' | 'lg' | 'xl';
  fullWidth?: boolean;
  /** Square, for an icon alone; give it an `aria-label`. */
  icon?: boolean;
}

export function Button({
  variant = 'primary',
  size = 'md',
  fullWidth = false,
  icon = false,
  type = 'button',
  className,
  ...rest
}: ButtonProps) {
  const classes = ['btn', VARIANTS[variant], `btn-${size}`, icon && 'btn-icon', fullWidth && 'w-full', className];
  return <button type={type} className={classNames(classes)} {...rest} />;
}
