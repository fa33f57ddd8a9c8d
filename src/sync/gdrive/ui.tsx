export { GoogleDriveConnectCard } from './GoogleDriveConnectCard';
