import './readingFaces.css';

/** The faces that come in slices; the others are one file each. */
const FACES = '1em "Source Serif 4 Variable", "Noto Serif KR Variable"';

/** Fetches what the faces of scripture need for a text. Where that fails, the faces of the system serve. */
export async function loadReadingFaces(text: string): Promise<void> {
  await document.fonts?.load(FACES, [...new Set(text)].join('')).catch(() => {});
}
