export { PlaceButton } from './PlaceButton';
