import { useEffect } from 'react';
import { useI18n } from '../../platform';
import { listenToVault } from './vaultEvents';

/** Keeps the frame informed of the books' analysis, in the language that is shown. */
export default function VaultListener() {
  const { locale } = useI18n();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the backend words its news when it sends them.
  useEffect(listenToVault, [locale]);
  return null;
}
