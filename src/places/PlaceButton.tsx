import './places.css';
import { Button, type ButtonProps, Tooltip } from '../platform/ui';

/** A button on the screen of a place, with a tip on what it does there. */
export const PlaceButton = ({ help, ...button }: ButtonProps & { help: string }) => (
  <Tooltip text={help}>
    <Button variant="secondary" {...button} />
  </Tooltip>
);
