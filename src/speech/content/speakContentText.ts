import { type SpeechLanguageSlot, suggestSpeechLanguage } from '../../scripture';
import { type ReadAloudOptions, speakPassageContent } from '../PassageTtsService';

/** A voice would say the marks. */
export const stripLightMarkdown = (text: string | null | undefined): string =>
  (text ?? '')
    .replace(/\*\*(.+?)\*\*/g, '$1')
    .replace(/\*(.+?)\*/g, '$1')
    .replace(/`(.+?)`/g, '$1')
    .replace(/^#+[ \t]*/gm, '')
    .replace(/\[([^\]]+)\]\([^)]*\)/g, '$1')
    .replaceAll('\r\n', '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

interface ContentOptions extends ReadAloudOptions {
  lang?: SpeechLanguageSlot;
  /** The language that the source declares. */
  metadataLanguageCode?: string;
}

/** Reads an entry or a comment aloud. */
export function speakContentText(text: string, { lang, metadataLanguageCode, ...options }: ContentOptions = {}): void {
  const plain = stripLightMarkdown(text);
  if (plain) speakPassageContent(plain, lang ?? suggestSpeechLanguage(plain, metadataLanguageCode), options);
}
