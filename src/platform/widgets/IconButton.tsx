import type { IconComponent } from '../screenKit/icon';
import { Button, type ButtonProps } from './Button';

/** A small, quiet tool; its name is its tooltip. */
export const IconButton = ({
  icon: Icon,
  name,
  ...button
}: Omit<ButtonProps, 'icon'> & { icon: IconComponent; name: string }) => (
  <Button variant="ghost" size="sm" icon aria-label={name} title={name} {...button}>
    <Icon size={16} aria-hidden />
  </Button>
);
