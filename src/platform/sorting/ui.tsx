// Imported by itself, not with `platform/ui`: the first screen doesn't need its library.
export { SortableList, withMoved } from './SortableList';
