import { useEffect, useState } from 'react';
import { findReadAloudElement, resolveReadAloudText, type SpeechLanguageSlot } from '../../scripture';

/** The language in which a region is read: it follows the browser when that translates the page. */
export function useReadAloudLanguage(
  playbackKey: string | null,
  text: string,
  metadataLanguageCode?: string,
  fallbackLang: SpeechLanguageSlot = 'ko',
): SpeechLanguageSlot {
  const [found, setFound] = useState<{ playbackKey: string; lang: SpeechLanguageSlot }>();
  useEffect(() => {
    if (!playbackKey || !text.trim()) return;
    const look = () => {
      const { lang } = resolveReadAloudText({ text, playbackKey, metadataLanguageCode, fallbackLang });
      setFound((before) =>
        before?.playbackKey === playbackKey && before.lang === lang ? before : { playbackKey, lang },
      );
    };
    look();
    const region = findReadAloudElement(playbackKey);
    const changes = new MutationObserver(look);
    if (region) changes.observe(region, { childList: true, subtree: true, characterData: true });
    return () => changes.disconnect();
  }, [playbackKey, text, metadataLanguageCode, fallbackLang]);
  return text.trim() && found?.playbackKey === playbackKey ? found.lang : fallbackLang;
}
