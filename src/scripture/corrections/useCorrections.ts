import { useState, useSyncExternalStore } from 'react';
import {
  getCorrectionDictionaryVersion,
  getCorrectionRules,
  subscribeCorrectionDictionary,
} from './correctionDictionary';

/** The user's rules, also when they change. */
export const useCorrectionRules = () => useSyncExternalStore(subscribeCorrectionDictionary, getCorrectionRules);

/** How often the rules have changed since the component was first shown. */
export function useCorrectionDictionaryVersion(): number {
  const [first] = useState(getCorrectionDictionaryVersion);
  return useSyncExternalStore(subscribeCorrectionDictionary, getCorrectionDictionaryVersion) - first;
}
