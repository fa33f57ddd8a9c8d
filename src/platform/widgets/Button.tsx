import { type ComponentProps, type RefObject, useImperativeHandle, useLayoutEffect, useRef } from 'react';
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

/** One that is disabled while it works has the focus again afterwards, unless the user has gone on meanwhile. */
function useKeptFocus(button: RefObject<HTMLButtonElement | null>, disabled = false): void {
  const hadFocus = useRef(false);
  useLayoutEffect(() => {
    const { activeElement, body } = document;
    const isFocused = activeElement === button.current;
    if (!disabled && hadFocus.current && (isFocused || activeElement === body))
      button.current?.focus({ preventScroll: true });
    hadFocus.current = disabled && isFocused;
  }, [button, disabled]);
}

export function Button({
  variant = 'primary',
  size = 'md',
  fullWidth = false,
  icon = false,
  type = 'button',
  className,
  ref,
  ...rest
}: ButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  useImperativeHandle(ref, () => button.current as HTMLButtonElement, []);
  useKeptFocus(button, rest.disabled);
  const classes = ['btn', VARIANTS[variant], `btn-${size}`, icon && 'btn-icon', fullWidth && 'w-full', className];
  return <button ref={button} type={type} className={classNames(classes)} {...rest} />;
}
