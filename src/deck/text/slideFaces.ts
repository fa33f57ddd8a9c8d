import './slideFaces.css';

const FACES = '1em "Pretendard", "Noto Serif KR Variable"';

/** Fetches what the faces of slides need for a text. Where that fails, the faces of the system serve. */
export async function loadSlideFaces(text: string): Promise<void> {
  const letters = [...new Set(`${text.normalize('NFC')}0`)].join('');
  await Promise.allSettled([400, 700].map((weight) => document.fonts?.load(`${weight} ${FACES}`, letters)));
}
