import { useSyncExternalStore } from 'react';
import { isLoopbackUrl, onAppEvent } from '../../platform';
import { getVellicordApiBaseUrl } from '../cloud/apiAddress';

const onSessionChange = (listener: () => void) => onAppEvent('vellicord-session-changed', listener);

/** Follows a fact about the cloud session, such as `hasVellicordSession`. */
export const useVellicord = <Fact extends string | number | boolean>(read: () => Fact): Fact =>
  useSyncExternalStore(onSessionChange, read);

function onNetworkChange(listener: () => void): () => void {
  const listeners = new AbortController();
  window.addEventListener('online', listener, listeners);
  window.addEventListener('offline', listener, listeners);
  return () => listeners.abort();
}

/** A service on this very computer answers without any network. */
const isWithinReach = () => navigator.onLine !== false || isLoopbackUrl(getVellicordApiBaseUrl());

export const useCloudWithinReach = (): boolean => useSyncExternalStore(onNetworkChange, isWithinReach);
