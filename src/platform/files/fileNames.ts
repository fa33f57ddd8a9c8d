/** Whom our documents name as their writer, by which we know them again. */
export const DOCUMENT_WRITER = 'Halvenmoor';

/** The extension with its dot, in lower case; empty when there is none. */
export const fileExtensionOf = (fileName: string): string => /\.[a-z0-9]+$/i.exec(fileName)?.[0].toLowerCase() ?? '';

const hasFileExtension = (fileName: string): boolean => /\.[a-z0-9]{2,8}$/i.test(fileName);

export const withFileExtension = (fileName: string, extension: string): string =>
  hasFileExtension(fileName) ? fileName : fileName + extension;

const MIME_TYPES: Readonly<Record<string, string>> = {
  '.pdf': 'application/pdf',
  '.docx': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  '.doc': 'application/msword',
  '.txt': 'text/plain',
};

export const mimeTypeForFileName = (fileName: string, otherwise = 'application/octet-stream'): string =>
  MIME_TYPES[fileExtensionOf(fileName)] ?? otherwise;

/** A name that every system takes: without white space and the characters that paths reserve. */
export function sanitizeDownloadName(name: string, maximumLength = 80): string {
  const cleaned = name
    // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what file systems refuse
    .replace(/[<>:"/\\|?*\u0000-\u001f\s]+/g, '_')
    .replace(/_+/g, '_')
    .replace(/^_|_$/g, '');
  // By character, so that no emoji is cut in half.
  return [...cleaned].slice(0, maximumLength).join('') || 'audio';
}
