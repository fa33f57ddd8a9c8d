export {
  formatGreetingWithName,
  readDashboardUserName,
  readGreetingMix,
  writeDashboardUserName,
  writeGreetingMix,
} from './greeting';
export { isCompactShell, useCompactShell } from './layout';
