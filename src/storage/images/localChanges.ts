import { type AppEvents, announce, onAppEvent } from '../../platform';

type LocalChange = AppEvents['halvenmoor-local-data-changed'];

/** Tells the device sync which data set changed. Call it when the change is stored, not before. */
export const notifySyncEntryChanged = (kind: LocalChange['kind'], name: string) =>
  announce('halvenmoor-local-data-changed', { kind, name });

/** Hears every stored change of the sermon, idea-bank, library and catalog databases. */
export const onLocalWrite = (listener: () => void) =>
  onAppEvent('halvenmoor-local-data-changed', ({ kind }) => {
    if (kind === 'domain-db') listener();
  });
