export { ImportMethodCard } from './ImportMethodCard';
export { ImportTilePicker, type ImportTilePickerProps } from './ImportTilePicker';
