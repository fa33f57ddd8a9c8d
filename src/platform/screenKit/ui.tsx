export { Badge } from './Badge';
export { Breadcrumbs } from './Breadcrumbs';
export { EmptyStateCard } from './EmptyStateCard';
export { HubMetricTile, HubNavTile, HubSectionTile, HubTileGroup } from './hubTiles';
export { NextStepLine } from './NextStepLine';
export { ListRow, OptionFold, OptionRow, StatusRow } from './rows';
export { type Step, StepList } from './StepList';
export { Tile, TileGrid } from './Tile';
