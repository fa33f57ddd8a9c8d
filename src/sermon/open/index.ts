// For the screens that change sermons. `sermon/index.ts` must not lead here: `reader` and `ai` import it.
export * from './methodFields';
export * from './methodResults';
export { changeSermon, presentSermon } from './openSermon';
export { WorkspaceContext } from './useOpenSermon';
