export { ImportMethodCard } from './ImportMethodCard';
export { ImportTilePicker } from './ImportTilePicker';
