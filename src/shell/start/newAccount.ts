import { create } from 'zustand';
import { onAppEvent } from '../../platform';

/** The name to greet; null when nobody is new. It waits here for the greeting, which loads after the first screen. */
export const useWelcome = create<{ name: string | null }>()(() => ({ name: null }));

export const listenForNewAccount = (): (() => void) =>
  onAppEvent('halvenmoor-welcome', (detail) =>
    useWelcome.setState({ name: typeof detail?.name === 'string' ? detail.name : '' }),
  );
