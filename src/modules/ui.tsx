export { LeftOutLine, LeftOutList } from './LeftOutList';
export { useConsentGate } from './manager/BibleRegistrationConsentDialog';
export { BibleVersionRegistry } from './manager/BibleVersionRegistry';
export { DownloadButton } from './manager/DownloadButton';
export { InstalledWorkButtons } from './manager/InstalledWorkButtons';
export { WorkCredit } from './manager/WorkCredit';
