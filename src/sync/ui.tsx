export { SyncPanel, SyncRowSummary } from './SyncPanel';
