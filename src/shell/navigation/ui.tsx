export { StillBeingBuilt } from './NotBuiltYet';
