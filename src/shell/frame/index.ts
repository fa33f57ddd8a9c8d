export {
  formatGreetingWithName,
  readDashboardUserName,
  readGreetingMix,
  writeGreetingMix,
} from './greeting';
export { isCompactShell, useCompactShell } from './layout';
export { showFromStart } from './room';
