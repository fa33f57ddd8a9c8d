export { registerBeforeExitHook, saveEverything } from './exit';
