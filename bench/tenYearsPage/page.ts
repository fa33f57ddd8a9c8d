// Fills one data folder with the work of years, by what the pages of other benches make of each kind.
import { generatedImageList } from '../../src/api';
import { base64FromBytes } from '../../src/platform';
import { sermonOf } from '../../src/studio/testing/sermons';
import { studioPage } from '../../tests/studioPage/page';
import { shelf } from '../libraryPage/page';
import { fillPlanner } from '../plannerPage/page';

export interface Years {
  sermons: number;
  entries: number;
  decks: number;
  bibles: number;
  books: number;
  pictures: number;
}

/** Noise, which no format makes small. Each picture has its number behind its end, so that none is like another. */
async function makePictures(count: number): Promise<string[]> {
  const canvas = new OffscreenCanvas(1024, 768);
  const context = canvas.getContext('2d')!;
  const noise = context.createImageData(1024, 768);
  for (let at = 0; at < noise.data.length; at += 65_536) crypto.getRandomValues(noise.data.subarray(at, at + 65_536));
  for (let at = 3; at < noise.data.length; at += 4) noise.data[at] = 255;
  context.putImageData(noise, 0, 0);
  const file = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.6 });
  const bytes = new Uint8Array([...new Uint8Array(await file.arrayBuffer()), 0, 0]);
  return Array.from({ length: count }, (_, at) => {
    bytes.set([at >> 8, at & 255], bytes.length - 2);
    return `data:image/jpeg;base64,${base64FromBytes(bytes)}`;
  });
}

/** Of some thirty slides each, as the studio makes them from a manuscript. The first is that of sermon 27. */
function makeDecks(count: number): Record<string, string> {
  const { deck, buildRuleBasedDeck, builderInputOf, DEFAULT_STUDIO_PREFS } = studioPage;
  const lines = Array.from(
    { length: 60 },
    (_, at) => `${at + 1}번째 문장은 하나님의 사랑이 언제 어디서나 우리를 굳게 붙드신다고 말합니다.`,
  );
  const made = JSON.stringify(buildRuleBasedDeck(builderInputOf(sermonOf(lines), DEFAULT_STUDIO_PREFS.include)));
  return Object.fromEntries(Array.from({ length: count }, (_, at) => [`${deck.DECK_KEY_PREFIX}s${at + 27}`, made]));
}

async function fillYears({ sermons, entries, decks, bibles, books, pictures }: Years): Promise<void> {
  const { storage, versesOf, installBibles } = shelf;
  await fillPlanner({ sermons, events: entries, notes: 0, photos: 0 });
  await studioPage.deck.restoreDeckRecords(makeDecks(decks));
  const verses = (await versesOf('krv')).map(({ text }) => text);
  for (let book = 0; book < books; book++)
    await storage.sqliteDocumentLibrarySaveDoc(
      { id: `book ${book}`, title: `책 ${book}` },
      Array.from({ length: 40 }, (_, page) => ({
        pageNumber: page + 1,
        body: verses.slice((book * 40 + page) * 30, (book * 40 + page + 1) * 30).join(' '),
      })),
    );
  const images = await makePictures(pictures);
  await generatedImageList.replaceWhole(
    images.map((imageBase64, at) => ({
      id: `${at}`,
      prompt: `그림 ${at}`,
      file_name: '',
      imageBase64,
      created_at: new Date(1.7e12 - at * 1e9).toISOString(),
      deleted_at: null,
    })),
  );
  await installBibles(Array.from({ length: bibles }, (_, at) => (at % 2 ? 'kjv' : 'krv')));
}

declare global {
  interface Window {
    fillYears: typeof fillYears;
  }
}
window.fillYears = fillYears;
