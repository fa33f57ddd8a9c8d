export { startApp } from './boot';
export { StillBeingBuilt } from './NotBuiltYet';
