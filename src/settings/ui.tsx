export { StorageInventoryModal } from './storage/StorageInventoryModal';
