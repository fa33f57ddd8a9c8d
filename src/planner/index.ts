export { eventSetting, isEventSetting, replaceEventSetting } from './schedule/eventList';
export type { StorageInventory } from './storageInventory';
