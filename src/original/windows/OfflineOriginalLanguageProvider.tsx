import { createContext, lazy, type ReactNode, Suspense, useContext, useMemo, useState } from 'react';
import { parseStrongNumber } from '../lexicon/strongsNumber';

export const StrongsDictionaryWindow = lazy(() => import('./StrongsDictionaryWindow'));

const NO_WINDOW = { hasWindow: false, openStrongs(_text: string) {}, closeStrongs() {} };
const StrongsWindowContext = createContext(NO_WINDOW);

/** Opens the Strong's dictionary window of the screen; outside the provider nothing happens. */
export const useStrongsDictionary = () => useContext(StrongsWindowContext);

/** Gives a screen its Strong's dictionary window. The lexicon loads with the first original text or number. */
export function OfflineOriginalLanguageProvider({ children }: { children: ReactNode }) {
  const [strong, setStrong] = useState<string | null>(null);
  const context = useMemo(
    () => ({
      hasWindow: true,
      openStrongs(text: string) {
        const number = parseStrongNumber(text);
        if (number?.length === 5) setStrong(number);
      },
      closeStrongs: () => setStrong(null),
    }),
    [],
  );
  return (
    <StrongsWindowContext value={context}>
      {children}
      <Suspense>
        {strong && <StrongsDictionaryWindow key={strong} strong={strong} onClose={context.closeStrongs} />}
      </Suspense>
    </StrongsWindowContext>
  );
}
