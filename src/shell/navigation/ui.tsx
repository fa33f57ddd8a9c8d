export { StillBeingBuilt } from './NotBuiltYet';
export { useLoaded } from './viewHost';
